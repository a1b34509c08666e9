import type { InvoiceCheckout } from './invoice-checkout-url-builder';

export type PageLinkParams = Readonly<Record<string, unknown>>;

/** A place of the store: its address on the web, and the action that shows it in the phone app. */
export interface PageLink {
  /** Nothing when the parameters do not lead anywhere. */
  readonly address: (
    params: PageLinkParams,
    invoiceAddress: (checkout: InvoiceCheckout) => string,
  ) => string | undefined;
  /** Links without an action exist on the web only. */
  readonly action?: (params: PageLinkParams) => { readonly name: string; readonly params: PageLinkParams } | undefined;
}

const encoded = (value: unknown) => encodeURIComponent(String(value ?? ''));
const section = (query: string) => `/profile?section=${query}`;
const item = (key: string, param: string) => (params: PageLinkParams) =>
  section(`${key}&item_id=${encoded(params[param])}`);
const goToState = (state: string) => () => ({ name: 'goToState', params: { state } });

const queryOf = (record: object) =>
  new URLSearchParams(Object.entries(record).map(([key, value]) => [key, String(value)])).toString();

export const PAGE_LINKS = {
  USER_PROFILE: { address: () => '/profile', action: goToState('profile') },
  PAYMENT_METHOD: { address: () => section('payments&sub_section=payment_methods') },
  INVOICE_CHECKOUT: { address: (params, invoiceAddress) => invoiceAddress(params) },
  ON_ACCOUNT_PAYMENT_CHECKOUT: { address: () => '/checkout?payment-id=on-account-payment' },
  INVOICE_BALANCE: { address: () => section('payments&sub_section=balance') },
  INVOICE_LISTING: {
    address: ({ additionalParams }) => {
      const list = section('payments&sub_section=invoices');
      return additionalParams ? `${list}&${String(additionalParams).replace(/^&/, '')}` : list;
    },
  },
  BANKING: {
    address: ({ step, paymentMethodToken }) => {
      const banking = section('payments&sub_section=banking');
      return step
        ? `${banking}&verification_details=${encoded(JSON.stringify({ step, paymentMethodToken }))}`
        : banking;
    },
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
  USER_STORE_CREDIT: { address: () => section('store_credit'), action: goToState('profile') },
  PRODUCT_SEARCH: {
    address: ({ propertyName, propertyValue }) =>
      `/shop/?${queryOf({ [propertyName === 'brands' ? 'brand' : String(propertyName)]: propertyValue })}`,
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
  ORDER_HISTORY_INVOICES: { address: () => section('payments&sub_section=invoices') },
  ORDER_HISTORY_WINE_CLUB: { address: () => section('my_subscriptions') },
  EVENT: {
    address: ({ event_slug }) => (event_slug ? `/events/${encoded(event_slug)}` : undefined),
    action: ({ event_slug }) => (event_slug ? { name: 'openEvent', params: { event_slug } } : undefined),
  },
  EVENTS: { address: () => '/events', action: goToState('events') },
  FULFILLMENT_POLICY: {
    address: ({ elementId }) => `/fulfillment-policy#${encoded(elementId)}`,
    action: goToState('fulfillmentPolicy'),
  },
  UNDERAGE_FALLBACK: { address: () => '/under-age-drinking', action: goToState('under21') },
  PLANS: { address: () => '/wine-clubs', action: goToState('wineClub') },
  HOME: { address: () => '/', action: goToState('core') },
  SHOP: { address: () => '/shop', action: goToState('core') },
  PRODUCT: {
    address: ({ product }) => (product as { readonly url?: string } | undefined)?.url,
    action: ({ product }) => ({
      name: 'goToState',
      params: { state: 'core.product', state_params: { product, __refresher: JSON.stringify(product) } },
    }),
  },
  CHECKOUT: {
    address: ({ checkoutProperties }) =>
      checkoutProperties ? `/checkout?${queryOf(checkoutProperties as object)}` : undefined,
  },
} satisfies Record<string, PageLink>;

export type PageLinkKind = keyof typeof PAGE_LINKS;
