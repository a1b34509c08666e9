/*
 * Checks the events pages in a browser: times by the store's clock, the calendar's layout, filters
 * and paging, the tickets button and single events. Tests that load data first open a page with
 * its configuration, then prepare the answers with recordRequests, and only then show a component,
 * since its first requests go out as soon as it stands. Several answers read variables of their
 * test, so changing such a variable changes what the next request gets. The spy on leaving the
 * page is shared by the whole file; it keeps the browser in place and tells where a click would
 * have led.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import type { EventRecord } from '../../core/rest/answers';
import { STORE, openPage, recordRequests, refusal, show, success } from '../../core/testing';
// Loaded ahead: the calls would wait for them while they are compiled.
import '../../core/rest/calls/later-calls';
import { Event } from '../../kit/sold/event';
import { pageExit } from '../../shared/leave-page';
import { storeTime } from '../../shared/store-time';
import { calendarDays } from './calendar/calendar-days';
import { EventTimePipe } from './days/event-time.pipe';
import { getCalendarParams } from './page/event-filters';
import { EventsComponent } from './page/events.component';
import './past-order/past-order.component';
import { EventComponent } from './single/event.component';
import { BuyOrAttendButtonComponent } from './ticket/buy-or-attend-button.component';

const HOUR = 3_600_000;
/**
 * Counted from the moment of the call, so negative hours lie in the past.
 */
const inHours = (hours: number) => new Date(Date.now() + hours * HOUR).toISOString();

/**
 * By default a free event that begins in a day and lasts two hours. The given fields come last and
 * replace whole values, so a new event_tickets_config keeps nothing of this one.
 */
const record = (id: string, fields: Partial<EventRecord> = {}): EventRecord => ({
  ...{ id, slug: `tasting-${id}`, title: `Tasting ${id}`, loose_reference: `lref_Event_${id}`, image: '' },
  ...{ start_time: inHours(24), end_time: inHours(26), event_tickets_config: { enable: true, ticket_price: 0 } },
  ...fields,
});
/**
 * The item's reference is the loose_reference of record('a'), so the order counts only for the
 * event with that id.
 */
const order = (order_state: string, fields: object = {}) => ({
  ...{ id: '1234567890', order_state, receiver: { id: STORE }, order_items: [{ item_reference: 'lref_Event_a' }] },
  ...fields,
});
const signIn = (id: number) => TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id }));
const button = (name: string | RegExp) => page.getByRole('button', { name });

let leave: ReturnType<typeof vi.spyOn>;
beforeEach(() => {
  leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
});
afterEach(() => vi.useRealTimers());

// New York is five hours behind UTC in January: 23:00Z is 6:00 PM, and 04:59Z is still 11:59 PM of
// the day before. Where start and end read the same, the hour stands there once.
it.each([
  ['one evening', '2026-01-05T23:00Z', '2026-01-06T02:00Z', {}, 'Mon, Jan 5, 2026', '6:00 PM - 9:00 PM'],
  ['a moment', '2026-01-05T23:00Z', '2026-01-05T23:00Z', {}, 'Mon, Jan 5, 2026', '6:00 PM'],
  ['all day', '2026-01-05T05:00Z', '2026-01-06T04:59Z', { all_day: true }, 'Mon, Jan 5, 2026', 'All Day'],
  // One day in London, two in the store.
  ['a night', '2026-01-06T03:00Z', '2026-01-06T06:00Z', {}, 'Mon, Jan 5, 10:00 PM - Tue, Jan 6, 2026, 1:00 AM', ''],
])('tells by the clock of the store when %s is', (_, start_time, end_time, fields, day, hours) => {
  openPage({ currentMerchant: { id: STORE, timezone: 'America/New_York' } });
  const event = { start_time, end_time, ...fields };
  expect(new EventTimePipe().transform(event)).toMatch(new RegExp(`^${day}(?: E[SD]T)?$`));
  // An event that lasts several days has its hours in the day already, so its row leaves them
  // empty and skips this check.
  if (hours) expect(new EventTimePipe().transform(event, true)).toMatch(new RegExp(`^${hours}(?: E[SD]T)?$`));
});

