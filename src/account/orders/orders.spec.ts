/*
 * Browser tests of the order pages: putting a past order back into the cart, the paged and
 * searchable history, one order in the phone app, and the lines of an invoice. Rows made by bought
 * go into records made by order, which a sample server or a request handler gives back as answers.
 * Each test opens a cart or page first, signs the customer in where it needs one, and only then
 * shows the component. Results are read from the visible page, the toasts, the recorded requests
 * and the cart.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { ProductRecord, StoredProductOptionRow } from '../../core/models/product';
import type { OrderRecord } from '../../core/rest/answers';
import {
  type Answer,
  type SampleCartServer,
  type SentRequest,
  openCart,
  openPage,
  recordRequests,
  refusal,
  sampleProduct,
  show,
  stockUnit,
  success,
} from '../../core/testing';
// Loaded ahead: the calls would wait for them while they are compiled.
import '../../core/rest/calls/later-calls';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import { Invoice } from '../../lines';
import { InvoiceLineItemsComponent } from './invoice-line-items.component';
import { OrderHistoryCardComponent } from './order-history-card.component';
import { OrderHistoryItemComponent } from './order-history-item.component';
import { OrderHistoryComponent } from './order-history.component';

const CUSTOMER = { id: 5, name: 'Ann' };

/**
 * Makes a row as an order stores it. The last option of the first store counts as the one bought,
 * so Red, which has two, is bought as Magnum. What is passed as more comes last and can replace
 * any field, even the option or the price of 18.
 */
const bought = (
  product: ProductRecord,
  quantity: number,
  more: StoredProductOptionRow = {},
): StoredProductOptionRow => {
  const option = product.merchants![0]!.product_options!.at(-1)!;
  return { product, option, price: 18, quantity, stock_unit: option.stock_unit, ...more };
};

/**
 * The id serves as short_id too, and more is spread last so that a test can override any default.
 */
const order = (id: string, rows: readonly StoredProductOptionRow[] = [], more: Partial<OrderRecord> = {}) => ({
  ...{ id, short_id: id, type: 'delivery', pretty_type: 'Delivery', state: 'paid' },
  single_product_orders: rows,
  ...more,
});

/**
 * Gives an empty text while no toast element exists, so that a test can poll before the first
 * message appears.
 */
const toast = () => document.querySelector('qz-toasts')?.textContent ?? '';

/** The page shows one order of a customer. */
async function signIn(server: SampleCartServer, rows: readonly StoredProductOptionRow[]) {
  // Answer and customer are set before refreshCustomer, so that they are in place when the page
  // starts asking.
  server.answers['merchants/412/order_history/77.json'] = () => success(order('77', rows));
  server.customer = CUSTOMER;
  await TestBed.inject(CustomerManager).refreshCustomer();
  // The component is shown without an itemId in these tests, so the address has to name the order.
  // Its item_id must agree with the 77 in the answer's path.
  window.history.replaceState(null, '', '/profile?section=order_history_item&item_id=77');
}

