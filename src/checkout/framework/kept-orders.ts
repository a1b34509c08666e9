import type { CustomerModel } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product';
import { jsonText } from '../../shared/plain-data';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import { keepSentOrders, sentOrders } from '../../shared/purchases';

/** With what the checkout of a purchase opens again. */
export interface OpenedPurchase {
  readonly merchantId: Identifier | undefined;
  readonly context: PurchaseKind | undefined;
  readonly contextId: Identifier | null | undefined;
  readonly cartId: Identifier | null | undefined;
  readonly address: string | null | undefined;
  readonly selectedGiftCardPriceValue: number | undefined;
}

/** An order that has no answer yet. */
export interface KeptOrder {
  readonly details: object;
  /** Whom to ask about it. */
  readonly seller: { readonly name?: string; readonly phone?: string };
  readonly buyer: string;
  readonly sentAt: number;
  readonly opened: OpenedPurchase;
  /** What the page's own address said of it. */
  readonly search?: string;
  /** Tells it from others of the same, also in a tab that was made as a copy of this one. */
  readonly mark?: number;
  /** Set once it was looked for in vain. It may still arrive. */
  readonly isMissed?: boolean;
  /** Set until it is sent. Whoever leaves the page before has ordered nothing. */
  readonly isUnsent?: boolean;
  /** Set once the shopper was told that only the store knows about it. */
  readonly isTold?: boolean;
}

export const notPlaced = (reason: string): string => `Your order was not placed. ${reason}`;
export const LEFT_UNSENT = notPlaced('You left before we could send it.');

/** Each tab has its own, no longer than it is open: later, an order of the same goods may be another one. */
export const keptOrders = () => sentOrders<KeptOrder>();

/** Gives what puts them back as they are now. */
export function holdOrders(): () => void {
  const orders = keptOrders();
  return () => keepSentOrders(orders);
}

/** Who buys: the customer, and the business for which he does it. */
export const buyerIn = ({ id, merchant }: CustomerModel): string => jsonText([id ?? '', merchant?.id ?? '']);

const isOf = (customer: CustomerModel, { buyer }: KeptOrder): boolean => buyer === buyerIn(customer);
const unanswered = () => Object.entries(keptOrders()).filter(([, { isMissed }]) => !isMissed);

/** Those for which somebody has pressed on a page that he left before they could be sent. */
export const ordersLeftUnsent = (pageShownAt: number) =>
  Object.entries(keptOrders()).filter(([, { isUnsent, sentAt }]) => isUnsent && sentAt < pageShownAt);

/** The orders of a customer of which nobody knows yet whether they were placed, by their purchase, the latest one last. */
export const unansweredOrders = (customer: CustomerModel) => unanswered().filter(([, order]) => isOf(customer, order));
export const hasOrdersOfOthers = (customer: CustomerModel) => unanswered().some(([, order]) => !isOf(customer, order));
export const unansweredPurchase = (customer: CustomerModel): OpenedPurchase | undefined =>
  unansweredOrders(customer).at(-1)?.[1].opened;