// The same hour comes from different moments: 23:00Z less five hours in winter, 22:00Z less four
// in summer. Without an end there is no dash, either.
it.each([
  ['2027-01-05T23:00:00Z', '6:00 PM EST'],
  ['2027-07-05T22:00:00Z', '6:00 PM EDT'],
])('names the hour and the zone of that day, also where nobody knows the end: %s', (start_time, hours) => {
  openPage({ currentMerchant: { id: STORE, timezone: 'America/New_York' } });
  expect(new EventTimePipe().transform({ start_time, end_time: null }, true)).toBe(hours);
});

it('lays events over the days of a month', () => {
  // March 2026 begins on a Sunday; many clocks change on the 8th.
  const on = (day: number, hour = 0) => new Date(2026, 2, day, hour).toISOString();
  // Months count from 0 in these dates, so the 2 above is March.
  const event = (id: string, start_time: string, end_time: string) => new Event(record(id, { start_time, end_time }));
  const events = [
    event('weekend', on(7, 18), on(9, 10)),
    event('brunch', on(9, 11), on(9, 13)),
    event('night', on(10, 22), on(11, 2)),
    event('until midnight', on(12, 20), on(13)),
    event('backwards', on(14, 20), on(14, 18)),
    ...['a', 'b', 'c'].map((id) => event(id, on(20, 12), on(20, 14))),
  ];
  const params = getCalendarParams(2, 2026);
  // Makes a short row of each day that has lines: its date, the lines in order, and 'more' where
  // some are left out. Days without lines drop out, which keeps the expected lists small.
  const shown = (joinsLines: boolean) =>
    calendarDays(events, params, joinsLines).flatMap(({ date, summaryEvents, seeMore }) => {
      // An entry can be empty; such a gap is no line.
      const lines = summaryEvents.flatMap((entry) => (entry ? `${entry.event.id}: ${entry.lineType}` : []));
      return lines.length ? [[date.getDate(), ...lines, ...(seeMore ? ['more'] : [])]] : [];
    });
  // These days look alike in both ways of laying out. An end at midnight, the first moment of the
  // 13th, adds no line there; an end before the start counts as the same day; and of three events
  // on the 20th two get lines.
  const rest = [
    [10, 'night: starts-today'],
    [11, 'night: end-today'],
    [12, 'until midnight: same-day'],
    [14, 'backwards: same-day'],
    [20, 'a: same-day', 'b: same-day', 'more'],
  ];
  // From the evening of the 7th to the morning of the 9th: a first day, a full day between, and a
  // last day that is expected below, where the two layouts differ.
  const weekend = [
    [7, 'weekend: starts-today'],
    [8, 'weekend: continuous'],
  ];
  // Brunch begins an hour after the weekend ends. It has a line of its own here, but none when
  // lines are joined.
  expect(shown(false)).toEqual([...weekend, [9, 'weekend: ends-and-starts', 'brunch: same-day'], ...rest]);
  expect(shown(true)).toEqual([...weekend, [9, 'weekend: ends-and-starts'], ...rest]);
  const days = calendarDays([], params, false);
  // The 31 days of March begin on a Sunday and fill up with four of April: 35 days, the first
  // being the 1st, and four muted.
  expect([days.length, days[0]!.date.getDate(), days.filter(({ muted }) => muted).length]).toEqual([35, 1, 4]);
  // January 2026 begins on a Thursday; so does the range of a month that is counted over the new year.
  expect(getCalendarParams(12, 2025).start_time).toBe(getCalendarParams(0, 2026).start_time);
});

it.each(['Pacific/Honolulu', 'Asia/Tokyo'])(
  'lays events over the days of a store in %s, wherever one looks',
  (timezone) => {
    openPage({ currentMerchant: { id: STORE, timezone } });
    // The hour is read in the store's zone, so these moments can fall on another date where the
    // test runs.
    const at = (time: string) => new Date(storeTime('2026-03-07', time, timezone)).toISOString();
    const day = new Event(record('all day', { start_time: at('00:00'), end_time: at('23:59'), all_day: true }));
    const days = calendarDays([day], getCalendarParams(2, 2026), false);
    expect([days.length, days[0]!.date.getDate()]).toEqual([35, 1]);
    // The event has to fill the 7th alone, without spilling into a neighbouring day for a browser
    // in another zone.
    expect(days.filter(({ completeEvents }) => completeEvents.length).map(({ date }) => date.getDate())).toEqual([7]);
  },
);

