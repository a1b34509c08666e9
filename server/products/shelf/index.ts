import { BEERS, GIFTS_AND_EXTRAS } from './beers-and-gifts';
import { BARE_PRODUCTS } from './bare-products';
import { ODD_STOCK } from './odd-stock';
import { PAGE_SAMPLES } from './page-samples';
import { pictureSpecOf, productFrom } from './product-builder';
import type { ProductDraft, ProductRecord } from './product-record';
import { SPIRITS } from './spirits';
import { STATE_SAMPLES } from './state-samples';
import { TRADE_CATALOGUE } from './trade-catalogue';
import { TRADE_PRODUCTS } from './trade-products';
import { WINES } from './wines';

export type { Modifier, ProductOption, ProductRecord, Size, StoreEntry, Unit } from './product-record';

/** In the order of "Trending": the shelves take turns, so that the first page shows a bit of everything. */
const inTurns = (shelves: readonly (readonly ProductDraft[])[]): ProductDraft[] =>
  Array.from({ length: Math.max(...shelves.map((shelf) => shelf.length)) }, (_, place) =>
    shelves.flatMap((shelf) => shelf[place] ?? []),
  ).flat();

const DRAFTS = [
  ...inTurns([WINES, SPIRITS, BEERS, GIFTS_AND_EXTRAS, STATE_SAMPLES]),
  ...PAGE_SAMPLES,
  ...ODD_STOCK,
  ...BARE_PRODUCTS,
  ...TRADE_PRODUCTS,
  ...TRADE_CATALOGUE,
];

export const PRODUCTS: readonly ProductRecord[] = DRAFTS.map(productFrom);

const BY_ID = new Map(PRODUCTS.map((product) => [product.id, product] as const));
const DRAFTS_BY_ID = new Map(DRAFTS.map((draft) => [draft.id, draft] as const));

export const findProduct = (id: string): ProductRecord | undefined => BY_ID.get(id);

/** Links that fill a cart name options alone. */
export const findProductOfOption = (optionId: string): ProductRecord | undefined =>
  PRODUCTS.find(({ merchants }) =>
    merchants.some(({ product_options }) => product_options.some(({ option_id }) => option_id === optionId)),
  );

/** The drawing that a picture name asks for: `6103`, `6103-2016` (a vintage) or `6101-2` (a further view). */
export const pictureNamed = (name: string) => {
  const [, id = '', detail = ''] = /^(\d+)(?:-(\d+))?$/.exec(name) ?? [];
  const draft = DRAFTS_BY_ID.get(id);
  if (!draft) return undefined;
  const spec = pictureSpecOf(draft, detail.length === 4 ? detail : undefined);
  return detail === '2' ? { ...spec, angle: 'back' as const } : spec;
};
