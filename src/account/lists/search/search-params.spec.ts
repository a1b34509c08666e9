/*
 * Tests that a list's search state and the page's address stay in step. Most cases open a page at
 * an address, build the service inside an injection context and compare the criteria, limit and
 * page it gives. Writes go the other way, through setAllParams and setParams, and are read back
 * from the window's location. Where the address belongs to something else, the state must live
 * without touching it. The last group checks the bounds of day ranges in several time zones.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, describe, expect, it } from 'vitest';
import { cdp } from 'vitest/browser';
import { openPage } from '../../../core/testing';
import { AccountAddress } from '../../../kit/navigation/account-address';
import { daysOf, withDays } from './day-range';
import { writeFilter } from './list-filter-address';
import type { ListFilter } from './list-filter';
import { SearchParamsService } from './search-params.service';

const option = (label: string, key = label.toLowerCase()) => ({ label, key });
/**
 * The field names the column that a chosen range is put on. Without one the range falls on
 * created_at, as the time zone test shows.
 */
const DAYS = { ...option('Custom Range', 'custom'), type: 'dateSelector', field: 'billed_on' } as const;

/**
 * Both has a comma inside its key, which would show if keys were split like lists of labels. Past
 * is active here, yet an address without Due must give no criteria for it.
 */
const FILTERS: readonly ListFilter[] = [
  { label: 'Status', key: 'state_in', options: ['Paid', 'Unpaid', 'Gone'].map((label) => option(label)) },
  { label: 'Kind', key: 'kind_eq', singleValue: true, options: [option('Credit'), option('Both', 'a,b')] },
  { label: 'Day', key: 'billed_on_gt', singleValue: true, options: [option('This Week', 'last monday'), DAYS] },
  {
    label: 'Due',
    key: 'due',
    singleValue: true,
    options: [
      { ...option('Past', 'today'), ransackSelector: 'lt', active: true },
      { ...option('Late', 'today'), ransackSelector: 'lt', additionalRansack: { state_in: ['failed'] } },
    ],
  },
];

const newSearch = () =>
  TestBed.runInInjectionContext(
    () => new SearchParamsService(FILTERS, 'text_cont', { text_cont: 'Text', order_cont: 'Order #' }),
  );

function open(query: string): SearchParamsService {
  // The service reads the address in its constructor, so the page has to be open before it is
  // made.
  openPage({}, `/profile?section=payments&${query}`);
  return newSearch();
}

/**
 * Encoded twice, so that one layer is still there once the query string itself has been decoded.
 */
const range = (record: unknown) => `Day=${encodeURIComponent(encodeURIComponent(JSON.stringify(record)))}`;
/**
 * Both bounds are exclusive: the last millisecond before 1 March and the first instant of 1 April,
 * with the whole month between them.
 */
const march = { billed_on_gt: '2026-02-28T23:59:59.999Z', billed_on_lt: '2026-04-01T00:00:00.000Z' };
/**
 * Two predicates that the Day filter does not offer and a lower bound that is no date. Spread
 * after march, it replaces the good billed_on_gt, so only billed_on_lt is left to ask for.
 */
const hidden = { id_in: ['7'], created_at_gt: '2026-01-01', billed_on_gt: 'soon' };

// Late brings a state_in of its own, and Due comes after Status in the list, so its "failed"
// replaces "paid" when the criteria are merged. A filter with a single value keeps the first of
// two labels.
it.each<[string, object]>([
  ['', {}],
  ['Status=Unpaid', { state_in: ['unpaid'] }],
  ['Status=Paid,Gone&Kind=Both', { state_in: ['paid', 'gone'], kind_eq: 'a,b' }],
  ['Kind=Credit,Both', { kind_eq: 'credit' }],
  ['Due=Late&Status=Paid', { due_lt: 'today', state_in: ['failed'] }],
  ['query=a%26b&searchBy=order_cont', { text_cont: undefined, order_cont: 'a&b' }],
  ['query=x&searchBy=secret_eq&Status=%7B%22label%22', { text_cont: 'x' }],
  ['Day=This+Week', { billed_on_gt: 'last monday' }],
  [range({ label: 'Custom Range', additionalRansack: march }), march],
  [range({ label: 'Custom Range', additionalRansack: { ...march, ...hidden } }), { billed_on_lt: march.billed_on_lt }],
  [range({ label: 'Custom Range', additionalRansack: hidden }), {}],
  ['Day=Custom+Range', {}],
])('the address "%s" asks the server for what its filters say, and for nothing else', (query, criteria) => {
  // toEqual takes an undefined property for an absent one, so "text_cont: undefined" in a row
  // demands that the key is gone.
  expect({ ...open(query).ransackCriteria }).toEqual({ m: 'and', text_cont: '', ...criteria });
});