it('keeps words and store from month to month, and shows each event of a full one', async () => {
  const stores = [7, 8].map((id) => ({ merchant: { id, name: `Store ${id}` } }));
  openPage({ merchantConfigs: stores, currentMerchant: { id: STORE, chain: { id: 3 } } }, '/events?filter=calendar');
  const requests = recordRequests(({ query }) => {
    const given = Object.fromEntries(query);
    // The middle of the range that was asked for lies well inside the month shown, whichever month
    // the test runs in.
    const middle = new Date((Date.parse(given['start_time']!) + Date.parse(given['end_time']!)) / 2);
    const events = Array.from({ length: 35 }, (_, index) => {
      // Hour 34 rolls over to ten o'clock on the next day. So 34 events share one day, and the
      // last has a day to itself.
      const start_time = new Date(new Date(middle).setHours(10 + (index === 34 ? 24 : 0))).toISOString();
      return record(`${index}`, { start_time, end_time: start_time });
    });
    // The first answer holds 30 events and the second, with skip=30, the other 5. A page that is
    // not full ends the loading.
    return success({ events: events.slice(Number(given['skip']), Number(given['skip']) + 30) });
  });
  show(EventsComponent);
  await page.getByLabelText('Choose store').selectOptions('Store 8');
  await page.getByRole('searchbox').fill('rum');
  await button('Search').click();
  await button('Next month').click();
  await vi.waitFor(() => {
    const query = requests.at(-1)!.query.map(([key, value]) => `${key}=${value}`);
    // The store belongs to chain 3, so the chain is asked and not the store.
    expect(requests.at(-1)!.path).toBe('merchants/3/events.json');
    expect(query).toEqual(expect.arrayContaining(['text=rum', 'merchant_ids[]=8', 'skip=30']));
    // The server gets months counted from 0, so this is the next month. In December it is 12, with
    // the year unchanged.
    expect(query).toContain(`month=${new Date().getMonth() + 1}`);
  });
  // The event that only the second page brings has to show, either by its title or as a day's
  // button that counts one event.
  await expect
    .element(
      page
        .getByText('Tasting 34')
        .or(button(/, 1 event$/))
        .first(),
    )
    .toBeVisible();
});

it('follows the way back through its tabs, and says when events could not be loaded', async () => {
  openPage({}, '/events?filter=past&by-text=wine');
  let isOnline = false;
  // Looks at isOnline for each request, so the second try can succeed where the first was refused.
  const requests = recordRequests(() => (isOnline ? success({ events: [record('a')] }) : refusal('We are closed')));
  show(EventsComponent);
  await expect.element(page.getByRole('alert')).toHaveTextContent('We are closed');
  // Both come from the address: the past tab puts the latest first, and by-text fills the search.
  expect(requests[0]!.query).toEqual(
    expect.arrayContaining([
      ['order_by', 'start_time DESC'],
      ['text', 'wine'],
    ]),
  );
  isOnline = true;
  await button('Try again').click();
  await page.getByRole('link', { name: 'Tasting a', exact: true }).click();
  // The mocked exit leaves the list standing, so the test can go on with its tabs.
  expect(leave.mock.calls[0]).toEqual(['/events/tasting-a']);
  await page.getByRole('tab', { name: 'This Week' }).click();
  // Changing the tab replaces the filter alone and keeps the words. It also adds a step to the
  // history, which the way back below needs.
  expect(window.location.search).toBe('?filter=this_week&by-text=wine');
  window.history.back();
  await expect.element(page.getByRole('tab', { name: 'Past' })).toHaveAttribute('aria-selected', 'true');
});

