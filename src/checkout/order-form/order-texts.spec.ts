/*
 * Checks the texts made from records of an order, pipes and plain functions alike. One table
 * drives them all: a plain function is wrapped in an object with a transform, so that the test
 * body calls both the same way.
 */
import { expect, it } from 'vitest';
import { GiftCardNamePipe, ShippingOptionsFilterPipe, addressFormat, priceInt } from './order-texts';

const address = { street_address: '1 Quay', city: 'Port', state: 'NY', zipcode: '10001' };

it.each([
  [new GiftCardNamePipe(), { to: 'Ann', email: 'ann@example.com' }, 'Ann'],
  [new GiftCardNamePipe(), { to: ' ', email: 'ann@example.com' }, 'ann@example.com'],
  [new GiftCardNamePipe(), undefined, 'Myself :)'],
  [new ShippingOptionsFilterPipe(), { pretty_name: 'Ground', amount: 5 }, 'Ground - $5.00'],
  [{ transform: priceInt }, 1234.5, '1,234.50'],
  [{ transform: addressFormat }, { name: 'Shop', address }, 'Shop: 1 Quay, Port, NY 10001'],
  [{ transform: addressFormat }, {}, null],
])('writes records of an order as text', (pipe, record, text) => {
  // The rows hold records of different types, so the cast to never lets one call take them all.
  expect(pipe.transform(record as never)).toBe(text);
});
