/*
 * Turns a store option of the server's answer into the form that the store cards take.
 */
import type { CartOption as SentOption } from '../../core/rest/answers/store-answers';
import type { ItemAtStore } from '../store-card/item-at-store';
import type { StoreRecord } from '../store/store-record';

/** How the cart would look at one store of the chain. */
export interface CartAtStore {
  readonly merchant: StoreRecord;
  readonly items: readonly ItemAtStore[];
}

const OFFER_TYPES = ['pickup', 'delivery', 'shipping'] as const;

export function withOfferTypes({ merchant, items }: SentOption): CartAtStore {
  const store = merchant as StoreRecord;
  // The flags become a list: pickup and shipping set give ['pickup', 'shipping']. It replaces an
  // `offer_types` already in the record.
  return { merchant: { ...store, offer_types: OFFER_TYPES.filter((type) => store[type]) }, items };
}
