import type * as Answers from '../../src/core/rest/answers';
import { ASSETS } from '../assets';
import { refuse, ResultCode } from '../rest/envelope';
import { searchProducts } from '../search/product-search';
import { nearbyStores } from './nearby-stores';
import { distanceBetween, PLACES } from './places';
import { findProduct } from '../products/shelf';
import { findStore, STORES, storesUnder, withFields } from './stores';
import { findSupplier, type Supplier } from './suppliers';
import { numberOf, pageOf, recordOf, textOf, textsOf } from '../rest/request-data';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { listReader } from '../products/visitor-products';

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
  api.get<Answers.PreferredMerchants>('merchants/preferred_merchants', nearbyStores);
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
    const { minimum_store_credit_amount, allow_store_credit_use } = store;
    return {
      minimum_store_credit_amount,
      allow_store_credit_use,
      store_credit_points_mode: false,
      description: '<p>Earn <b>2%</b> of every order as credit, and spend it on the next one.</p>',
      featured_image: { image_url: `${ASSETS}/pictures/banners/cellar-list.svg` },
      show_overall_value: true,
    };
  });
};
