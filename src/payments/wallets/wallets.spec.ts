import { expect, it } from 'vitest';
import { type PaymentData, decodePaymentData, encodePaymentData, getTotalPrice, inCents } from './wallet-protocol';

it.each([
  ['$1,234,567.89', '1234567.89', 123_456_789],
  ['$19.99', '19.99', 1999],
  ['$0.00', undefined, undefined],
  ['Free', undefined, undefined],
])('charges %s', (value, total, cents) => {
  const amount = getTotalPrice([
    { title: 'total', value: '$5.00' },
    { title: 'Total', value },
  ]);
  expect(amount).toBe(total);
  expect(amount && inCents(amount)).toBe(cents);
});

it('hands names of any script to the payment window', () => {
  const data: PaymentData = {
    price_descriptors: [{ title: 'Total', value: '$5.00' }],
    wallet_type: 'google_pay',
    timestamp: '2027-01-01T00:00:00.000Z',
    merchant_name: 'Żubrówka & 酒 <b>',
    origin: 'https://shop.example',
  };
  expect(decodePaymentData(`?payment-data=${encodePaymentData(data)}`)).toEqual(data);
  expect(decodePaymentData('?payment-data=%')).toBeUndefined();
});
