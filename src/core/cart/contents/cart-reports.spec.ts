/*
 * Checks what the analytics hear when the carts change. Two spies write each call down as a signed
 * text such as "Red +3", and the tests compare the whole list, so order and surplus reports count
 * too. Three Red lie in the cart before a test begins, which is why the expected lists start with
 * "Red +3".
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { AnalyticsManager } from '../../analytics/analytics-manager';
import { Product } from '../../models/product';
import { openCart, sampleProduct, type SampleCartServer } from '../../testing';
import type { CartManager } from '../cart-manager';
import { CartRefill } from './cart-refill';

const red = new Product(sampleProduct('Red', { option_id: 'r1', price: 20 }));
/**
 * Two are in stock: asking for five at once brings no report, while a refill that wants four puts
 * in two.
 */
const gin = new Product(sampleProduct('Gin', { option_id: 'g1', quantity: 2 }));

let server: SampleCartServer;
let manager: CartManager;
let reported: string[];

beforeEach(async () => {
  ({ server, manager } = await openCart([red, gin].map((product) => product.toJSON())));
  reported = [];
  const analytics = TestBed.inject(AnalyticsManager);
  vi.spyOn(analytics, 'addToCart').mockImplementation(
    ({ name, quantity }) => void reported.push(`${name} +${quantity}`),
  );
  vi.spyOn(analytics, 'removeFromCart').mockImplementation(
    ({ name, quantity }) => void reported.push(`${name} -${quantity}`),
  );
  manager.addToCart({ product: red, quantity: 3 });
  await server.calm();
});

// A report is the difference between the lines before and after. The former order wants four of
// both: Red goes from 3 to 4 and gives +1, Gin from 0 to 2 and gives +2.
it.each<[what: string, change: () => unknown, outcome: readonly string[]]>([
  ['a bottle more', () => manager.increaseQuantity(red), ['Red +1']],
  ['a bottle less', () => manager.decreaseQuantity(red), ['Red -1']],
  ['a case', () => manager.addCaseToCart(red), ['Red +12']],
  ['the same once more', () => manager.addToCart({ product: red, quantity: 3 }), []],
  ['a line that is taken out', () => manager.removeFromCart({ product: red }), ['Red -3']],
  ['what was not there', () => manager.removeFromCart({ product: gin }), []],
  ['more than there is', () => manager.addToCart({ product: gin, quantity: 5 }), []],
  ['a cleared cart', () => manager.clearCart(), ['Red -3']],
  ['goods put into storage', () => manager.moveProductToCart({ product: red, storedItemType: 'put_in_storage' }), []],
  [
    'a former order',
    () => TestBed.inject(CartRefill).fill([red, gin].map((product) => ({ ...product.toJSON(), quantity: 4 }))),
    ['Red +1', 'Gin +2'],
  ],
])('reports %s by the pieces that came in or left', async (_, change, outcome) => {
  vi.spyOn(console, 'error').mockReturnValue();
  await change();
  await server.calm();
  expect(reported).toEqual(['Red +3', ...outcome]);
});

it('reports that a refused bottle is out again', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // Set only now, when the three Red have been accepted. The Gin is reported at once, and taken
  // back when the refusal comes.
  server.objection = () => 'This store is closed.';
  manager.addToCart({ product: gin, quantity: 1 });
  await vi.waitFor(() => expect(reported).toEqual(['Red +3', 'Gin +1', 'Gin -1']));
});
