/*
 * Builds events, gift cards and clubs from partial store records and checks the texts, addresses
 * and flags derived from them. Most cases are table rows that end with what is expected. Each case
 * makes its own model, so none depends on another.
 */
import { expect, it } from 'vitest';
import type { ClubRecord } from '../../core/rest/answers';
import { Club } from './club';
import { EGiftCard } from './e-gift-card';
import { Event } from './event';

/**
 * `show_in_sf` stays true, so a count that is not shown can only come from the numbers.
 */
const tickets = (available_tickets: number, tickets_count: number) =>
  new Event({ tickets_count, event_tickets_config: { available_tickets, show_in_sf: true } });

// 12 taken of 10 must not read as -2 remaining. With 0 offered the text still says "Sold Out"
// though the flag does not, so the text alone never tells whether to show it.
it.each([
  [10, 7, '<strong>3 Remaining Tickets</strong>', false, true],
  [10, 10, '<strong>Sold Out</strong>', true, true],
  [10, 12, '<strong>Sold Out</strong>', true, true],
  // No limit is no sold-out event.
  [0, 12, '<strong>Sold Out</strong>', false, false],
])('of %i tickets with %i taken reads %s', (offered, taken, text, isSoldOut, isShown) => {
  const event = tickets(offered, taken);
  expect(event.getRemainingTicketsText()).toBe(text);
  expect(event.isSoldOut).toBe(isSoldOut);
  expect(event.shouldShowTickets()).toBe(isShown);
});

it.each([
  [3_600_000, true],
  [-3_600_000, false],
])('sells tickets until the sale ends: %i ms from now', (distance, isOpen) => {
  // An hour either way leaves room for a slow run.
  const event = new Event({ sale_end_date: new Date(Date.now() + distance).toISOString() });
  expect(event.isFutureSaleDate()).toBe(isOpen);
});

it.each([
  ['gin-night.example', 'https://gin-night.example'],
  ['gin-night.example?seat=2', 'https://gin-night.example?seat=2'],
  ['/events/gin-night', '/events/gin-night'],
  ['gin-night.pdf', 'gin-night.pdf'],
])('leads to the event at %s, as its store has typed it', (url, address) => {
  const event = new Event({ url, online_event_url: url });
  expect([event.pageAddress, event.onlineAddress]).toEqual([address, address]);
});

it.each([
  [{ type: 'fixed_price', price: 50 }, '$50 eGift Card'],
  [{ type: 'price_range', price: 25, min_price: 25, max_price: 200 }, '$25 - $200 eGift Card'],
  [{ type: 'price_range', min_price: 25, max_price: null }, 'eGift Card from $25'],
  [{ type: 'fixed_price', price: null }, 'eGift Card'],
  [{ type: 'other' }, 'eGift Card'],
])('names the gift card %o', (record, name) => {
  expect(new EGiftCard(record).name).toBe(name);
});

// The plan is taxed at the club's own rate: 6.03 / 72 is 8.375%, so 38 becomes 41.18, and 78.03 +
// 41.18 gives 119.21. Without a total there is no estimate.
it.each<[string, Partial<ClubRecord>, number, string, string]>([
  [
    'with its tax and plan',
    { amount: 72, tax_amount: 6.03, total_amount: '78.03', cycle: 'month' },
    38,
    '$119.21 / month',
    '$72.00 /Monthly',
  ],
  ['in words', { display_amount: 'from $48', total_amount: null, cycle: null }, 0, '', 'from $48 /Monthly'],
  ['not at all', { display_amount: null, total_amount: '30', cycle: null, cycle_friendly_name: null }, 0, '$30.00', ''],
])('tells the price of a club %s', (_, record, subtotal_amount, estimate, text) => {
  // The record is spread last, so its null can replace "Monthly".
  const club = new Club({ cycle_friendly_name: 'Monthly', ...record });
  expect(club.getPriceCycle({ id: 1, description: 'Plan', subtotal_amount })).toBe(estimate);
  expect(club.priceText).toBe(text);
});

it('tells how the goods of a club reach its members, and which plans it has', () => {
  const plan = { id: 2, description: 'Six bottles', is_selectable: true };
  const club = new Club({
    ...{ total_amount: '25.5', cycle: 'month', allow_pickup: false },
    addons: [
      { id: 1, description: 'Delivery', is_delivery_fee: true },
      { id: 4, description: 'Last year’s', is_selectable: true, active: false },
      plan,
    ],
  });
  expect([club.hasPickup(), club.hasDelivery(), club.hasShipping()]).toEqual([false, true, false]);
  expect([club.hasFulfiller, club.hasManyFulfillers]).toEqual([false, false]);
  // The plan says nothing of being active and still counts, unlike the one with an explicit false.
  expect(club.selectableAddons).toEqual([plan]);
  expect(club.getPriceCycle()).toBe('$25.50 / month');
  const bare = new Club({ id: 3, addons: null, fulfillers: null, limited_cycle_options: null });
  expect([bare.addons, bare.fulfillers, bare.limited_cycle_options]).toEqual([[], [], []]);
});