it('brings back what was bought: page, server and message agree', async () => {
  // Each product is a case of its own. Red has two sizes, of which the second is bought on two
  // lines. Port has 4 left for the 6 ordered, and Rye has none. Rum is sold in another vintage and
  // under another option_id than the one bought, so no option matches and it counts as out of
  // stock.
  const red = sampleProduct('Red', [{}, { option_id: 'Magnum' }]);
  const gin = sampleProduct('Gin');
  const port = sampleProduct('Port', { quantity: 4 });
  const rye = sampleProduct('Rye', { quantity: 0 });
  const rum = sampleProduct('Rum', { option_params: { vintage: 2024 } });
  const { server, manager } = await openCart([red, gin, port, rye, rum]);
  const rows = [
    bought(red, 2),
    bought(gin, 1),
    bought(red, 1),
    bought(gin, 3, { stored_item_action: 'put_in_storage' }),
    bought(rye, 1),
    bought(rum, 1, { option: { option_id: 'old', option_params: { vintage: 2020 } } }),
    bought(port, 6),
  ];
  await signIn(server, rows);
  await vi.waitFor(() => expect(manager.isCartReady).toBe(true));
  // Six of Gin lie in the cart before the order comes back, more than the 1 on its regular line.
  // They must still be 6 afterwards, neither lowered to 1 nor raised to 7.
  manager.addToCart({
    product: gin.merchants ? { ...gin, option: gin.merchants[0]!.product_options![0] } : gin,
    quantity: 6,
  });
  await server.calm();

  show(OrderHistoryItemComponent);
  // Marks where the updates of the click begin, so that those sent for the six Gin above aren't
  // counted.
  const sent = server.updates.length;
  await page.getByRole('button', { name: 'Add To Cart', exact: true }).click();
  await vi.waitFor(() =>
    expect(toast()).toContain('Added to cart Only 4 of Port available. Rye is out of stock. Rum is out of stock.'),
  );
  // The two lines of Red, 2 and 1, make 3 Magnum, and Port is cut from 6 to 4. The 3 Gin to be
  // stored belong to a cart of their own, whose key ends in the action, and don't mix with the 6
  // regular ones.
  const regular = { Gin: 6, Magnum: 3, Port: 4 };
  expect([server.quantities('412'), server.quantities('412-put_in_storage')]).toEqual([regular, { Gin: 3 }]);
  // One sync for each of the two carts, however many products they gain.
  expect(server.updates.slice(sent).map(({ actions }) => actions[0]!.action)).toEqual([
    'syncEntireCart',
    'syncEntireCart',
  ]);
  // The page's own cart must hold the same as the server's two. The texts are sorted because the
  // order of carts and lines is not what is tested.
  const shown = Object.values(manager.cartContent).flatMap(({ products }) => products);
  expect(shown.map(({ option, quantity }) => `${option?.option_id} ${quantity}`).sort()).toEqual([
    'Gin 3',
    'Gin 6',
    'Magnum 3',
    'Port 4',
  ]);
  // A second press finds the goods in place. Port is named again, since 6 were ordered and the
  // cart can hold only 4.
  await page.getByRole('button', { name: 'Add To Cart', exact: true }).click();
  await vi.waitFor(() => expect(toast()).toContain('Your cart holds them already. Only 4 of Port available.'));
});

it('names the extras that were bought, and brings back those that the store still offers', async () => {
  // Today the store asks 13 for the engraving and marks the seal as a default, though the seal was
  // not bought.
  const engraving = { id: 71, title: 'Engraving', fee: 13, modifier_inputs: [{ key: 'text', title: 'Text' }] };
  const seal = { id: 72, title: 'Wax seal', fee: 2, is_default: true };
  const gin = sampleProduct('Gin', [{ price: 36, product_modifiers: [engraving, seal] }]);
  const { server, manager } = await openCart([gin], { productPageDisplayConfig: { showModifiers: true } });
  // The key starts with the modifier's id, followed by the key of its input where there is one:
  // 71_text is the input text of modifier 71. No modifier of today has the id 73, so the ribbon
  // can't come back.
  const product_modifiers = [
    { key: '71_text', title: 'Engraving', fee: '12', modifier_inputs: [{ title: 'Text', value: 'For Max' }] },
    { key: '73', title: 'Ribbon', fee: '1' },
  ];
  await signIn(server, [bought(gin, 1, { price: 49, product_modifiers })]);
  show(OrderHistoryItemComponent);
  await expect.element(page.getByText('Text: For Max')).toBeVisible();
  // Of the 49 paid, 12 went to the engraving and 1 to the ribbon, which leaves 36 for the Gin
  // itself. That is today's price as well.
  await expect.element(page.getByText('$36.00')).toBeVisible();
  await page.getByRole('button', { name: 'Add To Cart', exact: true }).click();
  await expect.poll(toast).toContain('Added to cart Gin now comes without Ribbon.');
  const [line] = Object.values(manager.cartContent)[0]!.products;
  // An array must match in length too, so this also proves that neither the ribbon nor the default
  // seal was added.
  expect(line!.option!.selected_product_modifiers).toMatchObject([{ title: 'Engraving' }]);
});

