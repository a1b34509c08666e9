import type { InCamelCase } from './camel-case';
import type { ColourScheme, StoreColours } from './colours';
import type { Identifier } from './identifier';
import type { MerchantRecord } from './merchant-record';
import type { EntityReference } from './rest-path';

export type { MerchantRecord };

export interface MerchantConfiguration {
  readonly merchant?: MerchantRecord;
  readonly colors?: StoreColours | null;
  readonly current_payment_gateway_name?: string | null;
  readonly require_billing_address?: boolean | null;
  readonly signup_message?: string | null;
  readonly assets?: MerchantRecord['app_info'];
}

/** Which parts of a product's card the store wants. */
interface ProductItemDisplay {
  readonly show_favorite?: boolean;
  readonly show_product_item_cart?: boolean;
  readonly show_quantity_control?: boolean;
  readonly show_rating?: boolean;
}

/** The same for the page of a product. */
interface ProductPageDisplay {
  readonly show_badges?: boolean;
  readonly show_browse_categories?: boolean;
  readonly show_favorite?: boolean;
  readonly show_modifiers?: boolean;
  readonly show_next_month_pricing?: boolean;
  readonly show_offer_types?: boolean;
  readonly show_price_rules?: boolean;
  readonly show_product_details?: boolean;
  readonly show_rating?: boolean;
  readonly show_share_buttons?: boolean;
}

/** One button at the side of merchants' pages. */
export interface SideButton {
  readonly name: string;
  show: boolean;
  position?: number;
}

/** Switches of the store's behaviour, under the server's own names. */
export interface BehaviorConfig {
  readonly allow_apple_pay?: boolean;
  readonly allow_chat_contact?: boolean;
  readonly allow_email_contact?: boolean;
  readonly allow_google_pay?: boolean;
  readonly allow_stored_items?: boolean;
  readonly chat?: boolean;
  readonly display_only_price_rules?: boolean;
  readonly dynamic_height?: boolean;
  readonly enable_gift_card_checkout_redirection?: boolean;
  readonly enable_products_checkout_redirection?: boolean;
  readonly enable_signup_captcha?: boolean;
  readonly enable_wine_club_checkout_redirection?: boolean;
  readonly inline_store_front?: boolean;
  readonly last_order_time_period?: unknown;
  readonly multiple_carts?: boolean;
  readonly new_product_page?: boolean;
  readonly product_item_display_config?: ProductItemDisplay | null;
  readonly product_page_display_config?: ProductPageDisplay | null;
  readonly reflect_price_on_portfolio_mode?: boolean;
  /** New accounts only with a phone number. */
  readonly should_force_phone_sign_up?: boolean;
  readonly show_check_availability_button?: boolean;
  readonly show_policies?: boolean;
  readonly show_search_box?: boolean;
  readonly show_search_filters?: boolean;
  readonly show_subscribe_to_back_to_stock?: boolean;
  readonly show_top_menu?: boolean;
  readonly side_buttons?: readonly SideButton[] | null;
  readonly use_list_as_default_view_type?: boolean;
  /** Buyers who sign up for a business choose among stores that may be theirs. */
  readonly use_new_merchant_signup_flow?: boolean;
}

export interface AgeVerification {
  readonly enable?: boolean;
  readonly header?: string;
  readonly description?: string;
}

/** The merchant's own trackers. */
interface Trackers {
  readonly enable?: boolean;
  readonly google_tracker_ids?: readonly string[] | null;
  readonly facebook_pixel_ids?: readonly string[] | null;
}

interface SalesTracker {
  readonly sales_conversion_tracker_id?: string;
  readonly sales_conversion_send_to?: string;
}

/** What a store writes about to those who want it. */
export interface NotificationTopic {
  readonly tag?: string;
  readonly name: string;
}

/** What the store says about the look of its pages. */
export interface ThemeConfig {
  /** Width of a product in a row, in percent of a phone's width. */
  readonly product_card_node_mobile_width?: number | string | null;
}

/** The configuration of a chain's web site or of a distributor's phone app, as the server sends it. */
export interface RawGlobalConfig {
  readonly merchant_configs?: readonly MerchantConfiguration[] | null;
  readonly behavior_config?: BehaviorConfig | null;
  readonly notification_preferences?: { readonly available_topics?: readonly NotificationTopic[] | null } | null;
  /** The same in older configurations. */
  readonly merchant_topic?: readonly NotificationTopic[] | null;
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
  readonly age_verification?: AgeVerification | null;
  readonly analytics?: Trackers | null;
  readonly google_ads?: SalesTracker | null;
  readonly theme_config?: ThemeConfig | null;
  /** Products that are out of stock at the checkout get a dialog of their own. */
  readonly enable_oos_popup?: boolean;
  readonly product_clubs_enabled?: boolean;
  /** The smallest order that the store takes. */
  readonly min_order_item_qty?: number | null;
  readonly first_purchase_promotion?: { readonly description?: string } | null;
}

