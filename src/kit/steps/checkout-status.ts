import type { AddressRecord } from '../../core/models/address';
import type { CustomerModel } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product';
import type { OrderOption, ScheduleWindow, ShippingOption } from '../../core/rest/answers';
import type { OfferType } from '../../shared/offer-types';
import type { PaymentMethod } from '../../shared/payment-method';
import type { Merchant } from '../merchant/merchant';

/** "delivery" and "shipping" are one choice for the shopper: the address decides between them. */
export type CheckoutOfferType = OfferType | 'purchase_order';

/** A guest, who has no account. The token stands for him; without one there is no total and no order. */
export interface GuestCustomerDetails {
  readonly emailAddress?: string;
  readonly phoneNumber?: string;
  readonly guestCustomerToken?: string;
}

export interface GiftData {
  readonly is_a_gift: boolean;
  /** First and last name. */
  readonly name?: string;
  readonly first_name?: string;
  readonly last_name?: string;
  readonly phone_number?: string;
  readonly email?: string;
  readonly note?: string;
}

export interface TipLevel {
  /** "15%", "Cash tip" or "Custom tip". */
  readonly key: string;
  /** In dollars; nothing for cash. */
  readonly amount?: string | number;
}

/**
 * What has been chosen in a checkout, with the defaults for what has not: the very values that are sent. Steps only read
 * it, and tell the checkout what the shopper chooses. What only one kind of checkout knows is added by its strategy.
 */
export interface CheckoutData {
  readonly offer_type?: CheckoutOfferType;
  readonly store_credit?: boolean;
  readonly address?: AddressRecord;
  readonly billingAddress?: AddressRecord;
  readonly credit_card?: PaymentMethod | { readonly token: 'free_token' };
  readonly phone_number?: string;
  readonly sms_marketing?: boolean;
  readonly coupon?: string;
  readonly order_note?: string;
  readonly gift_data?: GiftData;
  readonly tip?: TipLevel;
  readonly delivery_times?: ScheduleWindow;
  readonly pickup_dates?: ScheduleWindow;
  readonly shipping_option?: ShippingOption;
  readonly transaction_options?: readonly OrderOption[];
  /** Null once it was declined. */
  readonly curbside_pickup?: OrderOption | null;
  readonly date_of_birth?: string;
  readonly guestCustomerDetails?: GuestCustomerDetails;
  readonly cartId?: Identifier;
}

/** What every step can read of its checkout. A change is a new record. */
export interface CheckoutStatus<Order = unknown, Data extends CheckoutData = CheckoutData> {
  /** What is being bought: a cart's products, an event, invoices. */
  readonly order: Order;
  readonly customer: CustomerModel;
  readonly merchant: Merchant;
  readonly checkoutData: Data;
}