it('sells at today’s price, and says that nothing was added when the server refuses the cart', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const gin = sampleProduct('Gin');
  const { server, manager } = await openCart([gin]);
  // Only a request that carries an update is refused, so the cart can still be read.
  server.objection = (update) => (update ? 'We are closed' : '');
  const stored = bought(gin, 2, { stored_item_action: 'put_in_storage' });
  show(OrderHistoryCardComponent, {
    order: order('8', [stored], { created_at: '2026-03-07T23:05:09Z', payment_receiver: { timezone: 'Asia/Tokyo' } }),
  });
  // The stored item action wins over the type delivery that order sets by default. The label is
  // shown in title case.
  await expect.element(page.getByText('Bill And Store Purchase')).toBeVisible();
  // Tokyo is nine hours ahead of UTC, so 23:05:09 on March 7 is 8:05:09 on March 8. The time
  // follows the zone of the payment receiver, not that of the browser.
  await expect.element(page.getByText('Mar 8, 2026, 8:05:09 AM')).toBeVisible();
  // Paid were $18.
  await expect.element(page.getByText('$20.00')).toBeVisible();
  await page.getByRole('button', { name: 'Add To Cart', exact: true }).click();
  await vi.waitFor(() => expect(toast()).toContain('We are closed'));
  // A refusal must end the busy state as well, or the card would stay marked as working.
  await expect.element(page.getByRole('article')).not.toHaveAttribute('aria-busy');
  expect([toast().includes('added'), manager.totalNumberOfItemsInCart()]).toEqual([false, 0]);
});

/** Opens the list beside a server with so many orders, which answers as the test says. */
async function openHistory(
  count: number,
  answer: (asked: string) => Promise<Answer> | Answer | undefined = () => undefined,
) {
  vi.spyOn(console, 'error').mockReturnValue();
  openPage({}, '/profile?section=order_history');
  // Numbered from N1, so that among seven orders a search for N6 finds exactly one.
  const orders = Array.from({ length: count }, (_, place) => order(`N${place + 1}`));
  const asked: string[] = [];
  recordRequests(async ({ path, query }: SentRequest) => {
    if (path.endsWith('current.json')) return success(CUSTOMER);
    if (path.endsWith('full_info.json')) return success({ customer_user: { customer_info: CUSTOMER } });
    if (!path.endsWith('order_history.json')) return success();
    const { skip, query: text = '' } = Object.fromEntries(query);
    // Notes a request as its skip and the text searched for, if any: "5" for the second page, "0
    // N6" for a search. The tests choose their answers by this text and compare the whole list.
    asked.push(`${skip} ${text}`.trim());
    const found = orders.filter(({ id }) => id.includes(text));
    // The test's own answer goes first, and undefined falls through to a page of at most five
    // orders. With seven orders, a skip of 5 gives two and a skip of 10 gives none.
    return (await answer(asked.at(-1)!)) ?? success(found.slice(Number(skip), Number(skip) + 5));
  });
  await TestBed.inject(CustomerManager).refreshCustomer();
  show(OrderHistoryComponent);
  // This is the very array that the handler writes to, so it goes on growing while the test runs.
  return asked;
}

const numbers = () =>
  page
    .getByRole('article')
    .elements()
    .map((card) => card.getAttribute('aria-label'));
/**
 * Brings the last element of the list into view, which is what makes further orders load. The
 * tests call it inside waitFor, because the end moves down as cards are added.
 */
const end = () => document.querySelector('qz-order-history')?.lastElementChild?.scrollIntoView();

it('loads further orders at the end of the list, and again after a failure', async () => {
  let isDown = true;
  // Only the second page fails, and only while isDown is true, so the first five orders stay on
  // the page.
  const asked = await openHistory(7, (request) => (request === '5' && isDown ? refusal('Down') : undefined));
  await vi.waitFor(() => {
    end();
    expect(page.getByRole('alert').elements()).toHaveLength(1);
  });
  expect(numbers()).toHaveLength(5);
  const profile = TestBed.inject(ProfilePageService);
  // The total isn't known while the list is incomplete. It is expected to be 7 only after the last
  // page has come.
  expect(profile.itemsCount).toBeUndefined();
  isDown = false;
  await page.getByRole('button', { name: 'Try again' }).click();
  await vi.waitFor(() => {
    end();
    // The 5 stands twice, once for the failure and once for the second try. The last request skips
    // 10, though there are seven orders, and its empty page ends the list.
    expect(asked).toEqual(['0', '5', '5', '10']);
  });
  expect(numbers()).toHaveLength(7);
  await vi.waitFor(() => expect(profile.itemsCount).toBe(7));
});

