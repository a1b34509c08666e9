import type {
  AgeVerification,
  BehaviorConfig,
  MerchantConfiguration,
  MerchantRecord,
  NotificationTopic,
  RawGlobalConfig,
} from '../../shared/global-config';
import type { Identifier } from '../../shared/identifier';
import { settings } from '../../shared/settings';
import type { MenuItem } from '../navigation/menus';

/** One store of the app, as the server's configuration has it. */
export interface AppStoreConfiguration extends MerchantConfiguration {
  readonly app_id?: string;
  /** The name under which the store's app reports. */
  readonly ping_stat_id?: string;
}

/** The app's configuration as the server sends it. */
export interface AppConfiguration extends RawGlobalConfig {
  readonly app_configs?: readonly AppStoreConfiguration[];
  readonly colors?: MerchantConfiguration['colors'];
  readonly assets?: { readonly logo_path?: string };
  readonly behavior_config?: AppBehavior | null;
  readonly signup_message?: string | null;
  readonly apple_sign_in_enabled?: boolean;
  readonly external_scripts?: readonly string[] | null;
  /** Whether checkout and login are those of the web site, or the app's own older ones. */
  readonly opt_for_ce_checkout?: boolean;
  readonly opt_for_ce_login?: boolean;
  readonly merchant_topics?: readonly NotificationTopic[] | null;
}

export interface AppBehavior extends BehaviorConfig {
  readonly age_warning?: boolean;
  readonly bottom_menu?: boolean;
  readonly cart?: boolean;
  readonly filter?: boolean;
  readonly merchant_logo?: boolean;
  /** The customer's credit with the store stands in the side menu. */
  readonly missing_store_credit?: boolean;
  readonly profile?: boolean;
  readonly search?: boolean;
  readonly side_menu_tabs?: readonly MenuItem[] | null;
  readonly bottom_menu_config?: readonly MenuItem[] | null;
  /** Page of the content system that is the store's home page. */
  readonly active_mobile_home_page_id?: Identifier | null;
}

/** What a store of the app has of its own. */
export interface StoreOfApp {
  readonly assets?: MerchantConfiguration['assets'];
  readonly colors?: AppConfiguration['colors'];
  readonly signupMessage?: string | null;
  readonly pingStatId?: string;
}

/** Everything that the app knows of itself: settings of its build, and what the server's configuration has brought. */
export interface AppRecord {
  storeType: string;
  /** The store that the app shows. */
  storeId: Identifier;
  /** All stores of an app that has several. */
  storeIds?: readonly Identifier[];
  /** Names the app to the server; after a change of store, that store's name for its reports. */
  appId: string;
  packageName: string;
  bundleId: string;
  appleId: string;
  merchantLogo: string;
  merchantName: string;
  useMerchantLogo: boolean;
  appVersion: string;
  behaviorConfig: AppBehavior;
  ageVerification: AgeVerification;
  external_payments: { readonly allow_apple_pay: boolean; readonly apple_pay_merchant_id: string };
  appleSignInEnabled?: boolean;
  googleTrackerIds?: readonly string[];
  facebookPixelIds?: readonly string[];
  assets: { readonly logo_path?: string };
  appConfigRaw: readonly AppStoreConfiguration[];
  /** The app's name for each store. */
  multiStoreHash: Readonly<Record<string, string>>;
  multiStoreData: Readonly<Record<string, StoreOfApp>>;
  merchantsData: readonly MerchantRecord[];
  signupMessage?: string | null;
  /** Whether the app is being shown inside another page, which names it in the address. */
  studioMode?: boolean;
  optForCeCheckout?: boolean;
  optForCeLogin?: boolean;
}

export const shortName = (bundle: string): string => bundle.split('.').at(-1)!;

const tab = (
  position: number,
  name: string,
  title: string,
  icon: string,
  { show = true, active = false, divider = false } = {},
): MenuItem => ({ name, title, icon, show, active, divider, position, params: {} });

const HIDDEN = { show: false };

/** What the side menu offers before the server's configuration is there, and where that has none of its own. */
export const SIDE_MENU_TABS: readonly MenuItem[] = [
  tab(0, 'core', 'Home', 'fa fa-wine-glass', { active: true }),
  tab(1, 'checkout', 'Cart', 'fa fa-cart-shopping'),
  tab(2, 'orderHistory', 'Order History', 'fa fa-clock-rotate-left'),
  tab(3, 'camera', 'Scan', 'fa fa-camera', HIDDEN),
  tab(4, 'store', 'Store Info', 'fa fa-house'),
  tab(5, 'recipes', 'Recipes', 'fa fa-martini-glass', { active: true }),
  tab(6, 'allStores', 'Switch Store', 'fa fa-shuffle', HIDDEN),
  tab(7, 'profile', 'Profile', 'fa fa-user', { divider: true }),
  tab(8, 'messages', 'Notifications', 'fa fa-wifi'),
  tab(9, 'events', 'Events', 'fa fa-calendar'),
  tab(10, 'favorites', 'My Favorites', 'fa fa-heart'),
  tab(11, 'wineClub', 'Wine Club', 'fa fa-wine-glass', HIDDEN),
  tab(12, 'giftCard', 'Gift Cards', 'fa fa-gift'),
  tab(13, 'share', 'Invite Friends', 'fa fa-share', HIDDEN),
  tab(14, 'rateUs', 'Rate Us', 'fa fa-star', { show: false, divider: true }),
  tab(15, 'settings', 'Settings', 'fa fa-gear'),
  tab(16, 'about', 'About', 'fa fa-circle-info'),
];

const BEHAVIOR: AppBehavior = {
  age_warning: false,
  search: true,
  filter: true,
  profile: true,
  missing_store_credit: true,
  cart: true,
  merchant_logo: false,
  chat: false,
  bottom_menu: false,
  bottom_menu_config: [
    tab(0, 'core', 'Home', 'fa fa-house', { active: true }),
    tab(1, 'profile', 'Profile', 'fa fa-circle-user', { divider: true }),
    tab(2, 'camera', 'Scan', 'fa fa-camera', HIDDEN),
    tab(3, 'messages', 'Notifications', 'fa fa-bell'),
    tab(4, 'orderHistory', 'Orders', 'fa fa-clock-rotate-left'),
  ],
  show_check_availability_button: false,
  product_item_display_config: { show_favorite: true, show_rating: true },
  product_page_display_config: {
    show_badges: true,
    show_browse_categories: true,
    show_favorite: true,
    show_modifiers: true,
    show_next_month_pricing: true,
    show_offer_types: true,
    show_price_rules: true,
    show_product_details: true,
    show_rating: true,
    show_share_buttons: true,
  },
  multiple_carts: true,
};

/** The app before the server has said anything about it. */
export const builtInRecord = (): AppRecord => ({
  storeType: 'merchant',
  storeId: settings.appMerchantId,
  appId: settings.appBundleId,
  packageName: settings.appBundleId,
  bundleId: shortName(settings.appBundleId),
  appleId: settings.appleId,
  merchantLogo: 'images/logo.png',
  merchantName: settings.appName,
  useMerchantLogo: true,
  appVersion: settings.appVersion,
  behaviorConfig: BEHAVIOR,
  ageVerification: { enable: false, header: 'Are you over 21?', description: '' },
  external_payments: {
    allow_apple_pay: settings.applePayMerchantId !== '',
    apple_pay_merchant_id: settings.applePayMerchantId,
  },
  assets: {},
  appConfigRaw: [],
  multiStoreHash: {},
  multiStoreData: {},
  merchantsData: [],
});
