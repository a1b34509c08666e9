/*
 * Gives each store option from the server a list of what the store offers.
 */
import type { CartOption as SentOption } from '../../core/rest/answers/store-answers';
import type { CartItem } from '../store-card/cart-item';
import type { StoreRecord } from '../store/store-record';

/** How the cart would look at one store of the chain. */
export interface CartOption {
  readonly merchant: StoreRecord;
  readonly items: readonly CartItem[];
}

const OFFER_TYPES = ['pickup', 'delivery', 'shipping'] as const;

export function withOfferTypes({ merchant, items }: SentOption): CartOption {
  const store = merchant as StoreRecord;
  // Set flags become names in the order of OFFER_TYPES; the list comes after the spread, so it
  // wins over a sent one.
  return { merchant: { ...store, offer_types: OFFER_TYPES.filter((type) => store[type]) }, items };
}
