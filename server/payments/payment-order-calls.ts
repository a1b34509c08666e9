/*
 * Sells event tickets and gift cards without a cart, and lets the buyer preview, list, read and
 * cancel such orders. The items of a request become purchases, each with a price, what is kept of
 * it and a step that hands it over. A preview only adds the purchases up; placing an order also
 * picks the payment method, runs those steps and then stores the order under its buyer. Anything
 * unacceptable ends in a refusal, and the code relies on that call not returning. Cancelling works
 * on a stored order and gives its tickets back to the event.
 */
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import type { Account } from '../accounts/accounts';
import { ticketPrice } from '../events/event-records';
import { findEvent, isOnSale, takeTickets } from '../events/events';
import { findGiftCard } from './gift-cards';
import { refusalOf } from './processors';
import { keepSentOrder, replaceSentOrder, sentOrdersOf, type SentOrder } from './sent-orders';
import { money, moneyRecord } from '../checkout/order-total';
import { nextNumber } from '../per-visit';
import { findStore, storesUnder, type StoreRecord } from '../stores/stores';
import { flagOf, listOf, numberOf, pageOf, recordOf, textOf, type RequestData } from '../rest/request-data';
import { learnAbout, requireConsumer } from '../accounts/who';
import type { ApiCall, ApiRoutes } from '../rest/api';

/**
 * One line of an order, already checked and priced. Building it changes nothing, so a preview can
 * build it too.
 */
interface Purchase {
  readonly reference: string;
  readonly description: string;
  readonly price: number;
  readonly quantity: number;
  /** What the buyer sees of it later, whatever becomes of the thing itself. */
  readonly metadata: RequestData;
  /** Runs once it is ordered. Refuses what cannot be handed over. */
  readonly deliver: () => void;
}

/**
 * The account isn't needed here, only the check that a consumer is calling, so the result is
 * dropped.
 */
const ordersOf = (call: ApiCall): readonly SentOrder[] => {
  requireConsumer(call);
  return sentOrdersOf(call);
};

/** Businesses are named as `<id>_<type>` here. */
const receiverOf = (call: ApiCall): StoreRecord =>
  findStore(textOf(call.data['payment_receiver']).replace(/_merchant$/, '')) ??
  refuse('We don’t know this store.', ResultCode.notFound);

/**
 * Works out the free places as available minus taken: with 50 available and 48 taken, 2 are left,
 * and asking for 3 is refused with “There are only 2 tickets left”. An event that is not on sale
 * is refused before the places are compared.
 */
const ticketsFor = ({ session }: ApiCall, item: RequestData, quantity: number): Purchase => {
  const event = findEvent(session, textOf(item['item_id'])) ?? refuse('This event is over.', ResultCode.notFound);
  const left = event.event_tickets_config.available_tickets - event.tickets_count;
  if (!isOnSale(event)) refuse(`There are no more tickets for ${event.title}.`, ResultCode.invalidTransaction);
  if (quantity > left) {
    const words = left === 1 ? 'There is only 1 ticket' : `There are only ${left} tickets`;
    refuse(`${words} left for ${event.title}.`, ResultCode.invalidTransaction);
  }
  // The metadata is a copy made before the tickets are taken, so its ticket count is the one from
  // before this order.
  return {
    reference: event.loose_reference,
    description: event.title,
    price: ticketPrice(event),
    quantity,
    metadata: { ...event, number_of_units: quantity },
    // Places are taken here and not while pricing, since a preview prices the same items without
    // ordering them.
    deliver: () => takeTickets(session, event.id, quantity),
  };
};

