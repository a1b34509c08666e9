import type { MerchantRecord } from '../../../shared/merchant-record';
import type { ProductRecord } from '../../models/product-record';
import type { ActionRecord, Identifier } from './common';

export interface StoreAnswer {
  readonly merchant: MerchantRecord;
}

/** A store for an address, with the ways in which it hands goods over there. */
export interface PreferredMerchant {
  readonly merchant: MerchantRecord;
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
