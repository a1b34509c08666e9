/*
 * Checks which moment orderDate shows for each kind of order, and that it is written in the
 * store's time zone.
 */
import { expect, it } from 'vitest';
import { orderDate } from './order-date';

/**
 * In New York this is 10:30 PM on March 4, so a slip into UTC would show another day.
 */
const made = { createdAt: '2027-03-05T03:30:00Z', paymentReceiverTimezone: 'America/New_York' };
const at = (start: string) => ({ ...made, deliveryWindow: { start, end: start } });

// The two pick-ups differ by store day: 16:00Z is March 5 there, so its start shows; 04:00Z is
// still March 4, the day of the order, so the order's own time shows.
it.each([
  ['delivery', at('2027-03-07T18:00:00Z'), 'Mar 7, 2027 1:00 PM'],
  ['delivery', { ...made, deliveryWindow: 'Now' }, 'Mar 4, 2027 10:30 PM'],
  ['pick_up', at('2027-03-05T16:00:00Z'), 'Mar 5, 2027 11:00 AM'],
  ['pick_up', at('2027-03-05T04:00:00Z'), 'Mar 4, 2027 10:30 PM'],
  ['shipping', made, 'Mar 4, 2027 10:30 PM'],
] as const)('says when a %s order is due, on the clock of its store', (offerType, order, shown) => {
  // Locale formatting may put a narrow no-break space before AM or PM; every kind of white space
  // is made a plain one before comparing.
  expect(orderDate({ offerType, ...order }).replace(/\s/g, ' ')).toBe(shown);
});
