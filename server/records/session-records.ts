import { SAMPLE_ACCOUNTS, type Account } from './accounts';

/** One line of an open cart. */
export interface CartLine {
  readonly product_id: string;
  readonly option_id: string;
  readonly quantity: number;
  readonly product_modifiers: readonly Readonly<Record<string, unknown>>[];
  readonly stock_unit?: unknown;
  readonly stored_item_action?: string;
}

export interface OpenCart {
  readonly id: string;
  /** The store, followed by "-" and the stored-item action for goods that go into storage or come out of it. */
  readonly cart_type: string;
  readonly merchant_id: string;
  readonly lines: readonly CartLine[];
}

export interface CustomerReview {
  readonly reviewer_name: string;
  readonly rating: number;
  readonly created_at: string;
  readonly review: string;
  readonly is_empty_review: boolean;
}

export type OrderRecord = Readonly<Record<string, unknown>> & { readonly id: string };

/** An order that the payments service keeps: tickets and gift cards. */
export type SentOrder = Readonly<Record<string, unknown>> & {
  readonly id: string;
  readonly receiver: { readonly node_id: string; readonly [field: string]: string };
  readonly order_items: readonly {
    readonly item_reference: string;
    readonly number_of_units: number;
    readonly [field: string]: unknown;
  }[];
};

export type ClubSubscription = Readonly<Record<string, unknown>> & { readonly id: string; readonly plan_id: string };

export interface GiftRecipient {
  readonly id: string;
  readonly name: string;
  readonly email: string;
  readonly phone_number: string;
  readonly gift_note: string;
  readonly address: Readonly<Record<string, string>>;
}

/** The same goods for many recipients, prepared by one buyer. */
export interface CorporateOrder {
  readonly id: string;
  readonly merchant_id: string;
  readonly state: 'draft' | 'pending';
  readonly lines: readonly CartLine[];
  readonly recipients: readonly GiftRecipient[];
}

/** Everything that a visit can change. Keys of the maps name the owner: a person, a business or the guest. */
export interface SessionRecords {
  readonly accounts: Map<string, Account>;
  readonly carts: Map<string, readonly OpenCart[]>;
  readonly orders: Map<string, readonly OrderRecord[]>;
  /** Product lists by owner, then by list name. */
  readonly lists: Map<string, Map<string, Set<string>>>;
  /** Reviews written here, by product. */
  readonly reviews: Map<string, readonly CustomerReview[]>;
  /** One-time codes that were sent, by phone number or e-mail address. */
  readonly codes: Map<string, string>;
  /** Answers to purchases, by what was sent. */
  readonly placedOrders: Map<string, unknown>;
  readonly sentOrders: Map<string, readonly SentOrder[]>;
  readonly subscriptions: Map<string, readonly ClubSubscription[]>;
  readonly corporateOrders: Map<string, readonly CorporateOrder[]>;
  readonly redeemedGiftCodes: Set<string>;
  lastNumber: number;
}

const line = (product_id: string, option_id: string, quantity: number, more: Partial<CartLine> = {}): CartLine => ({
  product_id,
  option_id,
  quantity,
  product_modifiers: [],
  ...more,
});

/** Sample carts: Nora has none, Sam one, Priya two with an engraved bottle, and the bar takes goods out of storage. */
const sampleCarts = (): SessionRecords['carts'] =>
  new Map([
    ['consumer:9102', [{ id: '2001', cart_type: '4101', merchant_id: '4101', lines: [line('6101', '610111', 2)] }]],
    [
      'consumer:9103',
      [
        {
          id: '2002',
          cart_type: '4101',
          merchant_id: '4101',
          lines: [
            line('6211', '621111', 1, {
              product_modifiers: [
                {
                  key: '71',
                  title: 'Engraving',
                  fee: '12',
                  modifier_inputs: [{ key: 'text', title: 'Text on the bottle, up to 20 letters', value: 'For Anna' }],
                },
              ],
            }),
          ],
        },
        {
          id: '2003',
          cart_type: '4102',
          merchant_id: '4102',
          lines: [line('6301', '630112', 3), line('6132', '613212', 1)],
        },
      ],
    ],
    [
      'business:5201',
      [
        { id: '2004', cart_type: '7100', merchant_id: '7100', lines: [line('6602', '660210', 12)] },
        {
          id: '2005',
          cart_type: '7100-release_from_storage',
          merchant_id: '7100',
          lines: [line('6603', '660310', 12, { stored_item_action: 'release_from_storage' })],
        },
      ],
    ],
  ]);

export const createSessionRecords = (): SessionRecords => ({
  accounts: new Map(SAMPLE_ACCOUNTS.map((account) => [account.id, account] as const)),
  carts: sampleCarts(),
  orders: new Map(),
  lists: new Map([
    [
      'consumer:9101',
      new Map([
        ['favorites', new Set(['6121', '6211'])],
        ['saved_for_later', new Set(['6103'])],
        ['Sunday lunch', new Set(['6101', '6111'])],
      ]),
    ],
  ]),
  reviews: new Map(),
  codes: new Map(),
  placedOrders: new Map(),
  sentOrders: new Map(),
  subscriptions: new Map(),
  corporateOrders: new Map(),
  redeemedGiftCodes: new Set(),
  lastNumber: 50_000,
});

/** A fresh number for something made during the visit. */
export const nextNumber = (records: SessionRecords): string => String(++records.lastNumber);
