import type { BehaviorConfig, MerchantConfiguration, RawGlobalConfig, ThemeConfig } from '../../src/core/rest/answers';
import type { StoreColours } from '../../src/shared/colours';
import { ASSETS } from '../assets';
import { SIDE_PANELS } from '../../src/widgets/panel/panels';
import { SECOND_CHAIN, SECOND_CHAIN_STORES } from '../stores/second-chain';
import { SINGLE_STORES } from '../stores/single-stores';
import { termsOf } from '../stores/store-terms';
import { CHAIN, DISTRIBUTOR, findStore, STORES, tradeStore, type StoreRecord } from '../stores/stores';

/** One web site that the platform hosts: its stores, look and switches. */
export interface Site {
  /** Word that chooses it: `/?site=trade`. */
  readonly key: string;
  readonly webId: string;
  readonly bundleId: string;
  readonly name: string;
  /** What this sample is there to show. */
  readonly shows: string;
  /** Headline and first sentence of the home page. */
  readonly welcome: readonly [headline: string, text: string];
  readonly storeIds: readonly string[];
  readonly behavior: BehaviorConfig;
  /** In which it differs from the others. */
  readonly colors?: Partial<Record<keyof typeof COLORS, string>>;
  /** Its stores sell each on their own account, also those of other chains. */
  readonly isMarketplace?: boolean;
  /** What it wants of businesses that sign up: numbers, in the words by which the client knows them, and an address. */
  readonly signUp: { readonly method: string; readonly needsAddress: boolean };
  /** Where it advertises, and wants to hear of sales. */
  readonly googleAds?: RawGlobalConfig['google_ads'];
  /** The processor of its payments, where it is not the stores' own. */
  readonly payments?: { readonly gateway: string; readonly needsBillingAddress?: boolean };
}

const COLORS = {
  main_color: '#1d1d24',
  alt_color: '#7a1f3d',
  alt_back_color: '#561229',
  background_color: '#f6f2ee',
  alt_header: '#ffffff',
  discount_banner_alt: '#ffffff',
  merch_name_color: '#5a5a66',
} as const satisfies StoreColours;

export const colorsOf = ({ colors }: Site) => ({ ...COLORS, ...colors });

/** Two products of a row fit on a phone, and a bit of the third shows that there are more. */
export const THEME = { product_card_node_mobile_width: 48 } as const satisfies ThemeConfig;

const BEHAVIOR = {
  show_search_filters: true,
  show_search_box: true,
  show_top_menu: true,
  show_policies: true,
  inline_store_front: true,
  last_order_time_period: 0,
  dynamic_height: false,
  multiple_carts: true,
  new_product_page: true,
  show_check_availability_button: true,
  show_subscribe_to_back_to_stock: true,
  allow_stored_items: false,
  allow_email_contact: true,
  enable_signup_captcha: false,
  allow_google_pay: false,
  allow_apple_pay: false,
  enable_products_checkout_redirection: true,
  enable_gift_card_checkout_redirection: true,
  enable_wine_club_checkout_redirection: true,
  product_item_display_config: {
    show_favorite: true,
    show_rating: true,
    show_quantity_control: true,
    show_product_item_cart: true,
  },
  product_page_display_config: {
    show_favorite: true,
    show_badges: true,
    show_modifiers: true,
    show_price_rules: true,
    show_offer_types: true,
    show_rating: true,
    show_product_details: true,
    show_share_buttons: true,
    show_browse_categories: true,
  },
} as const satisfies BehaviorConfig;

const WALLETS: BehaviorConfig = { allow_google_pay: true, allow_apple_pay: true };

const chainSite = (key: string, number: number, shows: string, behavior: BehaviorConfig = {}): Site => ({
  key,
  webId: String(number),
  bundleId: `example.pellworth.${key}`,
  name: CHAIN.name,
  shows,
  welcome: [
    'Good bottles from people who open them',
    'Three neighborhood stores, one cellar. Order by six and collect tonight, or let us bring it to your door.',
  ],
  storeIds: STORES.map((store) => store.id),
  behavior: { ...BEHAVIOR, ...behavior },
  signUp: { method: '', needsAddress: false },
});

