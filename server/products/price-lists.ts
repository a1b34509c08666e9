import type { ProductOption, Unit } from './shelf/product-record';
import { TRADE_CATALOGUE } from './shelf/trade-catalogue';
import { BOTTLE, CASE, KEG } from './shelf/units';

/** From this many pieces of an option on, each costs so much less. */
export interface Tier {
  readonly from: number;
  readonly off: number;
}

export interface PriceList {
  readonly tiers: readonly Tier[];
  /** In which unit the store speaks of the tiers. */
  readonly unit: Unit;
  /** What a piece costs more or less in other months. Months that are missing have no prices. */
  readonly otherMonths: Readonly<Partial<Record<'previous' | 'next', number>>>;
}

/** Different products count together. */
export interface Assortment {
  readonly name: string;
  /** Cases that it takes. */
  readonly cases: number;
  readonly productIds: readonly string[];
  /** Share of the price that is taken off. */
  readonly share: number;
}

/** Five cases save five percent. What sells by the can and what mixes drinks costs the same however much one takes. */
const OF_CATALOGUE = TRADE_CATALOGUE.flatMap(({ id, price, category, option }): [string, PriceList][] => {
  const unit = option?.units_of_measure?.at(-1);
  if (category === 'mixers' || (unit !== CASE && unit !== KEG)) return [];
  const tiers = [{ from: unit.num_of_base_units, off: 0 }];
  if (unit === CASE) tiers.push({ from: 60, off: Math.round(5 * price) / 100 });
  return [[id, { tiers, unit, otherMonths: {} }]];
});

export const PRICE_LISTS: Readonly<Record<string, PriceList>> = {
  ...Object.fromEntries(OF_CATALOGUE),
  '6501': {
    tiers: [
      { from: 6, off: 0.75 },
      { from: 12, off: 1.5 },
      { from: 24, off: 2.25 },
    ],
    unit: BOTTLE,
    otherMonths: {},
  },
  '6601': {
    tiers: [
      { from: 12, off: 0 },
      { from: 36, off: 1.6 },
      { from: 60, off: 2.9 },
    ],
    unit: CASE,
    otherMonths: { previous: 0.7, next: -0.5 },
  },
  '6602': {
    tiers: [
      { from: 12, off: 0 },
      { from: 60, off: 1.2 },
    ],
    unit: CASE,
    otherMonths: {},
  },
  '6603': {
    tiers: [
      { from: 12, off: 0 },
      { from: 36, off: 0.6 },
    ],
    unit: CASE,
    otherMonths: { previous: -0.4 },
  },
  '6604': { tiers: [{ from: 1, off: 0 }], unit: KEG, otherMonths: { previous: 2 } },
};

const MIXED = ['6601', '6602', '6603'];

export const ASSORTMENTS: readonly Assortment[] = [
  { name: 'Any 6 cases', cases: 6, productIds: MIXED, share: 0.07 },
  { name: 'Any 12 cases', cases: 12, productIds: MIXED, share: 0.12 },
];

interface Counted {
  readonly product_id: string;
  readonly option_id: string;
  readonly quantity: number;
}

const piecesOf = (lines: readonly Counted[]): number => lines.reduce((sum, { quantity }) => sum + quantity, 0);

/** In whole cents, as every price. */
export const mixedPrice = (price: number, share: number): number => Math.round(100 * price * (1 - share)) / 100;

/** What one piece costs today, by what lies in the same cart. */
export const todaysPrice = (
  productId: string,
  { option_id, price: listed }: Pick<ProductOption, 'option_id' | 'price'>,
  cart: readonly Counted[],
): number => {
  const price = listed ?? 0;
  const pieces = piecesOf(cart.filter((line) => line.option_id === option_id));
  const reached = (PRICE_LISTS[productId]?.tiers ?? []).filter(({ from }) => pieces >= from).map(({ off }) => off);
  const casesOf = (id: string) =>
    Math.floor(piecesOf(cart.filter(({ product_id }) => product_id === id)) / CASE.num_of_base_units);
  const mixed = ASSORTMENTS.filter(
    ({ productIds, cases }) =>
      productIds.includes(productId) && productIds.map(casesOf).reduce((sum, count) => sum + count) >= cases,
  ).map(({ share }) => price - mixedPrice(price, share));
  return Math.round(100 * (price - Math.max(0, ...reached, ...mixed))) / 100;
};
