import type { CartAction, CartLine, CartMap, CartRecord } from '../../models/cart-record';
import type { Identifier } from '../../models/product';
import { findLine, linesOf, productKey } from './cart-lines';

/** What a press does to one line. */
export interface LineChange {
  readonly line: CartLine;
  /** So much more, or less. */
  readonly by: number;
  /** What the cart holds of it goes first. */
  readonly isAnew?: boolean;
  /** How much the server had when it was told, and was to have then. */
  readonly told?: { readonly had: number; readonly wanted: number };
}

/** What becomes of one cart. */
export interface CartEdit {
  readonly changes: readonly LineChange[];
  /** All that the cart holds goes first. */
  readonly empties?: boolean;
  /** What else is known of a cart that the server has not told of. */
  readonly details?: CartRecord;
}

/** What the server is asked in one request. */
export interface PressPart extends CartEdit {
  readonly action: CartAction;
  /** What it is about, where no line changes. */
  readonly product?: CartLine;
  readonly isTold?: boolean;
  /** Nobody hears of it when it fails. */
  readonly isQuiet?: boolean;
  /** Where the goods go when this is refused. */
  readonly back?: PressPart;
  /** The product goes on the list for later, and no cart changes. */
  readonly saves?: Identifier;
  /** The goods come from another store: this one answers with options of its own. */
  readonly moves?: 'all' | 'what it sells';
  /** How much of each product that store's cart had when it was told. */
  readonly had?: Readonly<Record<string, number>>;
}

export const cartOf = ({ action }: PressPart): string => String(action.cart_type);

export const amountIn = (cart: CartRecord | undefined, line: CartLine): number =>
  findLine(linesOf(cart), line)?.quantity ?? 0;

/** How much of each product a cart holds, whatever the options. */
export function productsIn(cart: CartRecord | undefined): Record<string, number> {
  const amounts: Record<string, number> = {};
  for (const { id, quantity = 0 } of linesOf(cart)) amounts[String(id)] = (amounts[String(id)] ?? 0) + quantity;
  return amounts;
}

function amountAfter({ by, isAnew, told }: LineChange, there: number): number {
  if (!told) return Math.max((isAnew ? 0 : there) + by, 0);
  // Still as it was, or on the way there: it has not been made. Anything else came after it.
  const isUnmade = there >= Math.min(told.had, told.wanted) && there <= Math.max(told.had, told.wanted);
  return isUnmade ? told.wanted : there;
}

/** Which of the goods have come from another store. */
export const hasArrived = ({ had = {} }: PressPart, cart: CartRecord | undefined, { id }: CartLine): boolean =>
  (productsIn(cart)[String(id)] ?? 0) > (had[String(id)] ?? 0);

/** Whether the server has done what it was told, by what the cart holds now. */
export function isMade(part: PressPart, cart: CartRecord | undefined): boolean {
  if (!part.isTold || part.saves !== undefined) return false;
  if (part.moves) return part.changes.some(({ line }) => hasArrived(part, cart, line));
  return part.changes.every((change) => {
    const there = amountIn(cart, change.line);
    return amountAfter(change, there) === there;
  });
}

/** One change after the other, those of one line as one. */
export function joined(former: readonly LineChange[], later: readonly LineChange[]): readonly LineChange[] {
  const changes = new Map(former.map((change) => [productKey(change.line), change]));
  for (const change of later) {
    const key = productKey(change.line);
    const { by = 0, isAnew } = changes.get(key) ?? {};
    changes.set(key, change.isAnew ? change : { ...change, by: by + change.by, isAnew });
  }
  return [...changes.values()];
}

function changed(cart: CartRecord | undefined, edit: CartEdit & Partial<PressPart>): CartRecord | undefined {
  const { changes, details, empties, isTold } = edit;
  const products: Record<string, CartLine> = empties && !isTold ? {} : { ...cart?.products };
  if (empties && !changes.length) return undefined;
  for (const change of changes) {
    const there = findLine(Object.values(products), change.line);
    const quantity = amountAfter(change, there?.quantity ?? 0);
    const place = productKey(there ?? change.line);
    if (!quantity) delete products[place];
    else if (quantity !== there?.quantity) products[place] = { ...(there ?? change.line), quantity };
  }
  return { ...details, ...cart, products };
}

/** The carts as they are once all of that is made. */
export function laidOver(carts: CartMap, edits: readonly (readonly [key: string, edit: CartEdit])[]): CartMap {
  const result = { ...carts };
  for (const [key, edit] of edits) {
    if ('action' in edit && isMade(edit as PressPart, result[key])) continue;
    const cart = changed(result[key], edit);
    if (cart) result[key] = { ...cart, cart_type: key };
    else delete result[key];
  }
  return result;
}
