/*
 * Reads the order history of an entity and carries a corporate order from its creation through
 * products and recipients to its placing. Two path builders serve the corporate calls, one for an
 * order and what lies beneath it, the other for a single recipient. Both return functions, so the
 * ids enter the path only when it is built. The corporate calls are returned flat and again under
 * `corporateOrders` with shorter names, as the same functions.
 */
import { entityPath, restPath } from '../../../shared/rest-path';
import type {
  CorporateOrderRecord,
  CorporateRecipient,
  DeliveryStatus,
  ItemStatus,
  OrderHistory,
  OrderRecord,
} from '../answers/order-answers';
import type { RequestRoad } from '../request-road';
import type { Done, Entity, Fields, MaybeId } from './call-types';

/** Orders that were placed, and the orders that companies prepare for many recipients. */
export const orderCalls = (road: RequestRoad) => {
  // `rest` is joined on after the template, so its slashes stay as written and it has to bring its
  // own slash or extension: 7, 9 and `/place_order.json` give
  // `merchants/7/corporate_orders/9/place_order.json`.
  const corporatePath = (merchantId: MaybeId, orderId: MaybeId, rest: string) => () =>
    restPath`merchants/${merchantId}/corporate_orders/${orderId}` + rest;
  const recipientPath = (merchantId: MaybeId, orderId: MaybeId, recipientId: MaybeId) => () =>
    restPath`merchants/${merchantId}/corporate_orders/${orderId}/recipients/${recipientId}.json`;

  const placeCorporateOrder = (merchantId: MaybeId, orderId: MaybeId) =>
    road.postJSON<CorporateOrderRecord>(corporatePath(merchantId, orderId, '/place_order.json'));
  // The words `get_or_create` take the place of the order id, which gives
  // `merchants/7/corporate_orders/get_or_create.json`. The caller thus needs no id to begin with,
  // while the other corporate calls do.
  const getCurrentCorporateOrder = (merchantId: MaybeId) =>
    road.getJSON<CorporateOrderRecord>(corporatePath(merchantId, 'get_or_create', '.json'));
  const getCorporateOrder = (merchantId: MaybeId, orderId: MaybeId) =>
    road.getJSON<CorporateOrderRecord>(corporatePath(merchantId, orderId, '.json'));
  const updateCorporateOrderProducts = (merchantId: MaybeId, orderId: MaybeId, cart_content: unknown) =>
    road.postJSON<CorporateOrderRecord>(corporatePath(merchantId, orderId, '/update_products.json'), { cart_content });
  const deleteCorporateOrderRecipient = (merchantId: MaybeId, orderId: MaybeId, recipientId: MaybeId) =>
    road.deleteJSON<Done>(recipientPath(merchantId, orderId, recipientId));
  // Uses the same path as the deletion, and only the verb tells them apart. Creating a recipient
  // has no id yet and posts to the list beneath the order instead.
  const updateCorporateOrderRecipient = (merchantId: MaybeId, orderId: MaybeId, recipientId: MaybeId, fields: Fields) =>
    road.postJSON<CorporateRecipient>(recipientPath(merchantId, orderId, recipientId), fields);
  const createCorporateOrderRecipient = (merchantId: MaybeId, orderId: MaybeId, fields: Fields) =>
    road.postJSON<CorporateRecipient>(corporatePath(merchantId, orderId, '/recipients.json'), fields);
  // The recipients arrive here as a list already read, and no file is sent, whatever the path
  // says. The answer is the whole order, where creating or updating one recipient answers with
  // that recipient.
  const uploadCorporateOrderRecipients = (merchantId: MaybeId, orderId: MaybeId, recipients: readonly unknown[]) =>
    road.postJSON<CorporateOrderRecord>(corporatePath(merchantId, orderId, '/recipients/upload_from_file.json'), {
      recipients,
    });

  return {
    orderHistory: {
      // Without further arguments this asks for the first twenty orders; the next twenty need a
      // `skip` of 20. The flag for the new format is added only when it is wanted, and is
      // otherwise absent rather than false.
      fetchOrders: (entity: Entity, skip = 0, limit = 20, query = '', newFormat = false) =>
        road.getJSON<OrderHistory>(() => restPath`${entityPath(entity!)}/order_history.json`, {
          skip,
          limit,
          query,
          ...(newFormat && { qz_request_flag_order_history_new_format: true }),
        }),
      fetchOrder: (entity: Entity, orderId: MaybeId, guest_customer_token?: string | null) =>
        road.getJSON<OrderRecord>(() => restPath`${entityPath(entity!)}/order_history/${orderId}.json`, {
          guest_customer_token,
        }),
      itemStatus: (entity: Entity) =>
        road.getJSON<ItemStatus>(() => restPath`${entityPath(entity!)}/order_history/item_status.json`),
    },
    // The delivery is found by its own id alone, without an entity or an order.
    getDelivery: (deliveryId: MaybeId) =>
      road.getJSON<DeliveryStatus>(() => restPath`deliveries/delivery_status/${deliveryId}.json`),

    placeCorporateOrder,
    getCurrentCorporateOrder,
    getCorporateOrder,
    updateCorporateOrderProducts,
    deleteCorporateOrderRecipient,
    updateCorporateOrderRecipient,
    createCorporateOrderRecipient,
    uploadCorporateOrderRecipients,
    corporateOrders: {
      place: placeCorporateOrder,
      getCurrent: getCurrentCorporateOrder,
      get: getCorporateOrder,
      updateProducts: updateCorporateOrderProducts,
      deleteRecipient: deleteCorporateOrderRecipient,
      updateRecipient: updateCorporateOrderRecipient,
      createRecipient: createCorporateOrderRecipient,
      uploadRecipients: uploadCorporateOrderRecipients,
    },
  };
};
