/*
 * Feeds cartsFrom a list with null, empty and malformed entries and expects the readable items to
 * remain.
 */
import { expect, it, vi } from 'vitest';
import { sampleProduct } from '../testing';
import { cartsFrom } from './server-carts';

it('takes what is readable of an odd list, whatever a store is called', () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const item = { product: sampleProduct('Red'), option_id: 'Red', quantity: 2 };
  const items = [null, {}, { ...item, product: { merchants: 5 } }, item];
  const carts = cartsFrom([null, { cart_type: '__proto__', items }, { cart_type: 412, items }, { cart_type: 413 }]);
  const quantities = Object.entries(carts).map(([key, { products }]) => [
    key,
    Object.values(products!).map(({ quantity }) => quantity),
  ]);
  // Object.entries puts integer-like keys first, so __proto__ stands last though its cart precedes
  // 412.
  expect(quantities).toEqual([
    ['412', [2]],
    ['413', []],
    ['__proto__', [2]],
  ]);
  // Had that cart been written onto Object.prototype, every plain object would now have products.
  expect({}).not.toHaveProperty('products');
  expect(() => cartsFrom({})).toThrow('no list of carts');
});
