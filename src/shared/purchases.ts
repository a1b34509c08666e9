import type { Identifier } from './identifier';
import type { PurchaseKind } from './purchase-kinds';
import { callRemote, registerRemote } from './remote-functions';
import { sessionStore } from './storage';

export interface PlacedPurchase {
  readonly id: Identifier;
  readonly context: PurchaseKind;
  /** Lets a guest see it. */
  readonly guestToken?: string;
  readonly coupon?: string;
}

const SENT_ORDERS = 'qz_sentOrders';
type SentOrders<Order> = Readonly<Record<string, Order>>;

/** What was ordered in this tab and has no answer yet, by its purchase. */
export const sentOrders = <Order extends object>(): SentOrders<Order> => sessionStore.getJson(SENT_ORDERS) ?? {};
export const keepSentOrders = (orders: SentOrders<object>): void => sessionStore.setJson(SENT_ORDERS, orders);

/** Keeps the latest one last. Without an order, that purchase has its answer. */
export function keepSentOrder(purchase: string, order?: object | null): void {
  const { [purchase]: _, ...others } = sentOrders();
  keepSentOrders(order ? { ...others, [purchase]: order } : others);
}

const PURCHASED = 'Purchase_onPage';

/** Something was bought, or a bill paid, on this page or in a panel over it. The page was not left for it. */
export const tellOfPurchase = (purchase?: PlacedPurchase): boolean =>
  window.dispatchEvent(new CustomEvent(PURCHASED, { detail: purchase }));

/** What the page shows of orders and bills may have changed. What was bought in a panel, the page does not know. */
export const hearOfPurchase = (act: (purchase?: PlacedPurchase) => void, signal?: AbortSignal): void =>
  window.addEventListener(PURCHASED, (event) => act((event as CustomEvent<PlacedPurchase | undefined>).detail), {
    signal,
  });

const SENT_IN_FRAME = 'Purchase_sentInFrame';

/** The frame may be gone with its panel, or allowed to keep nothing: the page around it remembers its orders, too. */
export function tellOfSentOrder(purchase: string, order: object | undefined): void {
  if (window.parent === window) return;
  callRemote(SENT_IN_FRAME, { purchase, order: order ?? null }).catch(() => undefined);
}

export const keepOrdersOfFrames = (): void =>
  registerRemote(SENT_IN_FRAME, ({ purchase, order }: { purchase: string; order: object | null }) =>
    keepSentOrder(purchase, order),
  );
