import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { searchProducts, soldBy } from '../search/product-search';
import { distanceBetween, findPlace, PLACES } from './places';
import { pointIn } from './point-in';
import { findProduct } from '../products/shelf';
import { findStore, STORES, storesUnder, withFields, type StoreRecord } from './stores';
import { findSupplier, type Supplier } from './suppliers';
import { flagOf, numberOf, pageOf, recordOf, textOf, textsOf, type RequestData } from '../rest/request-data';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { listReader } from '../products/visitor-products';

const SLIM_FIELDS = [
  'id',
  'name',
  'display_name',
  'nickname',
  'address',
  'phone_number',
  'pickup',
  'delivery',
  'shipping',
  'accept_orders',
];

const pointOf = (data: RequestData): readonly [number, number] | undefined => {
  const address = recordOf(data['address']);
  return (
    pointIn(address) ?? findPlace(textOf(address['full_address']) || textOf(data['address']))?.location.coordinates
  );
};

/** States that let no parcel with wine in. */
const DRY_STATES = /\bUT\b/;

/** Nobody comes from further away to fetch a bottle. */
const NEARBY_KM = 80;

const isNearby = (store: StoreRecord, point: readonly [number, number] | undefined): boolean =>
  !point || distanceBetween(store.address.location.coordinates, point) <= NEARBY_KM;

/** What the store offers at that point; a place that the maps don't know counts as in reach. */
const offersAt = (store: StoreRecord, point: readonly [number, number] | undefined, isDry: boolean) => ({
  pick_up: store.pickup && isNearby(store, point),
  delivery:
    store.delivery &&
    (!point || distanceBetween(store.address.location.coordinates, point) <= store.delivery_radius * 1.609),
  shipping: store.shipping && !isDry,
});

const sells = (store: StoreRecord, productId: string): boolean => {
  const product = findProduct(productId);
  return (
    !!product &&
    soldBy(product, [store.id])?.merchants[0]?.product_options.some((option) => option.quantity > 0) === true
  );
};

const preferredMerchants = (call: ApiCall) => {
  const { data } = call;
  const named = textsOf(data['merchant_ids']).flatMap((text) => text.split(','));
  const exempted = textsOf(data['exempted_merchant_ids']);
  const point = pointOf(data);
  const isDry = DRY_STATES.test(textOf(recordOf(data['address'])['state']) || textOf(data['address']));
  const wantedOffers = textsOf(data['offer_types']);
  const productId = textOf(data['product_id']);
  const from = point ?? STORES[0]!.address.location.coordinates;
  const merchants = (named.length > 0 ? [...new Set(named.flatMap(storesUnder))] : STORES.map((store) => store.id))
    .flatMap((id) => findStore(id) ?? [])
    .filter((store) => !exempted.includes(store.id) && (productId === '' || sells(store, productId)))
    .map((store) => ({ merchant: store, offer_types: offersAt(store, point, isDry) }))
    .filter(({ offer_types: offers }) =>
      Object.entries(offers).some(([name, on]) => on && (wantedOffers.length === 0 || wantedOffers.includes(name))),
    )
    .sort(
      (first, second) =>
        distanceBetween(from, first.merchant.address.location.coordinates) -
        distanceBetween(from, second.merchant.address.location.coordinates),
    )
    .slice(0, numberOf(data['limit'], 20));
  const isSlim = flagOf(data['slim_merchant_data']);
  return {
    merchants: merchants.map((entry) => ({
      ...entry,
      merchant: isSlim ? withFields(entry.merchant, SLIM_FIELDS) : entry.merchant,
    })),
    location: point ? { location: { type: 'Point', coordinates: point } } : null,
  };
};

/** Who sells a supplier's goods around a place. Only stores of the platform sell them online. */
const outletsOf = ({ outlets, productIds }: Supplier, { data }: ApiCall): Answers.ConnectedStore[] => {
  const { lat, lng, radius, merchant_type } = recordOf(data['entities_params']);
  const center = [numberOf(lng, NaN), numberOf(lat, NaN)] as const;
  if (!center.every(Number.isFinite)) refuse('Where shall we look for stores?', ResultCode.invalidParameter);
  const kinds = textsOf(merchant_type);
  const ids = textsOf(recordOf(data['products_params'])['ids']);
  const products = productIds.flatMap((id) => (ids.length === 0 || ids.includes(id) ? (findProduct(id) ?? []) : []));
  return outlets
    .filter(({ address }) => distanceBetween(center, address.location.coordinates) * 1000 <= numberOf(radius, 15_000))
    .filter((outlet) => !outlet.merchant_type || kinds.length === 0 || kinds.includes(outlet.merchant_type))
    .map((outlet) => ({
      entity: withFields(outlet, textsOf(data['merchant_fields'])),
      products: products.map(({ id, name }) => ({
        id,
        name,
        integrated: STORES.some((store) => store.id === outlet.id),
      })),
    }));
};

/** Stores and the products by which they were asked for. */
const supplyingStores = (call: ApiCall) => {
  const entityId = textOf(call.data['entity_id']);
  const supplier = findSupplier(entityId);
  if (supplier) return outletsOf(supplier, call);
  const ids = storesUnder(entityId);
  const stores = (ids.length > 0 ? ids : STORES.map((store) => store.id)).flatMap((id) => findStore(id) ?? []);
  const criteria = recordOf(call.data['products_params']);
  const found = stores
    .map((store) => ({
      entity: withFields(store, textsOf(call.data['merchant_fields'])),
      products: searchProducts({ ...criteria, merchant_id: store.id, merchant_ids: undefined }, listReader(call)).slice(
        0,
        20,
      ),
    }))
    .filter(({ products }) => products.length > 0);
  return pageOf(found, call.data, 100);
};

/** Where stores are, what they offer there, and who sells what. */
export const storeCalls = (api: ApiRoutes): void => {
  api.get<Answers.PreferredMerchants>('merchants/preferred_merchants', preferredMerchants);
  api.get<readonly Answers.ConnectedStore[]>('supply_chain/merchants', supplyingStores);

  api.get<Answers.LocationData>('users/location_data', ({ session }) => {
    const here = PLACES[0]!;
    const [longitude, latitude] = here.location.coordinates;
    const point = { latitude, longitude, lat: latitude, lng: longitude };
    // Of some connections only the region is known.
    if (session.site.key === 'trade') return point;
    return {
      ...point,
      city: here.city,
      state: here.state,
      zip: here.zipcode,
      country_code: here.country_code,
    };
  });

  api.get<unknown>('merchants/list', (call) => textsOf(call.data['ids']).flatMap((id) => findStore(id) ?? []));
  api.get<unknown>('merchants', (call) =>
    STORES.filter(
      (store) =>
        searchProducts({ ...call.data, merchant_id: store.id, merchant_ids: undefined }, listReader(call)).length > 0,
    ),
  );

  api.get<Answers.LoyaltyProgram>('merchants/:merchantId/loyalty_program_details', (call) => {
    const store =
      findStore(call.params['merchantId'] ?? '') ?? refuse('We don’t know this store.', ResultCode.notFound);
    return { minimum_store_credit_amount: store.minimum_store_credit_amount, store_credit_points_mode: false };
  });
};
