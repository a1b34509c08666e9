import type * as Answers from '../../src/core/rest/answers';
import { ASSETS } from '../assets';
import { findProduct, type ProductOption } from '../products/shelf';
import type { ApiCall } from '../rest/api';
import { flagOf, listOf, numberOf, recordOf, textOf, textsOf, type RequestData } from '../rest/request-data';
import { soldBy } from '../search/product-search';
import { distanceBetween } from './distance';
import { pointOf, reachOf } from './reach';
import { SECOND_CHAIN_STORES } from './second-chain';
import { SINGLE_STORES } from './single-stores';
import { findSupplier } from './suppliers';
import { CHAIN, findStore, STORES, storesUnder, withFields, type StoreRecord } from './stores';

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
  'website',
  'assets',
];

const measuresOf = (size: unknown): string =>
  ['pack', 'quantity', 'measure'].map((name) => textOf(recordOf(size)[name])).join();

const ANY_SIZE = measuresOf({});

/** Whether it is the size and the vintage that somebody wants. What he leaves open fits all. */
const fits = ({ option_params }: ProductOption, { size, vintage }: RequestData): boolean =>
  [ANY_SIZE, measuresOf(option_params.size)].includes(measuresOf(size)) &&
  (!textOf(vintage) || textOf(vintage) === textOf(option_params.vintage));

/** Stores may carry one product under several ids. */
const sellsOneOf = (store: StoreRecord, productIds: readonly string[], wanted: readonly RequestData[]): boolean =>
  productIds.some((id) => {
    const product = findProduct(id);
    const [entry] = (product && soldBy(product, [store.id])?.merchants) ?? [];
    return entry?.product_options.some(
      (option) => option.quantity > 0 && (wanted.length === 0 || wanted.some((params) => fits(option, params))),
    );
  });

/** Of each chain the store that comes first. */
const oneOfEach = <Entry extends { readonly merchant: StoreRecord }>(entries: readonly Entry[]): Entry[] => {
  const first = new Map<string, Entry>();
  for (const entry of entries) if (!first.has(entry.merchant.chain.id)) first.set(entry.merchant.chain.id, entry);
  return [...first.values()];
};

/** Whom one asks without naming stores: those of the site. Marketplaces and suppliers have sellers of every chain. */
const storesOf = ({ data, session: { site } }: ApiCall): readonly string[] => {
  const chains = [...STORES, ...SECOND_CHAIN_STORES];
  if (findSupplier(textOf(data['entity_id']))) return [...chains, ...SINGLE_STORES].map(({ id }) => id);
  return site.isMarketplace ? chains.map(({ id }) => id) : site.storeIds;
};

/** With what a page shows beside its name: only one of the chains has a sign of its own. */
const withSurroundings = (store: StoreRecord) => ({
  ...store,
  assets: store.chain.id === CHAIN.id ? { raw_logo: `${ASSETS}/pictures/brands/mark.svg` } : {},
  app_info: store.chain.id === CHAIN.id ? { icon_path: `${ASSETS}/pictures/brands/mark.svg` } : {},
  storefront_info: {
    colors: store.chain.id === CHAIN.id ? { alt_color: '#7a1f3d' } : {},
    merchant_configs: storesUnder(store.chain.id).flatMap((id) => {
      const merchant = findStore(id);
      return merchant ? [{ merchant: withFields(merchant, ['name', 'display_name', 'address']) }] : [];
    }),
  },
});

/** A page shows so many stores for one product, until somebody wants more. */
const SHOWN_FOR_PRODUCT = 3;

/** The stores that serve an address, nearest first, with the ways in which they do. */
export const nearbyStores = (call: ApiCall): Answers.PreferredMerchants => {
  const { data } = call;
  const named = textsOf(data['merchant_ids']).flatMap((text) => text.split(','));
  const exempted = textsOf(data['exempted_merchant_ids']);
  const point = pointOf(data['address']);
  const wantedOffers = textsOf(data['offer_types']);
  const productIds = textsOf(data['product_id']);
  const wanted = listOf(data['option_params']).map(recordOf);
  const from = point ?? STORES[0]!.address.location.coordinates;
  const serving = (named.length > 0 ? [...new Set(named.flatMap(storesUnder))] : storesOf(call))
    .flatMap((id) => findStore(id) ?? [])
    .filter((store) => productIds.length === 0 || sellsOneOf(store, productIds, wanted))
    .map((store) => ({ merchant: store, offer_types: reachOf(store, data['address']) }))
    .filter(({ offer_types: offers }) =>
      Object.entries(offers).some(([name, on]) => on && (wantedOffers.length === 0 || wantedOffers.includes(name))),
    )
    .sort(
      (first, second) =>
        distanceBetween(from, first.merchant.address.location.coordinates) -
        distanceBetween(from, second.merchant.address.location.coordinates),
    );
  const merchants = (flagOf(data['unique_chain']) ? oneOfEach(serving) : serving)
    .filter(({ merchant }) => !exempted.includes(merchant.id))
    .slice(0, numberOf(data['limit'], productIds.length > 0 ? SHOWN_FOR_PRODUCT : 20));
  const isSlim = flagOf(data['slim_merchant_data']);
  return {
    merchants: merchants.map(({ merchant, offer_types }) => ({
      merchant: isSlim ? withFields(withSurroundings(merchant), SLIM_FIELDS) : withSurroundings(merchant),
      offer_types,
    })),
    location: point ? { location: { type: 'Point', coordinates: point } } : null,
  };
};
