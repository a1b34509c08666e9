/*
 * Gives a merchant's page an object that obtains its configuration, reports it, and deploys its
 * side menu. The constructor only sets defaults and registers the answer for frames; the caller
 * then awaits `getConfig`, which either fetches the platform's configuration by web id or builds
 * one from what the page says. Trackers and menu read `config`, so they have to be started after
 * that. Most operations hand the provider on to functions of neighbouring modules, and call each
 * other through `this`, so that a page can put its own in their place.
 */
import { getTimePassed, isGoogleBot, isUnderOstrelHosting, remoteFunctions, sdkNamespace } from '../../sdk';
import type { GlobalConfig, SideButton } from '../../shared/global-config';
import type { Identifier } from '../../shared/identifier';
import { reportedAddress } from '../../shared/reported-address';
import { constructorFunction } from '../base/constructor-function';
import { sendable } from '../page/sendable';
import { filled } from '../page/slots';
import { camelCaseToDash, panelsWhere } from '../panel/panels';
import { reportConfiguration, startTrackers } from './page-analytics';
import { deploySideButton, deploySideMenu, sideMenuButtons } from './side-menu';
import {
  type ConfigRequest,
  configurationFor,
  serveConfiguration,
  startWithStore,
  webConfiguration,
} from './web-configuration';

/** What a merchant's page says about itself. */
export interface PageConfig extends Pick<
  GlobalConfig,
  | 'analytics'
  | 'colorScheme'
  | 'enableChat'
  | 'enableDynamicHeight'
  | 'enableInlineStoreFront'
  | 'showCheckAvailabilityButton'
  | 'showPolicies'
  | 'showSubscribeToBackToStock'
  | 'storeFrontUrl'
> {
  /**
   * Decides the path in `getConfig`: with it the configuration is fetched, without it one is made
   * from this record.
   */
  webId?: Identifier;
  /** As older pages write it. */
  web_id?: Identifier;
  merchantId?: Identifier;
  /** The same for a page that shows nothing but the customer's account. */
  currentMerchantId?: Identifier;
  sideMenu?: { buttons?: unknown };
}

/** Gives a page its configuration, and what comes with it: trackers, and the side menu. */
export interface WebProvider {
  origConfig: PageConfig;
  /**
   * An empty object until `getConfig` has resolved. With a web id it is the object that all
   * providers of the page share, so a change made through one is seen by the others.
   */
  config: GlobalConfig;
  widgetName: string;
  google_group: string;
  analyticsManager?: unknown;
  /**
   * The names from which `createConfigButtons` makes buttons. While this is empty, as the
   * constructor leaves it, a page without a web id gets no buttons, whatever its `sideMenu` says.
   */
  DEFAULT_SIDE_BUTTONS: readonly string[];
  /**
   * Names the only buttons a page may have; empty means no limit.
   */
  LIMIT_SIDE_BUTTONS: readonly string[];
  HIDE_SIDE_BUTTONS: readonly string[];
  SHOW_SIDE_BUTTONS: boolean;
  /**
   * Holds button keys, not panel names: "eventsButton". By default these are the panels not marked
   * as hosted, so the cart and the profile are not among them.
   */
  SUPPORTED_REDIRECT_BUTTONS: readonly string[];
  /** Whether a button without a panel leads to the page of the store's own site. */
  opensStorePages?: boolean;
  analytics: { initAnalytics(): void };

  getConfig(): Promise<GlobalConfig>;
  internalAnalyticsInit(config: GlobalConfig): void;
  shouldUseGoogleAnalytics(): boolean;
  shouldUseGoogleAdsTracking(): boolean;
  shouldUseFacebookAnalytics(): boolean;
  dispatchGlobalConfigAction(request: ConfigRequest): GlobalConfig | undefined;
  trackEvent(name: string, origin?: Identifier): void;
  maybeEnableExternalCheckout(path?: string): void;
  cookieCheck(): Promise<unknown>;
  getApiHost(): Promise<unknown>;
  camelCaseToDash(text: string): string;
  deployMenu(): void;
  getSideMenuButtons(): SideButton[];
  deployButton(container: Element, button: SideButton): void;
  makeConfig(config: PageConfig): GlobalConfig;
  createConfigButtons(shown?: unknown): SideButton[];
}

/**
 * Serves as the methods of constructed providers and is also copied onto plain records, so an
 * operation must reach its state through `this` alone.
 */