it('finds what was typed while a page was loading, and keeps the text where it is', async () => {
  let release = (): void => undefined;
  // Holds back the second page until release is called, so that the search overtakes it.
  const slow = new Promise<void>((resolve) => (release = resolve));
  const asked = await openHistory(
    7,
    (request) => (request === '5' ? slow.then(() => undefined) : undefined) as Promise<Answer>,
  );
  const field = page.getByRole('searchbox', { name: 'Search orders by number' });
  await expect.element(field).toBeVisible();
  await vi.waitFor(() => {
    end();
    expect(asked).toContain('5');
  });
  await field.fill('N6');
  await vi.waitFor(() => expect(numbers()).toEqual(['Order N6']));
  // The old page arrives after the search has been answered. Its orders belong to the unfiltered
  // list and must not turn up among the results.
  release();
  await field.fill('X');
  await expect.element(page.getByText('No search results found for: X')).toBeVisible();
  // The field would lose the focus if it were drawn anew when the results change.
  await expect.element(field).toHaveFocus();
  // Each search starts again at 0, and the request for the second page isn't repeated.
  expect(asked).toEqual(['0', '5', '0 N6', '0 X']);
});

it('shows an order in the phone app, each part of it in a unit that it comes out even in', async () => {
  openPage({ isMobileApp: true });
  const units = [stockUnit('Bottle', 1), stockUnit('Case', 12)];
  const gin = sampleProduct('Gin', { units_of_measure: units });
  const ordering_status_metadata = { confirmed_quantity: 12, backorder_quantity: 6, rejected_quantity: 6 };
  recordRequests(({ path }) => {
    if (path.endsWith('order_history/77-8.json'))
      return success(order('77-8', [bought(gin, 24, { ordering_status_metadata })]));
    return success(path.endsWith('current.json') ? CUSTOMER : null);
  });
  await TestBed.inject(CustomerManager).refreshCustomer();
  show(OrderHistoryItemComponent, { itemId: '77-8' });
  await expect.element(page.getByRole('heading', { name: 'Order Number #77-8' })).toBeVisible();
  const goods = page.getByRole('group', { name: 'Gin' });
  for (const text of ['1 Case x $216.00', '6 Bottles x $18.00', '2 Cases', '$432.00']) {
    await expect.element(goods).toHaveTextContent(text);
  }
});

it('lists the credits of an invoice first, with what they once came to, and then its orders', async () => {
  openPage();
  const money = (units: number) => ({ units, cents: units * 100, currency: 'USD' });
  const line = (name: string, units: number) => ({
    ...{ unique_identifier: name, description: name, number_of_units: 1, subtotal_amount: money(units) },
  });
  // The id in mpo is what the link to the order is expected to name.
  const spo = { ...bought(sampleProduct('Gin'), 12), mpo: { id: 'order-9' } };
  // Empties occurs twice under the same identifier: -40 as first billed, and -10 as still open.
  // The icon is expected to tell the -40.
  const invoice = Invoice.fromAPI({
    id: 'i1',
    invoice_items: [
      line('Delivery', 15),
      line('Empties', -40),
      { ...line('Gin', 216), referenced_item: { single_product_order: spo } },
    ],
    line_items_with_open_amounts: [line('Empties', -10)],
  });
  show(InvoiceLineItemsComponent, { invoice });
  const texts = page.getByRole('heading', { level: 3 });
  // Empties is given second but stands first because its amount is negative. Delivery is given
  // first and ends up last.
  await expect.element(texts.first()).toHaveTextContent('Empties');
  await expect.element(texts.last()).toHaveTextContent('Delivery');
  await expect.element(page.getByRole('img', { name: 'Original amount $-40' })).toBeVisible();
  await expect.element(page.getByRole('link', { name: 'Order #order-9' })).toBeVisible();
  // An invoice only tells what was bought, so its goods offer no way into the cart.
  expect(page.getByRole('button', { name: 'Add to cart' }).elements()).toEqual([]);
});