const TRADE_SITE: Site = {
  key: 'trade',
  webId: '3105',
  bundleId: 'example.northgate.trade',
  name: DISTRIBUTOR.name,
  shows: 'A distributor’s site for bars and shops',
  welcome: [
    'The back bar, sorted by Thursday',
    'Spirits, wine and kegs for licensed bars and shops. By the bottle, by the case, or kept in our cellar for you.',
  ],
  storeIds: [tradeStore.id],
  payments: { gateway: 'adyen' },
  signUp: { method: 'license', needsAddress: false },
  behavior: {
    ...BEHAVIOR,
    allow_stored_items: true,
    reflect_price_on_portfolio_mode: false,
    multiple_carts: false,
    display_only_price_rules: true,
    product_page_display_config: {
      ...BEHAVIOR.product_page_display_config,
      show_next_month_pricing: true,
      // The van brings everything, at no charge.
      show_offer_types: false,
    },
  },
};

/** The distributor's site with another way to sign up. New accounts may be for a store that it knows already. */
const signUpSite = (
  key: string,
  number: number,
  shows: string,
  signUp: Site['signUp'],
  looksForStores = true,
): Site => ({
  ...TRADE_SITE,
  key,
  webId: String(number),
  bundleId: `example.northgate.${key}`,
  shows,
  signUp,
  behavior: { ...TRADE_SITE.behavior, use_new_merchant_signup_flow: looksForStores },
});

export const SITES: readonly Site[] = [
  chainSite('store', 3101, 'The store as its customers see it'),
  chainSite('no-filters', 3102, 'Search without the filter panel', { show_search_filters: false }),
  chainSite('list', 3103, 'Search results as a list', { use_list_as_default_view_type: true }),
  chainSite('one-cart', 3108, 'A chain whose stores share one cart', { multiple_carts: false }),
  { ...chainSite('marketplace', 3104, 'One shop window for several sellers'), isMarketplace: true },
  {
    ...chainSite('guests', 3107, 'Orders without an account', WALLETS),
    payments: { gateway: 'adyen', needsBillingAddress: true },
  },
  chainSite('captcha', 3131, 'New accounts only for people, not for programs', { enable_signup_captcha: true }),
  chainSite('phone-sign-up', 3132, 'New accounts only with a phone number', { should_force_phone_sign_up: true }),
  chainSite('popups', 3133, 'Popups of every kind, one on each page and all at once'),
  {
    ...chainSite('sunny', 3134, 'A brand as yellow as the sun', {
      side_buttons: SIDE_PANELS.map((name) => ({ name, show: true })),
    }),
    colors: { main_color: '#ffd400', alt_color: '#ffe14d', alt_back_color: '#ffc400' },
  },
  {
    ...chainSite('paper', 3135, 'A brand as white as paper, on black', {
      side_buttons: SIDE_PANELS.map((name) => ({ name, show: true })),
    }),
    colors: { alt_color: '#ffffff', background_color: '#000000' },
  },
  { ...chainSite('wallets', 3121, 'Google Pay and Apple Pay', WALLETS), payments: { gateway: 'braintree' } },
  { ...chainSite('stripe', 3122, 'Cards through another processor'), payments: { gateway: 'stripe' } },
  { ...chainSite('no-cards', 3123, 'No new cards'), payments: { gateway: 'test' } },
  {
    ...chainSite('own-site', 3151, 'What a merchant’s own site shows beside its pages', {
      side_buttons: SIDE_PANELS.map((name) => ({ name, show: true })),
      dynamic_height: true,
      // The checkout is in a panel.
      enable_products_checkout_redirection: false,
    }),
    googleAds: { sales_conversion_tracker_id: 'AW-3151', sales_conversion_send_to: 'AW-3151/sale' },
  },
  {
    ...chainSite('branches', 3106, 'A chain of twenty stores, no two alike'),
    name: SECOND_CHAIN.name,
    welcome: [
      'There is a bottle shop round your corner',
      'Twenty stores between the lock and the lighthouse. Pick yours, and see what is on its shelf.',
    ],
    storeIds: SECOND_CHAIN_STORES.map((store) => store.id),
  },
  {
    ...chainSite('single-shops', 3161, 'Shops that belong to nobody but their keepers'),
    name: 'Around the Corner',
    welcome: [
      'Eight doors, eight tastes',
      'Shops with one owner each, who stands behind the counter and has tried what he sells.',
    ],
    storeIds: SINGLE_STORES.map((store) => store.id),
  },
  TRADE_SITE,
  signUpSite('trade-search', 3141, 'New bars find their store by license, account number and address', {
    method: 'license_and_account_number',
    needsAddress: true,
  }),
  signUpSite(
    'trade-account',
    3142,
    'New bars sign up with their account number',
    { method: 'account_number', needsAddress: false },
    false,
  ),
  signUpSite('trade-open', 3143, 'New bars sign up without any number', { method: '', needsAddress: false }),
];

