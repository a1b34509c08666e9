/*
 * Answers the calls with which a buyer prepares and places one gift order for many recipients.
 * Each handler finds the order among the buyer's own, builds a changed copy and hands it to
 * saveOrder, which puts it in front of his other orders. Changes to goods and recipients are open
 * to drafts and pending orders, while placing needs a draft. Checks come before the first write,
 * so a refused call leaves the order and the carts as they were.
 */
import type * as Answers from '../../src/core/rest/answers';
import { checkLines, linesFrom } from '../carts/cart-calls';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { listOf, recordOf, textOf } from '../rest/request-data';
import { findStore } from '../stores/stores';
import {
  type CorporateOrder,
  type GiftLine,
  currentOrder,
  emptyCarts,
  openOrderOf,
  orderOf,
  orderRecord,
  saveOrder,
} from './corporate-orders';
import { isComplete, newRecipient, recipientFrom, type GiftRecipient } from './gift-recipients';

/** A whole list takes the place of all earlier recipients. */
const uploadRecipients = (call: ApiCall) => {
  const order = openOrderOf(call);
  const recipients = listOf(call.data['recipients']).map((fields) => newRecipient(call, fields));
  return orderRecord(saveOrder(call, { ...order, recipients }));
};

const addRecipient = (call: ApiCall): GiftRecipient => {
  const order = openOrderOf(call);
  const recipient = newRecipient(call, call.data);
  saveOrder(call, { ...order, recipients: [...order.recipients, recipient] });
  return recipient;
};

const recipientOf = (call: ApiCall, order: CorporateOrder): GiftRecipient =>
  order.recipients.find(({ id }) => id === call.params['recipientId']) ??
  refuse('We can’t find this recipient.', ResultCode.notFound);

const updateRecipient = (call: ApiCall): GiftRecipient => {
  const order = openOrderOf(call);
  const known = recipientOf(call, order);
  // Fields that the call sends win over the stored ones, and those it leaves out stay. The id is
  // passed on its own, from the stored recipient.
  const changed = recipientFrom(known.id, { ...known, ...call.data });
  // Comparing by identity works because recipientOf returned an element of this very list.
  saveOrder(call, { ...order, recipients: order.recipients.map((own) => (own === known ? changed : own)) });
  return changed;
};

const deleteRecipient = (call: ApiCall) => {
  const order = openOrderOf(call);
  const gone = recipientOf(call, order);
  saveOrder(call, { ...order, recipients: order.recipients.filter((own) => own !== gone) });
  return {};
};

/** Each line names the store that sells it, since a cart may hold goods of several stores of the chain. */
const giftLinesFrom = (content: unknown, order: CorporateOrder): GiftLine[] => {
  // The older client sends the bare lines. A list without entries leaves nothing on the wire.
  const { products, offer_type } = recordOf(content);
  // Bare lines are recognized by the absence of both fields. An offer_type without products
  // therefore means an empty choice, not the older form.
  const sent = offer_type === undefined && products === undefined ? listOf(content) : listOf(products);
  const chain = findStore(order.merchant_id)?.chain?.id;
  return linesFrom(sent).map((line, place) => {
    // Pairs each line with the entry it came from by position, so linesFrom must keep the number
    // and order of the entries.
    const entry = recordOf(sent[place]);
    // A store named inside the product wins over one beside it, and the order's own store fills in
    // when neither is given.
    const merchant_id = textOf({ ...entry, ...recordOf(entry['product']) }['merchant_id']) || order.merchant_id;
    // The test for a missing chain matters: two stores without one would otherwise compare
    // undefined with undefined and pass as the same business.
    if (merchant_id !== order.merchant_id && (!chain || findStore(merchant_id)?.chain?.id !== chain))
      refuse('These gifts come from another business.', ResultCode.invalidParameter);
    checkLines([line], merchant_id);
    return { ...line, merchant_id };
  });
};

const withProducts = (call: ApiCall, order: CorporateOrder): CorporateOrder => {
  const lines = giftLinesFrom(call.data['cart_content'], order);
  // A draft may be emptied while the buyer is still choosing. A pending order must keep at least
  // one line.
  if (order.state !== 'draft' && lines.length === 0)
    refuse('A placed order can’t be emptied.', ResultCode.missingParameter);
  return { ...order, lines };
};

/** The older client sends the goods with this call, the newer one has sent them before. */
const place = (call: ApiCall) => {
  // Uses orderOf, not openOrderOf, because a pending order must be turned away here as well, not
  // just an approved one.
  const known = orderOf(call);
  if (known.state !== 'draft') refuse('This order has been placed.', ResultCode.invalidTransition);
  const order = call.data['cart_content'] === undefined ? known : withProducts(call, known);
  if (order.lines.length === 0) refuse('Choose what they get.', ResultCode.missingParameter);
  if (order.recipients.length === 0) refuse('Tell us who gets it.', ResultCode.missingParameter);
  // Incomplete recipients may be stored while the order is prepared; only placing it demands that
  // all are complete.
  if (!order.recipients.every(isComplete))
    refuse('Every recipient needs a name and a whole address.', ResultCode.missingParameter);
  // Comes after every check, so a refusal costs the buyer nothing from his carts. With 5 of an
  // item in the cart and 2 given, 3 stay.
  emptyCarts(call, order);
  return orderRecord(saveOrder(call, { ...order, state: 'pending' }));
};

/** Gifts of one buyer for many recipients. The two clients name some of the same calls differently. */
export const corporateOrderCalls = (api: ApiRoutes): void => {
  const orders = 'merchants/:merchantId/corporate_orders';
  // This read can also write: currentOrder saves a new draft when the buyer has no order at this
  // store. Both fixed paths stand before the one with :orderId, whose pattern would fit them too.
  api.get<unknown>(`${orders}/corporate_order`, (call) => orderRecord(currentOrder(call)));
  api.get<Answers.CorporateOrderRecord>(`${orders}/get_or_create`, (call) => orderRecord(currentOrder(call)));
  api.get<Answers.CorporateOrderRecord>(`${orders}/:orderId`, (call) => orderRecord(orderOf(call)));
  api.post<Answers.CorporateOrderRecord>(`${orders}/:orderId/update_products`, (call) => {
    const order = withProducts(call, openOrderOf(call));
    // A draft's goods stay in the carts until it is placed. A pending order has passed that step,
    // so its new lines are taken out now.
    if (order.state !== 'draft') emptyCarts(call, order);
    return orderRecord(saveOrder(call, order));
  });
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
