/*
 * Answers the API's questions about past orders and deliveries under way. Order calls first settle
 * whose orders may be seen, by sign-in or by a guest token, and then search only that owner's
 * list. Delivery status needs no sign-in, just an id known to the session.
 */
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { trackDelivery } from './deliveries';
import { keptOrders, type OrderRecord } from './order-records';
import { backorderedItems } from './sample-orders';
import { sentCodes } from '../accounts/accounts';
import { flagOf, pageOf, textOf } from '../rest/request-data';
import { consumerOf, businessUserOf, ownerOf } from '../accounts/who';
import type { ApiCall, ApiRoutes } from '../rest/api';

/**
 * An owner without orders gets an empty list; a visitor who is not signed in is refused instead.
 */
const ordersOf = (call: ApiCall): readonly OrderRecord[] => {
  if (!consumerOf(call.session) && !businessUserOf(call))
    refuse('Please sign in first.', ResultCode.authenticationError);
  return keptOrders(call.session).get(ownerOf(call)) ?? [];
};

/**
 * Looks for the query anywhere in the id. An empty query matches every order.
 */
const matches = ({ id }: OrderRecord, query: string): boolean => id.includes(query.trim().toLowerCase());

/** A guest's order needs the guest's token; everybody else's needs its buyer. */
const findOrder = (call: ApiCall): OrderRecord => {
  const token = textOf(call.data['guest_customer_token']);
  // The token counts only if this session has recorded it. Any other token, or none, leads to
  // ordersOf and its demand for a sign-in.
  const isGuest = sentCodes(call.session).has(`guest-token:${token}`);
  const orders = isGuest ? (keptOrders(call.session).get('guest') ?? []) : ordersOf(call);
  return (
    orders.find((order) => order.id === call.params['orderId']) ??
    refuse('We can’t find this order.', ResultCode.notFound)
  );
};

export const orderCalls = (api: ApiRoutes): void => {
  api.get<Answers.OrderHistory>(':entity/order_history', (call) => {
    const found = ordersOf(call).filter((order) => matches(order, textOf(call.data['query'])));
    // Only the page is cut here; orders_count below is taken from found and so covers all matches.
    const orders = pageOf(found, call.data);
    return flagOf(call.data['qz_request_flag_order_history_new_format'])
      ? { orders, orders_count: found.length }
      : orders;
  });
  api.get<Answers.ItemStatus>(':entity/order_history/item_status', (call) => {
    // Called only for its refusal: without it, a visitor who is not signed in would get an answer.
    ordersOf(call);
    return { backorder_items: backorderedItems(ownerOf(call)) };
  });
  api.get<Answers.OrderRecord>(':entity/order_history/:orderId', findOrder);
  api.get<Answers.DeliveryStatus>(
    'deliveries/delivery_status/:deliveryId',
    ({ session, params }) =>
      trackDelivery(session, params['deliveryId'] ?? '') ?? refuse('We can’t find this delivery.', ResultCode.notFound),
  );
};