const PRICED = { event_tickets_config: { enable: true, ticket_price: 25 } };
const OVER = { start_time: inHours(-4), end_time: inHours(-2) };
// Each row gives the event's fields, the state of the customer's order, if there is one, and the
// buttons expected from first to last. "(off)" marks a disabled one.
it.each([
  ['a free event', {}, undefined, ['RSVP Here!']],
  ['one without a price', { event_tickets_config: { enable: true } }, undefined, ['RSVP Here!']],
  ['one with a price', PRICED, undefined, ['Get Tickets ($25.00)']],
  ['tickets that one has', PRICED, 'completed', ['View Your Tickets', 'Get Tickets ($25.00)']],
  ['a free place that one has', {}, 'completed', ["RSVP'd", 'RSVP Here!']],
  ['a place given back', {}, 'refunded', ['RSVP Here!']],
  ['a sold-out event', { sold_out: true }, undefined, ['Sold Out (off)']],
  ['a place in a sold-out event', { sold_out: true }, 'completed', ["RSVP'd", 'Sold Out (off)']],
  ['tickets of a past event', { ...PRICED, ...OVER }, 'completed', ['View Your Tickets']],
  ['a past event', { ...PRICED, ...OVER }, undefined, []],
])('offers for %s what can be done', async (_, fields, state, names) => {
  openPage();
  recordRequests(() => success(state ? [order(state)] : []));
  signIn(1);
  const { element, settled } = show(BuyOrAttendButtonComponent, { event: new Event(record('a', fields)) });
  await settled();
  // Without this wait the row that expects no buttons could pass while the orders are still
  // loading.
  await expect.element(page.getByRole('status', { name: 'Event button loading' })).not.toBeInTheDocument();
  // Cuts off the part of a label that names the event, which begins with "for Tasting".
  const buttons = [...element.querySelectorAll('button')].map(
    (one) => one.innerText.split(/\s*for Tasting/)[0]!.trim() + (one.disabled ? ' (off)' : ''),
  );
  expect(buttons).toEqual(names);
});

it('takes back a place in a sold-out event, also when the answer gets lost, and gives it to nobody again', async () => {
  openPage();
  let state = 'completed';
  let cancels = 0;
  recordRequests(({ path }) => {
    // The older, refunded order comes first, and must not hide the one that still holds.
    if (!path.endsWith('/cancel')) return success([order('refunded', { id: 'older' }), order(state)]);
    // The first try is refused and changes nothing. The second takes the place back, but its
    // answer fails, so only asking for the orders again can tell that it worked.
    if (cancels++ === 0) return refusal('Ask at the counter');
    state = 'refunded';
    throw new TypeError('No line');
  });
  signIn(1);
  show(BuyOrAttendButtonComponent, { event: new Event(record('a', { sold_out: true })) });
  await button("RSVP'd").click();
  // The order's number is shown by the first eight digits of its id.
  await expect.element(page.getByRole('heading', { name: 'Order #12345678', exact: true })).toBeVisible();
  await button('Cancel RSVP').click();
  await expect.element(page.getByText('Ask at the counter')).toBeVisible();
  await button('Cancel RSVP').click();
  await expect.element(button('Cancel RSVP')).not.toBeInTheDocument();
  await button(/^Close$/).click();
  await expect.element(button("RSVP'd")).not.toBeInTheDocument();
  // Giving the place back does not put the event on sale again.
  await expect.element(button(/^Sold Out/)).toBeDisabled();
});

it("shows nobody another customer's tickets", async () => {
  openPage();
  let orders = [order('completed')];
  const requests = recordRequests(() => success(orders));
  signIn(1);
  show(BuyOrAttendButtonComponent, { event: new Event(record('a')) });
  await button("RSVP'd").click();
  await expect.element(page.getByRole('dialog')).toBeVisible();
  orders = [];
  // The next customer has no orders, so both the open dialog and the button of the first one have
  // to go.
  signIn(2);
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  await expect.element(button("RSVP'd")).not.toBeInTheDocument();
  const asked = requests.length;
  // A customer who is ready but has no id stands for nobody being signed in. The count taken
  // before shows that no orders are asked for then.
  TestBed.inject(CustomerManager).updateCustomer(Object.assign(new CustomerModel(), { isReady: true }));
  await expect.element(button('RSVP Here!')).toBeVisible();
  expect(requests.length).toBe(asked);
});

