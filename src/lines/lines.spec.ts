/*
 * Renders the line and checkout components in a browser page and judges them by roles, labels and
 * text. openCart hands back a manager and a server, through which the tests fill the cart or have
 * a change refused, and show renders a component with the given inputs. Since updates arrive
 * later, expectations are polled or awaited, and checks that something is absent follow an awaited
 * sign that the component is there.
 */
import { describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Product } from '../core/models/product';
import { openCart, sampleProduct, show, stockUnit } from '../core/testing';
import {
  CheckoutItemComponent,
  type CheckoutOrder,
  GenericCheckoutItemComponent,
  type OrderKind,
  ProductsCheckoutItemComponent,
} from '.';

/**
 * The number is how many pieces a unit holds: 12 pieces read as one Case and 24 as two in the
 * tests below.
 */
const units = [
  { ...stockUnit('Bottle', 1), quantity: 1 },
  { ...stockUnit('Case', 12), quantity: 1 },
];
const gin = sampleProduct('Gin', { units_of_measure: units, quantity: 30 });
const rum = sampleProduct('Rum', [{}, { option_id: 'Magnum' }]);

const button = (name: string) => page.getByRole('button', { name });

describe('the products of a list', () => {
  it('show how much of them lies in the cart, and follow it', async () => {
    const { server, manager } = await openCart([gin, rum]);
    manager.addToCart({ product: new Product(gin), quantity: 3 });
    manager.addToCart({ product: new Product(rum, 'Magnum'), quantity: 2 });
    const order = [gin, rum, sampleProduct('Ale')].map((record) => new Product(record));
    show(ProductsCheckoutItemComponent, { order, syncQuantitiesFromCart: true, minProductQuantity: 0 });
    const counts = () =>
      page
        .getByRole('status')
        .elements()
        .map(({ textContent }) => textContent);
    await expect.poll(counts).toEqual(['3', '2', '0']);
    expect(page.getByLabelText('Total price is $20.00').elements()).toHaveLength(1);

    // The rum line was built without an option, yet it first shows the 2 Magnums. After this it
    // has to read 5, not the sum 7.
    manager.addToCart({ product: new Product(rum), quantity: 5 });
    await expect.poll(counts).toEqual(['3', '5', '0']);
    await server.calm();
  });

  // Gin has a quantity of 30, so 31 is too many without asking the server, while 12 fits and is
  // refused only by the server's objection.
  it.each([
    ['at once', 31, ''],
    ['by the server', 12, 'No cases today'],
  ])('go back to the number of the cart when another is refused %s', async (_, wanted, objection) => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { server, manager } = await openCart([gin], { portfolioMode: true });
    manager.addToCart({ product: new Product(gin), quantity: 1 });
    await server.calm();
    show(ProductsCheckoutItemComponent, { order: [new Product(gin)], syncQuantitiesFromCart: true });
    // Set only after the first add has gone through, so that the cart holds the 1 to go back to.
    server.objection = () => objection;
    const field = page.getByRole('spinbutton', { name: 'Quantity' });
    await field.fill(String(wanted));
    await userEvent.tab();
    await expect.element(page.getByRole('alert')).toBeVisible();
    await expect.element(field).toHaveValue(1);
  });

  it('say which of them have yet to come to the store', async () => {
    const special = sampleProduct('Gin', { preorder_details: { till_available: 48 } });
    const order = [special, rum].map((record) => new Product(record));
    show(ProductsCheckoutItemComponent, { order });
    await expect.element(page.getByRole('listitem', { name: /^Gin/ })).toHaveTextContent('Special Order');
    expect(page.getByText('Special Order').elements()).toHaveLength(1);
  });

  it('come in pieces where there are hundreds, so that the first ones need not wait', async () => {
    const order = Array.from({ length: 70 }, (_, index) => new Product(sampleProduct(`Wine ${index}`)));
    show(ProductsCheckoutItemComponent, { order });
    const lines = () => page.getByRole('listitem').elements().length;
    await expect.poll(lines).toBeGreaterThan(0);
    // Read right after the poll, with no waiting in between: a pause could let the remaining lines
    // arrive, and the list would no longer be partial.
    expect(lines()).toBeLessThan(70);
    await expect.poll(lines).toBe(70);
  });

  it('say how much of them lies in storage in the unit in which they are counted', async () => {
    const stored_items = { quantity: 12, stock_unit: stockUnit('Six-Pack', 6) };
    const stored = sampleProduct('Gin', {
      units_of_measure: units,
      quantity: 30,
      product_lists_info: { stored_items },
    });
    // The 12 stored pieces make one Case, so the text says 1, not the 2 that Six-Packs would give.
    // The line already takes all 12 and can not grow, although the product's quantity is 30.
    const line = new Product({ ...stored, quantity: 12, stored_item_action: 'release_from_storage' });
    show(ProductsCheckoutItemComponent, { order: [line] });
    await expect.element(page.getByText('Cases out of: 1')).toBeVisible();
    await expect.element(button('Increase quantity')).toHaveAttribute('aria-disabled', 'true');
  });

  it('can not be counted where the store takes no orders', async () => {
    await openCart([gin]);
    show(ProductsCheckoutItemComponent, { order: [new Product(gin)], quantityControlMode: 'hidden' });
    await expect.element(page.getByRole('heading', { name: 'Gin' })).toBeVisible();
    expect(page.getByRole('status').elements()).toHaveLength(0);
  });
});

