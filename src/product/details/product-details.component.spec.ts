import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { ProductDetailsComponent } from './product-details.component';
import type { ProductProperties } from './property-groups';

const show = async (inputs: Record<string, unknown>) => {
  const fixture = TestBed.createComponent(ProductDetailsComponent);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  return fixture;
};
const textsOf = (element: Element, selector: string) =>
  Array.from(element.querySelectorAll(selector), ({ textContent }) => textContent.trim());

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
  const { nativeElement: element } = await show({ additionalProperties });
  expect(textsOf(element, '[data-hook="product-characteristics"]')).toEqual(texts);
  const shownIcons = Array.from(
    (element as Element).querySelectorAll('img'),
    ({ src }) => /icon_(\w+)\.svg/.exec(src)?.[1],
  );
  expect(shownIcons).toEqual(icons);
});

it('links each value to the products that share it, but no codes, and nothing where links are switched off', async () => {
  const additionalProperties = { brands: 'Salt & Rye', sku: 'SR-1' };
  const richProperties = [
    { type: 'url', url: 'https://maker.example/sheet', title: 'Sheet' },
    { type: 'url', url: 'javascript:alert(1)', title: 'Trap' },
    { type: 'selectors', title: 'Hidden' },
  ];
  const fixture = await show({ additionalProperties, richProperties });
  const links = () =>
    Array.from((fixture.nativeElement as Element).querySelectorAll('a[href]'), (link) => link.getAttribute('href'));
  const outside = ['https://maker.example/sheet', 'unsafe:javascript:alert(1)'];
  expect(links()).toEqual(['/shop/?brand=Salt+%26+Rye', ...outside]);

  fixture.componentRef.setInput('preventRedirections', true);
  await fixture.whenStable();
  expect(links()).toEqual(outside);
  expect(textsOf(fixture.nativeElement, 'a')).not.toContain('Hidden');
});
