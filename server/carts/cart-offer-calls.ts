/*
 * Answers two calls made beside a cart and its checkout. One lists the ways in which a store can
 * get goods to an address, the other offers a single suggestion that goes by the way already
 * chosen. The first refuses an unknown store, an empty address or an empty list of options before
 * it asks for the store's reach and opening days. The second takes its store from the entity of
 * the call and answers with a list of one suggestion or none. Neither handler writes to a cart: a
 * suggestion carries its action as data.
 */
import type * as Answers from '../../src/core/rest/answers';
import { ASSETS } from '../assets';
import { nextOpenDay } from '../checkout/order-terms';
import { money, shippingOptionsOf } from '../checkout/order-total';
import { refuse, ResultCode } from '../rest/envelope';
import { listOf, textOf } from '../rest/request-data';
import type { ApiRoutes } from '../rest/api';
import { firstOption, soldBy } from '../search/product-search';
import { findProduct } from '../products/shelf';
import { reachOf } from '../stores/reach';
import { findStore } from '../stores/stores';

type Suggestion = Answers.UpsellSuggestions['upsell_items'][number];

const GLASSES = '6411';

/** What the store suggests when a checkout begins, by the way in which the order is handed over. */
const suggestionFor = (offerType: string, storeId: string): Suggestion | undefined => {
  const known = findProduct(GLASSES);
  // Stays undefined when the shelf lacks the product, and a pick-up then falls through both cases
  // below and gets no suggestion.
  const product = known && soldBy(known, [storeId]);
  if (offerType === 'pick_up' && product) {
    return {
      title: 'Something to pour it into',
      description: `<p>The <b>${product.name}</b>, right beside the till.</p>`,
      image_url: `${ASSETS}/pictures/medium/${product.id}.svg`,
      disclaimer: 'While they last.',
      app_action: { type: 'addToCart', params: { product: { ...product, option: firstOption(product) }, quantity: 1 } },
    };
  }
  if (offerType !== 'delivery') return undefined;
  return {
    title: 'We carry it to your kitchen',
    description: 'Up to the fifth floor, and we take the empties back with us.',
    app_action: { type: 'noAction' },
  };
};

/** What the pages of a cart and its checkout tell beside it. */
export const cartOfferCalls = (api: ApiRoutes): void => {
  api.post<readonly Answers.PlainOffer[]>('merchants/:merchantId/multiple_product_offers', ({ data, params }) => {
    const store = findStore(params['merchantId'] ?? '') ?? refuse('We don’t know this store.', ResultCode.notFound);
    const address = textOf(data['address']) || refuse('Where shall it go?', ResultCode.missingParameter);
    // The options are only counted here: what they contain doesn't change the answer.
    if (!listOf(data['options']).length) refuse('There is nothing to hand over.', ResultCode.missingParameter);
    const { street_address } = store.address;
    const reach = reachOf(store, address);
    // The two days come back in the order of this array, so pickup hours must stay first.
    const [pickupDay, deliveryDay] = [store.business_hours, store.delivery_hours].map((hours) =>
      nextOpenDay(store, hours),
    );
    // Ways come in a fixed order: pickup, delivery, shipping. One that isn't on offer adds
    // nothing, so the list can be empty. A delivery fee of 0 reads "Free", while a shipping amount
    // of 0 still goes through money().
    return [
      ...(store.pickup
        ? [{ type: 'pickup', plain_price: 'Free', description: `${pickupDay} at ${street_address}` }]
        : []),
      ...(reach.delivery
        ? [
            {
              type: 'delivery',
              plain_price: store.delivery_fee ? money(store.delivery_fee) : 'Free',
              description: store.delivery_minimum
                ? `${deliveryDay}, from ${money(store.delivery_minimum)}`
                : deliveryDay,
            },
          ]
        : []),
      ...(reach.shipping ? shippingOptionsOf(store) : []).map(({ pretty_name, carrier, amount }) => ({
        type: 'shipping',
        plain_price: money(amount),
        description: `${pretty_name}, ${carrier}`,
      })),
    ];
  });

  api.post<Answers.UpsellSuggestions>(':entity/upsell/suggest', ({ data, entity }) => {
    const suggestion = suggestionFor(textOf(data['offer_type']), entity.id);
    return { upsell_items: suggestion ? [suggestion] : [] };
  });
};
