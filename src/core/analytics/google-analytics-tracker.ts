/*
 * Turns shop reports into commands for the page's Google tag. Tracker ids and advertising trackers
 * are collected first, and each new one is configured as it arrives. Reports then go to the
 * collected tracker ids, and are dropped while there are none; a purchase is also reported as a
 * conversion to an advertising tracker. Commands pass through one private method, which keeps the
 * page address up to date ahead of them.
 */
import { loadScript } from '../../shared/load-script';
import { Logger } from '../../shared/logger';
import { reportedAddress } from '../../shared/reported-address';
import { settings } from '../../shared/settings';
import type { Identifier } from '../models/product-record';
import {
  AdsTracker,
  RETAIL,
  ReportedEvent,
  ReportedItem,
  ReportedOrder,
  ReportedProduct,
  ReportedTiming,
  ReportedView,
  Tracker,
  cartList,
  purchaseFields,
} from './reports';

type TagFunction = (...parameters: unknown[]) => void;

declare global {
  interface Window {
    dataLayer?: unknown[];
    gtag?: TagFunction;
  }
}

const TAG_SCRIPT = 'ostrel-widget-plugin-google-analytics-script';

/** The page's own tag function, or the standard one: it only keeps what it is given until Google's script reads it. */
function tagFunction(): TagFunction {
  // A tag function that the page already has is used as it is, so its settings and ours share one
  // queue.
  if (window.gtag) return window.gtag;
  const layer = (window.dataLayer ??= []);
  window.gtag = function () {
    // Google's script takes nothing but the arguments record itself.
    // eslint-disable-next-line prefer-rest-params
    layer.push(arguments);
  };
  // The start command has to stand in the queue before any configuration or event.
  window.gtag('js', new Date());
  return window.gtag;
}

/** Google Analytics and Google Ads, through the Google tag. */
export class GoogleAnalyticsTracker implements Tracker {
  readonly trackerIds: string[] = [];
  readonly adsTrackers: AdsTracker[] = [];
  private taggedPage?: string;

  addGoogleTrackers(ids: readonly (string | null | undefined)[]): void {
    // Ids from earlier calls are left out: after "A", a call with "A" and "B" configures "B"
    // alone.
    const added = ids.filter((id): id is string => Boolean(id) && !this.trackerIds.includes(id!));
    this.trackerIds.push(...added);
    this.loadTag(added[0]);
    // Without this flag the configuration would send a page view itself, and trackView would count
    // the same visit again.
    for (const id of added) this.tag('config', id, { send_page_view: false });
  }

  addGoogleAdsTrackers(trackers: readonly AdsTracker[]): void {
    const added = trackers.filter(({ id }) => id);
    this.adsTrackers.push(...added);
    this.loadTag(added[0]?.id);
    for (const { id } of added) this.tag('config', id);
  }

  setDimension({ dimension, data }: { readonly dimension: Identifier; readonly data: unknown }): void {
    this.trackerIds.forEach(() => this.tag('set', { [`dimension${dimension}`]: data }));
  }

  setUserId({ id }: { readonly id: Identifier }): void {
    this.tag('set', { user_id: id });
  }

  trackView({ title, host, path, search, realPath }: ReportedView): void {
    this.event('page_view', {
      page_title: title,
      page_location: `${host}${path ?? ''}${search ?? ''}`,
      page_path: realPath ?? path,
    });
  }

  trackEvent({ action, category, label, additionalParams }: ReportedEvent): void {
    // Additional parameters are spread last, so they win over category and label where the keys
    // are the same.
    this.event(action, { event_category: category, event_label: label, ...additionalParams });
  }

  trackTiming({ name, value, category, label }: ReportedTiming): void {
    this.event('timing_complete', { name, value, event_category: category, event_label: label });
  }

  trackException({ description, fatal = false }: { readonly description: unknown; readonly fatal?: boolean }): void {
    this.event('exception', { description, fatal });
  }

  productPage({ id, name, option }: ReportedProduct): void {
    this.event('view_item', { items: [{ id, name, price: option?.price, ...RETAIL }] });
  }

  addToCart(item: ReportedItem): void {
    this.event('add_to_cart', { items: [{ ...item, ...RETAIL }] });
  }

  /** Goes to every tag of the page, the merchant's own included. */
  removeFromCart(item: ReportedItem): void {
    this.tag('event', 'remove_from_cart', { items: [item] });
  }

  openCart(products: readonly ReportedProduct[]): void {
    this.event('view_item_list', { items: cartList(products) });
  }

  beginCheckout(items: readonly ReportedProduct[]): void {
    this.event('begin_checkout', { items });
  }

  purchase(order: ReportedOrder): void {
    this.event('purchase', purchaseFields(order));
    // The conversion does not depend on trackerIds: with advertising trackers alone, the purchase
    // event above is dropped and this one still goes out.
    const [ads] = this.adsTrackers;
    if (!ads) return;
    const { order_id, total_amount } = order;
    const conversion = { send_to: ads.sendTo, value: total_amount, currency: 'USD', transaction_id: order_id };
    this.tag('event', 'conversion', conversion);
  }

  subscriptionSuccess(order: ReportedOrder): void {
    this.purchase(order);
  }

  trackWebsiteType(kind: string, params?: object): void {
    this.trackEvent({
      action: 'qz_site_loaded',
      category: 'qz_website_kind',
      label: kind,
      additionalParams: { non_interaction: true, ...params },
    });
  }

  /** Advertisements count sales, and nothing else. */
  private event(name: string, data: object): void {
    // An event without send_to would reach every configured tag, the advertising ones too, hence
    // the check for an empty list. The ids are copied because the queue may hold the event until
    // the script loads, and ids added meanwhile must not join it.
    if (this.trackerIds.length) this.tag('event', name, { ...data, send_to: [...this.trackerIds] });
  }

  private tag(...parameters: unknown[]): void {
    const tag = tagFunction();
    // Compared on each command, since the address can change without a reload. The set command
    // must come before the command itself, which would otherwise go out with the former page's
    // address.
    if (this.taggedPage !== window.location.href) {
      this.taggedPage = window.location.href;
      // Otherwise the tag reads both addresses itself, with the tokens that they may hold.
      tag('set', { page_location: reportedAddress(), page_referrer: reportedAddress(document.referrer) });
    }
    tag(...parameters);
  }

  /** One script serves all tags of a page. */
  private loadTag(id: string | undefined): void {
    // Stops when there is no new id, no script address in the settings, or a script element
    // already on the page. Later ids need only their config command.
    if (!id || !settings.googleTagScript || document.getElementById(TAG_SCRIPT)) return;
    loadScript(`${settings.googleTagScript}?id=${encodeURIComponent(id)}`, { id: TAG_SCRIPT }).catch(
      (failure: unknown) => Logger.debug('[GoogleAnalyticsTracker]', failure),
    );
  }
}
