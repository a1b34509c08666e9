/*
 * Carries a purchase from the cart through checkout to the placed order, and covers payments, wine
 * clubs and corporate orders as well. Each factory binds its functions to one client, and each
 * function maps its arguments onto the key names the server reads. Questions go out through
 * getJSON even when they carry a whole cart or order, and changes go out through postJSON. No cart
 * or order is remembered between calls, so the caller passes the full content again at every step.
 * Orders can be placed by three separate routes, each with its own path and body: transactions,
 * payments and corporate orders.
 */
import { readAnswer } from '../answers';
import type { RestCore } from '../core';
import { apiPath } from '../paths';
import type {
  Address,
  CartItem,
  CreditCardToken,
  DeliveryTime,
  Entity,
  Identifier,
  OfferType,
  Order,
  SuccessfulOrder,
} from '../records';

export const cartCalls = (client: RestCore) => ({
  /** Sends the whole cart as it stands after the actions. */
  update: (merchant_id: Identifier, actions: readonly unknown[], cartContent: readonly CartItem[]) =>
    client.postJSON(apiPath`cart/customer/${merchant_id}.json`, {
      actions,
      cart_content: cartContent,
      qz_request_flag_cart_serialize_after_update: true,
    }),
  // Reads from the same path that update posts to.
  get: (merchant_id: Identifier) => client.getJSON(apiPath`cart/customer/${merchant_id}.json`),
});

export const checkoutCalls = (client: RestCore) => ({
  /** What the same cart would cost at other stores. */
  options: (
    cartContent: readonly CartItem[],
    currentMerchantId: Identifier,
    otherMerchantIds: readonly Identifier[],
    offerType: OfferType,
    address?: Address,
  ) =>
    client.getJSON('checkout/checkout_options.json', {
      cart_content: cartContent,
      current_merchant_id: currentMerchantId,
      other_merchant_ids: otherMerchantIds,
      offer_type: offerType,
      address,
    }),
});

/** Pays with a stored card, or with a new one that may be stored on the way. */
export type OrderPayment =
  | { readonly token: CreditCardToken }
  | { readonly nonce: string; readonly remember?: boolean }
  | { readonly payment_method?: string; readonly payment_method_token: string; readonly payment_gateway?: string };

/**
 * Who is buying, as getTotal and placeOrder send it. The named fields keep their types, and the
 * index signature lets further keys through as unknown.
 */
export interface OrderCustomer {
  readonly id?: Identifier | null;
  /**
   * May be null as well as absent, as id may.
   */
  readonly phone_number?: string | null;
  readonly address?: Address;
  /**
   * Holds one of the OrderPayment records, not a name; the payment_method inside the third form is
   * a separate, plain string.
   */
  readonly payment_method?: OrderPayment;
  readonly [key: string]: unknown;
}

export const transactionCalls = (client: RestCore) => ({
  // The offer type is copied out of the order, so the one beside it and the one inside it can't
  // disagree.
  getOrderOptions: (merchantId: Identifier, order: Order) =>
    client.getJSON<{ readonly order_options: unknown }>('transactions/order_options.json', {
      merchant_id: merchantId,
      offer_type: order.offer_type,
      order,
    }),

  /** `origin_url`: the page that the order is made from. */
  getTotal: (customer: OrderCustomer, order: Order, origin_url?: string) =>
    client.getJSON('transactions/get_total.json', { customer, order, origin_url }),

  // Takes a bare address and wraps it as customer: { address }, whereas getTotal expects the
  // customer record ready made.
  getDeliveryTimes: (merchant_id: Identifier, address: Address, order: Order) =>
    client.getJSON<DeliveryTime[]>('transactions/delivery_times.json', { merchant_id, customer: { address }, order }),

  // Pickup windows are requested in every call; the caller can't switch them off.
  getPickupDays: (merchant_id: Identifier, order: Order) =>
    client.getJSON<{ readonly start: string; readonly end: string }[]>('transactions/pickup_days.json', {
      merchant_id,
      order,
      use_pickup_windows: true,
    }),

  /** The server checks the order's prices against its own and refuses the order when they differ. */
  placeOrder: (customer_id: Identifier, customer: OrderCustomer, order: Order, origin_url?: string) =>
    client.postJSON<SuccessfulOrder>('transactions.json', { customer_id, customer, order, origin_url }),

  // The second pair of brackets starts the call without parameters; skip, limit and order can
  // still be chained to the result.
  getOrderHistory: (entity: Entity) => client.SkippableMethod(apiPath`${entity}/order_history.json`)<unknown[]>(),
  // The order id ends the path here, with no .json after it, unlike the list above.
  getOrderHistoryItem: (entity: Entity, order_id: Identifier) =>
    client.SkippableMethod(apiPath`${entity}/order_history/${order_id}`)<Record<string, unknown>>(),
});

