/*
 * Builds the order history that a visit starts with, from short drafts of what was bought, when
 * and how far it came. Each draft's lines are looked up in a store's current range, summed and
 * taxed, and the draft's own fields are then laid over the result. Dates are counted back from
 * today, so the samples do not age. The same line lookup also serves the list of goods that are
 * still owed to trade customers.
 */
import type * as Answers from '../../src/core/rest/answers';
import { findLine, toCents } from '../carts/open-carts';
import { money } from '../checkout/order-total';
import { CASE } from '../products/shelf/units';
import { momentIn } from '../stores/store-days';
import { findStore, TRADE_CUSTOMERS } from '../stores/stores';
import { PRETTY_TYPES } from './order-details';
import type { OrderRecord } from './order-records';

/**
 * Names the option by its id alone; rowOf looks up the product and the option. Any other field
 * given here replaces the one found in the store.
 */
type Line = Omit<Answers.StoredProductOptionRow, 'option'> & { readonly optionId: string; readonly quantity: number };

interface OrderDraft {
  readonly id: string;
  readonly daysAgo: number;
  readonly lines: readonly Line[];
  /** Each step that has been reached, and after "…" those that are still ahead. */
  readonly steps: string;
  /**
   * Laid over the computed order. A key that is present with the value undefined blanks the
   * computed field, which is how the oldest sample loses its taxes and its log.
   */
  readonly more: Partial<Answers.OrderRecord>;
  /** Where it was placed; by default where most are. */
  readonly storeId?: string;
}

const HOME = '27 Lighthouse Lane, Ellery Harbor, NY 10987';

const line = (optionId: string, quantity: number, more: Partial<Line> = {}): Line => ({ optionId, quantity, ...more });

/**
 * A negative number of days lies ahead: windowAt(-2, 10) is a delivery window in two days' time.
 */
const ago = (days: number, hour: number): string => momentIn(-days, `${hour}:00`);

/**
 * A window lasts one hour: windowAt(8, 15) runs from 15:00 to 16:00 eight days ago.
 */
const windowAt = (daysAgo: number, hour: number) => ({ start: ago(daysAgo, hour), end: ago(daysAgo, hour + 1) });

/**
 * Turns the steps into log entries, one hour apart from 14:00 on. "Order Placed, Confirmed, On Its
 * Way … Delivered" with daysAgo 1 gives yesterday's 14:00, 15:00 and 16:00, and then Delivered
 * with a null timestamp.
 */
const logOf = ({ steps, daysAgo }: OrderDraft): Answers.OrderRecord['order_status_log'] => {
  // Without an "…" everything has been reached and ahead is empty.
  const [reached = '', ahead = ''] = steps.split('…');
  // An empty name turns into an empty list, which flatMap drops; otherwise empty steps would yield
  // one entry without a status.
  const names = (text: string) => text.split(',').flatMap((name) => name.trim() || []);
  return [
    ...names(reached).map((status, place) => ({ status, timestamp: ago(daysAgo, 14 + place) })),
    ...names(ahead).map((status) => ({ status, timestamp: null })),
  ];
};

/**
 * Gives a list of one row or none, so that callers can drop options the store does not have by
 * using flatMap.
 */
const rowOf = ({ optionId, ...row }: Line, storeId: string): readonly Answers.StoredProductOptionRow[] => {
  // The lookup always asks for one piece; the quantity of the draft reaches the row through the
  // spread below.
  const found = findLine({ product_id: '', option_id: optionId, quantity: 1, product_modifiers: [] }, storeId);
  if (!found) return [];
  const { product, option, price } = found;
  // The draft's fields come last, so a line with price 20 keeps that price whatever the store asks
  // now, and a stock_unit of undefined removes the store's unit.
  return [{ product, option, price, stock_unit: option.stock_unit, ...row } as Answers.StoredProductOptionRow];
};

/**
 * The amounts come from the rows that were found, so a line that is missing from the store is
 * missing from the total too. The store of the draft is used for lookup, tax and receiver alike.
 */
