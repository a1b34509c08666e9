import { money, moneyRecord } from '../checkout/order-total';
import type { SentOrder } from '../payments/sent-orders';
import { yearIn } from '../stores/store-days';
import { STORES } from '../stores/stores';
import { EVENTS, ticketPrice } from './event-records';

interface TicketOrderDraft {
  readonly id: string;
  readonly eventId: string;
  readonly units: number;
  readonly daysAgo: number;
  readonly state?: 'completed' | 'refunded';
  /** The place in the list of the store that sold them. */
  readonly store?: number;
}

const orderOf = ({ id, eventId, units, daysAgo, state = 'completed', store = 0 }: TicketOrderDraft): SentOrder => {
  const event = EVENTS.find((one) => one.id === eventId)!;
  const seller = STORES[store]!;
  const price = ticketPrice(event);
  const total = price * units;
  return {
    id,
    order_state: state,
    created_at: new Date(Date.now() - daysAgo * 86_400_000).toISOString(),
    receiver: { id: seller.id, node_id: seller.id, name: seller.name, email: seller.email },
    sender: { id: '9101', email: 'nora@pellworth.example' },
    order_items: [{ item_reference: event.loose_reference, description: event.title, number_of_units: units }],
    order_item_metadata: { ...event, number_of_units: units },
    payment_method: total
      ? {
          id: '701',
          info: { card_type: 'Visa', last_4: '4242', expiration_month: '7', expiration_year: yearIn(2) },
          friendly_info: 'Visa ending in 4242',
        }
      : null,
    payment_details: {
      total_amount: moneyRecord(total),
      price_descriptors: [
        { key: 'subtotal_amount', title: 'Subtotal', value: money(total) },
        { key: 'total_amount', title: 'Total', value: money(total) },
      ],
    },
  };
};

/** What a regular has already: past and to come, cancelled and taken again, and from another store of the chain. */
export const TICKET_ORDERS: readonly SentOrder[] = [
  { id: '88214405', eventId: '1202', units: 1, daysAgo: 1 },
  { id: '88213907', eventId: '1202', units: 1, daysAgo: 2, state: 'refunded' as const },
  { id: '88209316', eventId: '1208', units: 2, daysAgo: 6, store: 1 },
  { id: '88201177', eventId: '1211', units: 2, daysAgo: 14 },
].map(orderOf);
