import type { Identifier } from './identifier';

/**
 * The kinds of purchase, and what the address of a checkout says of each: a key that names the one thing to buy, or words
 * that ask for a bill. Links are written with the first. Without any, a checkout is about the cart.
 *
 * Whatever else differs from kind to kind is a table over `PurchaseKind` in its own place, so that a further kind does
 * not compile until each place knows it.
 */
const PURCHASE_KINDS = {
  products: [],
  'gift-card': ['gift-card-id'],
  'wine-club': ['wine-club-id', 'club-id'],
  event: ['event-id'],
  invoice: ['checkoutType=invoices'],
  'on-account-payment': ['payment-id=on-account-payment'],
} as const satisfies Readonly<Record<string, readonly string[]>>;

type Kinds = typeof PURCHASE_KINDS;
export type PurchaseKind = keyof Kinds;
/** What is bought by itself, without a cart. */
export type ThingKind = {
  [K in PurchaseKind]: Kinds[K][0] extends undefined | `${string}=${string}` ? never : K;
}[PurchaseKind];
/** What is owed already. */
export type BillKind = {
  [K in PurchaseKind]: Kinds[K][0] extends `${string}=${string}` ? K : never;
}[PurchaseKind];

/** What a confirmation is about. Invoices are paid by a charge. */
export type ConfirmedKind = Exclude<PurchaseKind, 'invoice'> | 'charge';

/** The keys of a checkout's query that name the thing. */
export type ThingKey = Kinds[ThingKind][0];
/** What a checkout's query may say of a bill. */
export type BillQuery = {
  readonly [
    W in Kinds[BillKind][0] as W extends `${infer Key}=${string}` ? Key : never
  ]?: W extends `${string}=${infer Word}` ? Word : never;
};

export interface ThingToBuy {
  readonly merchantId?: Identifier;
  readonly context: ThingKind;
  readonly contextId: Identifier;
}

/** What a checkout is for. */
export interface AskedPurchase {
  readonly context: PurchaseKind;
  /** Which thing. */
  readonly contextId?: string;
}

const one = (word: string): string => word.replace(/s$/, '');

/**
 * What the address of a checkout asks for. Where it names several things, the first kind counts.
 *
 * @param valueOf reads a key of the address
 * @param folders of the address, which may ask for a bill, too
 */
export function askedPurchase(
  valueOf: (key: string) => string | null | undefined,
  folders: readonly string[] = [],
): AskedPurchase {
  for (const kind in PURCHASE_KINDS) {
    const context = kind as PurchaseKind;
    for (const words of PURCHASE_KINDS[context]) {
      const [key, bill] = words.split('=') as [string, string?];
      const said = valueOf(key);
      if (bill) {
        if ([said, ...folders].some((word) => word && one(word) === one(bill))) return { context };
      } else if (said) return { context, contextId: said };
    }
  }
  return { context: 'products' };
}
