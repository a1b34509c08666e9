import type { Identifier } from '../../core/models/product-record';
import { isBlank } from '../../kit/utilities/blank';
import type { MapCenter } from '../map/map-location.service';
import { integratedProducts } from '../map/merchant-marker-pictures';
import type { StoresListService, SupplyQuery } from '../store-lists/stores-list.service';
import type { StoreMatcher } from '../store-search/store-type-picker.component';
import type { ListedStore } from '../store/listed-store';

/** What the page around asks for. */
export interface StoreSubject {
  /** "supply_chain", "products", or else the stores with the given ids. */
  readonly type?: string;
  readonly merchantsIds?: readonly Identifier[] | null;
  readonly queryParams?: SupplyQuery | null;
}

export interface StoreCriteria extends StoreSubject {
  readonly searchValue: string;
  readonly matcher: StoreMatcher;
  /** Around which the stores are to lie. */
  readonly area?: MapCenter;
}

type StoreRequest =
  | { readonly by: 'supply'; readonly query: SupplyQuery }
  | { readonly by: 'place'; readonly area: MapCenter; readonly radius: number; readonly products: object }
  | { readonly by: 'ids'; readonly ids: readonly Identifier[] };

/** Stores at the very edge of the map would be cut off. */
const EDGE = 500;
const SMALLEST = 1000;
const USUAL = 5000;

const radiusOf = ({ radius }: MapCenter): number => Math.max((radius && radius - EDGE) || USUAL, SMALLEST);

export const followsMap = (type: string | undefined): boolean => type === 'supply_chain' || type === 'products';

/** Whether the page was told which stores to show. */
export const hasSubject = ({ type, merchantsIds, queryParams }: StoreSubject): boolean => {
  if (type === 'products') return !isBlank(queryParams?.products_params);
  return type === 'supply_chain' ? !isBlank(queryParams) : Boolean(merchantsIds?.length);
};

/** What to ask the server for, or nothing as long as that is open. */
export function storeRequest(criteria: StoreCriteria): StoreRequest | undefined {
  const { type, merchantsIds, queryParams, searchValue, matcher, area } = criteria;
  if (!hasSubject(criteria)) return undefined;
  if (!followsMap(type)) return { by: 'ids', ids: merchantsIds! };
  if (!area) return undefined;
  if (type === 'products') {
    return { by: 'place', area, radius: radiusOf(area), products: queryParams!.products_params! };
  }
  // A name is looked for everywhere.
  const where = searchValue ? { text: searchValue } : { lat: area.lat, lng: area.lng, radius: radiusOf(area) };
  return { by: 'supply', query: { ...queryParams, entities_params: { ...where, ...matcher } } };
}

export function fetchStores(stores: StoresListService, request: StoreRequest): Promise<readonly ListedStore[]> {
  if (request.by === 'ids') return stores.getByIds(request.ids);
  if (request.by === 'supply') return stores.getByProductsSupply(request.query);
  const { area, radius, products } = request;
  return stores.getByLocation(area.lat, area.lng, radius, products);
}

/** The loaded stores that suit the search. */
export function narrowed(
  stores: readonly ListedStore[],
  { type, searchValue, matcher }: Pick<StoreCriteria, 'type' | 'searchValue' | 'matcher'>,
): readonly ListedStore[] {
  if (type === 'supply_chain') return stores;
  const words = searchValue
    .toLowerCase()
    .split(/[\s,]+/)
    .filter(Boolean);
  const kinds = matcher.merchant_type ?? [];
  return stores.filter(
    (store) =>
      words.every((word) => store.text_search_field.includes(word)) &&
      (!kinds.length || kinds.includes(store.merchant_type ?? '')) &&
      (!matcher.integrated || integratedProducts(store) > 0),
  );
}