const giftCardFor = (call: ApiCall, item: RequestData, quantity: number): Purchase => {
  const card =
    findGiftCard(receiverOf(call).id, textOf(item['item_id'])) ??
    refuse('We don’t sell this gift card.', ResultCode.notFound);
  // The buyer's price counts only for a card with a price range, where a missing one becomes the
  // minimum. Any other card has its fixed price, whatever was sent.
  const price = card.type === 'price_range' ? numberOf(item['item_price'], card.min_price) : card.price;
  // Both limits are allowed, and only whole amounts: from 25 to 500, 25 and 500 pass but 25.5
  // doesn't. Asking for what is valid and negating it also turns down NaN, for which each
  // comparison is false.
  if (card.type === 'price_range' && !(price >= card.min_price && price <= card.max_price && price % 1 === 0)) {
    refuse(`Choose from ${money(card.min_price)} to ${money(card.max_price)}.`, ResultCode.invalidParameter);
  }
  const metadata = recordOf(item['item_metadata']);
  return {
    reference: `lref_GiftCard_${card.id}`,
    description: `${money(price)} eGift Card`,
    price,
    quantity,
    metadata,
    // The address is looked at only on ordering, so a preview works before the buyer has typed it.
    deliver: () => {
      if (!textOf(metadata['email']).includes('@')) refuse('Gift email is missing', ResultCode.missingParameter);
    },
  };
};

/**
 * Keeps the order of the request, and one bad item refuses the whole of it. The result holds at
 * least one purchase, which is what lets placeOrder read the first one's metadata without a check.
 */
const purchasesFrom = (call: ApiCall): readonly [Purchase, ...Purchase[]] => {
  const [first, ...others] = listOf(call.data['order_items']).map((entry): Purchase => {
    const item = recordOf(entry);
    const quantity = numberOf(item['item_quantity'], 1);
    // Turns down 0, -1 and 1.5. A negative number must not get through, because takeTickets gives
    // places back for one.
    if (!Number.isInteger(quantity) || quantity < 1) refuse('A quantity is not valid.', ResultCode.invalidParameter);
    const type = textOf(item['item_type']);
    if (type === 'event_ticket') return ticketsFor(call, item, quantity);
    if (type === 'gift_card') return giftCardFor(call, item, quantity);
    return refuse('Only tickets and gift cards are sold this way.', ResultCode.invalidParameter);
  });
  return first ? [first, ...others] : refuse('The order is empty.', ResultCode.missingParameter);
};

/**
 * Adds price times quantity: two tickets at 25 and one card at 40 make 90.
 */
const totalOf = (purchases: readonly Purchase[]): number =>
  purchases.reduce((sum, { price, quantity }) => sum + price * quantity, 0);

/**
 * Subtotal and total are the same sum, because no tax is charged on these items.
 */
const detailsOf = (purchases: readonly Purchase[]) => {
  const total = totalOf(purchases);
  return {
    total_amount: moneyRecord(total),
    price_descriptors: [
      { key: 'subtotal_amount', title: 'Subtotal', value: money(total) },
      { key: 'total_amount', title: 'Total', value: money(total) },
    ],
  };
};

/**
 * Finds the buyer's stored method by its id or by its token. A free order needs none and gets
 * null, whatever was sent.
 */
const methodFor = (call: ApiCall, account: Account, total: number) => {
  if (total === 0) return null;
  const wanted = textOf(call.data['payment_method_id']);
  const method =
    account.paymentMethods.find(({ id, payment_method_token: token }) => wanted === id || wanted === token) ??
    refuse('Choose a payment method.', ResultCode.missingParameter);
  const refusal = refusalOf(call, method);
  if (refusal) refuse(refusal, ResultCode.invalidTransaction);
  const { card_type: type, last_4: last4 } = method.info;
  // The order keeps the method's own fields and a line to show, such as “Visa ending in 1111”.
  return { ...method, friendly_info: `${String(type)} ending in ${String(last4)}` };
};

/**
 * Everything that is looked up or checked beforehand happens while the order is put together,
 * before anything is handed over. Later steps rely on that order.
 */
const placeOrder = (call: ApiCall): SentOrder => {
  const account = requireConsumer(call);
  const store = receiverOf(call);
  const purchases = purchasesFrom(call);
  // The number is drawn first, so a refused payment method leaves a gap in the numbers.
  const order: SentOrder = {
    id: nextNumber(call.session),
    order_state: 'completed',
    created_at: new Date().toISOString(),
    receiver: {
      id: store.id,
      node_id: store.id,
      name: store.name,
      email: store.email,
      phone_number: store.phone_number,
      full_address: store.address.full_address,
    },
    sender: { id: account.id, email: account.email },
    order_items: purchases.map(({ reference, description, price, quantity }) => ({
      item_reference: reference,
      description,
      number_of_units: quantity,
      // For one of them.
      subtotal_amount: moneyRecord(price),
      tax_amount: moneyRecord(0),
    })),
    order_item_metadata: purchases[0].metadata,
    payment_method: methodFor(call, account, totalOf(purchases)),
    payment_details: detailsOf(purchases),
  };
  // Runs after methodFor has accepted the payment, so a declined card takes no tickets. It comes
  // before the order is kept, because a delivery can still refuse, and then no order may appear in
  // the buyer's list.
  for (const { deliver } of purchases) deliver();
  learnAbout(call.session, account, recordOf(call.data['customer']));
  keepSentOrder(call, order);
  return order;
};

