/*
 * Renders the details component with sample properties and reads the outcome from its DOM: the
 * texts of the characteristics, the names of the icons and the link addresses. The table covers
 * grouping and empty values, the second test the links. That one changes an input after the first
 * rendering, so it has to settle again before it reads.
 */
import { expect, it } from 'vitest';
import { show } from '../../core/testing';
import { ProductDetailsComponent } from './product-details.component';
import type { ProductProperties } from './property-groups';

const textsOf = (element: Element, selector: string) =>
  Array.from(element.querySelectorAll(selector), ({ textContent }) => textContent.trim());

// Texts and icons follow the order of the groups, not of the record: France comes before Rhone
// because the country is the title key. Zero, an empty string, null and ['N/A'] yield no values,
// so their groups vanish.
it.each<[ProductProperties, string[], string[]]>([
  [{}, [], []],
  [{ country: 'N/A', vintage: 0, closure: '', nose: ['N/A'], supplier: null }, [], []],
  [{ region: 'Rhone', country: 'France' }, ['FranceRhone'], ['location']],
  [
    { body: 'Light', taste: 'red_cherry, thyme', sku: 'OR-23' },
    ['Red Cherry, Thyme', 'Light', 'SKU # OR-23'],
    ['mouth', 'sparkle', 'barcode'],
  ],
  [
    { food: ['Roast, chicken', 'Figs'], varietal: 'Syrah', type: 'wine', views: 'Red' },
    ['WineRed', 'Syrah', 'FoodRoast, Chicken, Figs'],
    ['circles', 'grapes', 'double_dot'],
  ],
  [{ varietal: 'Rye' }, ['Rye'], ['hashtag']],
])('shows %j as %j', async (additionalProperties, texts, icons) => {
  const { element, settled } = show(ProductDetailsComponent, { additionalProperties });
  await settled();
  expect(textsOf(element, '[data-hook="product-characteristics"]')).toEqual(texts);
  const shownIcons = Array.from(element.querySelectorAll('img'), ({ src }) => /icon_(\w+)\.svg/.exec(src)?.[1]);
  expect(shownIcons).toEqual(icons);
});

it('links each value to the products that share it, but no codes, and nothing where links are switched off', async () => {
  const additionalProperties = { brands: 'Salt & Rye', sku: 'SR-1' };
  const richProperties = [
    { type: 'url', url: 'https://maker.example/sheet', title: 'Sheet' },
    { type: 'url', url: 'javascript:alert(1)', title: 'Trap' },
    { type: 'selectors', title: 'Hidden' },
  ];
  const { element, give, settled } = show(ProductDetailsComponent, { additionalProperties, richProperties });
  await settled();
  const links = () => Array.from(element.querySelectorAll('a[href]'), (link) => link.getAttribute('href'));
  // Angular puts "unsafe:" before a javascript: address when it binds an href, so the entry
  // remains but leads nowhere.
  const outside = ['https://maker.example/sheet', 'unsafe:javascript:alert(1)'];
  expect(links()).toEqual(['/shop/?brand=Salt+%26+Rye', ...outside]);

  give({ preventRedirections: true });
  await settled();
  expect(links()).toEqual(outside);
  expect(textsOf(element, 'a')).not.toContain('Hidden');
});
