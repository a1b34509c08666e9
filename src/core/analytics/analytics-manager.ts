import { Injectable, inject } from '@angular/core';
import type { FrameReport } from '../../shared/frame-calls';
import { Logger } from '../../shared/logger';
import { reportedAddress } from '../../shared/reported-address';
import type { Identifier } from '../models/product-record';
import type {
  AdsTracker,
  ReportedEvent,
  ReportedItem,
  ReportedOrder,
  ReportedProduct,
  ReportedTiming,
  ReportedView,
  Tracker,
} from './reports';
import { TrackerQueue } from './tracker-queue';
import { WidgetEventStatsTracker } from './widget-event-stats-tracker';

export type { AdsTracker, ReportedEvent, ReportedOrder, ReportedProduct, ReportedView };

const trackers = () => import('./trackers');

/** What shoppers do with goods, which a frame leaves to the page around it. Its cart is seen only where the page opens it. */
const SHOPPING = [
  'productPage',
  'addToCart',
  'removeFromCart',
  'beginCheckout',
  'purchase',
  'subscriptionSuccess',
] as const satisfies readonly (keyof Tracker)[];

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
  private readonly google = new TrackerQueue<Tracker>(async () => new (await trackers()).GoogleAnalyticsTracker());
  private readonly facebook = new TrackerQueue(async () => new (await trackers()).FacebookPixelTracker());
  private readonly ostrelAnalytics = inject(WidgetEventStatsTracker);
  /**
   * Set in a frame, where nobody says what the store's trackers are: the page around it has them and reports what is
   * bought here. It says whether it did.
   */
  tellPage?: (report: FrameReport) => Promise<boolean | undefined>;

  /** Reports what was done in a frame of this page. Without a tracker here, the frame may have one. */
  reportFromFrame({ name, data }: FrameReport): boolean {
    const known = SHOPPING.find((one) => one === name);
    if (!known) return false;
    this.send(known, data as never);
    if (known === 'purchase' || known === 'subscriptionSuccess') this.ostrelAnalytics.purchase(data);
    return this.google.isRunning || this.facebook.isRunning;
  }

  addGoogleTrackers(ids: readonly string[]): void {
    this.google.send((tracker) => tracker.addGoogleTrackers?.(ids));
    this.google.run();
  }

  /** Some stores advertise with Google and count their visitors elsewhere. */
  addGoogleAdsTrackers(adsTrackers: readonly AdsTracker[]): void {
    this.google.send((tracker) => tracker.addGoogleAdsTrackers?.(adsTrackers));
    this.google.run();
  }

  /** In the phone app the second argument is the Facebook application that the pixels belong to. */
  addFacebookPixels(ids: readonly string[], bridgeAppId?: string): void {
    this.facebook.send((tracker) => tracker.addFacebookPixels(ids, bridgeAppId));
    this.facebook.run();
  }

  /** In the phone app the phone's own plugin reports to Google. */
  switchToMobile(): void {
    this.google.replaceTracker(async () => new (await trackers()).FirebaseAnalyticsTracker());
  }

  setDimension(report: { readonly dimension: Identifier; readonly data: unknown }): void {
    this.report('setDimension', report);
  }

  setUserId(report: { readonly id: Identifier }): void {
    this.report('setUserId', report);
  }

  trackTiming(timing: ReportedTiming): void {
    this.report('trackTiming', timing);
  }

  trackException(report: { readonly description: unknown; readonly fatal?: boolean }): void {
    this.report('trackException', report);
  }

  trackRaw(report: { readonly action: string; readonly data: object }): void {
    this.report('trackRaw', report);
  }

  /** Reports the current page under a title, or the page that the record describes. */
  trackView(shown: ReportedView | string = ''): void {
    const given = typeof shown === 'string' ? { title: shown } : shown;
    const { hostname: host, pathname, search } = window.location;
    const view = given.host ? given : { ...given, host, path: given.path ?? pathname, search };
    this.report('trackView', {
      ...view,
      // Panels and screens have names in place of paths.
      path: view.path?.replace(/^(?!\/)/, '/'),
      search: withoutTokens(view.search),
      realPath: withoutTokens(view.realPath),
    });
  }

  trackEvent(event: ReportedEvent): void {
    this.report('trackEvent', event);
  }

  trackWebsiteType(kind: string, params?: object): void {
    this.google.send((tracker) => tracker.trackWebsiteType?.(kind, params));
  }

  trackProductOfferClick(data: object): void {
    this.ostrelAnalytics.clickProductOffer(data);
  }

  /** Older screens call it; there is nothing to report. */
  // eslint-disable-next-line @typescript-eslint/no-empty-function
  trackLocation(_address?: string): void {}

  /** The product arrives as JSON text. */
  productPage({ product: text, pageType }: { readonly product: string; readonly pageType?: string }): void {
    let product: ReportedProduct;
    try {
      product = JSON.parse(text) as ReportedProduct;
    } catch (failure) {
      Logger.error('[AnalyticsManager] Unreadable product:', failure);
      return;
    }
    this.report('productPage', product);
    this.ostrelAnalytics.productPage({ product, pageType });
  }

  addToCart(product: ReportedProduct): void {
    const item = toItem(product);
    this.report('addToCart', item);
    this.ostrelAnalytics.addToCart(item);
  }

  removeFromCart(product: ReportedProduct): void {
    // The whole line also holds what the shopper had engraved.
    const item = toItem(product);
    this.report('removeFromCart', item);
    this.ostrelAnalytics.removeFromCart(item);
  }

  openCart(products: readonly ReportedProduct[]): void {
    this.report('openCart', products.map(toItem));
  }

  /** Back leads from a purchase to a checkout that has nothing in it. */
  beginCheckout(items: readonly ReportedProduct[]): void {
    if (items.length) this.report('beginCheckout', items.map(toItem));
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
    readonly total_amount?: number | string | null;
  }) {
    this.beginCheckoutOf(club.id, club.name, club.total_amount);
  }

  purchase(order: ReportedOrder<ReportedProduct>): void {
    const report = { ...order, items: (order.items ?? []).map(toItem) };
    this.report('purchase', report);
    this.ostrelAnalytics.purchase(report);
  }

  eventPurchase(order: ReportedProduct, total?: number, items: readonly ReportedProduct[] = [order]): void {
    this.purchase({ order_id: order.id, affiliation: 'Event', total_amount: total, items });
  }

  giftCardPurchase(order: ReportedProduct, items: readonly ReportedProduct[] = [order]): void {
    this.purchase({ order_id: order.id, affiliation: 'GiftCard', items });
  }

  subscriptionSuccess(order: ReportedOrder): void {
    this.report('subscriptionSuccess', order);
    this.ostrelAnalytics.purchase(order);
  }

  private report<K extends keyof Tracker>(name: K, data: Parameters<Required<Tracker>[K]>[0]): void {
    const { tellPage } = this;
    if (!tellPage || !SHOPPING.some((one) => one === name)) return this.send(name, data);
    const report = () => this.send(name, data);
    void tellPage({ name, data: data as object }).then((isReported) => isReported || report(), report);
  }

  /** Each tracker leaves out what it has no report for. */
  private send<K extends keyof Tracker>(name: K, data: Parameters<Required<Tracker>[K]>[0]): void {
    const send = (tracker: Tracker) => (tracker[name] as ((report: typeof data) => void) | undefined)?.(data);
    this.google.add(send);
    this.facebook.add(send);
  }

  private beginCheckoutOf(id?: Identifier, name?: string, price?: number | string | null): void {
    this.beginCheckout([{ ...toItem({ id, name }), price: price ?? undefined }]);
  }
}
