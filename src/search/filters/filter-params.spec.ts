/*
 * Checks how filter choices change the parameters of a product search and how each change is named
 * for the host. The choices of a case are applied one after the other, and the two resulting sets
 * are then merged into the query that would be searched with.
 */
import { expect, it } from 'vitest';
import { applyChoice, changeOf, transformFiltersToParams } from './filter-params';
import type { FilterQuery } from '../../core/rest/answers/catalogue-answers';
import type { FilterChoice, ProductQuery } from './filter-records';

const choice = (query: FilterQuery, active = false) => ({ display: 'My choice', count: 1, active, query });

/**
 * `params` is spread last and so wins. An empty list in it thus covers the list the host gave
 * under the same key, which is how a host's last value goes away.
 */
const after = (initial_params: ProductQuery, params: ProductQuery, choices: FilterChoice[]) => {
  const result = choices.reduce(applyChoice, { params, initial_params });
  return { ...result.initial_params, ...result.params };
};

const COUNTRY = 'additional_properties[country][]';

it('turns the active values into parameters', () => {
  // Spain is not active and must be missing from the result, while France and Italy share one
  // list.
  const values = [
    choice({ country: 'France' }, true),
    choice({ country: 'Spain' }),
    choice({ country: 'Italy' }, true),
    choice({ customer_favorites: true }, true),
    choice({ list_name: 'cellar' }, true),
  ];
  expect(transformFiltersToParams([{ display: 'All', values }])).toEqual({
    [COUNTRY]: ['France', 'Italy'],
    customer_favorites: 'true',
    list_name: 'cellar',
  });
});

// The columns are name, host's query, filters' parameters, choices and merged result. A property
// chosen twice leaves an empty list and not a missing key. For a sort choice `active` is the state
// after the click, so true sets the order and false removes it; for a value it is the state
// before, so true removes it.
it.each<[string, ProductQuery, ProductQuery, FilterChoice[], ProductQuery]>([
  [
    'adds a value to its list',
    {},
    { [COUNTRY]: ['France'] },
    [choice({ country: 'Italy' })],
    { [COUNTRY]: ['France', 'Italy'] },
  ],
  [
    'takes a value back that is chosen twice',
    { text: 'red' },
    {},
    [choice({ country: 'Italy' }), choice({ country: 'Italy' })],
    { text: 'red', [COUNTRY]: [] },
  ],
  [
    'takes the last value out of the query of the host',
    { [COUNTRY]: ['Italy'] },
    { [COUNTRY]: ['Italy'] },
    [choice({ country: 'Italy' }, true)],
    { [COUNTRY]: [] },
  ],
  [
    'takes a value out that the host named in a record',
    { additional_properties: { country: ['Italy'], type: ['wine'] } },
    { [COUNTRY]: ['Italy'] },
    [choice({ country: 'Italy' }, true)],
    { [COUNTRY]: [], additional_properties: { type: ['wine'] } },
  ],
  [
    'removes a parameter everywhere',
    { min_price: '5', text: 'red' },
    { min_price: '5' },
    [choice({ min_price: '5' }, true)],
    { text: 'red' },
  ],
  [
    'sets both bounds of a price range',
    {},
    {},
    [{ query: { min_price: '0', max_price: '40' } }],
    { min_price: '0', max_price: '40' },
  ],
  ['sets an order', {}, {}, [{ query: { order: 'name asc' }, active: true, display: '' }], { order: 'name asc' }],
  [
    'removes an order that the host knows',
    { order: 'name asc' },
    {},
    [{ query: { order: 'name asc' }, active: false, display: '' }],
    {},
  ],
])('%s', (_, initial, params, choices, expected) => {
  expect(after(initial, params, choices)).toEqual(expected);
});

// A personal list is named by its display text, a price range by its first bound alone ("5" for 5
// to 40), and an order counts as added even when it is not active.
it.each<[FilterChoice, ReturnType<typeof changeOf>]>([
  [choice({ customer_favorites: true }), { title: 'My choice', type: 'filter-added', id: 'customer_favorites' }],
  [choice({ list_name: 'cellar' }, true), { title: 'cellar', type: 'filter-removed', id: 'list_name' }],
  [choice({ country: 'Italy' }, true), { title: 'Italy', type: 'filter-removed', id: 'Italy' }],
  [{ query: { min_price: '5', max_price: '40' } }, { title: '5', type: 'filter-added', id: '5' }],
  [
    { query: { order: 'name asc' }, active: false, display: 'A to Z' },
    { title: 'A to Z', type: 'filter-added', id: 'A to Z' },
  ],
])('names the change of %j', (given, change) => {
  expect(changeOf(given)).toEqual(change);
});
