import { CHAIN, storesUnder } from '../stores/stores';

/** Cards that every store of the chain sells: one at a fixed price, one whose price the buyer chooses. */
export const GIFT_CARDS = [
  { id: '1401', type: 'fixed_price', price: 50, min_price: null, max_price: null },
  { id: '1402', type: 'price_range', price: 25, min_price: 25, max_price: 200 },
] as const;

/** Codes of cards that somebody was given, with what is left on them. */
export const GIFT_CODES: ReadonlyMap<string, number> = new Map([
  ['FIRESIDE-25', 25],
  ['HARBOR-100', 100],
]);

/** Gift cards are the chain's: a distributor sells none. */
export const sellsGiftCards = (storeId: string): boolean =>
  storeId === CHAIN.id || storesUnder(CHAIN.id).includes(storeId);
