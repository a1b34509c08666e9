/*
 * Tests the whole product page in a browser, from its inputs to what is shown, reported and put
 * into the cart. Most tests open the page through one helper, which records requests, sets the
 * configuration and watches the reported option changes; the cart test sets up a cart and its
 * server instead. Expectations are often polled, since the page updates some time after an input
 * or a click.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, onTestFinished, vi } from 'vitest';
import { page } from 'vitest/browser';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { openCart, openPage, recordRequests, sampleProduct, show } from '../../core/testing';
import type { GlobalConfig } from '../../core/configuration/global-config';
import type { ProductOptionRecord, ProductRecord } from '../../core/models/product';
import { ProductPageComponent } from './product-page.component';

const picture = (name: string) => ({ thumbnail: `data:,${name}-small`, large: `data:,${name}` });
const magnum: ProductOptionRecord = {
  option_id: 'magnum',
  price: 60,
  option_display_data: { name: 'Red, the Magnum', images: { primary: picture('magnum') } },
  additional_properties: { country: 'Spain' },
};
/**
 * The empty first option is filled in by the sample helper and ends up with the id "Red" and a
 * price of $20. The extra fields are spread last, so they can replace the pictures too.
 */
const red = (options: readonly ProductOptionRecord[] = [{}, magnum], fields: ProductRecord = {}) =>
  sampleProduct('Red', options, { images: { primary: picture('front'), more_images: [picture('back')] }, ...fields });

const heading = page.getByRole('heading', { level: 1 });
const price = page.getByRole('note', { name: /^Product price/ });
const shownPicture = () => document.querySelector<HTMLImageElement>('.qz-product-image')!.src;

function open(product: ProductRecord | string, optionId?: string, config: GlobalConfig = {}) {
  recordRequests();
  openPage(config);
  const currentOptionChanged = vi.fn();
  return { ...show(ProductPageComponent, { product, optionId, currentOptionChanged }), currentOptionChanged };
}

it('shows the wanted option, and everything of another one that the shopper chooses', async () => {
  // The product goes in as JSON text here and as a record in other tests, which covers both forms
  // of the input.
  const { give, currentOptionChanged } = open(JSON.stringify(red()), 'magnum');
  await expect.element(heading).toHaveTextContent('Red, the Magnum');
  await expect.element(price).toHaveTextContent('$60.00');
  expect(shownPicture()).toBe('data:,magnum');
  await expect.poll(() => currentOptionChanged.mock.calls).toHaveLength(1);

  await page
    .getByRole('button', { name: /Available/ })
    .first()
    .click();
  // Anchored at both ends, because "Red, the Magnum" contains "Red" as well and a plain text would
  // match it.
  await expect.element(heading).toHaveTextContent(/^Red$/);
  await expect.element(price).toHaveTextContent('$20.00');
  // Positions count from 0, so 1 is the second picture, the back.
  await page.getByRole('button', { name: 'position: 1' }).click();
  await expect.poll(shownPicture).toBe('data:,back');
  await expect
    .poll(() => currentOptionChanged.mock.calls.map(([{ option }]) => option.option_id))
    .toEqual(['magnum', 'Red']);

  give({ optionId: 'Red' });
  // This is not valid JSON, and yet the magnum can still be shown afterwards. The count of two at
  // the end says that options handed in from outside after the first are not reported back.
  give({ product: '{' });
  give({ optionId: 'magnum' });
  await expect.element(heading).toHaveTextContent('Red, the Magnum');
  expect(shownPicture()).toBe('data:,magnum');
  expect(currentOptionChanged).toHaveBeenCalledTimes(2);
});

