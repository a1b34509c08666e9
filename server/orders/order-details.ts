import { randomUUID } from 'node:crypto';
import type * as Answers from '../../src/core/rest/answers';
import { optionText } from '../../src/product/options/size-text';
import type { PaymentMethodRecord } from '../accounts/accounts';
import type { TokenisedCard } from '../outside/processors/card-tokens';
import type { OrderDraft } from '../checkout/order-total';
import { flagOf, recordOf, textOf, type RequestData } from '../rest/request-data';
import type { Session } from '../sessions';
import { startDelivery } from './deliveries';

export const PRETTY_TYPES: Readonly<Record<string, string>> = {
  pick_up: 'Pick up',
  delivery: 'Delivery',
  scheduled: 'Scheduled delivery',
  shipping: 'Shipping',
  purchase_order: 'Purchase order',
};

const STEPS: Readonly<Record<string, readonly string[]>> = {
  pick_up: ['Order Placed', 'Confirmed'],
  purchase_order: ['Order Placed', 'Confirmed', 'Delivered'],
};

/** What will happen to an order, with the time of what has. */
const statusLog = (offerType: string): Answers.OrderRecord['order_status_log'] =>
  (STEPS[offerType] ?? ['Order Placed', 'Confirmed', 'On Its Way', 'Delivered']).map((status, place) => ({
    status,
    timestamp: place === 0 ? new Date().toISOString() : null,
  }));

const WALLETS: Readonly<Record<string, string>> = { google_pay: 'GooglePay', apple_pay: 'ApplePay' };

/** A wallet or a guest's card, as the order remembers it. */
export const oneTimeMethod = ({ gateway, cardType, last4 }: TokenisedCard, nonce: string) => ({
  payment_gateway: gateway,
  info: { card_type: WALLETS[/google_pay|apple_pay/.exec(nonce)?.[0] ?? ''] ?? cardType, last_4: last4 },
});

export type UsedMethod = PaymentMethodRecord | ReturnType<typeof oneTimeMethod>;

const giftFrom = (order: RequestData) =>
  flagOf(order['is_a_gift'])
    ? {
        gift_name: textOf(order['gift_name']),
        gift_phone_number: textOf(order['gift_phone_number']),
        gift_note: textOf(order['gift_note']),
      }
    : null;

/** The stores' own drivers can be followed. To know the delivery's id is enough, hence nobody can guess it. */
const sendOut = (session: Session, orderId: string, { store, lines }: OrderDraft, address: string, note: string) => {
  const id = randomUUID();
  startDelivery(session, id, {
    multiple_product_order_id: orderId,
    delivery_address: { full_address: address },
    delivery_notes: note || null,
    delivered_items: lines.map(({ line, found }) => ({
      product: found.product,
      name: found.product.name,
      option_and_brand: optionText(found.option),
      quantity: line.quantity,
    })),
    from: store.address.location.coordinates,
  });
  return id;
};

/** What becomes of an order that has just been placed, and for whom it is. */
export const courseOf = (
  session: Session,
  id: string,
  draft: OrderDraft,
  order: RequestData,
  address: RequestData,
) => ({
  gift_details: giftFrom(order),
  order_status_log: statusLog(draft.offerType),
  delivery_service_delivery_id:
    // Nobody is on his way with what comes another day.
    draft.offerType === 'delivery' && !recordOf(order['delivery_window'])['start']
      ? sendOut(session, id, draft, textOf(address['full_address']), textOf(order['order_note']))
      : null,
});