const orderFrom = (draft: OrderDraft, usualStore: string): OrderRecord => {
  const { id, daysAgo, lines, more, storeId = usualStore } = draft;
  const rows = lines.flatMap((row) => rowOf(row, storeId));
  // Rounded before the tax is taken, and the tax is rounded before the total, so that the three
  // amounts shown add up. An empty order comes to 0.
  const subtotal = toCents(rows.reduce((sum, { price = 0, quantity = 0 }) => sum + price * quantity, 0));
  // A store that can't be found counts as one without tax.
  const tax = toCents(subtotal * (findStore(storeId)?.tax_rate ?? 0));
  const total = toCents(subtotal + tax);
  // The order of the spread matters: more replaces the defaults above it, such as the state "paid"
  // or the home address, and id follows so that nothing in more can change it.
  return {
    short_id: id.slice(0, 8),
    pretty_type: PRETTY_TYPES[more.type ?? ''],
    state: 'paid',
    created_at: ago(daysAgo, 14),
    subtotal_amount: subtotal,
    tax_amount: tax,
    total_amount: total,
    price_descriptors: [
      { key: 'subtotal_amount', title: 'Subtotal', value: money(subtotal) },
      { key: 'tax_amount', title: 'Tax Amount', value: money(tax) },
      { key: 'total_amount', title: 'Total', value: money(total) },
    ],
    single_product_orders: rows,
    payment_receiver: findStore(storeId),
    payment_method: { payment_gateway: 'braintree', info: { card_type: 'Visa', last_4: '4242' } },
    delivery_address: more.type === 'pick_up' ? null : { full_address: HOME },
    order_status_log: logOf(draft),
    ...more,
    id,
  } satisfies Answers.OrderRecord & OrderRecord;
};

/**
 * The full course of a delivered order. The chargeback sample appends one more step to it.
 */
const DONE = 'Order Placed, Confirmed, On Its Way, Delivered';

/**
 * Between them these cover the states and gaps that the order pages have to cope with: split
 * parcels, missing units, refunds, wallets, a missing payment method. Drafts are listed newest
 * first, and the order is kept as it stands because nothing sorts them later.
 */
const SHOPPERS_ORDERS: readonly OrderDraft[] = [
  {
    id: '7c41be09-2f6d',
    daysAgo: 1,
    lines: [line('610111', 2), line('630121', 1), line('621111', 1)],
    steps: 'Order Placed, Confirmed, On Its Way … Delivered',
    more: { type: 'delivery', delivery_window: 'Now', delivery_service_delivery_id: 'sample-underway' },
  },
  {
    id: '58d2f7a3-91c0',
    daysAgo: 4,
    lines: [line('622111', 1), line('650111', 6)],
    steps: 'Order Placed, Confirmed, On Its Way … Delivered',
    more: {
      type: 'shipping',
      state: 'shipped',
      shipping_information: {
        tracking_numbers: ['CP 4401 9921 7', 'CP 4401 9922 4'],
        tracking_details: [
          { tracking_number: 'CP 4401 9921 7', tracking_link: 'https://parcels.example/CP440199217' },
          { tracking_number: 'CP 4401 9922 4' },
        ],
        shipping_option: { pretty_name: 'Ground' },
      },
    },
  },
  {
    id: '2e90ac15-77b4',
    daysAgo: 9,
    // Its store has no word for what it sells there.
    lines: [line('630311', 2, { stock_unit: { unit_name: null, plural_unit_name: null, num_of_base_units: 1 } })],
    steps: 'Order Placed, Confirmed',
    more: { type: 'pick_up', delivery_window: windowAt(8, 15) },
  },
  {
    // One line has sold out since, and of the last one the store has fewer.
    id: 'a10f63d8-05e2',
    daysAgo: 16,
    lines: [line('610211', 2), line('611511', 1), line('650511', 6)],
    steps: DONE,
    more: { type: 'delivery', delivery_window: windowAt(16, 18), order_note: 'Please ring twice.' },
  },
  {
    id: 'c6b37e42-d819',
    daysAgo: 23,
    lines: [line('611111', 2), line('611111', 1), line('630411', 1)],
    steps: 'Order Placed, Scheduled, On Its Way, Delivered',
    more: { type: 'scheduled', delivery_window: windowAt(21, 19) },
  },
  {
    id: '93f8d50b-4ac7',
    daysAgo: 30,
    lines: [line('621211', 1)],
    steps: DONE,
    more: {
      type: 'delivery',
      delivery_window: 'Now',
      delivery_address: { full_address: '90 Foundry Street, Ellery Harbor, NY 10988' },
      gift_details: { gift_name: 'Ida Ashdown', gift_phone_number: '+19145550190', gift_note: 'Happy birthday!' },
    },
  },
  {
    id: '0bd94c76-e13a',
    daysAgo: 44,
    storeId: '4102',
    lines: [line('630212', 4)],
    steps: 'Order Placed, Confirmed, Refund',
    more: { type: 'pick_up', state: 'refunded', delivery_window: windowAt(43, 12) },
  },
  {
    id: 'e57a218f-6c90',
    daysAgo: 51,
    lines: [line('611311', 1)],
    steps: 'Order Placed, Declined',
    more: { type: 'delivery', state: 'declined' },
  },
  {
    id: '41c6f09e-b2d5',
    daysAgo: 60,
    lines: [line('611311', 2)],
    steps: 'Order Placed, Failed',
    more: { type: 'delivery', state: 'failed' },
  },
  {
    id: 'd83e5b17-9f04',
    daysAgo: 75,
    lines: [line('620111', 1), line('630611', 2)],
    steps: `${DONE}, Chargedback`,
    more: { type: 'shipping', state: 'chargeback', shipping_information: { tracking_numbers: ['CP 3987 1120 6'] } },
  },
  {
    id: '6f2b90d4-183c',
    daysAgo: 90,
    storeId: '4103',
    lines: [line('630513', 3)],
    steps: DONE,
    more: { type: 'delivery', payment_method: { payment_gateway: 'braintree', info: { card_type: 'ApplePay' } } },
  },
  {
    // The wine costs more by now.
    id: 'b9d0417e-35fa',
    daysAgo: 120,
    lines: [line('610111', 1, { price: 20 }), line('630121', 1)],
    steps: DONE,
    more: { type: 'pick_up', payment_method: null },
  },
  {
    // Brought over from the store's former system, which knew little more than what was sold.
    id: '00000417',
    daysAgo: 900,
    lines: [line('610211', 12, { stock_unit: undefined })],
    steps: '',
    more: {
      short_id: undefined,
      type: 'pick_up',
      pretty_type: undefined,
      tax_amount: undefined,
      price_descriptors: undefined,
      payment_method: null,
      payment_receiver: null,
      order_status_log: undefined,
    },
  },
];

