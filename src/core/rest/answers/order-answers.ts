import type { PaymentMethodRecord } from '../../../shared/payment-method';
import type { ProductRecord, StoredProductOptionRow } from '../../models/product-record';
import type { Identifier, Money, Party, PriceDescriptor } from './common';
import type { ScheduleWindow } from './checkout-answers';

/** An order of products as the customer finds it in his history. */
export interface OrderRecord {
  readonly id: string;
  readonly short_id?: string;
  /** How the goods are handed over. */
  readonly type?: string;
  readonly pretty_type?: string;
  /** How far the payment is. */
  readonly state?: string;
  readonly created_at?: string;
  readonly subtotal_amount?: number;
  readonly total_amount?: number;
  readonly tax_amount?: number;
  readonly tip_amount?: number;
  readonly discount_amount?: number;
  /** Before any discount. */
  readonly original_subtotal_amount?: number;
  readonly store_credit_earned?: number;
  readonly store_credit_used?: number;
  readonly transaction_id?: string;
  readonly price_descriptors?: readonly PriceDescriptor[] | null;
  readonly single_product_orders?: readonly StoredProductOptionRow[] | null;
  readonly payment_method?: PaymentMethodRecord | null;
  readonly delivery_address?: { readonly full_address?: string } | null;
  readonly billing_address?: { readonly full_address?: string } | null;
  readonly delivery_window?: ScheduleWindow | null;
  /** The store. */
  readonly payment_receiver?: {
    readonly id?: Identifier;
    readonly name?: string;
    readonly email?: string | null;
    readonly phone_number?: string | null;
    readonly timezone?: string | null;
    readonly address?: {
      readonly full_address?: string | null;
      /** Longitude first. */
      readonly location?: { readonly coordinates?: readonly [number, number] } | null;
    } | null;
  } | null;
  readonly payment_sender?: { readonly email?: string } | null;
  /** The person who ordered for a business. */
  readonly payment_sender_actor?: { readonly email?: string } | null;
  readonly order_note?: string | null;
  readonly gift_details?: {
    readonly gift_name?: string;
    readonly gift_phone_number?: string;
    readonly gift_note?: string | null;
  } | null;
  /** What the store says to its buyers, as HTML. */
  readonly message_from_payment_receiver?: string | null;
  /** A step that is still ahead has no time. */
  readonly order_status_log?: readonly { readonly status: string; readonly timestamp?: string | null }[];
  readonly shipping_information?: {
    readonly tracking_numbers?: readonly string[] | null;
    readonly tracking_details?: readonly { readonly tracking_number: string; readonly tracking_link?: string }[];
    readonly shipping_option?: { readonly pretty_name?: string };
  } | null;
  readonly delivery_service_delivery_id?: string | null;
  /** Store credit that the order earns once the store accepts it. */
  readonly pre_approval_store_credit?: number | null;
}

/** The older form is the list alone. */
export type OrderHistory =
  readonly OrderRecord[] | { readonly orders: readonly OrderRecord[]; readonly orders_count: number };

export interface ItemStatus {
  readonly backorder_items: readonly StoredProductOptionRow[];
}

/** Where an order is on its way. */
export interface DeliveryStatus {
  readonly state?: string;
  readonly picked_up?: boolean;
  readonly dropoff_eta?: { readonly time: string; readonly minutes: number };
  readonly pickup_eta?: string | null;
  readonly current_location?: { readonly lat?: number | null; readonly lng?: number | null };
  readonly delivery_address?: { readonly full_address?: string };
  readonly delivery_notes?: string | null;
  readonly driver_name?: string;
  readonly driver_phone_number?: string;
  readonly delivery_service?: string;
  readonly multiple_product_order_id?: string;
  readonly delivered_items?:
    | readonly {
        readonly product?: ProductRecord;
        readonly name?: string;
        readonly option_and_brand?: string;
        readonly quantity?: number;
      }[]
    | null;
}

/** A purchase of tickets or gift cards, which needs no cart. */
export interface SentOrder {
  readonly id: string;
  readonly order_state?: string;
  readonly receiver?: (Party & { readonly id: Identifier }) | null;
  readonly sender?: { readonly email?: string } | null;
  readonly order_items?:
    | readonly {
        readonly number_of_units?: number;
        readonly description?: string;
        readonly subtotal_amount?: Money;
        readonly tax_amount?: Money;
        readonly item_reference?: string;
      }[]
    | null;
  readonly order_item_metadata?: unknown;
  readonly payment_method?: (PaymentMethodRecord & { readonly friendly_info?: string }) | null;
  readonly payment_details?: {
    readonly total_amount?: Money;
    readonly price_descriptors?: readonly PriceDescriptor[] | null;
  };
}

/** The older form is the list alone. */
export type SentOrders = readonly SentOrder[] | { readonly orders: readonly SentOrder[]; readonly order_count: number };

export interface CorporateRecipient {
  /** Missing until the server keeps it. */
  readonly id?: string;
  readonly name: string;
  readonly email?: string;
  readonly phone_number?: string;
  readonly gift_note?: string;
  readonly address?: Readonly<Partial<Record<'street_address' | 'city' | 'state' | 'zipcode' | 'apt', string>>>;
}

/** The same goods for many recipients. */
export interface CorporateOrderRecord {
  readonly id: string;
  /** "draft" while it is prepared, "pending" until the store approves it. */
  readonly state: string;
  readonly recipients?: readonly CorporateRecipient[] | null;
  readonly single_product_orders?: readonly StoredProductOptionRow[] | null;
}
