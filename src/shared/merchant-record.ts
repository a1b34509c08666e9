import type { AddressRecord } from './address-record';
import type { StoreColours } from './colours';
import type { Identifier } from './identifier';
import type { EntityReference } from './rest-path';

/** Times by a 24-hour clock: "09:00". A day that opens when it closes is a closed one. */
export interface OpeningTimes {
  readonly opening?: string | null;
  readonly closing?: string | null;
}

export interface DayHours extends OpeningTimes {
  readonly message?: string | null;
  /** The regular hours of a day that has others this week. */
  readonly original_hours?: OpeningTimes | null;
}

export type WeeklyHours = Readonly<
  Partial<Record<'sun' | 'mon' | 'tue' | 'wed' | 'thu' | 'fri' | 'sat', DayHours | null>>
>;

/** A part of the map that a store delivers to. Amounts are in the store's money. */
export interface DeliveryArea {
  readonly id: Identifier;
  /** Rings of places, the longitude first. Only the first ring counts. */
  readonly coordinates?: readonly (readonly (readonly unknown[])[])[] | null;
  readonly delivery_fee_type?: string | null;
  readonly base_fee?: number | string | null;
  readonly delivery_fee?: number | string | null;
  /** The fee is due whatever one orders. */
  readonly force_delivery_fee?: boolean | null;
  /** Above this amount delivery is free; with 0 it always is. */
  readonly minimum_delivery?: number | string | null;
}

export interface ShippingLocation {
  readonly state: string;
  /** Without one, all products go there. */
  readonly product_group_name?: string | null;
}

export interface TipConfiguration {
  readonly allow_pickup_tip?: boolean;
  readonly default_pickup_tip?: number;
  readonly allow_delivery_tip?: boolean;
  readonly default_delivery_tip?: number;
  readonly allow_shipping_tip?: boolean;
  readonly default_shipping_tip?: number;
  readonly tip_levels?: readonly (number | string)[];
  readonly allow_custom_tip?: boolean;
  readonly allow_cash_tip?: boolean;
}

export interface StoreCreditUse {
  readonly minimum_store_credit_amount?: number | null;
  readonly allow_store_credit_use?: boolean | null;
  readonly user_defined_store_credit?: boolean | null;
  /** Credit is counted in points. */
  readonly store_credit_points_mode?: boolean | null;
}

/** What a store tells of its clubs. */
export interface ClubProgramme {
  readonly is_live?: boolean;
  readonly enabled?: boolean;
  readonly name?: string;
  readonly image?: string | null;
  /** Markup. */
  readonly information?: string | null;
}

/** What a store gives to customers who bring others. */
export interface ReferralProgramme {
  readonly enabled?: boolean;
  /** Markup, as is the message. */
  readonly title?: string | null;
  readonly message?: string | null;
  readonly amount?: number | null;
  readonly percentage?: number | null;
}

/** What a store's app shows of it. Some answers have the pictures of the whole configuration here. */
export interface StoreAppInfo {
  readonly name?: string | null;
  readonly icon_path?: string | null;
  readonly feature_path?: string | null;
  /** Leads to the app on every kind of phone. */
  readonly unified_link?: string;
  readonly colors?: StoreColours | null;
  /** The record stands for all stores of a chain, which then has the name. */
  readonly multi_store_parent?: boolean | null;
}

/**
 * A store as the server sends it: with all of this in the configuration and in its own answer, in lists with what was
 * asked for.
 */
export interface MerchantRecord extends StoreCreditUse {
  readonly id: Identifier;
  readonly name?: string;
  readonly display_name?: string | null;
  /** What tells it from the other stores of its chain. */
  readonly nickname?: string | null;
  readonly aggregation_type?: 'branch' | 'chain' | 'single_store' | null;
  readonly chain?: { readonly id: Identifier; readonly name?: string } | null;
  /** The entity whose stock the store sells; a distributor makes the page a portfolio. */
  readonly inventory_owner?: (EntityReference & { readonly name?: string }) | null;
  readonly is_marketplace?: boolean;
  readonly merchant_type?: string | null;

  readonly address?:
    | (AddressRecord & {
        readonly address_properties?: { readonly lat?: number | string; readonly lng?: number | string } | null;
      })
    | null;
  readonly phone_number?: string | null;
  readonly email?: string | null;
  /** The address that customers see. */
  readonly display_email?: string | null;
  readonly website?: string | null;

  readonly timezone?: string | null;
  readonly business_hours?: WeeklyHours | null;
  readonly delivery_hours?: WeeklyHours | null;
  readonly accept_orders?: boolean;
  /** It takes orders for days far ahead. */
  readonly allow_future_orders?: boolean;
  readonly pickup?: boolean;
  readonly delivery?: boolean;
  readonly shipping?: boolean;
  readonly delivery_areas?: { readonly areas?: readonly DeliveryArea[] | null } | null;
  readonly shipping_information?: { readonly locations?: readonly ShippingLocation[] | null } | null;

  readonly validate_date_of_birth_on_checkout?: boolean;
  /** Customers may type an address that no map knows. */
  readonly allow_manual_address?: boolean;
  readonly tip_config?: TipConfiguration | null;
  readonly personalized_merchant_message?: string | null;
  /** Some stores keep these rules here rather than beside the other fields. */
  readonly store_credit?: StoreCreditUse | null;
  readonly current_payment_gateway_name?: string | null;
  readonly require_billing_address?: boolean | null;

  readonly wine_club?: ClubProgramme | null;
  readonly referral_program?: ReferralProgramme | null;
  readonly reviews_services?: { readonly google_map_url?: string | null } | null;
  readonly app_info?: StoreAppInfo | null;
  readonly assets?: {
    readonly raw_logo?: string | null;
    readonly campaign_logo_on_light_background?: string;
  } | null;
  readonly storefront_info?: {
    readonly colors?: StoreColours | null;
    readonly merchant_configs?: readonly { readonly merchant?: MerchantRecord }[] | null;
  } | null;
}
