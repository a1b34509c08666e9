import { Injectable, inject } from '@angular/core';
import { Logger } from '../../shared/logger';
import { reportedAddress } from '../../shared/reported-address';
import type { Identifier } from '../models/customer-record';
import { FacebookPixelTracker } from './facebook-pixel-tracker';
import { FirebaseAnalyticsTracker } from './firebase-analytics-tracker';
import { AdsTracker, GoogleAnalyticsTracker } from './google-analytics-tracker';
import type {
  ReportedEvent,
  ReportedItem,
  ReportedOrder,
  ReportedProduct,
  ReportedTiming,
  ReportedView,
  Tracker,
} from './reports';
import { WidgetEventStatsTracker } from './widget-event-stats-tracker';

export type { AdsTracker, ReportedEvent, ReportedOrder, ReportedProduct, ReportedView };

type Report = () => void;

/** Reports that wait until the page has said whom to send them to. */
class ReportQueue {
  private waiting: Report[] | undefined = [];

  add(report: Report): void {
    if (this.waiting) this.waiting.push(report);
    else this.send(report);
  }

  /** Sends what has waited, in its order. From now on everything goes out at once. */
  run(): void {
    const reports = this.waiting ?? [];
    this.waiting = undefined;
    reports.forEach((report) => this.send(report));
  }

  /** A tracker that fails must not disturb the shop. */
  private send(report: Report): void {
    try {
      report();
    } catch (failure) {
      Logger.error('[AnalyticsManager] A report failed:', failure);
    }
  }
}

function toItem({ id, name, quantity, price, option }: ReportedProduct): ReportedItem {
  const empty = { list_name: '', brand: '', category: '', variant: '' };
  return { id, name, ...empty, list_position: 1, quantity: quantity || 1, price: String(price ?? option?.price ?? '') };
}

/** The address's end without tokens, whether it is a query or a path with one. */
function withoutTokens(text: string | undefined): string | undefined {
  const page = 'https://page/';
  return text && reportedAddress(page + text).slice(page.length);
}

/**
 * The one place where elements and older screens report visits, events and sales. It passes them on to Google,
 * Facebook, the page around the elements and the platform's own statistics.
 */
@Injectable({ providedIn: 'root' })
export class AnalyticsManager {
  private readonly googleAnalytics = new GoogleAnalyticsTracker();
  private readonly facebookAnalytics = new FacebookPixelTracker();
  private readonly ostrelAnalytics = inject(WidgetEventStatsTracker);

  private googleSide: Tracker = this.googleAnalytics;
  private readonly googleQueue = new ReportQueue();
  private readonly facebookQueue = new ReportQueue();

  addGoogleTrackers(ids: readonly string[]): void {
    this.googleAnalytics.addGoogleTrackers(ids);
    this.googleQueue.run();
  }

  addGoogleAdsTrackers(trackers: readonly AdsTracker[]): void {
    this.googleAnalytics.addGoogleAdsTrackers(trackers);
  }

  /** In the phone app the second argument is the Facebook application that the pixels belong to. */
  addFacebookPixels(ids: readonly string[], bridgeAppId?: string): void {
    this.facebookAnalytics.addFacebookPixels(ids, bridgeAppId);
    this.facebookQueue.run();
  }

  /** In the phone app the phone's own plugin reports to Google. */
  switchToMobile(): void {
    this.googleSide = new FirebaseAnalyticsTracker();
  }

  setDimension(report: { readonly dimension: Identifier; readonly data: unknown }): void {
    this.google((tracker) => tracker.setDimension?.(report));
  }

  setUserId(report: { readonly id: Identifier }): void {
    this.google((tracker) => tracker.setUserId?.(report));
  }

  trackTiming(timing: ReportedTiming): void {
    this.google((tracker) => tracker.trackTiming?.(timing));
  }

  trackException(report: { readonly description: unknown; readonly fatal?: boolean }): void {
    this.google((tracker) => tracker.trackException?.(report));
  }

  trackRaw(report: { readonly action: string; readonly data: object }): void {
    this.google((tracker) => tracker.trackRaw?.(report));
  }

