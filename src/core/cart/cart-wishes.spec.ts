/*
 * Checks that changes asked for before the page knows the cart are made once it does, on this page
 * or the next, and dropped when the shopper or store is no longer the same. Each test starts with
 * two bottles of r1 on the sample server and a manager that has loaded nothing. It asks for a
 * change, lets the cart become known, and then mostly compares the quantities on the server, not
 * those on the page.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { CustomerManager } from '../customer/customer-manager';
import { ShopperMark } from '../customer/shopper-mark';
import { Product } from '../models/product';
import { openPage, SampleCartServer, sampleProduct, STORE } from '../testing';
import { CartManager } from './cart-manager';
import { openWindow } from './testing/open-window';

const shelf = [sampleProduct('Red', { option_id: 'r1' }), sampleProduct('Gin', { option_id: 'g1', quantity: 2 })];
const [red, gin] = shelf.map((product) => new Product(product)) as [Product, Product];

let server: SampleCartServer;
/** Nobody has told this page yet who is there, or what his cart holds. */
let early: CartManager;

const inCart = () => server.quantities(String(STORE));
const twoBottles = { option_id: 'r1', quantity: 2, product_modifiers: {} };

beforeEach(() => {
  localStorage.setItem('qz_currentMerchantId', String(STORE));
  openPage();
  server = new SampleCartServer(shelf);
  server.carts.set(String(STORE), { id: 7, lines: [twoBottles] });
  early = TestBed.inject(CartManager);
  server.isPageBusy = () => early.isCartUpdating;
});

const untilKnown = async (carts: CartManager) => {
  await vi.waitFor(() => expect(carts.isCartReady).toBe(true));
  await server.calm();
};

/** The page to which the shopper has gone on. */
const openNextPage = async () => {
  const { carts } = openWindow();
  server.isPageBusy = () => carts.isCartUpdating;
  carts.initialLoad();
  await untilKnown(carts);
  return carts;
};

// The server already holds r1: 2. One more gives 3 and one less gives 1, while addToCart with 5
// sets 5 and does not add up to 7. The toggle button leaves the 2 bottles alone, because it was
// pressed without knowing of them.
it.each<[string, (carts: CartManager) => void, object]>([
  ['one more', (carts) => carts.increaseQuantity(red), { r1: 3 }],
  ['so many', (carts) => carts.addToCart({ product: red, quantity: 5 }), { r1: 5 }],
  ['one less', (carts) => carts.decreaseQuantity(red), { r1: 1 }],
  ['none', (carts) => carts.removeFromCart({ product: red }), {}],
  ['none, and then one', (carts) => void (carts.clearCart(), carts.increaseQuantity(red)), { r1: 1 }],
  ['some, by a button that knew of none', (carts) => carts.addOrRemoveProduct(red), { r1: 2 }],
  ['three, in a field that showed none', (carts) => carts.addOrRemove({ product: red, quantity: 3 }), { r1: 3 }],
])('makes what is asked before the cart is known: %s', async (_, ask, outcome) => {
  ask(early);
  // This pair cancels out only if both wishes are kept and made in order; otherwise g1 would show
  // up in the outcome.
  early.increaseQuantity(gin);
  early.removeFromCart({ product: gin });
  await TestBed.inject(CustomerManager).refreshCustomer();
  await untilKnown(early);
  expect(inCart()).toEqual(outcome);
});

it('makes it on the next page for whoever has gone on, and not once more when Back brings the first one up', async () => {
  early.increaseQuantity(red);
  await openNextPage();
  expect(inCart()).toEqual({ r1: 3 });
  // The first page loads its cart only now. Had it still held the wish, the quantity would become
  // 4.
  early.initialLoad();
  await untilKnown(early);
  expect(inCart()).toEqual({ r1: 3 });
});

it('says on the next page why it can not be made', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  early.increaseQuantity(red);
  server.objection = (update) => (update ? 'Red is not sold any more' : '');
  await openNextPage();
  await expect.poll(() => document.body.textContent).toContain('Red is not sold any more');
});

it.each<[string, () => unknown]>([
  ['somebody else is signed in', () => TestBed.inject(ShopperMark).settle({ customer: '6' })],
  ['he has signed out', () => TestBed.inject(ShopperMark).settle({ customer: '' })],
  ['he buys for another business', () => TestBed.inject(ShopperMark).settle({ business: '71' })],
  ['he has gone to another store', () => localStorage.setItem('qz_currentMerchantId', '413')],
  ['he has been away for long', () => vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 601_000)],
])('forgets it when %s', async (_, change) => {
  // The wish is made under a settled customer and business, so that each case changes just one
  // circumstance before the next page opens. The last case stops the clock 601 seconds ahead. A
  // wish that survived would give r1: 3.
  TestBed.inject(ShopperMark).settle({ customer: '5', business: '70' });
  early.increaseQuantity(red);
  change();
  await openNextPage();
  expect(inCart()).toEqual({ r1: 2 });
});