it('sells tickets for the event that it shows, whichever answer comes last, and needs no map', async () => {
  openPage();
  // Holds back the answer for each event until the test calls its function, which lets the test
  // choose their order.
  const answers = new Map<string, () => void>();
  recordRequests(({ path }) => {
    const id = /events\/(.)\.json/.exec(path)?.[1];
    // Other requests, such as that for orders, get an empty answer at once.
    if (!id) return success([]);
    return new Promise((resolve) => answers.set(id, () => resolve(success({ event: record(id) }))));
  });
  TestBed.inject(CustomerManager).updateCustomer(Object.assign(new CustomerModel(), { isReady: true }));
  const { give } = show(EventComponent, { eventId: 'a' });
  await vi.waitFor(() => expect(answers.has('a')).toBe(true));
  give({ eventId: 'b' });
  // Until b has been asked for there is nothing to call; this throws, and waitFor tries again.
  await vi.waitFor(() => answers.get('b')!());
  // The answer for a arrives last, though the component has moved on to b. It must change neither
  // the heading nor the event that is sold.
  answers.get('a')!();
  await expect.element(page.getByRole('heading', { name: 'Tasting b' })).toBeVisible();
  await button('RSVP Here!').click();
  expect(leave).toHaveBeenCalledWith('/checkout/?event-id=b');
});

it('opens on the store that one shops at, and shows the address of the one that is chosen', async () => {
  openPage();
  // An address comes as plain text or as an object with full_address; both have to show. The store
  // that one shops at stands second, so picking the first would fail.
  const participating_merchants = [
    { id: 9, name: 'Mill Park', address: '1 Mill Road' },
    { id: STORE, name: 'Quay', address: { full_address: '2 Quay Row' } },
  ];
  recordRequests(() => success({ event: record('a', { participating_merchants }) }));
  show(EventComponent, { eventId: 'a' });
  await expect.element(page.getByLabelText('Store selector')).toHaveDisplayValue('Quay');
  await expect.element(button('2 Quay Row')).toBeVisible();
  await page.getByLabelText('Store selector').selectOptions('Mill Park');
  await button('1 Mill Road').click();
  expect(leave).toHaveBeenCalledWith(expect.stringContaining('1%20Mill%20Road'), { newWindow: true });
});

it('leaves tickets to the checkout of the phone app', async () => {
  openPage({ isMobileApp: true });
  const getTickets = vi.fn();
  // The app's own checkout takes the place of the page's, which is why nothing may leave the page
  // below.
  window.ostrelWidget = { getTickets };
  show(BuyOrAttendButtonComponent, { event: new Event(record('a')), eventsListView: true });
  await button('RSVP Here!').click();
  expect(getTickets).toHaveBeenCalledWith({ merchantId: STORE, context: 'event', contextId: 'a' });
  expect(leave).not.toHaveBeenCalled();
});

it('shows single events in a panel, too, and leaves the address to the page around it', async () => {
  // This address has a filter too, but it belongs to the recipes. In a panel it must be neither
  // read nor changed.
  openPage({ currentMerchant: { id: STORE } }, '/recipes?filter=past');
  const calls = recordRequests(({ path }) =>
    success(path.endsWith('events.json') ? { events: [record('7'), record('8')] } : { event: record('8') }),
  );
  const address = window.location.href;
  // The number after the last dash, 8, is the event that opens first.
  show(EventsComponent, { isInPanel: true, address: new URL('https://shop.test/events/tasting-8') });
  await expect.element(page.getByRole('heading', { name: 'Tasting 8' })).toBeVisible();
  await page.getByRole('link', { name: 'Back to Events' }).click();
  await page.getByRole('link', { name: 'More Details of Tasting 8' }).click();
  await page.getByRole('link', { name: 'Back to Events' }).click();
  // Coming back puts the focus on the link that was followed, so keyboard users keep their place.
  await expect.element(page.getByRole('link', { name: 'More Details of Tasting 8' })).toHaveFocus();
  await page.getByRole('tab', { name: 'This Month' }).click();
  // One request for the first list and one for the new tab: going to the event and back must not
  // load the list again.
  await expect.poll(() => calls.filter(({ path }) => path.endsWith('events.json')).length).toBe(2);
  // The event was opened twice, first by the address and then by its link, and is loaded each
  // time.
  expect(calls.filter(({ path }) => path.endsWith('events/8.json'))).toHaveLength(2);
  expect(window.location.href).toBe(address);
  expect(leave).not.toHaveBeenCalled();
});