  /** Reports the current page under a title, or the page that the record describes. */
  trackView(shown: ReportedView | string = ''): void {
    const given = typeof shown === 'string' ? { title: shown } : shown;
    const { hostname: host, pathname, search } = window.location;
    const view = given.host ? given : { ...given, host, path: given.path ?? pathname, search };
    const safe = { ...view, search: withoutTokens(view.search), realPath: withoutTokens(view.realPath) };
    this.google((tracker) => tracker.trackView?.(safe));
    this.facebook((tracker) => tracker.trackView());
  }

  trackEvent(event: ReportedEvent): void {
    this.google((tracker) => tracker.trackEvent?.(event));
    // Facebook gets a report of its own for it.
    if (event.action !== 'addToCart') this.facebook((tracker) => tracker.trackEvent(event));
  }

  trackWebsiteType(kind: string, params?: object): void {
    this.googleSide.trackWebsiteType?.(kind, params);
  }

  trackProductOfferClick(data: object): void {
    this.ostrelAnalytics.clickProductOffer(data);
  }

  /** Older screens call it; there is nothing to report. */
  // eslint-disable-next-line @typescript-eslint/no-empty-function
  trackLocation(): void {}

  /** The product arrives as JSON text. */
  productPage({ product: text, pageType }: { readonly product: string; readonly pageType?: string }): void {
    let product: ReportedProduct;
    try {
      product = JSON.parse(text) as ReportedProduct;
    } catch (failure) {
      Logger.error('[AnalyticsManager] Unreadable product:', failure);
      return;
    }
    this.google((tracker) => tracker.productPage?.(product));
    this.facebook((tracker) => tracker.productPage(product));
    this.ostrelAnalytics.productPage({ product, pageType });
  }

  addToCart(product: ReportedProduct): void {
    const item = toItem(product);
    this.google((tracker) => tracker.addToCart?.(item));
    this.facebook((tracker) => tracker.addToCart(item));
    this.ostrelAnalytics.addToCart(item);
  }

  removeFromCart(product: ReportedProduct): void {
    this.google((tracker) => tracker.removeFromCart?.(product));
    this.facebook((tracker) => tracker.removeFromCart(product));
    this.ostrelAnalytics.removeFromCart(product);
  }

  openCart(products: readonly ReportedProduct[]): void {
    this.google((tracker) => tracker.openCart?.(products));
  }

  beginCheckout(items: readonly ReportedProduct[]): void {
    this.google((tracker) => tracker.beginCheckout?.(items));
    this.facebook((tracker) => tracker.beginCheckout(items));
  }

  beginEventCheckout(event: { readonly id?: Identifier; readonly title?: string; readonly price?: number }): void {
    this.beginCheckoutOf(event.id, event.title, event.price);
  }

  beginGiftCardCheckout(card: { readonly id?: Identifier; readonly price?: number }): void {
    this.beginCheckoutOf(card.id, 'Gift Card', card.price);
  }

  beginSubscriptionCheckout(club: {
    readonly id?: Identifier;
    readonly name?: string;
    readonly total_amount?: number;
  }) {
    this.beginCheckoutOf(club.id, club.name, club.total_amount);
  }

  purchase(order: ReportedOrder<ReportedProduct>): void {
    const report = { ...order, items: (order.items ?? []).map(toItem) };
    this.google((tracker) => tracker.purchase?.(report));
    this.facebook((tracker) => tracker.purchase(report));
    this.ostrelAnalytics.purchase(report);
  }

  eventPurchase(event: ReportedProduct, total?: number): void {
    this.purchase({ order_id: event.id, affiliation: 'Event', total_amount: total, items: [event] });
  }

  giftCardPurchase(card: ReportedProduct): void {
    this.purchase({ order_id: card.id, affiliation: 'GiftCard', items: [card] });
  }

  subscriptionSuccess(order: ReportedOrder): void {
    this.google((tracker) => tracker.purchase?.(order));
    this.facebook((tracker) => tracker.subscriptionSuccess(order));
    this.ostrelAnalytics.purchase(order);
  }

  private beginCheckoutOf(id?: Identifier, name?: string, price?: number): void {
    this.beginCheckout([{ ...toItem({ id, name }), price }]);
  }

  /** Which tracker stands on Google's side is known only once the reports go out. */
  private google(report: (tracker: Tracker) => void): void {
    this.googleQueue.add(() => report(this.googleSide));
  }

  private facebook(report: (tracker: FacebookPixelTracker) => void): void {
    this.facebookQueue.add(() => report(this.facebookAnalytics));
  }
}
