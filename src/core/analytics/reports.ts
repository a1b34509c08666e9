import type { Identifier } from '../models/product-record';

/** What is reported of a product, an event ticket, a gift card or a club. */
export interface ReportedProduct {
  readonly id?: Identifier;
  readonly name?: string;
  readonly quantity?: number;
  readonly price?: number | string | null;
  readonly option?: { readonly price?: number | string | null } | null;
}

/** One line of a cart or an order, in the form that the trackers know. */
export interface ReportedItem {
  readonly id?: Identifier;
  readonly name?: string;
  readonly list_name: string;
  readonly brand: string;
  readonly category: string;
  readonly variant: string;
  readonly list_position: number;
  readonly quantity: number;
  readonly price?: number | string | null;
}

export interface ReportedOrder<Item = ReportedItem> {
  readonly order_id?: Identifier;
  /** The store's id, or the kind of thing that was bought. */
  readonly affiliation?: Identifier;
  readonly total_amount?: number | string;
  readonly tax?: number | string;
  readonly items?: readonly Item[];
}

export interface ReportedEvent {
  readonly action: string;
  readonly category?: string;
  readonly label?: unknown;
  readonly value?: number;
  /** Further parameters of the Google event. */
  readonly additionalParams?: object;
}

export interface ReportedView {
  readonly title?: string;
  readonly host?: string;
  readonly path?: string;
  readonly search?: string;
  /** The page as it should be counted, where that is not its path. */
  readonly realPath?: string;
}

export interface ReportedTiming {
  readonly name: string;
  readonly value: number;
  readonly category?: string;
  readonly label?: string;
}

export interface AdsTracker {
  readonly id?: string;
  /** The conversion that purchases count for. */
  readonly sendTo?: string;
}

/** A tracker of visits and sales. It leaves out what it has no report for. */
export interface Tracker {
  addGoogleTrackers?(ids: readonly string[]): void;
  addGoogleAdsTrackers?(trackers: readonly AdsTracker[]): void;
  setDimension?(report: { readonly dimension: Identifier; readonly data: unknown }): void;
  setUserId?(report: { readonly id: Identifier }): void;
  trackView?(view: ReportedView): void;
  trackEvent?(event: ReportedEvent): void;
  trackTiming?(timing: ReportedTiming): void;
  trackException?(report: { readonly description: unknown; readonly fatal?: boolean }): void;
  trackRaw?(report: { readonly action: string; readonly data: object }): void;
  productPage?(product: ReportedProduct): void;
  addToCart?(item: ReportedItem): void;
  removeFromCart?(item: ReportedItem): void;
  openCart?(products: readonly ReportedProduct[]): void;
  beginCheckout?(items: readonly ReportedProduct[]): void;
  purchase?(order: ReportedOrder): void;
  subscriptionSuccess?(order: ReportedOrder<unknown>): void;
  trackWebsiteType?(kind: string, params?: object): void;
}

/** The products of an opened cart, as Google's trackers list them. */
export const cartList = (products: readonly ReportedProduct[]): object[] =>
  products.map(({ id, name, price, quantity }) => ({ id, name, list_name: 'Cart', price, quantity }));

export const RETAIL = { google_business_vertical: 'retail' };

/** A sale, as Google's trackers know it. */
export const purchaseFields = (order: ReportedOrder): object => ({
  transaction_id: order.order_id,
  affiliation: order.affiliation,
  value: order.total_amount,
  currency: 'USD',
  tax: order.tax,
  items: order.items,
  ...RETAIL,
});
