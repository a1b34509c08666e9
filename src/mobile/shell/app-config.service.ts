import { Injectable, inject, untracked } from '@angular/core';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { liveRecord } from '../../core/state/live-record';
import { ElementColorScheme } from '../../core/style/element-color-scheme';
import { isBlank, isObjectBlank } from '../../kit/utilities/blank';
import { convertColours } from '../../shared/colours';
import { storeFonts } from '../../shared/fonts';
import type { Identifier } from '../../shared/identifier';
import { loadScript } from '../../shared/load-script';
import { Logger } from '../../shared/logger';
import { nativeBridge } from '../../shared/native-bridge';
import { readUrl } from '../../shared/read-url';
import { restPath } from '../../shared/rest-path';
import { settings } from '../../shared/settings';
import { BottomMenuService, type MenuItem, type MenuTable, SideMenuService } from '../navigation/menus';
import {
  type AppBehavior,
  type AppConfiguration,
  type AppRecord,
  type AppStoreConfiguration,
  SIDE_MENU_TABS,
  type StoreOfApp,
  builtInRecord,
  shortName,
} from './app-record';
import { GlobalRecordWriter } from './global-record-writer';

/**
 * Nobody can do anything before the first answer. When it got lost on the way, the app says so after this time, and begins
 * anew once there is a line; then it waits as long as a poor one takes.
 */
const FIRST_PATIENCE_MS = 20_000;

/** A parameter of the page's address, in its hash or before it. */
function addressParameter(name: string): string | null {
  const { hash, search } = window.location;
  return new URLSearchParams(hash.split('?')[1]).get(name) ?? new URLSearchParams(search).get(name);
}

/** By its name, each tab once: a later one of the same name takes the place of the former. */
const tableOf = (tabs: readonly MenuItem[] | null | undefined): MenuTable | undefined =>
  isObjectBlank(tabs) ? undefined : Object.fromEntries(tabs!.map((tab) => [tab.name, tab]));

/** A script runs beside the phone's plugins and whoever signs in: the build says whose may. */
function mayRun(address: string): boolean {
  const url = readUrl(address);
  return url?.protocol === 'https:' && settings.appScriptHosts.includes(url.host);
}

/** What the app knows of itself: it reads the server's configuration once, and changes with the store. */
@Injectable({ providedIn: 'root' })
export class AppConfigService {
  private readonly network = inject(VornNetService);
  private readonly sideMenu = inject(SideMenuService);
  private readonly bottomMenu = inject(BottomMenuService);
  private readonly globalRecord = inject(GlobalRecordWriter);
  private readonly record = liveRecord<AppRecord>(builtInRecord());
  /** What the app has for stores without any of their own. */
  private own: Pick<StoreOfApp, 'colors' | 'signupMessage'> = {};

  /** Whether this is the phone app's own page. */
  readonly isMobileClient = document.getElementById('mobile_client') !== null;

  appInformation(): AppRecord {
    return this.record;
  }

  pingInformation() {
    const { storeType, merchantName, bundleId, appVersion, appId } = this.record;
    return {
      store_type: storeType,
      merchant_name: merchantName,
      bundle_id: bundleId,
      app_version: appVersion,
      app_id: appId,
    };
  }

  getParam<K extends keyof AppRecord>(key: K): AppRecord[K] {
    return this.record[key];
  }

  setParam<K extends keyof AppRecord>(key: K, value: AppRecord[K]): void {
    this.record[key] = value;
  }

  /** Whether the store wants something. It does where it says nothing of it; records are given as they are. */
  getConfigParam<K extends keyof AppBehavior>(key: K): AppBehavior[K] | true {
    const value = this.getConfigParamValue(key);
    return /display_config/i.test(key) || typeof value === 'boolean' ? value : true;
  }

  getConfigParamValue<K extends keyof AppBehavior>(key: K): AppBehavior[K] | undefined {
    const { behaviorConfig } = this.record;
    return Object.hasOwn(behaviorConfig, key) ? behaviorConfig[key] : undefined;
  }

  getAnalytics() {
    const { facebookPixelIds = [], googleTrackerIds = [] } = this.record;
    return { facebookPixelIds, googleTrackerIds };
  }

  inStudioMode(): boolean {
    return this.record.studioMode === true;
  }

  /**
   * Reads the server's configuration and applies it.
   *
   * @returns whether there is one; without it the app has nothing to show
   */
  async initConfig(): Promise<boolean> {
    this.readAddress();
    this.sideMenu.updateMenuItems(tableOf(SIDE_MENU_TABS)!);
    const config = await this.getGlobalConfig();
    if (isBlank(config)) return false;
    untracked(() => this.apply(config));
    return true;
  }

  askForConfig(patience?: number): Promise<AppConfiguration> {
    return this.network.getJSON<AppConfiguration>(restPath`app_data/${this.record.appId}.json`, {}, false, patience);
  }

  async getGlobalConfig(): Promise<AppConfiguration> {
    try {
      return await this.askForConfig(FIRST_PATIENCE_MS);
    } catch (failure) {
      Logger.error("Can't load global config data", failure);
      return {};
    }
  }

