import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { findLine } from '../carts/open-carts';
import { nextNumber, perVisit } from '../per-visit';
import type { CartLine } from '../carts/cart-records';
import { findStore } from '../stores/stores';
import { listOf } from '../rest/request-data';
import { ownerOf, requireConsumer } from '../accounts/who';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { checkLines, linesFrom } from '../carts/cart-calls';
import { isComplete, newRecipient, recipientFrom, type GiftRecipient } from './gift-recipients';

/** The same goods for many recipients, prepared by one buyer. */
interface CorporateOrder {
  readonly id: string;
  readonly merchant_id: string;
  readonly state: 'draft' | 'pending';
  readonly lines: readonly CartLine[];
  readonly recipients: readonly GiftRecipient[];
}

const keptCorporateOrders = perVisit(() => new Map<string, readonly CorporateOrder[]>());

const storeIdOf = (call: ApiCall): string => {
  const id = call.params['merchantId'] ?? '';
  return findStore(id) ? id : refuse('We don’t know this store.', ResultCode.notFound);
};

const ordersOf = (call: ApiCall): readonly CorporateOrder[] => {
  requireConsumer(call);
  const storeId = storeIdOf(call);
  const orders = keptCorporateOrders(call.session).get(ownerOf(call)) ?? [];
  return orders.filter((order) => order.merchant_id === storeId);
};

const orderOf = (call: ApiCall): CorporateOrder =>
  ordersOf(call).find((order) => order.id === call.params['orderId']) ??
  refuse('We can’t find this order.', ResultCode.notFound);

const save = (call: ApiCall, order: CorporateOrder): CorporateOrder => {
  const corporateOrders = keptCorporateOrders(call.session);
  const others = (corporateOrders.get(ownerOf(call)) ?? []).filter(({ id }) => id !== order.id);
  corporateOrders.set(ownerOf(call), [order, ...others]);
  return order;
};

const orderRecord = ({ lines, ...order }: CorporateOrder) => ({
  ...order,
  single_product_orders: lines.flatMap((line) => {
    const found = findLine(line, order.merchant_id);
    return found
      ? [{ product: found.product, option: found.option, price: found.unitPrice, quantity: line.quantity }]
      : [];
  }),
});

/** A placed order stays the current one: until the store approves it, goods and recipients can still be changed. */
const currentOrder = (call: ApiCall) =>
  orderRecord(
    ordersOf(call)[0] ??
      save(call, {
        id: nextNumber(call.session),
        merchant_id: storeIdOf(call),
        state: 'draft',
        lines: [],
        recipients: [],
      }),
  );

/** A whole list takes the place of all earlier recipients. */
const uploadRecipients = (call: ApiCall) => {
  const order = orderOf(call);
  const recipients = listOf(call.data['recipients']).map((fields) => newRecipient(call, fields));
  return orderRecord(save(call, { ...order, recipients }));
};

const addRecipient = (call: ApiCall): GiftRecipient => {
  const order = orderOf(call);
  const recipient = newRecipient(call, call.data);
  save(call, { ...order, recipients: [...order.recipients, recipient] });
  return recipient;
};

const recipientOf = (call: ApiCall, order: CorporateOrder): GiftRecipient =>
  order.recipients.find(({ id }) => id === call.params['recipientId']) ??
  refuse('We can’t find this recipient.', ResultCode.notFound);

const updateRecipient = (call: ApiCall): GiftRecipient => {
  const order = orderOf(call);
  const known = recipientOf(call, order);
  const changed = recipientFrom(known.id, { ...known, ...call.data });
  save(call, { ...order, recipients: order.recipients.map((own) => (own === known ? changed : own)) });
  return changed;
};

const deleteRecipient = (call: ApiCall) => {
  const order = orderOf(call);
  const gone = recipientOf(call, order);
  save(call, { ...order, recipients: order.recipients.filter((own) => own !== gone) });
  return {};
};

const withProducts = (call: ApiCall, order: CorporateOrder): CorporateOrder => {
  const lines = linesFrom(call.data['cart_content']);
  checkLines(lines, order.merchant_id);
  return { ...order, lines };
};

/** The older client sends the goods with this call, the newer one has sent them before. */
const place = (call: ApiCall) => {
  const known = orderOf(call);
  const order = call.data['cart_content'] === undefined ? known : withProducts(call, known);
  if (order.state !== 'draft') refuse('This order has been placed.', ResultCode.invalidTransition);
  if (order.lines.length === 0) refuse('Choose what they get.', ResultCode.missingParameter);
  if (order.recipients.length === 0) refuse('Tell us who gets it.', ResultCode.missingParameter);
  if (!order.recipients.every(isComplete)) {
    refuse('Every recipient needs a name and a whole address.', ResultCode.missingParameter);
  }
  return orderRecord(save(call, { ...order, state: 'pending' }));
};

/** Gifts of one buyer for many recipients. The two clients name some of the same calls differently. */
export const corporateOrderCalls = (api: ApiRoutes): void => {
  const orders = 'merchants/:merchantId/corporate_orders';
  api.get<unknown>(`${orders}/corporate_order`, currentOrder);
  api.get<Answers.CorporateOrderRecord>(`${orders}/get_or_create`, currentOrder);
  api.get<Answers.CorporateOrderRecord>(`${orders}/:orderId`, (call) => orderRecord(orderOf(call)));
  api.post<Answers.CorporateOrderRecord>(`${orders}/:orderId/update_products`, (call) =>
    orderRecord(save(call, withProducts(call, orderOf(call)))),
  );
  api.post<Answers.CorporateOrderRecord>(`${orders}/:orderId/place_order`, place);

  // The older client uploads its list here, and an empty one leaves nothing on the wire.
  api.post<Answers.CorporateRecipient | Answers.CorporateOrderRecord>(`${orders}/:orderId/recipients`, (call) =>
    'name' in call.data ? addRecipient(call) : uploadRecipients(call),
  );
  api.post<Answers.CorporateOrderRecord>(`${orders}/:orderId/recipients/upload_from_file`, uploadRecipients);
  api.post<unknown>(`${orders}/:orderId/recipient/:recipientId`, updateRecipient);
  api.post<Answers.CorporateRecipient>(`${orders}/:orderId/recipients/:recipientId`, updateRecipient);
  api.delete<Answers.Done>(`${orders}/:orderId/recipients/:recipientId`, deleteRecipient);
};
