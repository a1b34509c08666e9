import type { Identifier, Money, PriceDescriptor } from './common';
import type { OrderRecord } from './order-answers';

export interface GuestSession {
  readonly valid_token?: boolean;
  readonly guest_customer_token?: string;
  readonly error_message?: string;
  readonly next_action?: string;
  readonly next_action_details?: { readonly phone_number?: string; readonly email_address?: string };
}

export interface CheckoutConfig {
  readonly steps_config?: Readonly<Record<string, { readonly enabled?: boolean; readonly description?: string }>>;
}

export interface ShippingOption {
  readonly code: string;
  readonly pretty_name: string;
  readonly amount: number;
  readonly carrier?: string;
  readonly carrier_logo?: string;
  readonly estimated_delivery_date?: string;
}

export interface DeliveryFee {
  readonly amount: number;
  readonly reason?: string;
  /** The store does not deliver so little. */
  readonly prevent_sale?: boolean;
  /** Everybody pays it, so nobody is asked. */
  readonly force_delivery_fee?: boolean;
}

/** What an order costs, line by line. */
export interface OrderTotals {
  readonly subtotal_amount?: number;
  readonly discount?: number;
  readonly discounted_subtotal_amount?: number;
  readonly tax?: number;
  readonly store_credit_used?: number;
  readonly delivery_fee?: DeliveryFee | null;
  readonly shipping_options?: readonly ShippingOption[] | null;
  readonly shipping_option?: ShippingOption | null;
  readonly shipping_availability_message?: string | null;
  readonly products?: readonly { readonly option_id: Identifier; readonly shipping_availability?: string }[];
  readonly price_descriptors?: readonly PriceDescriptor[] | null;
  readonly payment_details?: {
    readonly total_amount?: Money;
    readonly price_descriptors?: readonly PriceDescriptor[] | null;
  };
}

/** What only the answer to a purchase says, beside the order as it will be in the history. */
export interface PlacedOrder {
  readonly order: OrderRecord & {
    readonly total_products?: number;
    /** What the customer has to know about this purchase. */
    readonly transaction_note?: string | null;
  };
  readonly user?: { readonly delivery_address?: { readonly full_address?: string } | null } | null;
}

/** An extra that the store offers with an order. */
export interface OrderOption {
  readonly key: string;
  readonly display_name: string;
  readonly subtitle?: string;
  readonly display_fee?: string;
  readonly required?: boolean | number;
}

export interface OrderOptions {
  readonly order_options: readonly OrderOption[];
}

/** "Now" is as soon as possible. A window is sent back as it came. */
export type ScheduleWindow = 'Now' | { readonly start: string; readonly end: string };

/** What a purchase without a cart would cost. */
export interface OrderPreview {
  readonly payment_details?: {
    readonly total_amount?: Money;
    readonly price_descriptors?: readonly PriceDescriptor[] | null;
  };
}