  /** Makes another of the app's stores the current one, and gives what it has of its own; nothing for other stores. */
  switchMerchant(storeId: Identifier): StoreOfApp | undefined {
    const { multiStoreHash, multiStoreData } = this.record;
    const appId = Object.hasOwn(multiStoreHash, storeId) ? multiStoreHash[storeId] : undefined;
    const store = appId && Object.hasOwn(multiStoreData, appId) ? multiStoreData[appId] : undefined;
    if (!store) {
      Logger.error("Can't load merchant config!", storeId);
      return undefined;
    }
    const signupMessage = store.signupMessage || this.own.signupMessage;
    Object.assign(this.record, { storeId, appId: store.pingStatId, signupMessage });
    this.updateAppColors(store.colors);
    this.payAt(storeId);
    return store;
  }

  /** Each store is paid through its own processor. What the app doesn't know of one changes nothing. */
  payAt(storeId: Identifier): void {
    const store = this.record.appConfigRaw.find(({ merchant }) => String(merchant?.id) === String(storeId));
    if (store) this.globalRecord.followStore(store);
  }

  /** The colours of a store over those of the app, and nothing of the store before. */
  updateAppColors(colors: AppConfiguration['colors']): void {
    const colorScheme = { ...convertColours(this.own.colors), ...convertColours(colors) };
    ElementColorScheme.resetColorScheme();
    ElementColorScheme.update(colorScheme);
    this.globalRecord.write({ colorScheme });
  }

  private apply(config: AppConfiguration): void {
    const { app_configs: stores = [], behavior_config: behavior, analytics } = config;
    storeFonts.handleConfigFonts({ headingFont: config.heading_font, bodyFont: config.body_font });
    this.takeStores(stores);
    // Often the first store speaks for the whole app. What it promises is no promise of the others.
    const isOfStore = stores.some(({ signup_message: words }) => words === config.signup_message);
    this.own = { colors: config.colors, signupMessage: isOfStore ? null : config.signup_message };
    this.updateAppColors(undefined);
    this.updateBehaviorConfig(behavior);
    Object.assign(this.record, {
      assets: config.assets ?? {},
      ageVerification: config.age_verification ?? this.record.ageVerification,
      signupMessage: config.signup_message ?? this.record.signupMessage,
      appleSignInEnabled: config.apple_sign_in_enabled,
      googleTrackerIds: analytics?.google_tracker_ids ?? [],
      facebookPixelIds: analytics?.facebook_pixel_ids ?? [],
      optForCeCheckout: config.opt_for_ce_checkout,
      optForCeLogin: config.opt_for_ce_login,
    } satisfies Partial<AppRecord>);
    this.loadExtraScripts(config.external_scripts);
    this.globalRecord.begin(config, this);
    if (this.inStudioMode()) this.fixMerchantLogo();
  }

  private takeStores(stores: readonly AppStoreConfiguration[]): void {
    const known = stores.flatMap(({ merchant, app_id: appId = '' }) =>
      merchant ? [[merchant.id, appId] as const] : [],
    );
    this.record.appConfigRaw = stores;
    this.record.merchantsData = stores.flatMap(({ merchant }) => merchant ?? []);
    this.record.multiStoreData = Object.fromEntries(
      stores.map(({ app_id: appId = '', assets, colors, signup_message: signupMessage, ping_stat_id: pingStatId }) => [
        appId,
        { assets, colors, signupMessage, pingStatId },
      ]),
    );
    if (known[0]) this.record.storeId = known[0][0];
    if (known.length < 2) return;
    this.record.storeIds = [...new Set(known.map(([id]) => id))];
    this.record.multiStoreHash = Object.fromEntries(known);
  }

  /** A configuration that wants nothing at all leaves the app as it was built. */
  private updateBehaviorConfig(config: AppConfiguration['behavior_config']): void {
    const sideTabs = tableOf(config?.side_menu_tabs);
    if (sideTabs) this.sideMenu.updateMenuItems(sideTabs);
    const bottomTabs = tableOf(config?.bottom_menu_config);
    if (bottomTabs) this.bottomMenu.updateMenuItems(bottomTabs);
    if (isObjectBlank(config)) return;
    const { side_menu_tabs: _tabs, ...behavior } = config as AppBehavior;
    this.record.behaviorConfig = behavior;
  }

  private loadExtraScripts(addresses: AppConfiguration['external_scripts']): void {
    for (const address of addresses ?? []) {
      if (mayRun(address))
        loadScript(address).catch((failure: unknown) => Logger.error('A script is missing', failure));
      else Logger.error('The script of an unknown host was not loaded', address);
    }
  }

  /** A page that shows the app, such as the back office, says which one. The phone has only its own. */
  private readAddress(): void {
    const appId = nativeBridge() ? null : addressParameter('app-id');
    this.record.studioMode = Boolean(appId);
    if (!appId) return;
    Object.assign(this.record, { appId, bundleId: shortName(appId) });
    this.record.merchantName = addressParameter('app-name') || this.record.merchantName;
  }

  private fixMerchantLogo(): void {
    const logo = this.record.assets.logo_path;
    Object.assign(this.record, logo ? { merchantLogo: logo, useMerchantLogo: true } : { useMerchantLogo: false });
  }
}