export interface PaymentsConfig {
  paymentGateway?: string;
  requireBillingAddress?: boolean;
}

/** The entity that a business user acts for, as it is stored in the browser. */
export interface ActingAsEntity {
  readonly id: Identifier;
  readonly entity_type: string;
}

/** On what terms a business buys from a distributor. */
export interface SupplyLinkMetadata {
  readonly allow_adding_ach_without_verification?: boolean;
  /** Goods that were paid for can be taken out of the distributor's storage, or left there. */
  readonly allow_bill_and_store_release?: boolean;
  readonly allow_bill_and_store_store?: boolean;
  readonly allowed_payment_method_types?: readonly string[] | null;
  readonly approved_for_auto_payments?: boolean;
  readonly approved_for_payments?: boolean;
  readonly can_pay_invoices?: boolean;
  readonly credit_limit?: string | null;
  /** "16:00": who orders later counts for the next day. */
  readonly cutoff_time?: string | null;
  /** Names of weekdays. */
  readonly delivery_days?: readonly string[] | null;
  readonly external_account_id?: string | null;
  readonly external_account_name?: string | null;
  /** For customers to whom the van goes on dates: when it comes if they order before the end of this day, or after. */
  readonly next_delivery_date_before_eod?: string | null;
  readonly next_delivery_date_after_eod?: string | null;
  readonly payment_terms?: string | null;
  readonly price_group?: string | null;
  readonly sales_divisions?: readonly string[] | null;
}

export interface B2bPaymentSettings {
  readonly enabled?: boolean;
  readonly allow_on_account_payment?: boolean;
  readonly allow_partial_payments?: boolean;
  readonly allow_scheduled_payments?: boolean;
  readonly enable_invoice_auto_payments?: boolean;
  readonly require_payment_method_verification?: boolean;
  readonly use_micro_verification?: boolean;
}

export interface SupplyLinkData {
  readonly id?: Identifier;
  readonly acting_as_merchant_id?: Identifier;
  readonly entity_metadata?: SupplyLinkMetadata | null;
  readonly b2b_payment_settings?: B2bPaymentSettings | null;
  readonly dba_name?: string | null;
  readonly license_number?: string | null;
  readonly license_expiration_date?: string | null;
}

export interface WebAssets {
  readonly logo?: string;
}

/**
 * What tells every part of the page which chain and store it serves, and how. The phone app's shell and the widgets
 * write fields of it too.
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
  colorScheme?: ColourScheme;
  colors?: StoreColours | null;
  behaviorConfig?: BehaviorConfig;
  productPageDisplayConfig?: InCamelCase<ProductPageDisplay>;
  productItemDisplayConfig?: InCamelCase<ProductItemDisplay>;
  displayOnlyPriceRules?: boolean;
  enableDynamicHeight?: boolean;
  enableInlineStoreFront?: boolean;
  enableWineClubCheckoutRedirection?: boolean;
  enableGiftCardCheckoutRedirection?: boolean;
  enableProductsCheckoutRedirection?: boolean;
  newProductPage?: boolean;
  showPolicies?: boolean;
  showSearchFilters?: boolean;
  showTopMenu?: boolean;
  showSearchBox?: boolean;
  showCheckAvailabilityButton?: boolean;
  showSubscribeToBackToStock?: boolean;
  allowStoredItems?: boolean;
  enableChat?: boolean;
  allow_email_contact?: boolean;
  allow_chat_contact?: boolean;
  signupMessage?: string | null;
  signupErrorMessage?: string | null;
  storeFrontUrl?: string;
  ageVerification?: AgeVerification | null;
  sideMenu?: { buttons?: readonly SideButton[] | Readonly<Record<string, SideButton>> | null };
  analytics?: Trackers | null;
  googleAds?: SalesTracker | null;
  supplyLinkData?: SupplyLinkData;
  availableTopics?: readonly NotificationTopic[] | null;
  themeConfig?: ThemeConfig | null;
  enable_oos_popup?: boolean;
  productClubsEnabled?: boolean;
  minOrderItemQty?: number | null;
  firstPurchasePromotion?: RawGlobalConfig['first_purchase_promotion'];
  web_assets?: WebAssets;
  isMobileApp?: boolean;
  storeCreditNickname?: string | null;
  appId?: string;
  appBundleId?: string;
}
