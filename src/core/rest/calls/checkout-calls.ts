import { entityPath, restPath } from '../../../shared/rest-path';
import type { RequestRoad } from '../request-road';
import type { Entity, Fields, Id } from './call-types';

export interface GuestSession {
  readonly valid_token?: boolean;
  readonly guest_customer_token?: string;
  readonly error_message?: string;
  readonly next_action?: string;
  readonly next_action_details?: { readonly phone_number?: string; readonly email_address?: string };
}

export interface CheckoutConfig {
  readonly steps_config?: Readonly<Record<string, { readonly enabled?: boolean; readonly description?: string }>>;
}

type Token = string | null | undefined;

/** The checkout of products, and orders that are paid to a store directly. */
export const checkoutCalls = (road: RequestRoad) => {
  /** Checkouts tell refusals apart by their code, so they get them whole. */
  const transaction = <T>(path: string, fields: Fields) => road.postJSON<T>(path, fields, true);

  const getProductOrderTotal = <T = unknown>(
    customer: unknown,
    order: unknown,
    transaction_data?: unknown,
    origin_url?: string,
    cart_id?: Id,
    guest_customer_token?: Token,
  ) =>
    transaction<T>('transactions/get_total.json', {
      customer,
      guest_customer_token,
      order,
      transaction_data,
      origin_url,
      cart_id,
      reflect_shipping_availability: true,
    });
  const placeProductOrder = <T = { order: { id: string | number } }>(
    customer: { readonly id?: unknown } | null | undefined,
    order: unknown,
    transaction_data?: unknown,
    origin_url?: string,
    cart_id?: Id,
    guest_customer_token?: Token,
  ) =>
    transaction<T>('transactions', {
      customer_id: customer?.id,
      customer,
      order,
      transaction_data,
      origin_url,
      cart_id,
      guest_customer_token,
    });
  const getProductOrderOptions = <T = { order_options: unknown }>(
    merchant_id: Id,
    offer_type: string | undefined,
    order: unknown,
    guest_customer_token?: Token,
  ) => transaction<T>('transactions/order_options.json', { merchant_id, offer_type, order, guest_customer_token });
  const getProductOrderDeliveryTimes = <T = unknown[]>(
    merchant_id: Id,
    address: unknown,
    order: unknown,
    guest_customer_token?: Token,
  ) =>
    transaction<T>('transactions/delivery_times.json', {
      merchant_id,
      customer: { address },
      order,
      guest_customer_token,
    });
  const getProductOrderPickupDays = <T = unknown[]>(merchant_id: Id, order: unknown, guest_customer_token?: Token) =>
    transaction<T>('transactions/pickup_days.json', {
      merchant_id,
      order,
      use_pickup_windows: true,
      guest_customer_token,
    });
  const getCheckoutConfig = <T = CheckoutConfig>(entity: Entity) =>
    road.getJSON<T>(() => restPath`${entityPath(entity!)}/checkout/config.json`, {}, true);

  const getSentOrders = <T = unknown>(criteria?: Fields) =>
    road.getJSON<T>('payments/customers/orders/sent.json', {
      payment_receiver: road.config.actualEntityStr,
      ...criteria,
    });

  return {
    getProductOrderTotal,
    placeProductOrder,
    getProductOrderOptions,
    getProductOrderDeliveryTimes,
    getProductOrderPickupDays,
    getCheckoutConfig,
    transactions: {
      getTotal: getProductOrderTotal,
      placeOrder: placeProductOrder,
      getOrderOptions: getProductOrderOptions,
      getDeliveryTimes: getProductOrderDeliveryTimes,
      getPickupDays: getProductOrderPickupDays,
      getCheckoutConfig,
    },
    getGuestCustomerSession: ({
      emailAddress = '',
      phoneNumber = '',
    }: {
      readonly emailAddress?: string;
      readonly phoneNumber?: string;
    }) =>
      road.postJSON<GuestSession>('transactions/guest_customer_session.json', {
        payment_receiver: road.config.actualEntityStr,
        initiate_guest_customer_session_v2: true,
        guest_customer: { email_address: emailAddress, phone_number: phoneNumber },
      }),
    getCheckoutOptions: <T = { carts: unknown; current_cart: unknown }>(
      cart_content: unknown,
      current_merchant_id: Id,
      other_merchant_ids?: readonly Id[],
      offer_type?: string,
      address?: unknown,
    ) =>
      road.getJSON<T>('checkout/checkout_options.json', {
        cart_content,
        current_merchant_id,
        other_merchant_ids,
        offer_type,
        address,
      }),

    getSentOrders,
    payments: {
      previewOrder: <T = unknown>(merchantId: Id, order_items: unknown) =>
        road.getJSON<T>('payments/customers/orders/preview', {
          payment_receiver: `${merchantId}_merchant`,
          order_items,
        }),
      placeOrder: (merchantId: Id, payment_method_id: unknown, order_items: unknown, customer: unknown = {}) =>
        road.postJSON<{ readonly id: string | number }>('payments/customers/orders', {
          payment_receiver: `${merchantId}_merchant`,
          payment_method_id,
          order_items,
          customer,
        }),
      getSentOrders,
      getSentOrder: <T = unknown>(_entity: Entity, orderId: Id) =>
        road.getJSON<T>(() => restPath`payments/customers/orders/${orderId}.json`),
    },
  };
};
