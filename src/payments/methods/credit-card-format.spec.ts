import { expect, it } from 'vitest';
import { PaymentMethod } from '../../shared/payment-method';
import { creditCardFormat } from './credit-card-format';

it.each([
  ['Visa **** 1111 03/27', { card_type: 'Visa', last_4: '1111', expiration_month: 3, expiration_year: '2027' }],
  ['Request an Invoice', { card_type: 'OutOfBand', last_4: 'oobp' }],
  ['Apple Pay', { card_type: 'ApplePay' }],
])('names "%s" once', (text, record) => {
  expect(creditCardFormat(new PaymentMethod(record))).toBe(text);
});
