/*
 * Answers questions about the current store, the entity that is paid, payments and display, with
 * defaults where the window's record is missing or incomplete. Answers that depend on the store
 * are built on `currentMerchant`, `merchantId`, `actualEntity` and `paymentsConfig` rather than
 * read from the record directly. `SellerConfig` overrides these four, so time zone, chain, gateway
 * and kind of entity follow the overriding store without more code. The user type, the acting
 * entity and the login ids of Facebook and Google come through storage helpers or the settings
 * instead.
 */
import { entityText } from '../../shared/rest-path';
import { settings } from '../../shared/settings';
import { SupplyLinkPaymentConfig } from '../models/supply-link-payment-config';
import { BrowserUtil } from '../utilities/browser-util';
import { windowWidth } from '../utilities/window-width';
import type {
  ActingAsEntity,
  BehaviorConfig,
  GlobalConfig,
  MerchantRecord,
  SupplyLinkData,
  SupplyLinkMetadata,
} from './global-config';
import './global-config';
import { scopeOf, storedActingAsEntity, storedUserType } from '../../shared/stored-entity';

/**
 * Has the shape of the data a supply link brings, so that `SupplyLinkPaymentConfig` treats
 * consumers and businesses alike.
 */
const CARDS_ONLY: SupplyLinkData = { entity_metadata: { allowed_payment_method_types: ['card'] } };

/**
 * The page's configuration for everyone who reads it. Nothing is kept here: every getter looks at the window's record,
 * so whatever shows one of them follows when the record changes or is replaced.
 *
 * Models use `configReader`, since creating the service reads the raw configuration again.
 */
export class ConfigReader {
  /**
   * Undefined as long as the page has no record, which is why the getters below reach into it with
   * `?.`.
   */
  get config(): GlobalConfig | undefined {
    return window.qzGlobalConfig;
  }

  getConfig(): GlobalConfig | undefined {
    return this.config;
  }

  get webId() {
    return this.config?.webId;
  }

  /**
   * Without an entity this says 'merchant', whereas `isMerchant` is false then, as it looks at the
   * entity itself.
   */
  get businessType(): string {
    return this.actualEntity?.type || 'merchant';
  }

  /**
   * Overridden in `SellerConfig`; code here must ask `this.merchantId` and not the record, or a
   * checkout at another store would get the page's id.
   */
  get merchantId() {
    return this.config?.merchantId;
  }

  get merchantIds() {
    return this.config?.merchantIds;
  }

  get portfolioMode(): boolean {
    return Boolean(this.config?.portfolioMode);
  }

  get isMobileApp(): boolean {
    return Boolean(this.config?.isMobileApp);
  }

  /**
   * Has no lower bound: 768 and everything narrower count, so phones do too.
   */
  get isTabletWidth(): boolean {
    return windowWidth() <= 768;
  }

  get displayOnlyPriceRules(): boolean {
    return Boolean(this.config?.displayOnlyPriceRules);
  }

  get showCheckAvailabilityButton(): boolean {
    return Boolean(this.config?.showCheckAvailabilityButton);
  }

  get isMarketplace(): boolean {
    return Boolean(this.currentMerchant?.is_marketplace);
  }

  get showSubscribeToBackToStock(): boolean {
    return Boolean(this.config?.showSubscribeToBackToStock);
  }

  get allowStoredItems(): boolean {
    return Boolean(this.config?.allowStoredItems);
  }

  /**
   * An entry without a merchant stays in the list as undefined, so places match those in
   * `merchantConfigs`. The merchants are copies with the entry's assets as `app_info`, made anew
   * at each read; comparing them by identity fails.
   */
  get merchants(): (MerchantRecord | undefined)[] {
    return (this.config?.merchantConfigs ?? []).map(
      ({ merchant, assets }) => merchant && { ...merchant, app_info: assets },
    );
  }

  get storeUrl() {
    return this.config?.storeFrontUrl;
  }

  /**
   * An empty object stands in for missing settings, so callers can read a switch without a check;
   * the switch is then undefined.
   */
  get productPageDisplayConfig(): NonNullable<GlobalConfig['productPageDisplayConfig']> {
    return this.config?.productPageDisplayConfig ?? {};
  }

  get productItemDisplayConfig(): NonNullable<GlobalConfig['productItemDisplayConfig']> {
    return this.config?.productItemDisplayConfig ?? {};
  }

  /** The chain's id for a store that belongs to one: carts and payments of all its stores lie there. */
  get mainMerchantId() {
    return this.currentMerchant?.chain ? this.currentMerchant.chain.id : this.merchantId;
  }

  /**
   * Inside a web view neither wallet is offered, whatever the store allows. Apple Pay also needs a
   * browser that knows `ApplePaySession`.
   */
  get externalPayments(): { allowGooglePay: boolean; allowApplePay: boolean } {
    const offered = !BrowserUtil.isWebView();
    return {
      allowGooglePay: offered && Boolean(this.behaviorConfig?.allow_google_pay),
      allowApplePay: offered && Boolean(this.behaviorConfig?.allow_apple_pay) && 'ApplePaySession' in window,
    };
  }

  /**
   * Turns the null a record may hold into undefined, so callers have one kind of absence to deal
   * with.
   */
  get currentMerchant(): MerchantRecord | undefined {
    return this.config?.currentMerchant ?? undefined;
  }