describe('what a checkout sells', () => {
  it('counts tickets up to those there are, and keeps the number when the checkout changes', async () => {
    const quantityChanged = vi.fn();
    const order = { title: 'Harbor Tasting', noPaymentRequired: true, availableTickets: 3 };
    const { give } = show(CheckoutItemComponent, { type: 'event', order, quantityChanged });
    await expect.element(page.getByText('Harbor Tasting - RSVP')).toBeVisible();
    await expect.element(button('Decrease number of tickets to 0')).toBeDisabled();
    await button('Increase number of tickets to 2').click();
    // A new object with the same contents. The picked 2 has to survive it, or the button labelled
    // 3 would not be found, and the final list of calls shows that the change itself emitted
    // nothing.
    give({ order: { ...order } });
    await button('Increase number of tickets to 3').click();
    await expect.element(button('Increase number of tickets to 4')).toBeDisabled();
    expect(quantityChanged.mock.calls).toEqual([[2], [3]]);
  });

  it.each<[OrderKind, CheckoutOrder, string]>([
    ['gift-card', { name: '$50 eGift Card' }, '$50 eGift Card'],
    ['wine-club', { name: 'Fireside Two', display_amount: '48', cycle_friendly_name: 'Monthly' }, '$48.00 / Monthly'],
    ['products', [new Product(sampleProduct('House Red'))], 'House Red'],
  ])('names a %s', async (type, order, text) => {
    show(CheckoutItemComponent, { type, order });
    await expect.element(page.getByText(text)).toBeVisible();
  });
});

// Hiding the quantity takes the price away with it, while a payment on account loses only its "1 x
// " and keeps the $12.50.
it.each([
  [{ description: 'Fireside Two', quantity: 'Monthly', price: '48' }, {}, 'Fireside Two Monthly x $48.00'],
  [{ description: 'Tasting', quantity: 1, price: 0 }, { hideItemQuantity: true }, 'Tasting'],
  [
    { description: 'Payment', quantity: 1, price: 12.5 },
    { contextType: 'on-account-payment' as const },
    'Payment $12.50',
  ],
])('a line of a confirmed order reads %s', async (item, inputs, text) => {
  const { element } = show(GenericCheckoutItemComponent, { item, ...inputs });
  // innerText follows the layout and can break the line between description and amount, so each
  // run of whitespace becomes one space before comparing.
  await expect.poll(() => element.innerText.replace(/\s+/g, ' ')).toBe(text);
});

it('a confirmed product says how many, in its unit, and has nothing to change', async () => {
  await openCart([]);
  // 24 pieces are shown in the larger unit: 24 / 12 gives "x2 Cases", not 24 Bottles.
  const spo = Product.fromSpo({ product: gin, option: gin.merchants![0]!.product_options![0]!, quantity: 24 });
  show(GenericCheckoutItemComponent, { item: { spo } });
  await expect.element(page.getByText('x2 Cases')).toBeVisible();
  expect(page.getByRole('button').elements()).toHaveLength(0);
});
