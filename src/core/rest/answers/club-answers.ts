/*
 * Describes what the server says about clubs, subscriptions to them and gift cards. These are
 * types alone, so nothing here checks an answer when it arrives. A ClubRecord is the offer, with
 * its add-ons and the stores that hand it out; a SubscriptionRecord is what somebody has taken up,
 * and it carries a shortened form of the plan in plan_details. Amounts differ between the two: the
 * offer has bare numbers or texts, the subscription has Money.
 */
import type { PaymentMethodRecord } from '../../../shared/payment-method';
import type { AddressRecord } from '../../models/address';
import type { Identifier, Money, Party, PriceDescriptor } from './common';

export interface ClubAddon {
  readonly id: Identifier;
  readonly description: string;
  readonly active?: boolean;
  readonly is_delivery_fee?: boolean;
  /** Whether it is a plan that the customer can choose. */
  readonly is_selectable?: boolean;
  /**
   * As a text an amount has to be converted before it is added up: "5.00" + 3 gives "5.003", not
   * 8.
   */
  readonly subtotal_amount?: number | string;
  readonly total_amount?: number | string;
  readonly tax_amount?: number | string;
}

/** A store that hands out what a club sends to its members. */
export interface ClubFulfiller {
  readonly name?: string;
  readonly address?: { readonly full_address?: string };
  /** Names it to the server. */
  readonly entity_str?: string;
}

export interface ClubRecord {
  readonly id: Identifier;
  readonly name?: string;
  readonly description?: string;
  readonly image?: string | null;
  /** For one cycle, as are the other amounts. */
  readonly amount?: number | string;
  readonly total_amount?: number | string | null;
  readonly display_amount?: number | string | null;
  readonly delivery_fee?: number | string | null;
  readonly tax_amount?: number | string | null;
  readonly cycle?: string | null;
  readonly cycle_friendly_name?: string | null;
  readonly subscribed?: boolean;
  readonly limited_cycle_enabled?: boolean;
  readonly limited_cycle_options?: readonly number[] | null;
  readonly allow_pickup?: boolean;
  readonly addons?: readonly ClubAddon[] | null;
  readonly fulfillers?: readonly ClubFulfiller[] | null;
}

/** A club for one product. */
export interface ProductPlan extends ClubRecord {
  readonly subscriber_discount_amount?: number | string;
}

export interface SubscriptionRecord {
  readonly id: Identifier;
  readonly is_wine_club?: boolean;
  readonly active?: boolean;
  readonly offer_type?: string;
  readonly address?: string;
  readonly delivery_address?: AddressRecord | null;
  readonly payment_method?: PaymentMethodRecord | null;
  readonly billing_details?: { readonly next_bill_date?: string };
  /**
   * Each step down to the total may be missing, so a reader has to allow for undefined at every
   * level.
   */
  readonly invoice_for_current_period?: {
    readonly payment_details?: {
      readonly total_amount?: Money;
      readonly price_descriptors?: readonly PriceDescriptor[] | null;
    };
  };
  readonly plan_id?: Identifier;
  /** What a product's plan sends. Many products share a plan. */
  readonly plan_products?: readonly { readonly option_id: Identifier; readonly quantity?: number }[];
  readonly plan_details?: {
    readonly cycle?: string | null;
    readonly friendly_name?: string;
    readonly display_amount?: Money;
    readonly is_product_plan?: boolean;
    /**
     * Partial, unlike the add-ons of a ClubRecord: even id and description may be missing here.
     */
    readonly addons?: readonly Partial<ClubAddon>[] | null;
  };
  /**
   * If there is an offerer, its id is certain, while its name and the other Party fields may be
   * missing.
   */
  readonly offerer?: (Party & { readonly id: Identifier; readonly type?: string }) | null;
  readonly subscriber?: { readonly email?: string; readonly phone_number?: string | null } | null;
  readonly limited_cycles?: number | null;
}

export interface NewSubscription {
  readonly subscription: SubscriptionRecord;
}

export interface GiftCardRecord {
  readonly id: Identifier;
  /** With "price_range" the buyer chooses the amount. */
  readonly type: string;
  /**
   * The type does not tie these three prices to the value of type, so the compiler will not point
   * out a price that is missing or null.
   */
  readonly price?: number | null;
  readonly min_price?: number | null;
  readonly max_price?: number | null;
  readonly enabled?: boolean;
  readonly description?: string | null;
}

export interface GiftCards {
  readonly gift_cards: readonly GiftCardRecord[];
  readonly enabled?: boolean;
}
