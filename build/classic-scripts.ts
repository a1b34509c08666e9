import { appScriptPolicy } from './settings';
import type { WidgetPage } from './widget-page';

/**
 * Scripts for pages that are not ours: each is one self-contained classic file under a fixed name, because pages find,
 * name and reload it by that name. Output (without `.js`) and the file that it is made from: in `src/sdk/entries/`, or one
 * that its path names.
 */
export const CLASSIC_SCRIPTS: Readonly<Record<string, string>> = {
  'ostrel-widget': 'ostrel-widget',
  'ostrel-widget.min': 'ostrel-widget',
  'ostrel-widget-bundle': 'src/widgets/bundle',
  'ostrel-widget-bundle.min': 'src/widgets/bundle',
  'scripts/widget_iframe_bundle': 'widget-iframe-bundle',
  'scripts/ostrel-widget-header.min': 'vorn-net',
  'scripts/bower': 'bower',
  'scripts/bower_basic': 'bower',
  'scripts/store_mobile_bundle': 'store-mobile-bundle',
  'scripts/store_front_bundle': 'store-front-bundle',
  'scripts/store_locator_bundle': 'store-locator-bundle',
  'scripts/widget_mobile_bundle': 'widget-mobile-bundle',
  'scripts/phone-page': 'phone-page',
  'scripts/containers-page': 'containers-page',
  'scripts/store-locator-page': 'store-locator-page',
  'scripts/multi-store-picker-page': 'multi-store-picker-page',
  'scripts/cart-page': 'cart-page',
  'scripts/unified-payments-adyen': 'src/payments/pages/unified-payments-adyen',
  'scripts/unified-payments-braintree': 'src/payments/pages/unified-payments-braintree',
  'scripts/google-pay': 'src/payments/pages/google-pay',
  'scripts/social-login': 'src/account/social/pages/social-login',
  'scripts/google-one-tap-login': 'src/account/social/pages/google-one-tap-login',
};

/** What the frames of containers run. The inner frame loads it ahead. */
export const PRELOADED_SCRIPTS = [
  'scripts/ostrel-widget-header.min',
  'scripts/bower_basic',
  'scripts/store_front_bundle',
];

/** Style sheets under fixed names, and the files that they are made from, likewise in `src/sdk/style/`. */
export const WIDGET_STYLES: Readonly<Record<string, string>> = {
  'styles/widget_loader': 'widget-loader',
  'styles/animations': 'animations',
  'styles/manifests/default/buy_button': 'src/widgets/buttons/buy-button',
  'styles/manifests/default/container': 'src/widgets/panel/panel',
  'styles/manifests/containers/containers': 'src/widgets/deployers/containers',
  'styles/manifests/customer_profile_icon/customer_profile_icon': 'src/widgets/deployers/profile-icon',
  'styles/manifests/store_locator/store_locator': 'src/widgets/stores/store-locator',
  'styles/manifests/store_picker/store_picker': 'src/widgets/stores/store-picker',
  'styles/wallet-page': 'src/payments/pages/wallet-page',
  'styles/social-login': 'src/account/social/pages/social-login',
};

/** The pop-up in which a wallet pays through one of the processors. */
const walletPage = (gateway: string): WidgetPage => ({
  bodyId: 'ostrel-payment',
  title: 'Complete Your Order',
  styles: ['styles/wallet-page.css'],
  scripts: [],
  lastScripts: [`scripts/unified-payments-${gateway}.js`],
});

/** Pages of the widget host by their name. */
export const WIDGET_PAGES: Readonly<Record<string, WidgetPage>> = {
  widget_iframe: { bodyId: 'ostrel-widget-body', scripts: ['scripts/widget_iframe_bundle.js'] },
  containers: {
    bodyId: 'ostrel-containers',
    scripts: ['scripts/ostrel-widget-header.min.js'],
    elements: 'modules',
    lastScripts: ['scripts/bower_basic.js', 'scripts/store_front_bundle.js', 'scripts/containers-page.js'],
  },
  store_locator: {
    bodyId: 'ostrel-store-locator',
    title: 'Find a store near you',
    scripts: ['scripts/ostrel-widget-header.min.js'],
    elements: 'modules',
    lastScripts: ['scripts/bower.js', 'scripts/store_locator_bundle.js', 'scripts/store-locator-page.js'],
  },
  multi_store_picker: {
    bodyId: 'ostrel-multi-store-picker',
    title: 'Our Stores',
    scripts: ['scripts/ostrel-widget-header.min.js'],
    elements: 'modules',
    lastScripts: ['scripts/bower.js', 'scripts/multi-store-picker-page.js'],
  },
  widget_mobile: {
    bodyId: 'starter',
    title: 'Shopping Cart',
    scripts: ['scripts/ostrel-widget-header.min.js'],
    elements: 'modules',
    lastScripts: ['scripts/bower.js', 'scripts/widget_mobile_bundle.js', 'scripts/cart-page.js'],
  },
  unified_payments_adyen: walletPage('adyen'),
  unified_payments_braintree: walletPage('braintree'),
  google_pay: { bodyId: 'ostrel-google-pay', title: 'Google Pay', scripts: [], lastScripts: ['scripts/google-pay.js'] },
  social_login: {
    bodyId: 'ostrel-social-login',
    title: 'Continue with another account',
    styles: ['styles/social-login.css'],
    scripts: [],
    lastScripts: ['scripts/social-login.js'],
  },
  google_one_tap_login: {
    bodyId: 'ostrel-one-tap-login',
    scripts: [],
    lastScripts: ['scripts/google-one-tap-login.js'],
  },
  store_mobile: {
    bodyId: 'mobile_client',
    policy: appScriptPolicy(),
    scripts: ['scripts/ostrel-widget-header.min.js', 'native-bridge.js'],
    elements: 'classic',
    lastScripts: ['scripts/bower.js', 'scripts/store_mobile_bundle.js', 'scripts/phone-page.js'],
  },
};
