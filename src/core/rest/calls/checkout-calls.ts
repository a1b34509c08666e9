/*
 * Sends orders to the server for totals, options, time windows and placement, and reads back
 * orders that were sent. The product checkout posts go through one `transaction` helper and are
 * offered twice, flat and under `transactions`, as the same functions. Orders paid to a store
 * directly use the `payments/customers/orders` paths and name their receiver as text. Nothing is
 * remembered between calls; the store comes from the arguments or from the road's configuration.
 */
import { entityPath, restPath } from '../../../shared/rest-path';
import type {
  CheckoutConfig,
  GuestSession,
  OrderOptions,
  OrderPreview,
  OrderTotals,
  PlacedOrder,
  ScheduleWindow,
} from '../answers/checkout-answers';
import type { Identifier } from '../answers/common';
import type { SentOrder, SentOrders } from '../answers/order-answers';
import type { CheckoutOptions } from '../answers/store-answers';
import type { RequestRoad } from '../request-road';
import type { Entity, Fields, MaybeId } from './call-types';

type Token = string | null | undefined;

/** The checkout of products, and orders that are paid to a store directly. */
export const checkoutCalls = (road: RequestRoad) => {
  /** Checkouts tell refusals apart by their code, so they get them whole. */
  const transaction = <T>(path: string, fields: Fields) => road.postJSON<T>(path, fields, true);

  // Takes the same arguments in the same order as `placeProductOrder`, so a caller can ask for the
  // total and then place the order with one set of values. Keep the two lists in step when one of
  // them changes.
  const getProductOrderTotal = (
    customer: unknown,
    order: unknown,
    transaction_data?: unknown,
    origin_url?: string,
    cart_id?: MaybeId,
    guest_customer_token?: Token,
  ) =>
    transaction<OrderTotals>('transactions/get_total.json', {
      customer,
      guest_customer_token,
      order,
      transaction_data,
      origin_url,
      cart_id,
      reflect_shipping_availability: true,
    });
  const placeProductOrder = (
    customer: { readonly id?: unknown } | null | undefined,
    order: unknown,
    transaction_data?: unknown,
    origin_url?: string,
    cart_id?: MaybeId,
    guest_customer_token?: Token,
  ) => {
    // The customer may be null, for example for a guest; `customer_id` is then undefined, while
    // `customer` keeps the null.
    const placed = transaction<PlacedOrder>('transactions', {
      customer_id: customer?.id,
      customer,
      order,
      transaction_data,
      origin_url,
      cart_id,
      guest_customer_token,
    });
    // The hook gets the very object that the caller gets, and it gets it without waiting for an
    // answer, so it can't take the order as accepted yet. It must not throw: the request has been
    // handed to the road by then, and the caller would be left without its result.
    road.onOrder?.(placed);
    return placed;
  };
  const getProductOrderOptions = (
    merchant_id: MaybeId,
    offer_type: string | undefined,
    order: unknown,
    guest_customer_token?: Token,
  ) =>
    transaction<OrderOptions>('transactions/order_options.json', {
      merchant_id,
      offer_type,
      order,
      guest_customer_token,
    });
  // Only the address of the customer matters here, so it is wrapped in a customer record that
  // holds nothing else.
  const getProductOrderDeliveryTimes = (
    merchant_id: MaybeId,
    address: unknown,
    order: unknown,
    guest_customer_token?: Token,
  ) =>
    transaction<readonly ScheduleWindow[]>('transactions/delivery_times.json', {
      merchant_id,
      customer: { address },
      order,
      guest_customer_token,
    });
  const getProductOrderPickupDays = (merchant_id: MaybeId, order: unknown, guest_customer_token?: Token) =>
    transaction<readonly ScheduleWindow[]>('transactions/pickup_days.json', {
      merchant_id,
      order,
      use_pickup_windows: true,
      guest_customer_token,
    });
  // This is a read and so can't use `transaction`, which posts; it passes its own `true` after an
  // empty record of fields. The entity is looked at inside the function, so a missing one shows up
  // when the path is built.
  const getCheckoutConfig = (entity: Entity) =>
    road.getJSON<CheckoutConfig>(() => restPath`${entityPath(entity!)}/checkout/config.json`, {}, true);

  // The criteria are spread after the receiver, so a `payment_receiver` among them replaces the
  // store of the page. Leaving them out is fine, as spreading undefined adds nothing.
  const getSentOrders = (criteria?: Fields) =>
    road.getJSON<SentOrders>('payments/customers/orders/sent.json', {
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
    // The fields have defaults but the argument itself has none, so a caller passes at least `{}`.
    // The default receiver is read from the configuration at each call, not once when the calls
    // are set up.
    getGuestCustomerSession: ({
      emailAddress = '',
      phoneNumber = '',
      receiver = road.config.actualEntityStr,
    }: {
      readonly emailAddress?: string;
      readonly phoneNumber?: string;
      /** Who is paid; by default the store of the page. */
      readonly receiver?: string;
    }) =>
      road.postJSON<GuestSession>('transactions/guest_customer_session.json', {
        payment_receiver: receiver,
        initiate_guest_customer_session_v2: true,
        guest_customer: { email_address: emailAddress, phone_number: phoneNumber },
      }),
    getCheckoutOptions: (
      cart_content: unknown,
      current_merchant_id: MaybeId,
      other_merchant_ids?: readonly MaybeId[],
      offer_type?: string,
      address?: unknown,
    ) =>
      road.getJSON<CheckoutOptions>('checkout/checkout_options.json', {
        cart_content,
        current_merchant_id,
        other_merchant_ids,
        offer_type,
        address,
      }),

    getSentOrders,
    payments: {
      // The receiver is made from the bare id: merchant 42 becomes `42_merchant`. The id has to be
      // known by now, since the template turns whatever it gets into text.
      previewOrder: (merchantId: MaybeId, order_items: unknown) =>
        road.getJSON<OrderPreview>('payments/customers/orders/preview', {
          payment_receiver: `${merchantId}_merchant`,
          order_items,
        }),
      // A customer that is left out is sent as an empty record, not as a missing field.
      placeOrder: (merchantId: MaybeId, payment_method_id: unknown, order_items: unknown, customer: unknown = {}) =>
        road.postJSON<{ readonly id: Identifier }>('payments/customers/orders', {
          payment_receiver: `${merchantId}_merchant`,
          payment_method_id,
          order_items,
          customer,
        }),
      getSentOrders,
      // The entity plays no part in the request; the order is found by its id alone.
      getSentOrder: (_entity: Entity, orderId: MaybeId) =>
        road.getJSON<SentOrder>(() => restPath`payments/customers/orders/${orderId}.json`),
    },
  };
};
