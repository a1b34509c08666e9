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
import type { Done, Entity, Fields, Id } from './call-types';

/** Orders that were placed, and the orders that companies prepare for many recipients. */
export const orderCalls = (road: RequestRoad) => {
  const corporatePath = (merchantId: Id, orderId: Id, rest: string) => () =>
    restPath`merchants/${merchantId}/corporate_orders/${orderId}` + rest;
  const recipientPath = (merchantId: Id, orderId: Id, recipientId: Id) => () =>
    restPath`merchants/${merchantId}/corporate_orders/${orderId}/recipients/${recipientId}.json`;

  const placeCorporateOrder = (merchantId: Id, orderId: Id) =>
    road.postJSON<CorporateOrderRecord>(corporatePath(merchantId, orderId, '/place_order.json'));
  const getCurrentCorporateOrder = (merchantId: Id) =>
    road.getJSON<CorporateOrderRecord>(corporatePath(merchantId, 'get_or_create', '.json'));
  const getCorporateOrder = (merchantId: Id, orderId: Id) =>
    road.getJSON<CorporateOrderRecord>(corporatePath(merchantId, orderId, '.json'));
  const updateCorporateOrderProducts = (merchantId: Id, orderId: Id, cart_content: unknown) =>
    road.postJSON<CorporateOrderRecord>(corporatePath(merchantId, orderId, '/update_products.json'), { cart_content });
  const deleteCorporateOrderRecipient = (merchantId: Id, orderId: Id, recipientId: Id) =>
    road.deleteJSON<Done>(recipientPath(merchantId, orderId, recipientId));
  const updateCorporateOrderRecipient = (merchantId: Id, orderId: Id, recipientId: Id, fields: Fields) =>
    road.postJSON<CorporateRecipient>(recipientPath(merchantId, orderId, recipientId), fields);
  const createCorporateOrderRecipient = (merchantId: Id, orderId: Id, fields: Fields) =>
    road.postJSON<CorporateRecipient>(corporatePath(merchantId, orderId, '/recipients.json'), fields);
  const uploadCorporateOrderRecipients = (merchantId: Id, orderId: Id, recipients: readonly unknown[]) =>
    road.postJSON<CorporateOrderRecord>(corporatePath(merchantId, orderId, '/recipients/upload_from_file.json'), {
      recipients,
    });

  return {
    orderHistory: {
      fetchOrders: (entity: Entity, skip = 0, limit = 20, query = '', newFormat = false) =>
        road.getJSON<OrderHistory>(() => restPath`${entityPath(entity!)}/order_history.json`, {
          skip,
          limit,
          query,
          ...(newFormat && { qz_request_flag_order_history_new_format: true }),
        }),
      fetchOrder: (entity: Entity, orderId: Id, guest_customer_token?: string | null) =>
        road.getJSON<OrderRecord>(() => restPath`${entityPath(entity!)}/order_history/${orderId}.json`, {
          guest_customer_token,
        }),
      itemStatus: (entity: Entity) =>
        road.getJSON<ItemStatus>(() => restPath`${entityPath(entity!)}/order_history/item_status.json`),
    },
    getDelivery: (deliveryId: Id) =>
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
