/*
 * The scheduled day counts just while the payment is scheduled; the other two states fall back to
 * payment_date, though both dates are set.
 */
import { expect, it } from 'vitest';
import { Charge } from './charge';

it.each([
  ['scheduled', '2027-01-05'],
  ['succeeded', '2027-01-01'],
  ['canceled', '2027-01-01'],
])('a payment that was put off has the day on which it will be made, one that is %s has %s', (charge_state, day) => {
  const days = { payment_date: '2027-01-01', payment_scheduled_for: '2027-01-05' };
  expect(Charge.fromAPI({ id: 'P-1', charge_state, ...days }).paymentDate).toBe(day);
});