export const MAIN_SITE: Site = SITES[0]!;

/** Whether businesses buy there, and not shoppers. */
export const isTrade = ({ storeIds }: Site): boolean => storeIds.includes(tradeStore.id);

/** The site where a store sells, for whoever follows a link to it from somewhere else. */
export const siteOfStore = (storeId: string): Site | undefined =>
  SITES.find(({ storeIds }) => storeIds.includes(storeId));

export const findSite = (name: string): Site | undefined =>
  SITES.find((site) => [site.key, site.webId, site.bundleId].includes(name));

const LOGO = `${ASSETS}/pictures/brands/pellworth-cellars.svg`;

/** Who takes the money of a store: its own processor, or that of the site. */
export const paymentsAt = ({ payments }: Site, store: StoreRecord) => ({
  current_payment_gateway_name: payments?.gateway ?? store.current_payment_gateway_name,
  require_billing_address: payments?.needsBillingAddress ?? store.require_billing_address,
});

/** A store as the site shows it, with its pictures. */
export const storeOn = (site: Site, store: StoreRecord) => ({
  ...store,
  ...paymentsAt(site, store),
  assets: store.chain.id === CHAIN.id ? { campaign_logo_on_light_background: LOGO } : {},
});

const merchantConfig = (site: Site, store: StoreRecord) =>
  ({
    merchant: {
      ...storeOn(site, store),
      ...(site.isMarketplace ? { is_marketplace: true } : {}),
    },
    colors: colorsOf(site),
    ...paymentsAt(site, store),
    signup_message: isTrade(site)
      ? 'Order by <b>four</b> and the van comes the next day.'
      : termsOf(store.id).signUpMessage,
    assets: { feature_path: `${ASSETS}/pictures/banners/storefront.svg` },
  }) satisfies MerchantConfiguration;

/** What the server sends as `web_data/<id>.json`, and what the hosted pages hand to the client before it starts. */
export const webConfiguration = (site: Site) =>
  ({
    web_id: site.webId,
    bundle_id: site.bundleId,
    merchant_ids: site.storeIds,
    merchant_configs: site.storeIds.flatMap((id) => {
      const store = findStore(id);
      return store ? [merchantConfig(site, store)] : [];
    }),
    behavior_config: site.behavior,
    body_font: 'system-ui',
    heading_font: 'Georgia',
    storefront_widget_url: `${ASSETS}/shop`,
    signup_error_message: 'Please <a href="/store-info">call us</a>, we are glad to help.',
    store_credit_nickname: 'Cellar Credit',
    enable_oos_popup: true,
    product_clubs_enabled: true,
    min_order_item_qty: 1,
    web_assets: { logo: isTrade(site) ? `${ASSETS}/pictures/brands/northgate.svg` : LOGO },
    notification_preferences: {
      available_topics: [
        { tag: 'new-arrivals', name: 'New arrivals' },
        { tag: 'tastings', name: 'Tastings and events' },
        { tag: 'offers', name: 'Monthly offers' },
      ],
    },
    ...(!isTrade(site) && { first_purchase_promotion: { description: '5% off your first order' } }),
    analytics: {},
    google_ads: site.googleAds,
    theme_config: THEME,
  }) satisfies RawGlobalConfig;

/** What the phone app asks for as `app_data/<bundle>.json`. */
export const appConfiguration = (site: Site) => {
  const configuration = webConfiguration(site);
  return {
    ...configuration,
    app_configs: configuration.merchant_configs,
    merchant_topics: configuration.notification_preferences.available_topics,
  };
};
