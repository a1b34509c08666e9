/*
 * Feeds cartsFrom lists with broken entries and with numbers sent as text, and checks that one bad
 * entry costs only itself.
 */
import { expect, it, vi } from 'vitest';
import { sampleProduct, stockUnit } from '../../testing';
import { cartsFrom } from './server-carts';

it('takes what is readable of an odd list, whatever a store is called', () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const item = { product: sampleProduct('Red'), option_id: 'Red', quantity: 2 };
  // Only the last item becomes a line. The first two have no product, and the 5 has no flatMap, so
  // lineFrom throws and the item is logged and left out.
  const items = [null, {}, { ...item, product: { merchants: 5 } }, item];
  const carts = cartsFrom([null, { cart_type: '__proto__', items }, { cart_type: 412, items }, { cart_type: 413 }]);
  const quantities = Object.entries(carts).map(([key, { products }]) => [
    key,
    Object.values(products!).map(({ quantity }) => quantity),
  ]);
  // Whole numbers come first among an object's keys, so "__proto__" stands last here although it
  // was listed before 412.
  expect(quantities).toEqual([
    ['412', [2]],
    ['413', []],
    ['__proto__', [2]],
  ]);
  expect({}).not.toHaveProperty('products');
  expect(() => cartsFrom({})).toThrow('no list of carts');
});

it('counts on from numbers that a server repeats as the text of a form', () => {
  const asText = {
    quantity: '2',
    estimated_price: '12.5',
    stock_unit: { ...stockUnit('Case', 0), num_of_base_units: '6' },
  };
  const item = { product: sampleProduct('Red'), option_id: 'Red', ...asText };
  const [line] = Object.values(cartsFrom([{ cart_type: 412, items: [item] }])['412']!.products!);
  expect(line).toMatchObject({ quantity: 2, price: 12.5, stock_unit: { num_of_base_units: 6 } });
});
