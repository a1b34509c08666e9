import {
  type CheckoutQuery,
  EVENTS_PAGE,
  GIFT_CARDS_PAGE,
  HOME_PAGE,
  LOGIN_PAGE,
  PROFILE_PAGE,
  SHOP_PAGE,
  UNDERAGE_PAGE,
  checkoutPage,
  clubsPage,
  eventPage,
  filteredShopPage,
  onStoreSite,
  policyPage,
  profilePage,
} from '../../shared/store-pages';
import type { InvoicePayment } from './invoice-checkout-url-builder';

export type PageLinkParams = Readonly<Record<string, unknown>>;

/** A place of the store. */
export interface PageLink {
  /** Holds on merchants' pages, too. Nothing when the parameters do not lead anywhere. */
  readonly address: (
    params: PageLinkParams,
    invoiceAddress: (checkout: InvoicePayment) => string,
  ) => string | undefined;
  /** Shows it in the phone app, which finds the screen of all others by their address. */
  readonly action?: (params: PageLinkParams) => { readonly name: string; readonly params: PageLinkParams } | undefined;
}

const id = (value: unknown) => String(value ?? '');
const section = (name: string, sub_section?: string) => profilePage({ section: name, sub_section });
const item = (name: string, param: string) => (params: PageLinkParams) =>
  profilePage({ section: name, item_id: id(params[param]) });
const goToState = (state: string) => () => ({ name: 'goToState', params: { state } });

export const PAGE_LINKS = {
  USER_PROFILE: { address: () => onStoreSite(PROFILE_PAGE), action: goToState('profile') },
  /** Who has signed in there is led back. */
  LOGIN: { address: () => onStoreSite(LOGIN_PAGE), action: goToState('login') },
  PAYMENT_METHOD: { address: () => section('payments', 'payment_methods') },
  INVOICE_CHECKOUT: { address: (params, invoiceAddress) => invoiceAddress(params) },
  ON_ACCOUNT_PAYMENT_CHECKOUT: { address: () => checkoutPage({ 'payment-id': 'on-account-payment' }) },
  INVOICE_BALANCE: { address: () => section('payments', 'balance') },
  INVOICE_LISTING: {
    address: ({ additionalParams }) => {
      const list = section('payments', 'invoices');
      return additionalParams ? `${list}&${String(additionalParams).replace(/^&/, '')}` : list;
    },
  },
  BANKING: {
    address: ({ step, paymentMethodToken }) =>
      profilePage({
        section: 'payments',
        sub_section: 'banking',
        verification_details: step ? JSON.stringify({ step, paymentMethodToken }) : undefined,
      }),
  },
  ORDER_DETAILS: {
    address: item('order_history_item', 'orderId'),
    action: ({ orderId }) => ({
      name: 'goToState',
      params: { state: 'orderHistoryItem', state_params: { item_id: orderId } },
    }),
  },
  INVOICE_DETAILS: { address: item('invoice_item', 'invoiceId') },
  CHARGE_DETAILS: { address: (params) => `${item('payment_item', 'chargeId')(params)}#profile-content` },
  USER_DETAILS: { address: item('user', 'userId') },
  USER_STORE_CREDIT: {
    address: () => section('store_credit'),
    action: () => ({
      name: 'goToState',
      params: { state: 'profile', state_params: { address: section('store_credit'), canGoBack: true } },
    }),
  },
  PRODUCT_SEARCH: {
    address: ({ propertyName, propertyValue }) =>
      filteredShopPage({ [propertyName === 'brands' ? 'brand' : String(propertyName)]: String(propertyValue) }),
    action: ({ propertyName, propertyValue }) => ({
      name: 'openProducts',
      params: {
        query_params: { additional_properties: { [String(propertyName)]: [propertyValue] } },
        title: propertyValue,
      },
    }),
  },
  EDIT_SUBSCRIPTION: { address: item('edit_subscription_item', 'subscriptionId') },
  ORDER_HISTORY_PRODUCTS: { address: () => section('order_history') },
  ORDER_HISTORY_INVOICES: { address: () => section('payments', 'invoices') },
  ORDER_HISTORY_WINE_CLUB: { address: () => section('my_subscriptions') },
  EVENT: {
    address: ({ event_slug }) => (event_slug ? eventPage(id(event_slug)) : undefined),
    action: ({ event_slug }) => (event_slug ? { name: 'openEvent', params: { event_slug } } : undefined),
  },
  MY_EVENTS: { address: () => section('my_events') },
  EVENTS: { address: () => onStoreSite(EVENTS_PAGE), action: goToState('events') },
  GIFT_CARDS: { address: () => onStoreSite(GIFT_CARDS_PAGE), action: goToState('giftCard') },
  FULFILLMENT_POLICY: { address: ({ elementId }) => policyPage(id(elementId)), action: goToState('fulfillmentPolicy') },
  UNDERAGE_FALLBACK: { address: () => onStoreSite(UNDERAGE_PAGE), action: goToState('under21') },
  PLANS: { address: () => clubsPage(), action: goToState('wineClub') },
  // A merchant's page has a home of its own.
  HOME: { address: () => HOME_PAGE, action: goToState('core') },
  SHOP: { address: () => onStoreSite(SHOP_PAGE), action: goToState('core') },
  PRODUCT: {
    address: ({ product }) => (product as { readonly url?: string } | undefined)?.url,
    action: ({ product }) => ({
      name: 'goToState',
      params: { state: 'core.product', state_params: { product, __refresher: JSON.stringify(product) } },
    }),
  },
  CHECKOUT: {
    address: ({ checkoutProperties }) =>
      checkoutProperties ? checkoutPage(checkoutProperties as CheckoutQuery) : undefined,
  },
} satisfies Record<string, PageLink>;

export type PageLinkKind = keyof typeof PAGE_LINKS;
