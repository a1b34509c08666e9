import { CHAIN, storesUnder } from '../stores/stores';

interface SampleCard {
  readonly id: string;
  readonly enabled: boolean;
  readonly description: string | null;
}
interface FixedCard extends SampleCard {
  readonly type: 'fixed_price';
  readonly price: number;
}
interface OpenCard extends SampleCard {
  readonly type: 'price_range';
  readonly min_price: number;
  readonly max_price: number;
}

const fixed = (id: string, price: number, description: string | null, enabled = true): FixedCard => ({
  id,
  type: 'fixed_price',
  price,
  description,
  enabled,
});

/** Cards of the whole chain: some at a fixed price, one whose price the buyer chooses, one that is no longer sold. */
export const GIFT_CARDS: readonly (FixedCard | OpenCard)[] = [
  fixed('1401', 50, '<p>A bottle for dinner, with <b>change for the cheese</b>.</p>'),
  {
    id: '1402',
    type: 'price_range',
    min_price: 25,
    max_price: 2000,
    description: '<p>As much as you like to give.</p>',
    enabled: true,
  },
  fixed('1403', 25, null),
  fixed('1404', 100, '<p>Something old from the cellar.</p>'),
  fixed('1405', 75, 'For the season that is over.', false),
];

/** Codes of cards that somebody was given, with what is left on them. */
export const GIFT_CODES: ReadonlyMap<string, number> = new Map([
  ['FIRESIDE-25', 25],
  ['HARBOR-100', 100],
]);

/** Gift cards are the chain's: a distributor knows none. */
export const takesGiftCards = (storeId: string): boolean =>
  storeId === CHAIN.id || storesUnder(CHAIN.id).includes(storeId);

/** One of the stores takes gift cards and sells none. */
export const sellsGiftCards = (storeId: string): boolean => takesGiftCards(storeId) && storeId !== '4103';

export const findGiftCard = (storeId: string, cardId: string): FixedCard | OpenCard | undefined =>
  sellsGiftCards(storeId) ? GIFT_CARDS.find(({ id, enabled }) => enabled && id === cardId) : undefined;