/**
 * Filters the caller's orders by store, item and text. Conditions that weren't sent let everything
 * pass; those on items must hold for one and the same item, not for several items between them.
 */
const sentOrders = (call: ApiCall) => {
  const reference = textOf(call.data['item_reference']);
  const ticketsOnly = textOf(call.data['item_reference_type']) === 'EVENT_TICKET';
  const text = textOf(recordOf(call.data['ransack_criteria'])['text_search_matches']).toLowerCase();
  // An order counts when its store is among those that storesUnder gives for the named one. The
  // field is tested first because receiverOf refuses when it finds no store.
  const receivers = call.data['payment_receiver'] ? storesUnder(receiverOf(call).id) : undefined;
  const found = ordersOf(call).filter(
    ({ receiver, order_items: items }) =>
      (!receivers || receivers.includes(receiver.node_id)) &&
      items.some(
        (item) =>
          (reference === '' || item.item_reference === reference) &&
          (!ticketsOnly || item.item_reference.startsWith('lref_Event_')) &&
          item.description.toLowerCase().includes(text),
      ),
  );
  const orders = pageOf(found, call.data);
  // The count is of all matches, not of the page: 23 matches in pages of 10 still give 23. Without
  // the flag the answer is the bare page.
  return flagOf(call.data['with_count']) ? { orders, order_count: found.length } : orders;
};

/** Gives a free place back. A second call gets the answer of the first. */
const cancelRsvp = (call: ApiCall): SentOrder => {
  // Searches the caller's own orders only, so somebody else's order number is answered as unknown.
  const order =
    ordersOf(call).find(({ id }) => id === call.params['orderId']) ??
    refuse('We can’t find this order.', ResultCode.notFound);
  // Leaving here keeps the places from being given back twice.
  if (order.order_state === 'refunded') return order;
  // A total of zero cents and a missing total both count as free.
  if (order.payment_details?.total_amount?.cents) {
    refuse('Paid tickets can’t be given back here. Please call us.', ResultCode.invalidTransaction);
  }
  for (const { item_reference: reference, number_of_units: units } of order.order_items) {
    // The event's id is what follows the prefix of the reference, and a negative number returns
    // places: an order of 2 for lref_Event_12 calls takeTickets with 12 and -2.
    takeTickets(call.session, reference.replace('lref_Event_', ''), -units);
  }
  return replaceSentOrder(call, { ...order, order_state: 'refunded' });
};

/** Tickets and gift cards, which are sold without a cart. */
export const paymentOrderCalls = (api: ApiRoutes): void => {
  // Prices the items as an order would, but neither asks for a payment method nor runs a delivery.
  api.get<Answers.OrderPreview>('payments/customers/orders/preview', (call) => {
    requireConsumer(call);
    // Called for its refusal: ticket purchases don't look at the store, so an unknown one would
    // otherwise pass.
    receiverOf(call);
    return { payment_details: detailsOf(purchasesFrom(call)) };
  });
  api.post<{ readonly id: Answers.Identifier }>('payments/customers/orders', placeOrder);
  api.get<Answers.SentOrders>('payments/customers/orders/sent', sentOrders);
  api.post<Answers.SentOrder>('payments/customers/orders/sent/:orderId/cancel', cancelRsvp);
  // This pattern also fits the preview's address, which is registered ahead of it.
  api.get<Answers.SentOrder>(
    'payments/customers/orders/:orderId',
    (call) =>
      ordersOf(call).find((order) => order.id === call.params['orderId']) ??
      refuse('We can’t find this order.', ResultCode.notFound),
  );
};
