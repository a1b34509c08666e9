/*
 * Presses the buttons of the cart actions in a real browser and compares what the test server's
 * cart then holds. `open` starts a cart with the tested record and a second product, 'Own', adds
 * what is to be there already, and shows the component. `kept` reads the server's count for the
 * option in its store's cart; it is polled after a press, because the change arrives there later
 * than on the page. Tests that do not look into the cart start with `openPage` alone.
 */
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import {
  openCart,
  openPage,
  recordRequests,
  refusal,
  sampleProduct,
  show,
  stockUnit,
  success,
} from '../../core/testing';
import type { GlobalConfig } from '../../core/configuration/global-config';
import { Product, type ProductOptionRecord, type ProductRecord } from '../../core/models/product';
import { ProductCartActionsComponent } from './product-cart-actions.component';

const button = (name: string | RegExp) => page.getByRole('button', { name });
/**
 * Fits the label before and after adding, so one locator serves both; 'Add a Case' does not match.
 */
const add = button(/Add(ed)? To Cart/);
const size = (quantity: number, measure: string) => ({ option_params: { size: { quantity, measure } } });

async function open(record: ProductRecord, inCart = 0, config?: GlobalConfig) {
  const { server, manager } = await openCart([record, sampleProduct('Own')], config);
  const product = new Product(record);
  // Comes before the component is shown, so that it starts with a filled cart.
  if (inCart) manager.addToCart({ product, quantity: inCart });
  const shown = show(ProductCartActionsComponent, { product });
  const option = String(product.currentOptionId);
  const cart = String(product.option!.merchant_id);
  // `kept` gives undefined as long as that cart holds nothing of the option.
  return { server, manager, product, shown, kept: () => server.quantities(cart)[option] };
}
const times = async (count: number, name: string) => {
  for (let step = 0; step < count; step++) await button(name).click();
};

it('adds as many as show and as the stock allows, and says why no more', async () => {
  const { kept, manager, product } = await open(sampleProduct('Stout', { quantity: 10 }, { views: ['beer'] }), 4);
  await expect.element(add).toHaveTextContent('Added To Cart');
  // Starting at 1, five clicks make 6, just what 10 in stock minus 4 in the cart still allows.
  await times(5, 'Increase quantity');
  await expect.element(add).toBeEnabled();
  await add.click();
  await expect.poll(kept).toBe(10);
  await expect.element(add).toBeDisabled();
  // Without force the click would wait for the button to be enabled, and time out.
  await add.click({ force: true });
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('Not enough items in stock');
  expect(manager.quantityInCart(product)).toBe(10);
});

it('adds once for two taps that come before it shows the first', async () => {
  const { kept, server } = await open(sampleProduct('Rye'));
  await expect.element(add).toBeVisible();
  const element = add.element() as HTMLElement;
  // Clicks on the element itself, with one microtask between them, leave the page no time to
  // redraw, so the second must be turned away by the component's state.
  element.click();
  await Promise.resolve();
  element.click();
  await expect.element(add).toHaveTextContent('Added');
  await server.calm();
  // Read once and only after the server's calm, so that a second bottle would be counted.
  expect(kept()).toBe(1);
});

// Two clicks make the quantity 3, so the numbers are three cases: 3 × 12 = 36, 3 × 6 = 18, 3 × 10
// = 30. With packs of 6 a case is two packs, and the expected 6 counts packs.
it.each<[string, number, ProductOptionRecord]>([
  ['12', 36, size(750, 'ml')],
  ['6', 18, size(1.75, 'L')],
  ['two packs of 6', 6, { option_params: { size: { quantity: 750, measure: 'ml', pack: '6 pack' } } }],
  ['10, as its own unit says,', 30, { units_of_measure: [stockUnit('Bottle', 1), stockUnit('Case', 10)] }],
])('adds cases of %s bottles', async (_, bottles, option) => {
  const { kept } = await open(sampleProduct('Rye', { quantity: 60, ...option }, { views: ['spirits'] }));
  await times(2, 'Increase quantity');
  await expect.element(button(/a Case/)).toHaveTextContent(`Add a Case ${bottles} units`);
  await button(/a Case/).click();
  await expect.poll(kept).toBe(bottles);
  await expect.element(button(/a Case/)).toHaveTextContent('Added a Case');
  await expect.element(add).toHaveTextContent('Add To Cart');
});

