import type { FilterQuery, SearchFilterGroup, SearchFilterValue } from '../../core/rest/answers/catalogue-answers';
import { rangeText } from '../../kit/sold/range-text';
import { isRecord } from '../../shared/is-record';

/** The two bounds that a customer typed. */
export interface PriceChoice {
  readonly query: FilterQuery;
}

export interface SortChoice {
  readonly query: { readonly order: string };
  /** Whether the order is chosen now. */
  readonly active: boolean;
  readonly display: string;
}

export type FilterChoice = SearchFilterValue | PriceChoice | SortChoice;

/** Names a change for the path that the host shows above its results. */
export interface FilterChange {
  readonly title: string;
  readonly type: 'filter-added' | 'filter-removed';
  readonly id: string;
}

/** The query of a product search as a host keeps it. */
export type ProductQuery = Readonly<Record<string, unknown>>;

/** By this title the server marks the group that has bounds in place of values. */
export const PRICE_GROUP = 'Price Range';

const PRICE_KEYS = ['min_price', 'max_price'] as const;

/** These filters are parameters of their own; every other one is an additional property of the products. */
export const FILTER_QUERY_KEYS: readonly string[] = [
  'list_name',
  'customer_favorites',
  'customer_purchased_products',
  'min_price',
  'max_price',
];

/** These carry one value each. */
export const FILTER_SCALAR_KEYS: readonly string[] = ['min_price', 'max_price', 'list_name'];

/** How many values of a group show until the group is expanded. */
export const BASE_FILTER_LENGTH = 5;

/** Up to this window width, in pixels, filters and sorting take their narrow form. */
export const NARROW_WIDTH = 768;

/** The entry that selects a choice. */
export function firstEntry({ query }: { readonly query: FilterQuery }): readonly [key: string, value: string] {
  const [key = '', value = ''] = Object.entries(query)[0] ?? [];
  return [key, String(value)];
}

const recordsIn = <T extends object>(list: unknown): T[] => (Array.isArray(list) ? (list.filter(isRecord) as T[]) : []);

/** What an answer has to offer. An odd group or choice in it takes none of the others along. */
export function readFilterGroups(answer: unknown): SearchFilterGroup[] {
  if (answer != null && !Array.isArray(answer)) throw new TypeError('The filters are no list');
  return recordsIn<SearchFilterGroup>(answer).map((group) => ({
    ...group,
    display: String(group.display ?? ''),
    values: recordsIn<SearchFilterValue>(group.values)
      .filter(({ query }) => isRecord(query))
      .map((value) => ({ ...value, display: String(value.display ?? '') })),
  }));
}

/** The range that a query asks for, as a choice that can be taken back: the server marks only values as chosen. */
export function chosenPrices(query: ProductQuery | null | undefined): SearchFilterGroup[] {
  const bounds = PRICE_KEYS.filter((key) => query?.[key]).map((key) => [key, String(query![key])] as const);
  const [least, most] = PRICE_KEYS.map((key) => Number(query?.[key]));
  const display = rangeText(least, most);
  return display
    ? [{ display: PRICE_GROUP, values: [{ display, count: 0, active: true, query: Object.fromEntries(bounds) }] }]
    : [];
}
