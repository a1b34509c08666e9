/*
 * Tests CartService from the outside: how the state of the cart turns into the order structure,
 * and what pricing and ordering send and do with the answers. Before each test the service is
 * given one cart, 31, of merchant 412. Tests that need answers from the server set them up with
 * recordRequests before the first call.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it } from 'vitest';
import type { ServerCart, ServerCartItem } from '../../models/cart-record';
import type { ProductRecord } from '../../models/product';
import { openPage, recordRequests, refusal, success } from '../../testing';
import { CartService } from '../cart.service';

/**
 * A cart line of two pieces at 15, with nine to be had; the id doubles as the option id.
 */
const product = (id: string, views: string[] = ['wine']) => ({
  product: {
    id,
    views,
    merchants: [{ merchant_id: 412, product_options: [{ option_id: id, merchant_id: 412, quantity: 9 }] }],
  },
  option_id: id,
  quantity: 2,
  estimated_price: 15,
});
/**
 * Both gifts share the view and the id, so the name decides: 'eGift Card' brings gift_card_data
 * into the order and 'Welcome Home Box' does not.
 */
const gift = (name: string): ServerCartItem => {
  const item = product('c1', ['gifts']);
  return { ...item, product: { ...item.product, name } };
};
const openCart: ServerCart = { id: 31, cart_type: 412, items: [product('r1')] };
const address = { street_address: 'Elm St 1', city: 'Albany', state: 'NY', zipcode: '12207' };

let service: CartService;

beforeEach(() => {
  openPage();
  service = TestBed.inject(CartService);
  service.setCartContentFromResponse([openCart]);
});

const hour = 3_600_000;
/**
 * Three hours ahead is far enough to be sent as a window; the pick-up one hour ahead counts as
 * immediate and leaves its window out.
 */
const later = new Date(Date.now() + 3 * hour);

it.each<[string, () => void, object, string[]]>([
  ['a delivery now', () => (service.deliveryWindow = { start: 'Now', end: later }), {}, ['delivery_window']],
  [
    'a delivery later',
    () => (service.deliveryWindow = { start: later, end: later }),
    { delivery_window: { start: later, end: later } },
    ['pickup_window'],
  ],
  [
    'a pick-up within the hour',
    () => Object.assign(service, { offer_type: 'pick_up', pickupWindow: { start: new Date(Date.now() + hour) } }),
    { offer_type: 'pick_up' },
    ['pickup_window', 'pickup_day'],
  ],
  [
    'a pick-up later',
    () => Object.assign(service, { offer_type: 'pick_up', pickupWindow: { start: later } }),
    { pickup_window: { start: later }, pickup_day: later },
    ['delivery_window'],
  ],
  [
    'a gift with a note',
    () => {
      Object.assign(service, { is_a_gift: true, gift_name: 'Bo', promo_code: 'SPRING' });
      service.setOrderNote('Ring twice', true);
    },
    { is_a_gift: true, gift_name: 'Bo', coupon: 'SPRING', order_note: 'Ring twice', attach_note: true },
    ['gift_card_data'],
  ],
  [
    'a gift card',
    () => {
      service.setCartContentFromResponse([{ ...openCart, items: [gift('eGift Card')] }]);
      service.giftCardData.to = 'Bo';
    },
    { gift_card_data: { to: 'Bo' } },
    ['order_note', 'gift_name'],
  ],
  [
    'a gift box',
    () => service.setCartContentFromResponse([{ ...openCart, items: [gift('Welcome Home Box')] }]),
    {},
    ['gift_card_data'],
  ],
])('describes %s', (_, settle, expected, absent) => {
  settle();
  const structure = service.generateCartStructure();
  expect(structure).toMatchObject(expected);
  // toMatchObject lets extra fields pass, so the fields that must stay out are checked one by one.
  for (const field of absent) expect(structure).not.toHaveProperty(field);
  expect(structure.products['0']).toMatchObject({ product: { merchant_id: 412, price: 15, quantity: 2 } });
});

