/*
 * Checks the components and the service that tell a store's hours: the line with the next opening,
 * the table of the week and the contact line. Only Date is faked, so each test sets the moment it
 * needs while rendering goes on in real time.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { show } from '../../core/testing';
import { ClosestOpeningHoursComponent } from './closest-opening-hours.component';
import { StoreHoursComponent } from './store-hours.component';
import { StoreInfoLineComponent } from './store-info-line.component';
import { TimeService } from './time.service';
import type { WeeklyHours } from './weekly-hours';

const times = (opening: string, closing: string) => ({ opening, closing });
const DAY = times('09:00', '18:00');

/**
 * 4 March 2026 is a Wednesday. Without a zone in the text it is local time, which matches a store
 * that names no time zone.
 */
const WEDNESDAY = (time: string) => new Date(`2026-03-04T${time}`);
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }));

// The closing minute already counts as closed: at 18:00 the line moves on to tomorrow. Equal times
// mean a closed day, while 00:00 after 16:00 means midnight. At 01:30 Tuesday's hours still run
// and are called "Today"; at 02:00 they are over and Wednesday's take their place. A store open on
// Wednesdays only shows "Wed", since its next opening is a week away.
it.each<[string, string, WeeklyHours, string | undefined]>([
  ['before it opens', '07:00', { wed: DAY, thu: DAY }, 'Today 9:00 AM - 6:00 PM'],
  ['once it has closed', '18:00', { wed: DAY, thu: DAY }, 'Tomorrow 9:00 AM - 6:00 PM'],
  ['on a closed day', '12:00', { wed: times('00:00', '00:00'), sat: DAY }, 'Sat 9:00 AM - 6:00 PM'],
  ['when it opens on this weekday only', '19:00', { wed: DAY }, 'Wed 9:00 AM - 6:00 PM'],
  ['until midnight', '23:30', { wed: times('16:00', '00:00'), thu: DAY }, 'Today 4:00 PM - 12:00 AM'],
  ['until two in the night', '20:00', { wed: times('16:00', '02:00'), thu: DAY }, 'Today 4:00 PM - 2:00 AM'],
  ['after midnight', '01:30', { tue: times('16:00', '02:00'), wed: DAY }, 'Today 4:00 PM - 2:00 AM'],
  ['after the night', '02:00', { tue: times('16:00', '02:00'), wed: DAY }, 'Today 9:00 AM - 6:00 PM'],
  ['when it never opens', '12:00', { wed: times('', ''), thu: null }, undefined],
])('tells until when a store is open: %s', async (_case, time, business_hours, text) => {
  vi.setSystemTime(WEDNESDAY(time));
  const { element, settled } = show(ClosestOpeningHoursComponent, { business: { business_hours } });
  await settled();
  // An empty line becomes undefined here, to match the row of a store that never opens; the label
  // below is then missing too.
  expect(element.textContent.trim() || undefined).toBe(text);
  expect(element.querySelector('[aria-label]')?.ariaLabel).toBe(text && `Open ${text}`);
});

it('goes by the clock of the store, wherever its shopper is', async () => {
  // Ten at night in Honolulu, three in the morning of Thursday in New York.
  vi.setSystemTime(new Date('2026-03-05T08:00:00Z'));
  // Both lines are drawn at the same instant and differ in their time zone alone, so Honolulu
  // still gets Wednesday's hours and New York already Thursday's.
  const business_hours = { wed: times('10:00', '23:00'), thu: DAY };
  const lines = ['Pacific/Honolulu', 'America/New_York'].map((timezone) =>
    show(ClosestOpeningHoursComponent, { business: { business_hours, timezone } }),
  );
  for (const { settled } of lines) await settled();
  expect(lines.map(({ element }) => element.textContent.trim())).toEqual([
    'Today 10:00 AM - 11:00 PM',
    'Today 9:00 AM - 6:00 PM',
  ]);
});

it('knows the days on which a store opens, and puts today last', () => {
  vi.setSystemTime(WEDNESDAY('12:00'));
  const time = TestBed.inject(TimeService);
  // Days count from Sunday as 0 and come back in that order, not as given. Sunday is left out
  // because its times are empty.
  expect(time.getOpenDaysIndexes({ fri: DAY, mon: DAY, sun: times('', '') })).toEqual([1, 5]);
  expect(time.getOpenDaysIndexes(undefined)).toEqual([]);
  expect(Object.keys(time.getSortedStoreHours({ wed: DAY })).join()).toBe('thu,fri,sat,sun,mon,tue,wed');
});

it('shows the week with its exceptions', async () => {
  const dataSource: WeeklyHours = {
    mon: times('00:15', '13:30'),
    tue: { ...times('', ''), message: 'Labor Day', original_hours: DAY },
    wed: times('00:00', '00:00'),
  };
  // Leaves out the heading row. These are functions so that the table is read afresh after its
  // inputs change.
  const rows = () => page.getByRole('row').elements().slice(1);
  const texts = () =>
    rows().map((row) => [...row.children].map((cell) => cell.textContent.trim().replace(/\s+/g, ' ')));
  const { give } = show(StoreHoursComponent, { dataSource, title: 'Store Hours' });
  await expect.element(page.getByRole('table', { name: 'Store Hours Table' })).toBeVisible();
  // Where a day has regular hours they come first in each cell, followed by those of the
  // exception.
  expect(texts()).toEqual([
    ['Mon', '12:15AM', '1:30PM'],
    ['Tue (Labor Day)', '9:00AM Closed', '6:00PM Closed'],
    ['Wed', 'Closed', 'Closed'],
  ]);
  await expect.element(page.getByRole('cell', { name: 'Closes at 1:30PM' })).toBeVisible();

  // This very title changes the wording of closed days: Wednesday's two cells become a single
  // "Unavailable".
  give({ title: 'Delivery Hours', linkElementId: 'delivery-info' });
  const title = page.getByRole('link', { name: 'Delivery Hours' });
  await expect.element(title).toHaveAttribute('href', '/fulfillment-policy#delivery-info');
  expect(texts()[2]).toEqual(['Wed', 'Unavailable']);
});

// A contact line is a link only if it has a purpose and a usable value; otherwise it is a group.
// In an address "#" must be encoded, or the rest of it would be cut off as a fragment.
it.each([
  ['phoneClicked', '(914) 555-0141', 'tel:(914) 555-0141'],
  ['phoneClicked', 'missing', undefined],
  ['emailClicked', 'a@b.example', 'mailto:a@b.example'],
  ['addressClicked', '18 Harbor St, Apt #5', '/outside/maps/place/18%20Harbor%20St,%20Apt%20%235'],
  [undefined, '18 Harbor St', undefined],
] as const)('leads from a contact line to its purpose: %s %s', async (onClick, value, href) => {
  const config = { value, fsIconValue: 'faPhoneAlt', ariaLabel: 'Store: ', onClick } as const;
  const { element } = show(StoreInfoLineComponent, { config });
  await expect.element(page.getByRole(href ? 'link' : 'group', { name: `Store: ${value}` })).toBeVisible();
  expect(element.querySelector('a')?.getAttribute('href')).toBe(href);
});