// A pack of 12 already holds the 12 bottles of a case, and an order limit of 2 leaves no room for
// one.
it.each<[string, ProductOptionRecord]>([
  ['a pack of 12', { option_params: { size: { quantity: 750, measure: 'ml', pack: '12 pack' } } }],
  ['what one may buy two of', { max_purchase_quantity: 2 }],
])('offers no case of %s', async (_, option) => {
  await open(sampleProduct('Rye', { quantity: 60, ...option }, { views: ['spirits'] }));
  await expect.element(add).toBeVisible();
  await expect.element(button(/a Case/)).not.toBeInTheDocument();
});

it('says how much of it one order may take', async () => {
  // One of the two allowed is in the cart, so a single further piece fits, although the stock is
  // 60.
  const { kept } = await open(sampleProduct('Rum', { quantity: 60, max_purchase_quantity: 2 }), 1);
  await expect.element(page.getByText('Up to 2 in each order')).toBeVisible();
  await add.click();
  await expect.poll(kept).toBe(2);
  await expect.element(add).toBeDisabled();
});

it('counts in the unit of a line from the cart, and begins with its quantity', async () => {
  // 24 pieces in cases of 12 show as 2, and adding them must put 24 pieces into the cart, not 2.
  const record = sampleProduct('Ale', { quantity: 96 }, { quantity: 24, stock_unit: stockUnit('Case', 12) });
  const { kept } = await open(record);
  await expect.element(page.getByText('2', { exact: true })).toBeVisible();
  await add.click();
  await expect.poll(kept).toBe(24);
});

// Neither has stock; the order limit of 0 is what turns the text into a call for availability.
it.each<[string, ProductOptionRecord]>([
  ['Out Of Stock', { quantity: 0 }],
  ['Call for Availability', { quantity: 0, max_purchase_quantity: 0 }],
])('says %s', async (text, option) => {
  openPage();
  show(ProductCartActionsComponent, { product: sampleProduct('Rye', option) });
  await expect.element(button(text)).toBeDisabled();
});

const marketplace = { currentMerchant: { id: 412, is_marketplace: true } };

it('asks before a second cart in a marketplace', async () => {
  const other = await open(sampleProduct('Other', { merchant_id: 7 }), 0, marketplace);
  // The question needs both: a product of store 7 on a page of store 412, and a cart that so far
  // holds only goods of another store.
  other.manager.addToCart({ product: new Product(sampleProduct('Own')) });
  await add.click();
  await button('Cancel').click();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  expect(other.kept()).toBeUndefined();
  await add.click();
  await button('Yes, add anyway').click();
  await expect.poll(other.kept).toBe(1);
});

// Store 412 is the page's own; store 7 is not, but an empty cart makes its goods the first and not
// a further cart.
it.each([412, 7])('asks nothing in a marketplace at the very first bottle, of store %s', async (merchant_id) => {
  const { kept } = await open(sampleProduct('First', { merchant_id }), 0, marketplace);
  await add.click();
  await expect.poll(kept).toBe(1);
});

it('offers the plans of the chosen option only', async () => {
  openPage({ productClubsEnabled: true });
  const plans = [{ id: 5, subscriber_discount_amount: 15, cycle_friendly_name: 'Monthly' }];
  recordRequests(({ path, body }) => {
    if (!path.endsWith('get_product_club.json')) return success();
    // The other option is refused, so the button has to go even when loading its plans fails.
    return (body!['option_ids'] as string[])[0] === 'Rye' ? success(plans) : refusal('No plans today');
  });
  const product = new Product(sampleProduct('Rye', [{}, { option_id: 'small' }]));
  show(ProductCartActionsComponent, { product });
  await button('Subscribe & Save').click();
  const plan = page.getByRole('link');
  await expect.element(plan).toHaveTextContent('15% OFF');
  await expect.element(plan).toHaveTextContent('-$3.00 per item');
  await expect.element(plan).toHaveAttribute('href', '/checkout?wine-club-id=5&wine-club-product-option-id=Rye');
  await button('Close').click();
  // Changes the option on the same Product, so the component has to notice it without a new input.
  product.loadProductOption('small');
  await expect.element(button('Subscribe & Save')).not.toBeInTheDocument();
});
