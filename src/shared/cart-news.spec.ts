/*
 * Runs tellOfCart against two fake carts in one sequence, where each step starts from the count
 * and the pending request that the step before left behind.
 */
import { expect, it, vi } from 'vitest';
import { tellOfCart } from './cart-news';

it('tells which way the shopper changed the cart himself, once it has changed, and nothing of what others do', () => {
  let pieces = 1;
  let changed!: () => void;
  const carts = {
    getCompressedCart: () => ({
      a: { products: [{ quantity: 1 }], sub_total: 0.1 },
      b: { products: [{ quantity: pieces }], sub_total: 0.2 },
    }),
    onChange: (callback: () => void) => (changed = callback),
  };
  const tell = vi.fn();
  tellOfCart(carts, tell);
  const change = (to: number) => {
    pieces = to;
    changed();
  };

  change(5);
  expect(tell).not.toHaveBeenCalled();
  window.dispatchEvent(new CustomEvent('QZ_addToCart'));
  // Both carts together still hold 6 pieces, so nothing is told, and the request stays pending
  // until the count really changes.
  change(5);
  expect(tell).not.toHaveBeenCalled();
  change(6);
  // In floating point 0.1 + 0.2 gives 0.30000000000000004; contentOf rounds the sum to cents.
  expect(tell).toHaveBeenLastCalledWith('addToCart', { products: [{ quantity: 1 }, { quantity: 6 }], sub_total: 0.3 });
  // Whoever takes one of several away still sets how many there are.
  window.dispatchEvent(new CustomEvent('QZ_addToCart'));
  change(4);
  expect(tell.mock.lastCall![0]).toBe('removeFromCart');
  change(0);
  expect(tell).toHaveBeenCalledTimes(2);
});
