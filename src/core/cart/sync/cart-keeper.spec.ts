import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { CustomerManager } from '../../customer/customer-manager';
import { Product } from '../../models/product';
import { openCart, sampleProduct, type SampleCartServer } from '../../testing';
import type { CartManager } from '../cart-manager';
import { CartKeeper } from './cart-keeper';
import { noteSpending } from './spent-carts';

const shelf = [sampleProduct('Red', { option_id: 'r1' }), sampleProduct('Gin', { option_id: 'g1' })];
const [red, gin] = shelf.map((product) => new Product(product)) as [Product, Product];

let server: SampleCartServer;
let manager: CartManager;
let visit: string;

/** The next page of the site, whose visit the server may not know any more. */
const openNext = async (name: string) => {
  const carts = name === visit ? [...server.carts] : [];
  visit = name;
  TestBed.resetTestingModule();
  ({ server, manager } = await openCart(shelf));
  for (const [key, cart] of carts) server.carts.set(key, cart);
  TestBed.inject(CartKeeper).start();
  manager.loadFromRemote(412, true);
  await server.calm();
};

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const call = (asked: string) => Promise.resolve(asked === 'SDK_visit' ? visit : undefined);
  window.ostrelWidget = { utils: { remote_function: { call, register: () => undefined } } } as never;
  await openNext('first');
  manager.addToCart({ product: red, quantity: 2 });
  await server.calm();
});

const held = () => server.quantities('412');

it('takes a visitor’s cart along to a visit that the server does not know, once, with all that he changes', async () => {
  await openNext('second');
  expect(held()).toEqual({ r1: 2 });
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

it('believes the server where the browser keeps its cookies: the cart may have changed in the shop', async () => {
  server.carts.clear();
  await openNext('first');
  expect(held()).toEqual({});
  await openNext('second');
  expect(held()).toEqual({});
});

it.each([
  ['ordered, and the answer got lost', () => noteSpending('begun'), {}],
  ['refused by the till', () => [noteSpending('begun'), noteSpending('refused')], { r1: 2 }],
  [
    'in the account of whoever has signed in',
    async () => {
      server.customer = { id: 5, name: 'Ann' };
      await TestBed.inject(CustomerManager).refreshCustomer();
      await server.calm();
    },
    {},
  ],
])('hands over what is left when the cart was %s', async (_, happen, outcome) => {
  await happen();
  await openNext('second');
  expect(held()).toEqual(outcome);
});
