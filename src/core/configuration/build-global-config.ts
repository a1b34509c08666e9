/*
 * Settles first which store counts, then who owns the inventory, since that decides whether the
 * rule for several carts applies; the remaining fields are copied, converted or given a default.
 * Building the record is not free of side effects: it may write or remove "multiple_carts" in the
 * browser's storage, and it fills in the payments object that the caller passed.
 */
import { convertToCamelCase } from '../../shared/camel-case';
import { convertColours } from '../../shared/colours';
import type { EntityReference } from '../../shared/rest-path';
import { localStore } from '../../shared/storage';
import { BrowserUtil } from '../utilities/browser-util';
import type {
  BehaviorConfig,
  GlobalConfig,
  MerchantConfiguration,
  PaymentsConfig,
  RawGlobalConfig,
} from './global-config';
import { PICKED_STORE, storedActingAsEntity, storedActorScope, storedUserType } from '../../shared/stored-entity';
import { SHOP_PAGE, storeOrigin } from '../../shared/store-pages';

/** The record that the whole page reads, from the server's configuration and the store that the customer chose last. */
export function buildGlobalConfig(raw: RawGlobalConfig, payments: PaymentsConfig = {}): GlobalConfig {
  const configurations = raw.merchant_configs ?? [];
  const current = chosenConfiguration(configurations);
  const merchantId = current?.merchant?.id;
  // The owner is read from the first configuration, whichever store is chosen. Without an owner
  // the chosen store takes that place as a "merchant". With no configurations at all the id is
  // undefined, which the cast hides from the type checker.
  const actualEntity =
    configurations[0]?.merchant?.inventory_owner ?? ({ id: merchantId, type: 'merchant' } as EntityReference);
  const portfolioMode = actualEntity.type === 'distributor';
  // For a distributor the server's behaviour is taken as it came, and the browser's entry for
  // several carts is neither read nor changed.
  const behavior = portfolioMode ? (raw.behavior_config ?? {}) : withMultipleCarts(raw.behavior_config ?? {});

  // Without any configuration the store's fields are simply undefined. In productItemDisplayConfig
  // the defaults stand before the spread, so that a false from the server wins over them; the
  // other way round they could not be turned off.
  return {
    merchantId,
    webId: raw.web_id,
    siteName: window.ostrelWebsiteName || current?.merchant?.name,
    bodyFont: raw.body_font,
    headingFont: raw.heading_font,
    portfolioMode,
    currentEntityUserType: storedUserType(),
    actingAsEntity: storedActingAsEntity('vornnet'),
    actorScope: storedActorScope(),
    currentMerchant: current?.merchant,
    merchantConfigs: configurations,
    merchantIds: raw.merchant_ids,
    actualEntity,
    paymentsConfig: completePayments(payments, current),
    colorScheme: convertColours(current?.colors),
    enableDynamicHeight: behavior.dynamic_height,
    enableInlineStoreFront: BrowserUtil.isGoogleBot() || raw.behavior_config?.inline_store_front,
    behaviorConfig: behavior,
    enableWineClubCheckoutRedirection: behavior.enable_wine_club_checkout_redirection,
    enableGiftCardCheckoutRedirection: behavior.enable_gift_card_checkout_redirection,
    enableProductsCheckoutRedirection: behavior.enable_products_checkout_redirection,
    newProductPage: behavior.new_product_page,
    displayOnlyPriceRules: behavior.display_only_price_rules,
    showPolicies: behavior.show_policies,
    showSearchFilters: behavior.show_search_filters,
    productPageDisplayConfig: convertToCamelCase(behavior.product_page_display_config),
    productItemDisplayConfig: {
      showQuantityControl: true,
      showProductItemCart: true,
      ...convertToCamelCase(behavior.product_item_display_config),
    },
    signupMessage: current?.signup_message,
    signupErrorMessage: raw.signup_error_message,
    storeFrontUrl: storefrontAddress(raw.storefront_widget_url || storeOrigin() + SHOP_PAGE),
    ageVerification: raw.age_verification,
    enableChat: behavior.chat,
    allow_email_contact: behavior.allow_email_contact,
    allow_chat_contact: behavior.allow_chat_contact,
    showTopMenu: behavior.show_top_menu,
    showSearchBox: behavior.show_search_box,
    showCheckAvailabilityButton: behavior.show_check_availability_button,
    showSubscribeToBackToStock: behavior.show_subscribe_to_back_to_stock,
    allowStoredItems: behavior.allow_stored_items,
    sideMenu: { buttons: behavior.side_buttons },
    analytics: raw.analytics,
    googleAds: raw.google_ads,
    supplyLinkData: raw.supplyLinkData,
    availableTopics: raw.notification_preferences?.available_topics ?? raw.merchant_topic,
    themeConfig: raw.theme_config,
    enable_oos_popup: raw.enable_oos_popup,
    productClubsEnabled: raw.product_clubs_enabled,
    web_assets: raw.web_assets,
    minOrderItemQty: raw.min_order_item_qty,
    firstPurchasePromotion: raw.first_purchase_promotion,
    colors: current?.colors,
    isMobileApp: raw.isMobileApp,
    storeCreditNickname: raw.store_credit_nickname,
    appId: raw.bundle_id,
  };
}

function chosenConfiguration(configurations: readonly MerchantConfiguration[]): MerchantConfiguration | undefined {
  const chosen = localStore.get(PICKED_STORE);
  // Storage holds text, so the id is compared as text: with stores 7 and 9, a stored "9" picks the
  // second. When nothing is stored, or the stored store is no longer listed, the first one counts.
  return configurations.find(({ merchant }) => chosen && String(merchant?.id) === chosen) ?? configurations[0];
}

/**
 * Several carts at a time are offered by the store and can be refused in this browser. The server's own record stays as
 * it came: read a second time, it must not count as a store without the offer, which would forget the refusal.
 */
function withMultipleCarts(behavior: BehaviorConfig): BehaviorConfig {
  // Only a real true is an offer; a missing value is none. The entry is then removed, so a later
  // store with the offer starts from the default again. The test flag skips this and goes on as if
  // there were an offer.
  if (behavior.multiple_carts !== true && localStore.get('qz_e2e_test') !== 'true') {
    localStore.remove('multiple_carts');
    return behavior;
  }
  // No entry means yes. Any text but "true" means no, and such an entry is left as it is, so the
  // refusal holds for the next reading too.
  const multipleCarts = (localStore.get('multiple_carts') || 'true') === 'true';
  if (multipleCarts) localStore.set('multiple_carts', 'true');
  return { ...behavior, multiple_carts: multipleCarts };
}

/** What an earlier configuration settled stays: the gateway belongs to the session, not to the store. */
function completePayments(payments: PaymentsConfig, current: MerchantConfiguration | undefined): PaymentsConfig {
  // Writes into the caller's object. When the same object is passed again, a gateway that is
  // already set stays even if the store has changed; only a missing or empty one is filled in.
  payments.paymentGateway ||= current?.current_payment_gateway_name || 'braintree';
  // A true stays for good, while false or a missing value is settled anew by each configuration.
  // After a store with false, one that says true or nothing turns it to true, and from then on no
  // store turns it back.
  if (payments.requireBillingAddress !== true) {
    payments.requireBillingAddress = current?.require_billing_address ?? true;
  }
  return payments;
}

function storefrontAddress(address: string): string {
  // An address that names its scheme is returned untouched, with any closing slash. Any other gets
  // https in front and loses one slash at its end.
  return /^[a-z][a-z\d+.-]*:\/\//i.test(address) ? address : `https://${address.replace(/\/$/, '')}`;
}
