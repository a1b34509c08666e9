/*
 * Where the pages of a store's own site lie, and what their addresses may say. All links to them ask here, so that a
 * page has one address and a misspelt key does not compile.
 */

import type { BillQuery, PurchaseKind, ThingKey } from './purchase-kinds';
import { readUrl, wholeAddress } from './read-url';

type Value = string | number | null | undefined;

/**
 * The site that these pages belong to: this one, or the shop's own while a merchant's page sells from there. A merchant
 * whose site has such pages says so in the loader's configuration.
 */
export function storeOrigin(): string {
  const site = window.ostrelWidgetLoaderConfig?.storeOrigin || window.ostrelWidget?.hostName;
  // The phone app's page is opened from local files, and so are its neighbours.
  return site?.startsWith('http') ? new URL(site).origin : window.location.origin;
}

export const isStoreSite = (): boolean => storeOrigin() === window.location.origin;

/** Makes a path lead to the store's page from wherever it is followed. */
export const onStoreSite = (path: string): string =>
  path.startsWith('/') && !isStoreSite() ? storeOrigin() + path : path;

/** An address in the store's own words, which name its pages without a host wherever they stand. */
export function fromStoreSite(text: string): string {
  const address = wholeAddress(text);
  if (isStoreSite() || address.startsWith('#')) return address;
  return readUrl(address, storeOrigin())?.href ?? address;
}

/** The path with what is given of the query. */
function address(path: string, query: object = {}): string {
  const given = Object.entries(query).filter(([, value]) => value != null);
  const page = onStoreSite(path);
  return given.length ? `${page}?${new URLSearchParams(given.map(([key, value]) => [key, String(value)]))}` : page;
}

const below = (path: string, name: Value): string => `${onStoreSite(path)}/${encodeURIComponent(name ?? '')}`;

// Paths, by which a page knows that it is open. A link to one goes through `onStoreSite`.
export const HOME_PAGE = '/';
export const LOGIN_PAGE = '/login';
export const PROFILE_PAGE = '/profile';
export const EVENTS_PAGE = '/events';
export const NOTIFICATIONS_PAGE = '/notifications';
export const GIFT_CARDS_PAGE = '/buy-gift-cards';
export const UNDERAGE_PAGE = '/under-age-drinking';

export const SHOP_PAGE = '/shop';
/** The shop's own search, whatever the shopper looked for before. */
export const ALL_PRODUCTS_PAGE = `${SHOP_PAGE}?show-search=true`;

export const filteredShopPage = (filters: Readonly<Record<string, Value>>): string => address(`${SHOP_PAGE}/`, filters);

/** Where a product's page offers its sizes and packs. */
export const OPTIONS_PLACE = '#product-options';

export const productGroupPage = (slug: Value): string => below(`${SHOP_PAGE}/product-groups`, slug);

/** Products of suppliers have no path of their own. */
export const supplierProductPage = (productId: Value): string => address('/product/', { 'product-id': productId });

export const eventPage = (slug: Value): string => below(EVENTS_PAGE, slug);

/** A page that the merchant wrote. */
export const contentPage = (slug: Value): string => below('/pages', slug);

export const blogPage = (slug: Value): string => below('/blog', slug);

export const policyPage = (sectionId: Value): string =>
  onStoreSite(`/fulfillment-policy#${encodeURIComponent(sectionId ?? '')}`);

export const CLUBS_PAGE = '/wine-clubs';
export const clubsPage = (clubId?: Value): string => address(CLUBS_PAGE, { 'club-id': clubId });

export const CART_PAGE = '/cart';
/** With an id it shows that cart alone. */
export const cartPage = (cartId?: Value): string => address(CART_PAGE, { 'cart-id': cartId });

export const CHECKOUT_PAGE = '/checkout';

/** Invoices are named by further keys: each id with its amount. */
export interface CheckoutQuery extends BillQuery, Readonly<Partial<Record<ThingKey, Value>>> {
  readonly 'cart-id'?: Value;
  readonly 'gift-card-selected-price'?: Value;
  /** The store that sells it, where that is another than the page's. */
  readonly 'merchant-id'?: Value;
  readonly 'wine-club-product-option-id'?: Value;
}

export const checkoutPage = (query: CheckoutQuery = {}): string => address(CHECKOUT_PAGE, query);

/** What is sold without a cart. */
export type OfferQuery = CheckoutQuery & { [K in ThingKey]: Readonly<Record<K, Value>> }[ThingKey];

export const offerCheckoutPage = (query: OfferQuery): string => address(`${CHECKOUT_PAGE}/`, query);

export interface ConfirmationQuery {
  readonly 'order-id': Value;
  readonly 'order-context-type': PurchaseKind;
  /** Lets a guest see the order that he has just placed. */
  readonly 'guest-customer-token'?: Value;
}

export const orderConfirmationPage = (query: ConfirmationQuery): string => address('/order-confirmation', query);

export interface ProfileQuery {
  readonly section?: string;
  readonly sub_section?: string;
  readonly item_id?: Value;
  /** What is known of a bank account whose verification goes on, as JSON text. */
  readonly verification_details?: string;
}

export const profilePage = (query: ProfileQuery): string => address(PROFILE_PAGE, query);
