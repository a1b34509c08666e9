/*
 * Keeps ticket and gift card orders for the length of a visit, in a map from their owner to a
 * list. Each session has a map of its own, but all of them start with the same sample array, so
 * changes put a new array into the map and leave the old one alone.
 */
import type * as Answers from '../../src/core/rest/answers';
import { ownerOf, type Visitor } from '../accounts/who';
import { TICKET_ORDERS } from '../events/ticket-orders';
import { perVisit } from '../per-visit';

/** An order that the payments service keeps: tickets and gift cards. */
export interface SentOrder extends Answers.SentOrder {
  readonly created_at: string;
  readonly sender: { readonly id: string; readonly email: string };
  readonly receiver: Readonly<Record<string, string | null>> & { readonly id: string; readonly node_id: string };
  readonly order_items: readonly {
    readonly item_reference: string;
    readonly description: string;
    readonly number_of_units: number;
  }[];
}

const keptSentOrders = perVisit(() => new Map<string, readonly SentOrder[]>([['consumer:9101', TICKET_ORDERS]]));

/** Newest first. */
export const sentOrdersOf = (visitor: Visitor): readonly SentOrder[] =>
  keptSentOrders(visitor.session).get(ownerOf(visitor)) ?? [];

/**
 * Puts the order in front, which keeps the newest first.
 */
export const keepSentOrder = (visitor: Visitor, order: SentOrder): void => {
  keptSentOrders(visitor.session).set(ownerOf(visitor), [order, ...sentOrdersOf(visitor)]);
};

/**
 * The order with the same id is exchanged in its place. With no such id the list stays as it was.
 */
export const replaceSentOrder = (visitor: Visitor, order: SentOrder): SentOrder => {
  const orders = sentOrdersOf(visitor).map((one) => (one.id === order.id ? order : one));
  keptSentOrders(visitor.session).set(ownerOf(visitor), orders);
  return order;
};
