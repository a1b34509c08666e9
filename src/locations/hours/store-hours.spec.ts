/*
 * Checks the calculations of StoreHours and the overview component that shows them. Dates are
 * built from local time for stores without a zone, so expected hours hold on any machine. Each
 * test sets the faked clock before it asks, because the answers count from the present moment.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { show } from '../../core/testing';
import { StoreHoursOverviewComponent } from './store-hours-overview.component';
import { type HoursType, StoreHours } from './store-hours';
import type { WeeklyHours } from './weekly-hours';

const times = (opening: string | null, closing: string | null) => ({ opening, closing });
const DAY = times('09:00', '17:00');
const BAR = times('16:00', '02:00');
/**
 * The 2nd and the 16th of March 2026 are both Mondays.
 */
const MONDAY = (time: string, day = '02') => new Date(`2026-03-${day}T${time}`);
const hoursOf = (business_hours: WeeklyHours, delivery_hours?: WeeklyHours) =>
  new StoreHours({ business_hours, delivery_hours });

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }));

// The weekday is named once the opening is a full day or more away: at 8:00 the answer is a bare
// "9:00", while at 19:00 the same store opens in six days and 14 hours, hence "Monday, 9:00". One
// unreadable time closes the whole day.
it.each<[string, string, WeeklyHours, boolean, string | undefined]>([
  ['a common day', '10:15', { mon: DAY, wed: DAY }, true, 'Wednesday, 9:00'],
  ['before it opens', '08:00', { mon: DAY }, false, '9:00'],
  ['after midnight', '01:00', { sun: BAR }, true, 'Sunday, 16:00'],
  ['this weekday only, in the evening', '19:00', { mon: DAY }, false, 'Monday, 9:00'],
  ['a time that nobody can read', '10:00', { mon: times('9 o’clock', '17:00') }, false, undefined],
])('tells whether a store is open, and when it opens next: %s', (_case, time, hours, isOpen, next) => {
  vi.setSystemTime(MONDAY(time));
  const store = hoursOf(hours);
  expect([store.isOpenNow(), store.getNextOpenTimeString()]).toEqual([isOpen, next]);
  expect(store.hasStoreHours()).toBe(next !== undefined);
  // The same object is asked again, so hours fixed at its creation would fail here.
  vi.setSystemTime(MONDAY(time, '16'));
  expect(store.isOpenNow(), 'on a page that has been open for two weeks').toBe(isOpen);
});

// The closing hour itself is never offered: at 10:15 a day until 17:00 ends with 16. At 17:10 a
// store closing at 17:30 is open but has no whole hour left, so even "Now" is gone. At 00:30 "Now"
// comes from Sunday's night and the rest from Monday's hours.
it.each<[string, string, WeeklyHours, string]>([
  ['open', '10:15', { mon: DAY }, 'Now 11 12 13 14 15 16'],
  ['in the hour of closing', '17:10', { mon: times('09:00', '17:30') }, 'Closed'],
  ['closed', '18:00', { mon: DAY }, 'Closed'],
  ['open since yesterday', '00:30', { sun: BAR, mon: BAR }, 'Now 16 17 18 19 20 21 22 23 0 1'],
])('offers the hours that are still to come: %s', (_case, time, hours, offered) => {
  vi.setSystemTime(MONDAY(time));
  const text = (type: HoursType, date: Date) =>
    hoursOf(hours)
      .getFutureWorkHours({ date, time: date }, type)
      .map((hour) => (hour instanceof Date ? hour.getHours() : hour))
      .join(' ');
  expect(text('pick_up', new Date())).toBe(offered);
  // These stores have no delivery hours, and those of the store don't fill in for them.
  expect(text('delivery', new Date())).toBe('Closed');
  // On today's date "Now" depends on the clock and not on the time passed in.
  expect(text('pick_up', MONDAY('00:00')).startsWith('Now')).toBe(offered.startsWith('Now'));
});

it('offers another day from its first whole hour, and leaves out the days that have none', () => {
  vi.setSystemTime(MONDAY('18:00'));
  // Monday is over at 18:00 and drops out, so Wednesday is the only list left, without its closing
  // hour 12.
  const schedule = hoursOf({ mon: DAY, wed: times('09:30', '12:00') }).getOpenSchedule('pick_up');
  expect(schedule.map((day) => day.map((hour) => (hour as Date).getHours()))).toEqual([[9, 10, 11]]);
});

it('shows today in one line, and the week with its exceptions behind it', async () => {
  vi.setSystemTime(MONDAY('12:00'));
  const merchant = {
    id: 1,
    delivery: true,
    business_hours: { mon: { ...times('12:30', '21:05'), message: 'Inventory', original_hours: DAY }, tue: null },
    delivery_hours: { mon: times(null, null) },
  };
  show(StoreHoursOverviewComponent, { merchant, isMobile: true, allowClick: true });
  const summary = page.getByRole('button');
  await expect
    .element(summary)
    .toHaveTextContent("Today's Store Hours: 12:30 pm - 9:05 pm 9:00 am - 5:00 pm Today's Delivery Hours: Closed");
  await summary.click();
  const store = page.getByRole('table', { name: 'Store Hours' });
  // Each cell puts the regular time before that of the exception, so the four times alternate.
  await expect
    .element(store.getByRole('row', { name: 'Mon' }))
    .toHaveTextContent(/Mon\s*9:00 am 12:30 pm 5:00 pm 9:05 pm/);
  await expect.element(store.getByText('Inventory')).toBeVisible();
  await expect.element(store.getByRole('row', { name: 'Tue' })).toHaveTextContent(/Tue\s*Closed/);
  const delivery = page.getByRole('table', { name: 'Delivery Hours' });
  // The same empty times read "Closed" in the line for today, which knows no order type, and "No
  // delivery" in the table.
  await expect.element(delivery.getByRole('row', { name: 'Mon' })).toHaveTextContent(/Mon\s*No delivery/);
});
