/*
 * Answers what a product page asks about one product: what stands below it, how a store hands it
 * over, and what several stores charge for that. Calls about a single store go through placeOf,
 * which refuses unknown stores and products that the store does not sell. The comparison of fees
 * starts from the product instead and looks up each store that the call lists.
 */
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { money } from '../checkout/order-total';
import { firstOption, soldBy } from '../search/product-search';
import { findProduct, type ProductRecord } from './shelf';
import { reachOf } from '../stores/reach';
import { findStore, type StoreRecord } from '../stores/stores';
import { textOf, textsOf } from '../rest/request-data';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { belowProduct } from './below-product';
import { lastOrder } from './last-orders';

/**
 * Checks the store first, because soldBy needs its id to narrow the product down to what this
 * store sells.
 */
const placeOf = (call: ApiCall): { readonly store: StoreRecord; readonly product: ProductRecord } => {
  const store = findStore(call.params['merchantId'] ?? '') ?? refuse('We don’t know this store.', ResultCode.notFound);
  const known = findProduct(call.params['productId'] ?? '');
  const product = (known && soldBy(known, [store.id])) ?? refuse('We do not sell this product.', ResultCode.notFound);
  return { store, product };
};

/** What stands below a product. */
const productContainer = (call: ApiCall) => {
  const { store, product } = placeOf(call);
  return belowProduct(call, store, product);
};

/** What its van takes, and for how much it comes. */
const deliveryText = ({ delivery_fee: fee, delivery_minimum: least }: StoreRecord): string =>
  [fee ? money(fee) : 'Free', least ? `from ${money(least)}` : ''].filter(Boolean).join(', ');

/** The ways in which a store hands a product over, with its price. An address may come as one line of text. */
const offers = (call: ApiCall) => {
  const { store, product } = placeOf(call);
  const optionId = textOf(call.data['option_id']);
  // Without an id the first option stands in; an id that this store does not know is refused, not
  // replaced.
  const option = optionId
    ? product.merchants[0]?.product_options.find((candidate) => candidate.option_id === optionId)
    : firstOption(product);
  if (!option) return refuse('This size is not sold here.', ResultCode.notFound);
  // A size that is sold out is no error: the client gets an empty list.
  if (option.quantity <= 0) return [];
  const reach = reachOf(store, call.data['address']);
  // Pick-up depends on the store alone, the other two on whether it reaches the address. The
  // answer keeps this order.
  const ways = [
    [store.pickup, 'Pick-up', `At ${store.address.street_address}`],
    [reach.delivery, 'Delivery', deliveryText(store)],
    [reach.shipping, 'Shipping', `From ${money(store.shipping_fee)}`],
  ] as const;
  // Each way shows the same price of the option; fees appear in the description alone.
  return ways
    .filter(([isOffered]) => isOffered)
    .map(([, type, description]) => ({
      type_html: `<b>${type}</b>`,
      description_html: description,
      price_html: money(option.price ?? 0),
    }));
};

/** What each store takes for handing a product over, in the words in which pages show it. */
const feesOfStores = ({ data, params }: ApiCall): Answers.OffersByStore => {
  const product = findProduct(params['productId'] ?? '') ?? refuse('We do not sell this product.', ResultCode.notFound);
  if (!textOf(data['address'])) refuse('Where shall it go?', ResultCode.missingParameter);
  // A store that is unknown or does not sell the product gives a falsy value, which becomes an
  // empty list and vanishes, so one bad id does not spoil the answer.
  const stores = textsOf(data['merchant_ids']).flatMap((id) => (soldBy(product, [id]) && findStore(id)) || []);
  // Keyed by store, so an id sent twice still gives one entry.
  return Object.fromEntries(
    stores.map(({ id, delivery_fee, shipping_fee }) => [
      id,
      [
        { type: 'delivery', price: money(delivery_fee) },
        { type: 'shipping', price: money(shipping_fee) },
      ],
    ]),
  );
};

export const productCalls = (api: ApiRoutes): void => {
  api.get<Answers.LastOrder>('merchants/:merchantId/product_option/:optionId/last_order_details', lastOrder);
  api.get<Answers.ContainerRecord>('merchants/:merchantId/product_categories/:productId', productContainer);
  api.get<readonly Answers.Offer[]>('merchants/:merchantId/product/:productId/offers', offers);
  api.post<Answers.OffersByStore>('merchants/:merchantId/product/:productId/merchants_offers', feesOfStores);
};
