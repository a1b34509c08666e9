/*
 * Answers which stores can supply goods, along one of two paths. When the asked-for entity is a
 * supplier, its outlets are narrowed by the criteria and paired with its products. Otherwise the
 * stores under that entity, or all of them if it has none, are searched one by one for matching
 * products. Both paths narrow and order their stores through storesLike before they cut out a
 * page.
 */
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { searchProducts } from '../search/product-search';
import { distanceBetween } from './distance';
import { findProduct } from '../products/shelf';
import { findStore, STORES, storesUnder, withFields } from './stores';
import { findSupplier, type Supplier } from './suppliers';
import { flagOf, numberOf, pageOf, recordOf, textOf, textsOf, type RequestData } from '../rest/request-data';
import type { ApiCall } from '../rest/api';
import { listReader } from '../products/visitor-products';

/**
 * The least that storesLike needs, so that a supplier's outlets and the platform's own stores can
 * go through the same search.
 */
interface Located {
  readonly name: string;
  readonly merchant_type: string | null;
  readonly address: {
    readonly full_address: string;
    readonly location?: { readonly coordinates: readonly [number, number] };
  };
}

/** Stores by their name and address, their kind, and a place around which they lie. The nearest come first. */
export const storesLike = <Store extends Located>(
  stores: readonly Store[],
  criteria: RequestData,
): readonly Store[] => {
  // Each word must occur somewhere in name or address, in any order: "Main, Bronx" becomes "main"
  // and "bronx". An empty text leaves no words and so lets every store pass.
  const words = textOf(criteria['text'])
    .toLowerCase()
    .split(/[\s,]+/)
    .filter(Boolean);
  const kinds = textsOf(criteria['merchant_type']);
  // Longitude comes first, as in the stores' coordinates. A missing one becomes NaN, which later
  // turns the search by distance off.
  const center = [numberOf(criteria['lng'], NaN), numberOf(criteria['lat'], NaN)] as const;
  // The default of 15000 becomes 15 here, the scale in which distances are compared below.
  const radius = numberOf(criteria['radius'], 15_000) / 1000;
  const found = stores.filter(({ name, address, merchant_type }) => {
    const text = `${name} ${address.full_address}`.toLowerCase();
    return (
      words.every((word) => text.includes(word)) &&
      (!merchant_type || kinds.length === 0 || kinds.includes(merchant_type))
    );
  });
  // Without a full center the stores keep the order in which they were given.
  if (!center.every(Number.isFinite)) return found;
  return found
    .map((store) => ({ store, far: distanceBetween(center, store.address.location?.coordinates ?? [NaN, NaN]) }))
    .filter(({ far }) => far <= radius)
    .sort((one, other) => one.far - other.far)
    .map(({ store }) => store);
};

/** The stores that sell a supplier's goods around a place. Only stores of the platform sell them online. */
const outletsOf = ({ outlets, productIds }: Supplier, { data }: ApiCall): Answers.ConnectedStore[] => {
  const criteria = recordOf(data['entities_params']);
  if (!criteria['text'] && !criteria['lat']) refuse('Where shall we look for stores?', ResultCode.invalidParameter);
  const ids = textsOf(recordOf(data['products_params'])['ids']);
  // No ids means all of the supplier's products. Ids that the shelf does not know fall out.
  const products = productIds.flatMap((id) => (ids.length === 0 || ids.includes(id) ? (findProduct(id) ?? []) : []));
  const isOnline = ({ id }: { readonly id: string }) => STORES.some((store) => store.id === id);
  const found = storesLike(outlets, criteria).filter((outlet) => !flagOf(criteria['integrated']) || isOnline(outlet));
  return pageOf(found, data, found.length).map((outlet) => ({
    entity: withFields(outlet, textsOf(data['merchant_fields'])),
    products: products.map(({ id, name }) => ({ id, name, integrated: isOnline(outlet) })),
  }));
};

const MOST_PRODUCTS = 20;
const MOST_STORES = 100;

/** Stores and the products by which they were asked for. */
export const supplyingStores = (call: ApiCall): readonly Answers.ConnectedStore[] => {
  const { data } = call;
  const entityId = textOf(data['entity_id']);
  const supplier = findSupplier(entityId);
  if (supplier) return outletsOf(supplier, call);
  // Nothing under the entity means that all stores are searched.
  const ids = storesUnder(entityId);
  const stores = (ids.length > 0 ? ids : STORES.map((store) => store.id)).flatMap((id) => findStore(id) ?? []);
  const criteria = recordOf(data['products_params']);
  // Skipped stores must be found too before the page can be cut: a limit of 20 after a skip of 40
  // needs 60.
  const wanted = numberOf(data['limit'], MOST_STORES) + numberOf(data['skip']);
  const found: Answers.ConnectedStore[] = [];
  for (const store of storesLike(stores, recordOf(data['entities_params']))) {
    if (found.length === wanted) break;
    // The store's own id goes in after the caller's criteria, and merchant_ids is emptied, so that
    // each search stays within this one store.
    const products = searchProducts({ ...criteria, merchant_id: store.id, merchant_ids: undefined }, listReader(call));
    // A store without a match is left out and does not count towards the wanted number.
    if (products.length === 0) continue;
    found.push({
      entity: withFields(store, textsOf(data['merchant_fields'])),
      products: products.slice(0, MOST_PRODUCTS).map((product) => ({ ...product, integrated: store.accept_orders })),
    });
  }
  return pageOf(found, data, MOST_STORES);
};