const operations: Partial<WebProvider> & ThisType<WebProvider> = {
  async getConfig() {
    const page = this.origConfig;
    // Written into the page's own record; if both spellings are there, `webId` wins.
    if (page.web_id) page.webId ??= page.web_id;
    const report = { url: reportedAddress(), config: sendable(page) };
    void sdkNamespace().stats!.sendEvent(this.widgetName, page.webId ? 'webId' : 'old_config', report);
    if (page.webId) {
      this.config = await webConfiguration(page.webId);
      // Needs the analytics manager, and so comes after the wait, during which the elements are
      // loaded as well.
      this.internalAnalyticsInit(this.config);
      return this.config;
    }
    // Waits for the elements in any case; without an id, or with a store already known, it does
    // nothing more.
    await startWithStore(page.merchantId ?? page.currentMerchantId);
    this.trackEvent(`${this.widgetName}_OldConfig`, page.merchantId);
    // Gets the page's record because `config` is still empty here. The record has no web id, so it
    // is reported as "OLD".
    this.internalAnalyticsInit(page as GlobalConfig);
    return this.makeConfig(page);
  },

  internalAnalyticsInit: reportConfiguration,

  shouldUseGoogleAnalytics() {
    return Boolean(this.config.analytics?.google_tracker_ids);
  },

  shouldUseGoogleAdsTracking() {
    const { sales_conversion_tracker_id, sales_conversion_send_to } = this.config.googleAds ?? {};
    // Both values are needed, since `startTrackers` passes them on together without a further
    // check.
    return Boolean(sales_conversion_tracker_id && sales_conversion_send_to);
  },

  shouldUseFacebookAnalytics() {
    return Boolean(this.config.analytics?.facebook_pixel_ids);
  },

  dispatchGlobalConfigAction: configurationFor,

  trackEvent(name, origin) {
    window.ostrelElements?.analyticsManager.trackEvent({
      category: `app://${this.google_group}.${origin || 'invalidId'}`,
      action: name,
      label: `${getTimePassed()} Ms`,
    });
  },

  maybeEnableExternalCheckout(path) {
    if (!this.config.enableProductsCheckoutRedirection || !isUnderOstrelHosting()) return;
    // Does nothing while the cart's slot is empty, and the wish is not kept for later.
    filled('cart')?.enableExternalCheckout(path);
  },

  cookieCheck() {
    return (sdkNamespace().utils!['hasCookies'] as () => Promise<unknown>)();
  },

  getApiHost() {
    return remoteFunctions().call('SDK_getApiHost');
  },

  camelCaseToDash,

  deployMenu() {
    deploySideMenu(this);
  },

  getSideMenuButtons() {
    return sideMenuButtons(this);
  },

  deployButton(container, button) {
    deploySideButton(this, container, button);
  },

  /** For pages that name no configuration of the platform. */
  makeConfig(page) {
    this.config = {
      merchantId: page.merchantId,
      colorScheme: page.colorScheme,
      enableDynamicHeight: page.enableDynamicHeight ?? false,
      enableInlineStoreFront: page.enableInlineStoreFront ?? isGoogleBot(),
      showPolicies: page.showPolicies !== false,
      ageVerification: { enable: false },
      enableChat: page.enableChat,
      showTopMenu: true,
      showSearchBox: true,
      showSearchFilters: true,
      showCheckAvailabilityButton: Boolean(page.showCheckAvailabilityButton),
      showSubscribeToBackToStock: Boolean(page.showSubscribeToBackToStock),
      analytics: page.analytics ?? { enable: false },
      sideMenu: { buttons: this.createConfigButtons(page.sideMenu?.buttons) },
    };
    return this.config;
  },

  createConfigButtons(shown = {}) {
    const wishes = shown as Readonly<Record<string, boolean>>;
    // A button the page does not mention is shown. With the defaults `cart` and `events` and the
    // wish `{ events: false }`, the cart is shown and events is not.
    return this.DEFAULT_SIDE_BUTTONS.map((name) => ({
      name,
      show: Object.hasOwn(wishes, name) ? wishes[name]! : true,
    }));
  },
};

/**
 * On a plain record the operations are copied first and the record's own members over them, so
 * what the page has defined itself is kept.
 */
export const WebProvider = constructorFunction<WebProvider, [{ config: PageConfig; widgetName: string }]>(function ({
  config,
  widgetName,
}) {
  // Pages also run it on plain records of theirs, which then know its operations too.
  if (!(this instanceof (WebProvider as unknown as new () => object))) Object.assign(this, { ...operations, ...this });
  // Overwrites members of the same names, even those a plain record brought along. Limits and
  // other settings must therefore be set after this constructor has run, as `pageProvider` does.
  Object.assign(this, {
    origConfig: config,
    config: {},
    widgetName,
    google_group: `${widgetName}Analytics`,
    analyticsManager: window.ostrelWidget?.analyticsManager,
    DEFAULT_SIDE_BUTTONS: [],
    LIMIT_SIDE_BUTTONS: [],
    HIDE_SIDE_BUTTONS: [],
    SHOW_SIDE_BUTTONS: true,
    SUPPORTED_REDIRECT_BUTTONS: panelsWhere(({ isHosted }) => !isHosted).map((name) => `${name}Button`),
    analytics: { initAnalytics: () => startTrackers(this) },
  } satisfies Partial<WebProvider>);
  // Only the first provider's answer is registered for the page. It looks the method up at each
  // request, so a later replacement on that provider takes effect.
  serveConfiguration((request) => this.dispatchGlobalConfigAction(request));
}, operations);