/**
 * Only the receiver matters to getSentOrders. It compares ids as strings, so node_id 7 matches the
 * receiver '7', and an order without a receiver turns into 'undefined' and drops out for any real
 * id. A result of 0 with null data gives an empty list, while any other result gives undefined, so
 * callers can tell no orders from no answer.
 */
interface SentOrder {
  readonly receiver?: { readonly node_id?: Identifier };
  readonly [key: string]: unknown;
}

/**
 * Store 7 becomes '7_merchant'. The preview and the placing of an order send this form, but
 * getSentOrders compares against the bare id.
 */
const receiverOf = (store: Identifier): string => `${store}_merchant`;

/** Orders that the payments service handles. */
export const paymentCalls = (client: RestCore) => ({
  // Takes the receiver and the items in the form placeOrder uses, so the same arguments can be
  // previewed and then ordered.
  previewOrder: (paymentReceiver: Identifier, orderItems: readonly unknown[]) =>
    client.getJSON('payments/customers/orders/preview', {
      payment_receiver: receiverOf(paymentReceiver),
      order_items: orderItems,
    }),

  // Differs from the preview by its POST and by the id of the payment method.
  placeOrder: (paymentReceiver: Identifier, paymentMethodId: Identifier, orderItems: readonly unknown[]) =>
    client.postJSON('payments/customers/orders', {
      payment_receiver: receiverOf(paymentReceiver),
      payment_method_id: paymentMethodId,
      order_items: orderItems,
    }),

  /** The customer's orders of an item that went to this receiver; nothing when the server refuses to say. */
  getSentOrders: (paymentReceiver: Identifier, itemReference: string) =>
    readAnswer(
      client.getJSON<SentOrder[] | null>('payments/customers/orders/sent.json', { item_reference: itemReference }),
      ({ result, data }) =>
        result === 0
          ? (data ?? []).filter(({ receiver }) => String(receiver?.node_id) === String(paymentReceiver))
          : undefined,
    ),
});

export const wineClubCalls = (client: RestCore) => ({
  getWineClubs: (merchant_id: Identifier) => client.getJSON<unknown[]>(apiPath`wine_clubs/${merchant_id}.json`),
  getSubscriptionInfo: (merchant_id: Identifier, club_id: Identifier) =>
    client.getJSON(apiPath`wine_clubs/${merchant_id}/${club_id}/subscription_details.json`),
  // The plan id takes the place in the path where getSubscriptionInfo has the club id, so the two
  // must not be mixed up. The flat arguments are split into a customer part, with address and
  // payment token, and an order part.
  subscribe: (
    merchant_id: Identifier,
    plan_id: Identifier,
    offer_type: OfferType,
    address_id: Identifier,
    payment_token: string,
  ) =>
    client.postJSON(apiPath`wine_clubs/${merchant_id}/${plan_id}.json`, {
      customer: { address_id, payment_token },
      order: { offer_type },
    }),
});

/** Orders of one buyer for many recipients. */
export const corporateOrderCalls = (client: RestCore) => ({
  get: (merchantId: Identifier, corporateOrderId: Identifier) =>
    client.getJSON(apiPath`merchants/${merchantId}/corporate_orders/${corporateOrderId}.json`),
  // Needs no order id: a fixed path segment stands where get puts the id.
  getCurrentOrder: (merchantId: Identifier) =>
    client.getJSON(apiPath`merchants/${merchantId}/corporate_orders/corporate_order.json`),
  // Wraps the list under recipients, while updateRecipient sends its params as the whole body.
  uploadRecipients: (merchantId: Identifier, corporateOrderId: Identifier, recipients: readonly object[]) =>
    client.postJSON(apiPath`merchants/${merchantId}/corporate_orders/${corporateOrderId}/recipients.json`, {
      recipients,
    }),
  // The body holds the cart alone; store and order are known from the path.
  placeOrder: (merchantId: Identifier, corporateOrderId: Identifier, cartContent: readonly CartItem[]) =>
    client.postJSON(apiPath`merchants/${merchantId}/corporate_orders/${corporateOrderId}/place_order.json`, {
      cart_content: cartContent,
    }),
  // Changes one recipient, under the singular segment recipient, where the upload uses recipients.
  updateRecipient: (merchantId: Identifier, corporateOrderId: Identifier, recipientId: Identifier, params: object) =>
    client.postJSON(
      apiPath`merchants/${merchantId}/corporate_orders/${corporateOrderId}/recipient/${recipientId}.json`,
      params,
    ),
});