it('takes the prices over from the server, and hands a refusal on with its code', async () => {
  const answers = [
    success({ subtotal_amount: 30, tax: 2, delivery_fee: { amount: 5 }, store_credit_used: 1 }),
    refusal('Add $5 to use this coupon', 9),
  ];
  recordRequests(() => answers.shift()!);
  service.setTip(3);
  await expect(service.getTotals({ id: 1 })).resolves.toMatchObject({ subtotal_amount: 30 });
  // Comes to 39. The tip of 3 is the one set on the service, as the answer holds none.
  expect(service.getTotal()).toBe(30 + 2 + 5 + 3 - 1);
  await expect(service.getTotals({ id: 1 })).rejects.toMatchObject({
    result: 9,
    description: 'Add $5 to use this coupon',
  });
});

it('keeps the prices of the order as it is now, though an earlier question is answered last', async () => {
  const answers: (() => void)[] = [];
  recordRequests(({ body }) => {
    // The tip comes back as the tax, so the tax shows which question an answer belongs to: 1 for
    // the first, 2 for the second.
    const { tip } = body!['order'] as { tip: number };
    return new Promise((resolve) => answers.push(() => resolve(success({ tax: tip }))));
  });
  service.setTip(1);
  const before = service.getTotals({ id: 1 });
  service.setTip(2);
  const now = service.getTotals({ id: 1 });
  // Requests go out asynchronously, so both resolvers must have been collected before either can
  // be called.
  await expect.poll(() => answers).toHaveLength(2);
  answers[1]!();
  await now;
  // The older answer arrives last with tax 1 and must leave the 2 in place.
  answers[0]!();
  await before;
  expect(service.order.tax).toBe(2);
});

it('orders once, however often the button is pressed, and never without an address to bring it to', async () => {
  const requests = recordRequests(() => success({ order: { id: 77 } }));
  // A street address of digits alone is refused just like an empty city. The error is thrown
  // before there is a promise, hence the wrapped call.
  for (const lack of [{ city: '' }, { street_address: '12' }]) {
    expect(() => service.generateOrder({ id: 1, address: { ...address, ...lack } })).toThrow('All address fields');
  }
  // Both calls are made before the first is answered, so the second shares its promise.
  const clicks = [service.generateOrder({ id: 1, address }), service.generateOrder({ id: 1, address })];
  expect(await Promise.all(clicks)).toEqual([{ order: { id: 77 } }, { order: { id: 77 } }]);
  // Recording began before the refused addresses, so the single request also shows that those sent
  // nothing.
  expect(requests.map(({ path, body }) => [path, body?.['cart_id']])).toEqual([['transactions', 31]]);
});

it('takes nothing before the server has told what is in the carts', () => {
  const requests = recordRequests();
  // Drops the service that beforeEach has filled; the new one has been given no carts yet.
  TestBed.resetTestingModule();
  const early = TestBed.inject(CartService);
  const option = { option_id: 1, merchant_id: 412 };
  early.addProduct({ option });
  early.incrementQuantity({ option });
  early.removeProduct({ option });
  expect([early.isCartEmpty(), requests.length]).toEqual([true, 0]);
});

it('orders nothing that has sold out, but what the customer has in storage', () => {
  const soldOut = (id: string, more: ProductRecord = {}): ServerCartItem => {
    const merchants = [{ merchant_id: 412, product_options: [{ option_id: id, quantity: 0 }] }];
    return { product: { id, merchants, ...more }, option_id: id, quantity: 1 };
  };
  // Its option has a quantity of 0, like that of 'gone'; stored_item_action is what keeps it in
  // the order.
  const stored = soldOut('stored', { stored_item_action: 'release_from_storage' });
  service.setCartContentFromResponse([{ ...openCart, items: [product('r1'), soldOut('gone')] }]);
  const ordered = () => Object.values(service.generateCartStructure().products);
  expect(ordered()).toEqual([{ product: expect.objectContaining({ option_id: 'r1' }) as unknown }]);
  service.setCartContentFromResponse([{ ...openCart, items: [stored] }]);
  expect(ordered()).toHaveLength(1);
});
