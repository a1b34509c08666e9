/*
 * Checks the wording of an event's status at a fixed time, then the ticket list in a real page
 * with recorded requests. The list is shown for one customer with two orders, then for another
 * with none.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { openPage, recordRequests, show, success } from '../../core/testing';
import { EventStatusPipe } from './event-status.pipe';
import { MyEventsComponent } from './my-events.component';

// The status cases replace the clock; without this the later test would compute its times from the
// faked date.
afterEach(() => vi.useRealTimers());

// For the third row the days differ by 1, but 11:00 is earlier than 20:00, so 0 full days remain;
// the start is on another day, hence not "Today". The 13th gives 8 full days and passes the limit
// of 7, the 36th gives 31 and passes 30. In the last row the end lies before the start, so the
// event lasts a moment at 17:00.
it.each([
  [5, 9, 5, 22, 'Happening now'],
  [5, 21, 5, 23, 'Today'],
  // Less than a day away, and yet tomorrow.
  [6, 9, 6, 11, 'Next 7 days'],
  [12, 21, 12, 22, 'Next 7 days'],
  [13, 21, 13, 22, 'Next 30 days'],
  [35, 21, 35, 22, 'Next 30 days'],
  [36, 21, 36, 22, 'Future'],
  [5, 17, 5, 19, 'Past'],
  [5, 17, 4, 19, 'Past'],
])('at 20:00 on the 5th, an event from %i, %i:00 to %i, %i:00 reads "%s"', (day, hour, endDay, endHour, status) => {
  // Months count from 0, so this is March, and day 35 rolls over to 4 April. The times are local,
  // as the pipe reads the device's clock.
  const at = (...time: [number, number]) => new Date(2026, 2, ...time);
  vi.useFakeTimers({ now: at(5, 20), toFake: ['Date'] });
  const event = { start_time: at(day, hour).toISOString(), end_time: at(endDay, endHour).toISOString() };
  expect(new EventStatusPipe().transform(event)).toBe(status);
});

it('shows the tickets of whoever is signed in, and where there are more', async () => {
  openPage({}, '/profile?section=my_events');
  // Start and end are both an hour ago, which makes the first card "Past".
  const time = new Date(Date.now() - 3_600_000).toISOString();
  const event = {
    title: 'Port Night',
    start_time: time,
    end_time: time,
    store_name: 'Mill Park',
    address: '1 Mill Road',
  };
  const ticket = {
    ...{
      id: '1',
      order_items: [{ item_reference: 'lref_Event_77' }],
      payment_details: { total_amount: { units: 50 } },
    },
    payment_method: { info: {}, friendly_info: 'Visa ending in 4242' },
    order_item_metadata: { ...event, number_of_units: 2, event_tickets_config: { ticket_price: 25 } },
  };
  let orders: readonly object[] = [ticket, { ...ticket, id: '2', order_state: 'refunded', payment_method: null }];
  // Reads the variable at each request, so assigning it later changes the next answer.
  const requests = recordRequests(() => success({ orders, order_count: orders.length }));
  const customers = TestBed.inject(CustomerManager);
  customers.updateCustomer(new CustomerModel({ id: 1 }));
  show(MyEventsComponent);
  const cards = page.getByRole('article');
  await expect
    .element(cards.first())
    .toHaveTextContent(/Port Night.*Mill Park 1 Mill Road\s*2 Tickets\s*Past\s*\$50.00 \(2 X \$25\)/);
  await expect.element(cards.first()).toHaveTextContent('Paid with Visa ending in 4242');
  await expect.element(cards.last()).toHaveTextContent('Cancelled');
  await expect.element(cards.last()).not.toHaveTextContent('Paid with');
  const details = page.getByRole('link', { name: 'View Event Details of Port Night' }).first();
  // The event has no slug, so the address takes 77 from the item reference.
  await expect.element(details).toHaveAttribute('href', '/events/77');
  expect(requests[0]!.query).toContainEqual(['item_reference_type', 'EVENT_TICKET']);

  orders = [];
  // The new id alone makes the list load again; nothing is shown anew by the test.
  customers.updateCustomer(new CustomerModel({ id: 2 }));
  await expect.element(page.getByRole('link', { name: 'See All Events' })).toHaveAttribute('href', '/events');
  await expect.element(cards.first()).not.toBeInTheDocument();
});
