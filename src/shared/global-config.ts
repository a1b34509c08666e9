import type { Identifier } from './identifier';
import type { EntityReference } from './rest-path';

/** A store as the configuration carries it. */
export interface MerchantRecord {
  readonly id: Identifier;
  readonly name?: string;
  readonly chain?: { readonly id: Identifier } | null;
  readonly timezone?: string;
  readonly is_marketplace?: boolean;
  /** The entity whose stock the store sells; a distributor makes the page a portfolio. */
  readonly inventory_owner?: EntityReference | null;
  readonly [key: string]: unknown;
}

export interface MerchantConfiguration {
  readonly merchant?: MerchantRecord;
  readonly colors?: Readonly<Record<string, string | null>> | null;
  readonly current_payment_gateway_name?: string | null;
  readonly require_billing_address?: boolean | null;
  readonly signup_message?: string | null;
  readonly assets?: unknown;
  readonly [key: string]: unknown;
}

/** Switches of the store's behaviour, under the server's own names. */
export interface BehaviorConfig {
  readonly multiple_carts?: boolean;
  readonly allow_google_pay?: boolean;
  readonly allow_apple_pay?: boolean;
  readonly enable_signup_captcha?: boolean;
  readonly use_list_as_default_view_type?: boolean;
  readonly last_order_time_period?: unknown;
  readonly reflect_price_on_portfolio_mode?: boolean;
  readonly display_only_price_rules?: boolean;
  readonly show_check_availability_button?: boolean;
  readonly show_subscribe_to_back_to_stock?: boolean;
  readonly allow_stored_items?: boolean;
  readonly product_page_display_config?: Readonly<Record<string, unknown>> | null;
  readonly product_item_display_config?: Readonly<Record<string, unknown>> | null;
  readonly [key: string]: unknown;
}

/** The configuration of a chain's web site or of a distributor's phone app, as the server sends it. */
export interface RawGlobalConfig {
  readonly merchant_configs?: readonly MerchantConfiguration[] | null;
  readonly behavior_config?: BehaviorConfig | null;
  readonly notification_preferences?: { readonly available_topics?: unknown } | null;
  readonly storefront_widget_url?: string | null;
  readonly web_id?: Identifier;
  readonly merchant_ids?: readonly Identifier[];
  readonly body_font?: string;
  readonly heading_font?: string;
  readonly signup_error_message?: string | null;
  readonly supplyLinkData?: SupplyLinkData;
  readonly web_assets?: WebAssets;
  readonly isMobileApp?: boolean;
  readonly store_credit_nickname?: string | null;
  readonly bundle_id?: string;
  readonly [key: string]: unknown;
}

export interface PaymentsConfig {
  paymentGateway?: string;
  requireBillingAddress?: boolean;
}

/** The entity that a business user acts for, as it is stored in the browser. */
export interface ActingAsEntity {
  readonly id: Identifier;
  readonly entity_type: string;
  readonly [key: string]: unknown;
}

export interface SupplyLinkData {
  readonly id?: string | number;
  readonly acting_as_merchant_id?: string | number;
  readonly entity_metadata?: Readonly<Record<string, unknown>> | null;
  readonly b2b_payment_settings?: Readonly<Record<string, unknown>> | null;
  readonly [key: string]: unknown;
}

export interface WebAssets {
  readonly logo?: string;
  readonly [key: string]: unknown;
}

/**
 * What tells every part of the page which chain and store it serves, and how. The phone app's shell and the widgets
 * write fields of it too, some of their own.
 */
export interface GlobalConfig {
  merchantId?: Identifier;
  webId?: Identifier;
  siteName?: string;
  bodyFont?: string;
  headingFont?: string;
  portfolioMode?: boolean;
  currentEntityUserType?: string;
  actingAsEntity?: ActingAsEntity;
  actorScope?: string;
  currentMerchant?: MerchantRecord;
  merchantConfigs?: readonly MerchantConfiguration[];
  merchantIds?: readonly Identifier[];
  actualEntity?: EntityReference;
  paymentsConfig?: PaymentsConfig;
  colorScheme?: Record<string, string>;
  behaviorConfig?: BehaviorConfig;
  productPageDisplayConfig?: Record<string, unknown>;
  productItemDisplayConfig?: Record<string, unknown>;
  displayOnlyPriceRules?: boolean;
  showCheckAvailabilityButton?: boolean;
  showSubscribeToBackToStock?: boolean;
  allowStoredItems?: boolean;
  signupMessage?: string | null;
  signupErrorMessage?: string | null;
  storeFrontUrl?: string;
  supplyLinkData?: SupplyLinkData;
  availableTopics?: unknown;
  themeConfig?: unknown;
  web_assets?: WebAssets;
  isMobileApp?: boolean;
  storeCreditNickname?: string | null;
  appId?: string;
  appBundleId?: string;
  [key: string]: unknown;
}
