/*
 * Decides which app the sample phone shows and builds the configuration that the app starts with.
 * A visitor's choice is kept for the visit and also moves the session to the app's site. When the
 * configuration is asked for, the chosen entry of the table picks the site, limits its stores and
 * is laid over the site's own settings. One of the apps also has a message, which is given out
 * until it is marked as seen.
 */
import type { AppBehavior, AppConfiguration } from '../../src/mobile/shell/app-record';
import { appConfiguration, findSite, type Site } from '../sites/configuration';
import { ASSETS } from '../assets';
import { perVisit } from '../per-visit';
import type { Session } from '../sessions';
import { SIDE_MENU } from './side-menu';

interface SampleApp {
  readonly shows: string;
  readonly site: string;
  /** How many of the site's stores the app has; all when nothing is said. */
  readonly stores?: number;
  /**
   * Leaving this out brings the newer screens, so the older apps need an empty record to go
   * without them.
   */
  readonly more?: Partial<AppConfiguration>;
  /** What the app itself does otherwise. */
  readonly behavior?: AppBehavior;
}

/**
 * The icon's name gets the common class in front: fa-house becomes “fa fa-house”.
 */
const tab = (position: number, name: string, title: string, icon: string) => ({
  ...{ name, title, icon: `fa ${icon}`, position },
  ...{ show: true, active: false, divider: false, params: {} },
});
const TABS = [
  tab(0, 'core', 'Home', 'fa-house'),
  tab(1, 'orderHistory', 'Orders', 'fa-clock-rotate-left'),
  tab(2, 'checkout', 'Cart', 'fa-cart-shopping'),
  tab(3, 'profile', 'Profile', 'fa-circle-user'),
];

const NEWER_SCREENS: Partial<AppConfiguration> = { opt_for_ce_checkout: true, opt_for_ce_login: true };

/** Everything that an app's configuration can make of it. */
const SAMPLE_APPS: Readonly<Record<string, SampleApp>> = {
  store: { shows: 'One store', site: 'store', stores: 1, more: NEWER_SCREENS },
  stores: { shows: 'Three stores', site: 'store', more: NEWER_SCREENS },
  tabs: {
    shows: 'One store, with a bar of tabs below',
    site: 'store',
    stores: 1,
    more: NEWER_SCREENS,
    behavior: { bottom_menu: true, bottom_menu_config: TABS },
  },
  message: { shows: 'One store that has something to say', site: 'store', stores: 1, more: NEWER_SCREENS },
  written: {
    shows: 'One store that has written its home page',
    site: 'store',
    stores: 1,
    more: NEWER_SCREENS,
    behavior: { active_mobile_home_page_id: 'home' },
  },
  distributor: { shows: 'A distributor', site: 'trade', more: NEWER_SCREENS },
  older: { shows: 'One store, with the older checkout and login', site: 'store', stores: 1, more: {} },
  'older-stores': { shows: 'Three stores, with the older checkout and login', site: 'store', more: {} },
  'older-people': { shows: 'The older login, where new accounts are for people only', site: 'captcha', more: {} },
};

const seen = perVisit(() => ({ message: false }));
/**
 * The first value must be a key of SAMPLE_APPS, because appData looks it up without a check.
 */
const chosen = perVisit(() => ({ app: 'store' }));

export const chooseApp = (session: Session, name: string): void => {
  // Asks for the table's own keys, since a name such as “constructor” would otherwise find
  // something inherited. An unknown name leaves everything as it was.
  const app = Object.hasOwn(SAMPLE_APPS, name) && SAMPLE_APPS[name];
  if (!app) return;
  chosen(session).app = name;
  session.site = findSite(app.site)!;
  // Choosing an app again, even the same one, shows its message anew.
  seen(session).message = false;
};

const MESSAGE = {
  id: 'sample-message',
  title: 'Tasting on Friday',
  body: 'Six reds from the hill behind the harbor, poured by the man who grew them.',
  disclaimer: 'For adults only',
  image_url: `${ASSETS}/pictures/banners/storefront.svg`,
  actions: [
    { title: 'One of them', callback: 'push.openProduct', params: { id: '6101' } },
    { title: 'Call us', callback: 'push.openURL', params: { url: 'tel:+19145550141' } },
  ],
};
export const markMessageSeen = (session: Session): void => void (seen(session).message = true);

/** What a store tells everybody who opens its app, until he has seen it. */
export const messageOf = (session: Session) =>
  chosen(session).app === 'message' && !seen(session).message ? { app_notification: MESSAGE } : {};

/** The one app that the sample phone has is configured as the visitor has chosen; other sites have an app of their own. */
export const appData = (session: Session, asked: Site): AppConfiguration => {
  // Only the site “store” follows the visitor's choice; for any other no entry is found, and its
  // own configuration is used. With the distributor chosen, asking for “store” gives the
  // configuration of “trade”.
  const app = SAMPLE_APPS[asked.key === 'store' ? chosen(session).app : '']!;
  const configuration = appConfiguration(app ? findSite(app.site)! : asked);
  // A limit of 1 keeps the first store, and no limit keeps them all. Colors and signup message
  // then come from the first one kept.
  const stores = configuration.app_configs.slice(0, app?.stores);
  // Later spreads win: the app's behavior goes over the fixed values, and its further settings
  // over the whole configuration.
  return {
    ...configuration,
    app_configs: stores.map((store) => ({
      ...store,
      app_id: `${configuration.bundle_id}.${store.merchant.id}`,
      ping_stat_id: `${configuration.bundle_id}.${store.merchant.id}`,
    })),
    // Its banner is a picture of the app's own build, which this one lacks.
    behavior_config: {
      ...configuration.behavior_config,
      merchant_logo: false,
      side_menu_tabs: SIDE_MENU,
      ...app?.behavior,
    },
    colors: stores[0]?.colors,
    signup_message: stores[0]?.signup_message,
    assets: { logo_path: configuration.web_assets.logo },
    ...(app?.more ?? NEWER_SCREENS),
  };
};