/**
 * What the bar's orders have in common. A draft that needs more spreads this into an object of its
 * own, since the others share this one.
 */
const bar = { type: 'purchase_order', delivery_address: TRADE_CUSTOMERS[0].address, payment_method: null };

/**
 * In the first draft the 24 of the first line are split into 12 confirmed and 12 on backorder,
 * while the second line is confirmed in full. The later ones show goods going into storage and
 * coming out of it.
 */
const BARS_ORDERS: readonly OrderDraft[] = [
  {
    id: 'f40a7d61-c2b8',
    daysAgo: 2,
    lines: [
      line('660110', 24, {
        stock_unit: CASE,
        ordering_status_metadata: { confirmed_quantity: 12, backorder_quantity: 12 },
      }),
      line('660210', 30, { ordering_status_metadata: { confirmed_quantity: 30 } }),
    ],
    steps: 'Order Placed, Confirmed … Delivered',
    more: {
      ...bar,
      state: 'open',
      delivery_window: windowAt(-2, 10),
      payment_sender: { email: 'theo@lanternroom.example' },
    },
  },
  {
    id: '8a93e5c0-1d47',
    daysAgo: 20,
    lines: [
      line('660310', 24, { stored_item_action: 'put_in_storage' }),
      line('660110', 12, { stored_item_action: 'put_in_storage' }),
    ],
    steps: 'Order Placed, Confirmed',
    more: bar,
  },
  {
    id: '3d5ec2f7-a096',
    daysAgo: 34,
    lines: [line('660310', 12, { stored_item_action: 'release_from_storage' }), line('660410', 1)],
    steps: 'Order Placed, Confirmed, Delivered',
    more: bar,
  },
];

/** What Nora and the bar bought before they came here: a few of each kind, and each step that an order can reach. */
export const sampleOrders = (): Map<string, readonly OrderRecord[]> =>
  new Map([
    ['consumer:9101', SHOPPERS_ORDERS.map((draft) => orderFrom(draft, '4101'))],
    ['business:5201', BARS_ORDERS.map((draft) => orderFrom(draft, '7100'))],
  ]);

/** What the distributor still owes each bar. */
const BACKORDERS: Readonly<Record<string, readonly Line[]>> = {
  'business:5201': [
    line('660110', 12, { stock_unit: CASE }),
    line('660210', 24, { stock_unit: CASE }),
    line('660410', 2),
  ],
  'business:5202': [line('660310', 12, { stock_unit: CASE })],
};

/**
 * The owner is a key such as "business:5201". One without an entry is owed nothing and gets an
 * empty list, and the rows take their prices from store 7100.
 */
export const backorderedItems = (owner: string): readonly Answers.StoredProductOptionRow[] =>
  (BACKORDERS[owner] ?? []).flatMap((row) => rowOf(row, '7100'));