// A limit counts only if it is one of PAGE_SIZES, else the first size, 10, stays. A page that is
// negative or not whole becomes 0.
it.each([
  ['limit=25&page=3', 25, 3],
  ['limit=-1&page=1.5', 10, 0],
  ['limit=5000&page=-2', 10, 0],
])('%s opens a page that exists', (query, limit, page) => {
  const search = open(query);
  expect([search.limit, search.page]).toEqual([limit, page]);
});

it('keeps all it shows in the address, beside what the page itself has there', () => {
  const search = open('Status=Paid&page=2&Other=1');
  const kept = () => Object.fromEntries(new URLSearchParams(window.location.search));
  // The setter takes a column, the getter gives the order, so each step assigns and then reads.
  // Another column starts afresh: after "id desc", "name" gives "name desc".
  const order = ['id', 'id', 'id', 'id', 'name'].map((key) => (search.sortParams = key) && search.sortParams);
  expect(order).toEqual(['id desc', 'id asc', '', 'id desc', 'name desc']);

  const [status, , day] = FILTERS as [ListFilter, ListFilter, ListFilter];
  const chosen = { ...day, options: [withDays(DAYS, { first: '2026-03-01', last: '2026-03-31' })] };
  // Zero, an empty text and an empty array take their parameters away, while section and Other,
  // which are none of the list's, stay.
  search.setAllParams({ page: 0, limit: 50, query: '', Status: [], Day: writeFilter(chosen) });
  expect(Object.keys(kept())).toEqual(['section', 'Other', 'limit', 'Day']);
  expect(search.ransackCriteria).toEqual({ m: 'and', text_cont: '', ...march });
  search.setParams(status.label, 'Gone,Paid');
  // The filter follows the order of its options, not that of the address.
  expect(writeFilter(search.filters[0]!)).toBe('Paid,Gone');
});

it.each([
  ['the phone app', { isMobileApp: true }, undefined, ''],
  ['a panel', {}, '/profile?section=payments&sub_section=invoices&Status=Paid', 'paid'],
])(
  'in %s keeps its search for itself: the address of the page is about something else',
  (_, configuration, own, status) => {
    openPage(configuration, '/recipes?query=soup&page=4');
    // The service asks for its own address once, while it is built, so the panel has to be set
    // apart before that.
    if (own) TestBed.inject(AccountAddress).standApart(window.location.origin + own);
    const search = newSearch();
    expect([search.query, search.page, search.ransackCriteria['state_in']?.toString() ?? '']).toEqual(['', 0, status]);

    search.setAllParams({ query: 'sherry', page: 2, sortParams: 'id asc' });
    expect([search.query, search.page, search.sortParams]).toEqual(['sherry', 2, 'id asc']);
    expect(window.location.search).toBe('?query=soup&page=4');
    // What one list keeps for itself is not handed to the next one made.
    expect(newSearch().query).toBe('');
  },
);

describe('a range of days', () => {
  const browser = cdp() as { send?: (command: string, settings: object) => Promise<unknown> };
  const setZone = (timezoneId: string) => browser.send!('Emulation.setTimezoneOverride', { timezoneId });
  // Ends the override, so that no later test runs in a foreign zone.
  afterEach(() => setZone(''));

  // On 29 March 2026 London's clocks go forward: its day begins at 00:00 UTC and ends at 23:00
  // UTC, an hour short.
  it.each([
    ['America/New_York', '03:59:59.999', '04:00:00.000'],
    ['Europe/London', '23:59:59.999', '23:00:00.000'],
    ['Pacific/Auckland', '10:59:59.999', '11:00:00.000'],
  ])('holds its first and its last day in %s', async (zone, before, after) => {
    await setZone(zone);
    const one = { first: '2026-03-29', last: '2026-03-29' };
    const billed = withDays(DAYS, one);
    expect(billed.additionalRansack).toEqual({
      billed_on_gt: '2026-03-28T23:59:59.999Z',
      billed_on_lt: '2026-03-30T00:00:00.000Z',
    });
    // Bounds on created_at follow local midnight, while those on billed_on stay at midnight UTC in
    // each zone.
    const made = withDays({ ...DAYS, field: undefined }, one);
    const { created_at_gt: start, created_at_lt: end } = made.additionalRansack as Record<string, string>;
    expect([start, end].map((text) => text!.slice(11, -1))).toEqual([before, after]);
    expect([daysOf(billed), daysOf(made)]).toEqual([one, one]);
  });
});
