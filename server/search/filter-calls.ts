/*
 * Works out the filter panel for a search: price limits, the visitor's lists and one group for
 * each property. The property groups each run the search again without their own criterion, so
 * their counts tell what another choice would give instead of shrinking to the present one. The
 * price limits leave out the chosen price range for the same reason. All groups are computed
 * afresh from the request, and those with nothing to offer are dropped at the end.
 */
import type * as Answers from '../../src/core/rest/answers';
import { priceOf, propertyValues, searchProducts } from './product-search';
import type { ProductRecord } from '../products/shelf';
import { flagOf, recordOf, textOf, textsOf, type RequestData } from '../rest/request-data';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { keptLists, listReader } from '../products/visitor-products';
import { ownerOf } from '../accounts/who';
import { titleCase } from '../../src/product/options/size-text';

interface FilterValue {
  readonly display: string;
  readonly count: number;
  readonly active: boolean;
  /**
   * The criterion that choosing this value adds to a search. It holds the value as the products
   * spell it, not the display text.
   */
  readonly query: Readonly<Record<string, string>>;
  readonly tooltip?: string;
}

/** Properties that shoppers narrow by, in the order of the panel. */
const PROPERTY_GROUPS = [
  ['type', 'Type'],
  ['country', 'Country'],
  ['region', 'Region'],
  ['varietal', 'Grape & Grain'],
  ['style', 'Style'],
  ['vintage', 'Vintage'],
  ['brands', 'Brand'],
] as const;

/**
 * Looked up by the exact spelling of the value, capitals included.
 */
const TOOLTIPS: Readonly<Record<string, string>> = {
  'Brut nature': 'No sugar added',
  'Extra dry': 'A little sweeter than brut',
};

/** Brands also come under names of their own. */
const chosenValues = (data: RequestData, key: string): string[] => [
  ...textsOf(recordOf(data['additional_properties'])[key]),
  ...(key === 'brands' ? [...textsOf(data['brands']), ...textsOf(data['brand'])] : []),
];

const propertyGroup = (call: ApiCall, key: string, display: string) => {
  // Links may carry values in small letters, so both sides are lower-cased before they are
  // compared.
  const chosen = chosenValues(call.data, key).map((value) => value.toLowerCase());
  // Brands travel under two names, and both belong to this group.
  const data = key === 'brands' ? { ...call.data, brand: undefined } : call.data;
  // `key` goes in as the criterion to leave out. That covers only one name, which is why `brand`
  // is blanked above.
  const products = searchProducts(data, listReader(call), key);
  const counts = new Map<string, number>();
  // A product with several values counts once under each: "Grenache, Syrah" adds one to both. The
  // counts of a group can therefore add up to more than the products found.
  for (const value of products.flatMap((product) => propertyValues(product, key))) {
    counts.set(value, (counts.get(value) ?? 0) + 1);
  }
  const values = [...counts].map(([value, count]): FilterValue => ({
    display: value.charAt(0).toUpperCase() + value.slice(1),
    count,
    active: chosen.includes(value.toLowerCase()),
    query: { [key]: value },
    ...(TOOLTIPS[value] ? { tooltip: TOOLTIPS[value] } : {}),
  }));
  // Most frequent first, and equal counts by name, so that the order doesn't hang on the order of
  // the shelf.
  values.sort((first, second) => second.count - first.count || first.display.localeCompare(second.display));
  return { display, values };
};

/**
 * Needs at least one product, since the minimum of no prices is Infinity; the caller returns early
 * for that. The lower limit is rounded down so that the cheapest product stays inside: 12.49 gives
 * 12.
 */
const priceGroup = (products: readonly ProductRecord[]) => {
  const prices = products.map((product) => priceOf(product));
  return {
    display: 'Price Range',
    values: [],
    limits: [
      { key: 'min_price', value: Math.floor(Math.min(...prices)) },
      { key: 'max_price', value: Math.max(...prices) },
    ],
  };
};

const listGroup = (call: ApiCall) => {
  const read = listReader(call);
  // The criteria are laid over the request, so a list replaces the chosen `list_name` instead of
  // being combined with it. An empty `except` leaves nothing out.
  const countIn = (criteria: RequestData, except: string) =>
    searchProducts({ ...call.data, ...criteria }, read, except).length;
  const chosen = textOf(call.data['list_name']);
  const named = (name: string, display: string): FilterValue => ({
    display,
    count: countIn({ list_name: name }, ''),
    active: chosen === name,
    query: { list_name: name },
  });
  // These two have fixed entries below and would otherwise show up twice.
  const own = [...(keptLists(call.session).get(ownerOf(call))?.keys() ?? [])].filter(
    (name) => !['favorites', 'saved_for_later'].includes(name),
  );
  const values: FilterValue[] = [
    {
      display: 'My Favorites',
      count: countIn({ customer_favorites: 'true' }, ''),
      active: flagOf(call.data['customer_favorites']),
      query: { customer_favorites: 'true' },
    },
    named('saved_for_later', 'Saved for Later'),
    ...own.map((name) => named(name, titleCase(name.replaceAll('_', ' ')))),
  ];
  // A chosen list stays even when it counts 0, so that the shopper still sees it as active.
  return { display: 'My Lists', values: values.filter((value) => value.count > 0 || value.active) };
};

export const filterCalls = (api: ApiRoutes): void => {
  api.get<readonly Answers.SearchFilterGroup[]>('products/search_filters', (call) => {
    const products = searchProducts(call.data, listReader(call), 'price');
    if (products.length === 0) return [];
    const groups = PROPERTY_GROUPS.map(([key, display]) => propertyGroup(call, key, display));
    // The price group has limits but no values, so the test for values alone would drop it.
    return [priceGroup(products), listGroup(call), ...groups].filter(
      (group) => 'limits' in group || group.values.length > 0,
    );
  });
};
