/*
 * Walks a visitor through several pages of a site against a sample server and checks what his cart
 * holds on the next one. Each page is a fresh test bed opened by openNext, and the browser's local
 * storage is what links them. Every test starts on the visit "first" with two of r1 in cart 412. A
 * new visit name gives a server without carts, so whatever is held there afterwards was handed
 * over by the page.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { CustomerManager } from '../../customer/customer-manager';
import { Product } from '../../models/product';
import { openCart, refusal, sampleProduct, type SampleCartServer, success } from '../../testing';
import { VornNetService } from '../../rest/vorn-net.service';
import type { CartManager } from '../cart-manager';
import { KEPT_CARTS } from './cart-reader';
import { CartKeeper } from './cart-keeper';

const shelf = [sampleProduct('Red', { option_id: 'r1' }), sampleProduct('Gin', { option_id: 'g1' })];
const [red, gin] = shelf.map((product) => new Product(product)) as [Product, Product];

let server: SampleCartServer;
let manager: CartManager;
let visit: string;

/** The next page of the site, whose visit the server may not know any more. */
const openNext = async (name: string) => {
  // Copied before openCart puts a new server into the variable. On the very first call visit is
  // still undefined, so the unset server is not touched.
  const carts = name === visit ? [...server.carts] : [];
  visit = name;
  TestBed.resetTestingModule();
  ({ server, manager } = await openCart(shelf));
  for (const [key, cart] of carts) server.carts.set(key, cart);
  // Injecting creates the keeper if nothing else has, so that it exists before the load.
  TestBed.inject(CartKeeper);
  manager.loadFromRemote(412, true);
  await server.calm();
};

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // Reads visit when called, so each page learns the name that openNext has just set.
  const call = (asked: string) => Promise.resolve(asked === 'SDK_visit' ? visit : undefined);
  window.ostrelWidget = { iframe: {}, utils: { remote_function: { call, register: () => undefined } } } as never;
  await openNext('first');
  manager.addToCart({ product: red, quantity: 2 });
  await server.calm();
});

const held = () => server.quantities('412');

it('takes a visitor’s cart along to a visit that the server does not know, once, with all that he changes', async () => {
  await openNext('second');
  expect(held()).toEqual({ r1: 2 });
  // Loading again on the same visit must not add the kept lines a second time: r1 has to be 2 on
  // the third visit, not 4.
  manager.loadFromRemote(412, true);
  await server.calm();
  manager.addToCart({ product: gin, quantity: 1 });
  await server.calm();
  await openNext('third');
  expect(held()).toEqual({ r1: 2, g1: 1 });
  manager.removeFromCart({ product: red });
  await server.calm();
  await openNext('fourth');
  expect(held()).toEqual({ g1: 1 });
});

describe('what another page of the site has put in meanwhile', () => {
  beforeEach(async () => {
    manager.addToCart({ product: gin, quantity: 1 });
    await server.calm();
    // Read before the next page opens, and put back afterwards under another version, as if a
    // different page had written it since.
    const kept = JSON.parse(localStorage.getItem(KEPT_CARTS)!) as object;
    await openNext('second');
    server.carts.clear();
    localStorage.setItem(KEPT_CARTS, JSON.stringify({ ...kept, version: 'newer' }));
  });

  // One r1 among the lines gets the whole update refused, so gin sent together with red fails as
  // well.
  const refuseRed = () => {
    const isRed = ({ option_id }: { option_id: unknown }) => option_id === 'r1';
    server.objection = (update) =>
      Object.values(update?.cart_content ?? {}).some(isRed) ? 'A product of this cart is not sold here.' : '';
  };

  it('does not get into the cart of a customer who signs in while it is handed over', async () => {
    refuseRed();
    const release = server.hold();
    manager.loadFromRemote(412, true);
    // The reading, and both lines together.
    for (const place of [0, 1]) await release(place);
    // The customer changes while later requests are still held, so the rest of the handover meets
    // an account.
    server.customer = { id: 5, name: 'Ann' };
    await TestBed.inject(CustomerManager).refreshCustomer();
    server.goOn();
    await server.calm();
    expect([held(), manager.areCartsKnown]).toEqual([{}, true]);
  });

  it('comes along without the one thing that the store no longer sells', async () => {
    refuseRed();
    manager.loadFromRemote(412, true);
    await server.calm();
    expect([held(), manager.quantityInCart(gin)]).toEqual([{ g1: 1 }, 1]);
  });
});

it('believes the server where the browser keeps its cookies: the cart may have changed in the shop', async () => {
  server.carts.clear();
  await openNext('first');
  expect(held()).toEqual({});
  // A new visit would bring back anything still kept, so an empty cart here shows that the
  // emptiness seen on the first visit was kept too.
  await openNext('second');
  expect(held()).toEqual({});
});

const order = () => TestBed.inject(VornNetService).transactions.placeOrder(null, {});
const signIn = () => TestBed.inject(CustomerManager).signIn('ann@elm.example', 'corkscrew', 412);
const badGateway = () => new Response('<h1>Bad gateway</h1>', { status: 502 });

// The last column is what the next visit holds. The same 502 leaves nothing after an order, which
// may have been placed, but keeps the cart after a sign-in.
it.each([
  ['an order whose answer got lost', order, badGateway, {}],
  ['an order that the till refused', order, () => refusal('Your card was declined.'), { r1: 2 }],
  ['a sign-in that failed', signIn, badGateway, { r1: 2 }],
  ['a sign-in of which the page did not hear any more', signIn, () => success({}), {}],
])('hands over what is left after %s', async (_, act, answer, outcome) => {
  server.answers['transactions'] = server.answers['users/customer/sign_in.json'] = answer;
  await act().catch(() => undefined);
  await openNext('second');
  expect(held()).toEqual(outcome);
});

it('keeps nothing of what is in an account', async () => {
  server.customer = { id: 5, name: 'Ann' };
  // The two of r1 were put in as a visitor, so what was kept before the sign-in has to go as well.
  await TestBed.inject(CustomerManager).refreshCustomer();
  await server.calm();
  await openNext('second');
  expect(held()).toEqual({});
});
