import { sameId } from '../../core/models/same-id';
import type { Identifier } from '../../core/models/product-record';
import { format } from '../../kit/utilities/blank';
import { readUrl } from '../../shared/read-url';
import type { ListedStore } from '../store/listed-store';

/**
 * Pictures of stores on a map, as addresses in which "{0}", "{1}" and "{2}" stand for the colours of the pin's inside, its
 * outline and its sign. Merchants may bring pictures of their own under the same keys.
 */
const pin = (sign: string): string =>
  `data:image/svg+xml;utf-8,<svg xmlns="http://www.w3.org/2000/svg" width="36" height="36" viewBox="0 0 23.159 29.102"><path fill="{0}" stroke="{1}" stroke-width="1.212" d="M11.58 28.1C8.2 22.6.606 18.3.606 11.58a10.974 10.974 0 0 1 21.947 0C22.553 18.3 14.96 22.6 11.58 28.1Z"/><path fill="{2}" fill-rule="evenodd" d="${sign}"/></svg>`;

const STORE = pin('M11.55 6 4 12h2.2v6h3.9v-4h2.9v4h3.9v-6h2.2l-2.6-2.07V7h-2v1.34Z');
const BAR = pin('M6 7h11.6l-5 5.6v4.8H15V19H8.6v-1.6H11v-4.8ZM8.9 8.3l1.1 1.3h3.6l1.1-1.3Z');
const RESTAURANT = pin(
  'M6.2 5.8h1v4h.7v-4h1v4h.7v-4h1v4.6a2 2 0 0 1-1.4 1.9v7H7.6v-7a2 2 0 0 1-1.4-1.9ZM16.8 5.8v13.5h-1.7v-5.2h-1.6V10c0-2.5 1.4-4.2 3.3-4.2Z',
);

const KINDS: Readonly<Record<string, 'bar' | 'restaurant'>> = {
  'drinking places (alcoholic beverages)': 'bar',
  'restaurants and other eating places': 'restaurant',
};
const PICTURES = { store: STORE, bar: BAR, restaurant: RESTAURANT };

/** Pictures by their keys: "store", "current_store", "selectable_store", "bar" … */
export type MarkerPictures = Readonly<Record<string, unknown>>;

export interface MarkerLook {
  /** The store whose pin stands out. */
  readonly currentId?: Identifier;
  readonly canAlwaysSelectStore?: boolean;
  readonly markers?: MarkerPictures;
  /** The store's main colour. */
  readonly color: string;
}

/** Products that the store sells online. */
export const integratedProducts = ({ available_products = [] }: ListedStore): number =>
  available_products.filter(({ integrated }) => integrated).length;

/** The page's address may name the picture, and anybody can write that: it must lead to nothing but a picture. */
export const isPicture = (address: unknown): address is string => {
  if (typeof address !== 'string' || !address) return false;
  if (/^data:image\//i.test(address)) return true;
  const url = readUrl(address, document.baseURI);
  return url?.protocol === 'https:' || url?.origin === window.location.origin;
};

const known = new Map<string, string>();

const coloured = (picture: string, colors: readonly string[]): string => {
  const key = [picture, ...colors].join('|');
  const made = known.get(key) ?? format(picture, ...colors);
  known.set(key, made);
  return made;
};

/** The picture of a store's pin: a solid one for the current store, and in the main colour where it can be selected. */
export function merchantMarker(
  store: ListedStore,
  look: MarkerLook,
): { readonly picture: string; readonly zIndex: number } {
  const kind = KINDS[(store.merchant_type ?? '').toLowerCase()] ?? 'store';
  const isCurrent = sameId(store.id, look.currentId);
  const isSelectable = Boolean(look.canAlwaysSelectStore) || integratedProducts(store) > 0;
  const key = `${isCurrent ? 'current_' : ''}${isSelectable && kind === 'store' ? 'selectable_' : ''}${kind}`;
  const own = look.markers && Object.hasOwn(look.markers, key) ? look.markers[key] : undefined;
  // The picture is an address, in which "#" means something else.
  const color = encodeURIComponent(isSelectable ? look.color : '#000');
  const picture = coloured(
    isPicture(own) ? own : PICTURES[kind],
    isCurrent ? [color, color, 'white'] : ['white', color, color],
  );
  return { picture, zIndex: isSelectable ? 1_000_000 : 1 };
}
