/*
 * Checks the addresses that filter choices and price ranges lead to, each from a given page
 * address. `openPage` has to set that address first, since the functions under test read it from
 * the page.
 */
import { expect, it } from 'vitest';
import { openPage } from '../../core/testing';
import { getFilterUrl, priceRangeUrl } from './filter-address';
import type { FilterQuery } from '../../core/rest/answers/catalogue-answers';

/**
 * Decoding turns `%26` back into `&` but leaves `+` for a space, hence `Beer+&+Cider` below.
 */
const queryOf = (address: string) => decodeURIComponent(new URL(address).search);
const choice = (query: FilterQuery, active = false) => ({ display: '', count: 1, active, query });

it.each([
  [
    '?qz-query=red%20wine&order=name%20asc&skip=36&limit=18',
    { type: 'wine' },
    false,
    '?qz-query=red+wine&order=name+asc&type=wine',
  ],
  ['?country=France&country=Italy&type=wine', { country: 'Italy' }, true, '?type=wine&country=france'],
  ['?country=ITALY&type=wine', { country: 'Italy' }, true, '?type=wine'],
  ['?list_name=cellar&type=wine', { list_name: 'gifts' }, false, '?list_name=gifts&type=wine'],
  ['?style=list', { style: 'Beer & Cider' }, false, '?style=list&style=Beer+&+Cider'],
  ['?brand=Aubrelle', { brands: 'Velluro' }, false, '?brands=Aubrelle&brands=Velluro'],
  ['?brand=Aubrelle&order=', { brands: 'Aubrelle' }, true, '?order='],
])('from %s, %j (active: %j) leads to %s', (start, query, active, end) => {
  openPage({}, start);
  expect(queryOf(getFilterUrl(choice(query, active)))).toBe(end);
});

it('leaves out an empty price bound, and starts at the first page of the shorter list', () => {
  openPage({}, '?min_price=5&type=wine&skip=36');
  // Only the keys of the bounds matter here; the amounts beside them, null and 40, decide what is
  // removed or set.
  const [lower, upper] = [
    { key: 'min_price', value: 3 },
    { key: 'max_price', value: 99.5 },
  ];
  expect(
    queryOf(
      priceRangeUrl([
        [lower, null],
        [upper, 40],
      ]),
    ),
  ).toBe('?type=wine&max_price=40');
});
