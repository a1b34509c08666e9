/*
 * Keeps the parameters of a product search in step with the filters chosen.
 * `transformFiltersToParams` derives parameters from the values marked active, and `applyChoice`
 * folds one further choice into the current state. `changeOf` names that choice for the host.
 * Nothing is changed in place: each step returns new records, so a caller has to carry the result
 * on to the next choice.
 */
import type { SearchFilterGroup, SearchFilterValue } from '../../core/rest/answers/catalogue-answers';
import { isRecord } from '../../shared/is-record';
import {
  FILTER_QUERY_KEYS,
  FILTER_SCALAR_KEYS,
  type FilterChange,
  type FilterChoice,
  type PriceChoice,
  type ProductQuery,
  type SortChoice,
  firstEntry,
} from './filter-records';

/** What the host gave, and what the filters made of it since. Members of `params` win. */
export interface FilterParams {
  readonly params: ProductQuery;
  /**
   * Choices only ever take members out of it; what they add goes into `params`.
   */
  readonly initial_params: ProductQuery;
}

const PERSONAL_LISTS = ['customer_favorites', 'customer_purchased_products'];

/**
 * `country` becomes `additional_properties[country][]`.
 */
const propertyKey = (key: string) => `additional_properties[${key}][]`;

/**
 * Of the query keys only the two personal lists are not scalar; they are sent as 'true' whatever
 * their value.
 */
const scalar = (key: string, value: string) => (FILTER_SCALAR_KEYS.includes(key) ? value : 'true');

const without = (query: ProductQuery, key: string): ProductQuery => {
  const { [key]: _, ...rest } = query;
  return rest;
};

const isSortChoice = (choice: FilterChoice): choice is SortChoice => 'order' in choice.query;
/**
 * A price choice has no `active` and counts as not active, so it sets its bounds and never removes
 * them.
 */
const isActive = (choice: FilterChoice) => 'active' in choice && choice.active;

/** The parameters that stand for the active values. */
export function transformFiltersToParams(groups: readonly SearchFilterGroup[]): ProductQuery {
  const params: Record<string, unknown> = {};
  for (const value of groups.flatMap(({ values }) => values ?? []).filter(({ active }) => active)) {
    const [key, text] = firstEntry(value);
    // Values of one property gather in a list: France and then Italy give `['France', 'Italy']`.
    if (FILTER_QUERY_KEYS.includes(key)) params[key] = scalar(key, text);
    else params[propertyKey(key)] = [...((params[propertyKey(key)] as string[] | undefined) ?? []), text];
  }
  return params;
}

export function getChangeTitles(choice: SearchFilterValue | PriceChoice): FilterChange {
  const type = isActive(choice) ? 'filter-removed' : 'filter-added';
  const [, text] = firstEntry(choice);
  // The value of a personal list is a mere flag and no title, so the display text is used and the
  // key serves as id.
  const list = PERSONAL_LISTS.find((key) => choice.query[key]);
  if (list) return { title: 'display' in choice ? choice.display : '', type, id: list };
  return { title: text, type, id: choice.query['list_name'] ? 'list_name' : text };
}

/**
 * `active` is the state after the click here, the reverse of its meaning for a value.
 */
function applyOrder({ params, initial_params }: FilterParams, { query, active }: SortChoice): FilterParams {
  return active
    ? { params: { ...params, order: query.order }, initial_params }
    : { params: without(params, 'order'), initial_params: without(initial_params, 'order') };
}

function applyProperty({ params, initial_params }: FilterParams, key: string, value: string): FilterParams {
  const chosen = (params[propertyKey(key)] as string[] | undefined) ?? [];
  const place = chosen.indexOf(value);
  // Whether the value is in `params` decides, not `active`, so active values must be in there
  // already. Italy added to `['France']` gives both, and choosing it again leaves `['France']`.
  // The last value leaves an empty list, which still overrides the host's own.
  const changed = place < 0 ? [...chosen, value] : chosen.filter((_, index) => index !== place);
  // A host may have named its properties in a record of their own. Left there, the value would never go away.
  const properties = initial_params['additional_properties'];
  return {
    params: { ...params, [propertyKey(key)]: changed },
    initial_params: isRecord(properties)
      ? { ...initial_params, additional_properties: without(properties, key) }
      : initial_params,
  };
}

/**
 * An active parameter has to leave both records, or the host's copy would bring it back in the
 * merge.
 */
function applyParameter({ params, initial_params }: FilterParams, key: string, value: string, active: boolean) {
  return active
    ? { params: without(params, key), initial_params: without(initial_params, key) }
    : { params: { ...params, [key]: scalar(key, value) }, initial_params };
}

/** The parameters after a choice: one that was active is taken back. */
export function applyChoice(current: FilterParams, choice: FilterChoice): FilterParams {
  // Tested first, because `order` is not among the query keys and would end up as an additional
  // property.
  if (isSortChoice(choice)) return applyOrder(current, choice);
  // Goes through every entry, so a price range sets both its bounds in one choice.
  return Object.entries(choice.query).reduce(
    (next, [key, value]) =>
      FILTER_QUERY_KEYS.includes(key)
        ? applyParameter(next, key, String(value), isActive(choice))
        : applyProperty(next, key, String(value)),
    current,
  );
}

export const changeOf = (choice: FilterChoice): FilterChange =>
  isSortChoice(choice) ? { title: choice.display, type: 'filter-added', id: choice.display } : getChangeTitles(choice);
