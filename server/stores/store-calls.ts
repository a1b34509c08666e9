/*
 * Registers the calls that ask about stores. Two go straight to handlers of their own, while the
 * others answer here from the sample stores. Where a call can't be answered, refuse ends it, so
 * the lines after it can count on a valid field or store.
 */
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { searchProducts } from '../search/product-search';
import { nearbyStores } from './nearby-stores';
import { PLACES } from './places';
import { findStore, STORES } from './stores';
import { termsOf } from './store-terms';
import { supplyingStores } from './supplying-stores';
import { textOf, textsOf } from '../rest/request-data';
import type { ApiRoutes } from '../rest/api';
import { listReader } from '../products/visitor-products';

/** In which field a store says that it hands goods over in this way. */
const OFFERS = new Map([
  ['pick_up', 'pickup'],
  ['delivery', 'delivery'],
  ['shipping', 'shipping'],
] as const) as ReadonlyMap<string, 'pickup' | 'delivery' | 'shipping'>;

/** Where stores are, what they offer there, and who sells what. */
export const storeCalls = (api: ApiRoutes): void => {
  api.get<Answers.PreferredMerchants>('merchants/preferred_merchants', nearbyStores);
  api.get<readonly Answers.ConnectedStore[]>('supply_chain/merchants', supplyingStores);

  api.get<Answers.LocationData>('users/location_data', ({ session }) => {
    // Every visitor is taken to be at the first of the places.
    const here = PLACES[0]!;
    const [longitude, latitude] = here.location.coordinates;
    // The same position under both pairs of names. Coordinates come longitude first, so the order
    // turns here.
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

  api.get<unknown>('merchants/list', (call) => {
    const type = textOf(call.data['offer_type']);
    const field = OFFERS.get(type);
    // An empty type is no mistake: it means that stores aren't filtered.
    if (type && !field) refuse(`We don’t know “${type}”.`, ResultCode.invalidParameter);
    // Unknown ids drop out silently; the others keep the order in which they were asked for.
    const stores = textsOf(call.data['ids']).flatMap((id) => findStore(id) ?? []);
    return field ? stores.filter((store) => store[field]) : stores;
  });
  // Runs the visitor's search once for each store and keeps those with a hit. The store's id comes
  // after the call's data, so it replaces any store named there, and merchant_ids is cleared for
  // the same reason.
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
    // Credit limits stand in the store's record, the program itself in its terms.
    return { minimum_store_credit_amount, allow_store_credit_use, ...termsOf(store.id).loyaltyProgram };
  });
};