it('charges for what shows as chosen, and puts just that into the cart', async () => {
  const product_modifiers = [{ id: 1, title: 'Seal', fee: 3, is_default: true }];
  const product = red([{ product_modifiers }]);
  const { server } = await openCart([product], { productPageDisplayConfig: { showModifiers: true } });
  show(ProductPageComponent, { product });
  // Lists the modifier ids of each cart line in the latest update. Before the first update this
  // gives an empty list instead of an error, so polling can go on.
  const sent = () =>
    Object.values(server.updates.at(-1)?.cart_content ?? {}).map((line) => Object.keys(line.product_modifiers));
  const add = page.getByRole('button', { name: 'Add To Cart' });
  // The seal is chosen by default, so the price starts at 20 + 3 = 23.
  await expect.element(price).toHaveTextContent('$23.00');
  await add.click();
  await expect.poll(sent).toEqual([['1']]);
  await page.getByRole('button', { name: 'Seal $3.00' }).click();
  await expect.element(price).toHaveTextContent('$20.00');
  await add.click();
  // The same option without its seal makes a second line and leaves the first one as it was.
  await expect.poll(sent).toEqual([['1'], []]);
});

// The flags stand for the price, the cart button and the link to all products, in that order.
// Price and button come and go together, while the link is missing only in the phone app.
it.each<[string, ProductOptionRecord, GlobalConfig, visible: boolean[]]>([
  ['in the shop', { quantity: 5 }, {}, [true, true, true]],
  ['in the phone app', { quantity: 5 }, { isMobileApp: true }, [true, true, false]],
  ['where only price rules count', { quantity: 5 }, { displayOnlyPriceRules: true }, [false, false, true]],
  ['of what has no price', { price: 0 }, {}, [false, false, true]],
])('offers what one may do %s', async (_, option, config, visible) => {
  open(red([option]), undefined, config);
  // The parts are counted once, without retrying, so the page has to be there first. Otherwise a
  // part that is merely late would pass as hidden.
  await expect.element(heading).toBeVisible();
  const parts = [
    price,
    page.getByRole('button', { name: 'Add To Cart' }),
    page.getByRole('link', { name: 'Explore All' }),
  ];
  expect(parts.map((part) => part.elements().length > 0)).toEqual(visible);
});

it('leads from a mark to its review, and reports each product once', async () => {
  // Replaces the real report, and comes before the page opens so that the very first one is
  // counted.
  const report = vi.spyOn(TestBed.inject(AnalyticsManager), 'productPage').mockReturnValue();
  const badge_html = '<span class="qz-review-name">92 points</span><span class="qz-review-name">HG</span>';
  const { give } = open(red([{ product_badges: [{ badge_html }] }]), undefined, {
    productPageDisplayConfig: { showBadges: true },
  });
  // The review stands outside the component, directly in the body: the click has to find it in the
  // whole document by the name in the mark, "HG".
  const review = document.body.appendChild(document.createElement('p'));
  review.id = 'external-review-line-HG';
  review.scrollIntoView = vi.fn();
  await page.getByRole('button', { name: 'HG' }).click();
  await expect.poll(() => vi.mocked(review.scrollIntoView).mock.calls).toHaveLength(1);
  review.remove();
  expect(report).toHaveBeenCalledTimes(1);
  give({ product: sampleProduct('White') });
  await expect.element(heading).toHaveTextContent('White');
  // The report carries the product as JSON text, so it is parsed to read the name.
  await expect.poll(() => report.mock.calls.map(([{ product }]) => JSON.parse(product).name)).toEqual(['Red', 'White']);
});

it('keeps the picture in view below a header that stays at the top of the page', async () => {
  const { style } = document.documentElement;
  style.scrollPaddingTop = '90px';
  // Registered before the page opens, so the root element gets its style back even if an
  // expectation fails.
  onTestFinished(() => void style.removeProperty('scroll-padding-top'));
  const { element } = open(red());
  await expect.element(heading).toBeVisible();
  // The root's scroll padding tells how much the header covers, and the page must pass it on as
  // its own custom property.
  expect(getComputedStyle(element).getPropertyValue('--qz-covered-top')).toBe('90px');
});
