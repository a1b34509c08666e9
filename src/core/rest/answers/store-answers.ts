import type { MerchantRecord } from '../../../shared/global-config';
import type { AddressRecord } from '../../models/address';
import type { ProductRecord } from '../../models/product-record';
import type { ActionRecord, Identifier } from './common';

export interface StoreAnswer {
  readonly merchant: MerchantRecord;
}

export interface NearbyStore extends MerchantRecord {
  readonly display_name?: string | null;
  readonly website?: string | null;
  readonly address?: AddressRecord | null;
  readonly app_info?: {
    readonly icon_path?: string | null;
    readonly name?: string | null;
    /** The record stands for all stores of a chain, which then has the name. */
    readonly multi_store_parent?: boolean | null;
  } | null;
  readonly assets?: { readonly raw_logo?: string | null } | null;
  readonly storefront_info?: {
    readonly colors?: { readonly alt_color?: string | null } | null;
    readonly merchant_configs?: readonly { readonly merchant?: MerchantRecord }[] | null;
  } | null;
}

/** A store for an address, with the ways in which it hands goods over there. */
export interface PreferredMerchant {
  readonly merchant: NearbyStore;
  readonly offer_types?: Readonly<Record<string, boolean>>;
}

export interface PreferredMerchants {
  readonly merchants: readonly PreferredMerchant[];
  readonly location?: unknown;
}

/** How a cart would look at one store of the chain. */
export interface CartOption {
  readonly merchant: MerchantRecord;
  readonly items: readonly {
    readonly product: ProductRecord;
    readonly option_id?: Identifier;
    readonly quantity?: number;
    /** The store lacks it, or has too little of it. */
    readonly out_of_stock?: boolean;
  }[];
}

export interface CheckoutOptions {
  readonly current_cart?: CartOption | null;
  readonly carts: readonly CartOption[];
}

/** A store that gets goods from a supplier, with those of the products asked for that it has. */
export interface ConnectedStore {
  readonly entity: MerchantRecord;
  readonly products: readonly (ProductRecord & { readonly integrated?: boolean })[];
}

export interface LocationData {
  readonly latitude?: number;
  readonly longitude?: number;
  readonly lat?: number;
  readonly lng?: number;
  readonly city?: string;
  readonly state?: string;
  readonly zip?: string;
  readonly country_code?: string;
}

interface StoreCreditRules {
  readonly store_credit_points_mode?: boolean | null;
  readonly store_credit_points_factor?: number | null;
  readonly allow_store_credit_use?: boolean | null;
  readonly minimum_store_credit_amount?: number | null;
  readonly max_store_credit_to_apply_on_orders?: number | null;
}

export interface LoyaltyProgram extends StoreCreditRules {
  readonly description?: string | null;
  readonly featured_image?: { readonly image_url?: string | null } | null;
  readonly show_overall_value?: boolean | null;
  /** Some stores keep the same rules here. */
  readonly store_credit?: StoreCreditRules | null;
}

export interface UpsellSuggestions {
  readonly upsell_items: readonly {
    readonly title?: string;
    readonly description?: string;
    readonly image_url?: string | null;
    readonly disclaimer?: string | null;
    readonly app_action?: ActionRecord;
  }[];
}

/** A part of the map that a store delivers to, as the server sends it. Amounts are in the store's money. */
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