  /**
   * Null must not get through: `Intl` throws a RangeError for a null zone, but takes undefined as
   * the zone of the device.
   */
  get merchantTimezone() {
    return this.currentMerchant?.timezone || undefined;
  }

  get merchantTimezoneCode(): string | undefined {
    // Formats the present moment, so the code follows daylight saving: America/New_York gives EST
    // in January and EDT in July.
    const parts = new Intl.DateTimeFormat('en-US', {
      timeZone: this.merchantTimezone,
      timeZoneName: 'short',
    }).formatToParts();
    return parts.find(({ type }) => type === 'timeZoneName')?.value;
  }

  timeInMerchantTimezone(date: Date | string | number, options?: Intl.DateTimeFormatOptions): string {
    // The caller's options come last, so a `timeZone` among them replaces the store's.
    return new Date(date).toLocaleString('en-US', { timeZone: this.merchantTimezone, ...options });
  }

  get isSupplier(): boolean {
    return this.actualEntity?.type === 'supplier';
  }

  get isMerchant(): boolean {
    return this.actualEntity?.type === 'merchant';
  }

  get isDistributor(): boolean {
    return this.actualEntity?.type === 'distributor';
  }

  get isConnected(): boolean {
    return this.isSupplier && !this.isMarketplace;
  }

  get actualEntity() {
    return this.config?.actualEntity ?? undefined;
  }

  /** The entity that sells here and is paid, as requests name it. */
  get actualEntityStr(): string | undefined {
    // A configuration without stores names an entity without an id.
    return this.actualEntity?.id == null ? undefined : entityText(this.actualEntity);
  }

  get paymentsConfig() {
    return this.config?.paymentsConfig;
  }

  get currentPaymentGatewayName() {
    return this.paymentsConfig?.paymentGateway;
  }

  get requireBillingAddress() {
    return this.paymentsConfig?.requireBillingAddress;
  }

  /**
   * The stored type wins over the one in the record. With 'merchant_app_user' stored and
   * 'distributor_user' in the record, `isMerchantUser` is true and `raw` is 'user'.
   */
  get currentEntityUserType(): { isDistributorUser: boolean; isMerchantUser: boolean; raw: string | undefined } {
    const type = storedUserType() || this.config?.currentEntityUserType || undefined;
    return {
      isDistributorUser: type === 'distributor_user',
      isMerchantUser: type === 'merchant_app_user',
      raw: type && scopeOf(type),
    };
  }

  get actingAsEntity(): ActingAsEntity | undefined {
    return storedActingAsEntity('config_manager');
  }

  get signUpMessage() {
    return this.config?.signupMessage;
  }

  get signUpErrorMessage() {
    return this.config?.signupErrorMessage;
  }

  get behaviorConfig(): BehaviorConfig | undefined {
    return this.config?.behaviorConfig ?? undefined;
  }

  get enableSignupCaptcha() {
    return this.behaviorConfig?.enable_signup_captcha;
  }

  get multipleCartsEnabled() {
    return this.behaviorConfig?.multiple_carts;
  }

  get shouldUseListAsDefaultViewType() {
    return this.behaviorConfig?.use_list_as_default_view_type;
  }

  get timePeriodForLastOrder() {
    return this.behaviorConfig?.last_order_time_period;
  }

  get isPriceReflectionPortfolioMode() {
    return this.behaviorConfig?.reflect_price_on_portfolio_mode;
  }

  get colorScheme() {
    return this.config?.colorScheme;
  }

  get themeConfig() {
    return this.config?.themeConfig;
  }

  get availableTopics() {
    return this.config?.availableTopics;
  }

  get supplyLinkData(): SupplyLinkData | undefined {
    return this.config?.supplyLinkData ?? undefined;
  }

  /**
   * Cannot tell missing metadata from empty metadata, since both read as an empty object;
   * `hasSupplyLinkMetadata` can.
   */
  get supplyLinkMetadata(): SupplyLinkMetadata {
    return this.supplyLinkData?.entity_metadata ?? {};
  }

  /**
   * An empty metadata object counts as present. `waitForLinkMetadata` polls this getter until it
   * turns true.
   */
  get hasSupplyLinkMetadata(): boolean {
    return Boolean(this.supplyLinkData?.entity_metadata);
  }

  /** Which means of payment the customer may use: businesses as their supply link says, everyone else cards. */
  get paymentMethodsConfig(): SupplyLinkPaymentConfig {
    // A business without link data passes undefined here and does not fall back to the card list.
    return new SupplyLinkPaymentConfig(this.portfolioMode ? this.supplyLinkData : CARDS_ONLY);
  }

  get appBundleId() {
    return this.config?.appBundleId;
  }

  get appId() {
    return this.config?.appId;
  }

  get webAssets() {
    return this.config?.web_assets;
  }

  get siteLogo() {
    return this.webAssets?.logo;
  }

  /**
   * An empty nickname counts as none and gives the default too.
   */
  get storeCreditNickname(): string {
    return this.config?.storeCreditNickname || 'Store Credit';
  }

  get facebookAppId(): string {
    return settings.facebookAppId;
  }

  get googleAuthClientId(): string {
    return settings.googleAuthClientId;
  }
}

/**
 * A plain reader, so it keeps to the page's store even while a checkout has `SellerConfig` answer
 * for another one.
 */
export const configReader = new ConfigReader();
