import type { Identifier } from './identifier';
import type { PurchaseKind } from './purchase-kinds';

export interface PlacedPurchase {
  readonly id: Identifier;
  readonly context: PurchaseKind;
  /** Lets a guest see it. */
  readonly guestToken?: string;
  readonly coupon?: string;
}

/** Where a tab keeps the orders that have no answer yet. */
export const SENT_ORDERS = 'qz_sentOrders';

const PURCHASED = 'Purchase_onPage';

/** Something was bought, or a bill paid, on this page or in a panel over it. The page was not left for it. */
export const tellOfPurchase = (purchase?: PlacedPurchase): boolean =>
  window.dispatchEvent(new CustomEvent(PURCHASED, { detail: purchase }));

/** What the page shows of orders and bills may have changed. What was bought in a panel, the page does not know. */
export const hearOfPurchase = (act: (purchase?: PlacedPurchase) => void, signal?: AbortSignal): void =>
  window.addEventListener(PURCHASED, (event) => act((event as CustomEvent<PlacedPurchase | undefined>).detail), {
    signal,
  });
