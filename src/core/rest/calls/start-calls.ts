/*
 * Provides the calls for the signed-in user, the open carts, the store and the usage events of
 * widgets. The functions for carts and for the store are created once and offered under a flat
 * name and again within a group, so both names run the same code. Nothing is stored between calls;
 * an event reads what it reports about the page at the moment it is sent.
 */
import { pageGuid } from '../../../shared/guid';
import { reportedAddress } from '../../../shared/reported-address';
import { entityPath, restPath } from '../../../shared/rest-path';
import type { ServerCart } from '../../models/cart-record';
import type { CustomerSource } from '../../models/customer-record';
import type { StoreAnswer } from '../answers/store-answers';
import type { RequestRoad } from '../request-road';
import type { Done, Entity, Fields, MaybeId } from './call-types';

export interface CartUpdate {
  readonly actualEntity: Entity;
  readonly actions: unknown;
  readonly cartContent: unknown;
  /**
   * When cartId, merchantId or cartType is undefined, its key is missing from the JSON body
   * altogether.
   */
  readonly cartId?: MaybeId;
  readonly merchantId?: MaybeId;
  readonly cartType?: unknown;
}

/** Nothing when the server keeps no carts for the visitor. */
type OpenCarts = readonly ServerCart[] | null;

/** The signed-in user, and the business that he acts for. */
export const sessionCalls = (road: RequestRoad) => ({
  getCurrentUser: () => road.getJSON<CustomerSource>('users/customer/current.json'),
  userDetails: () => road.getJSON<CustomerSource>('users/customer/full_info.json'),
});

/** What pages ask while they start, and what they report while the customer leaves them. */
export const startCalls = (road: RequestRoad) => {
  // The entity is turned into a path inside the function, so an entity that entityPath cannot
  // handle fails when the road builds the path.
  const getCart = ({ actualEntity, params }: { readonly actualEntity: Entity; readonly params?: Fields }) =>
    road.getJSON<OpenCarts>(() => restPath`${entityPath(actualEntity!)}/carts/open_carts.json`, params);
  const updateCart = (update: CartUpdate) =>
    road.postJSON<OpenCarts>(() => restPath`${entityPath(update.actualEntity!)}/carts/update_carts.json`, {
      actions: update.actions,
      cart_content: update.cartContent,
      qz_request_flag_cart_serialize_after_update: true,
      cart_id: update.cartId,
      merchant_id: update.merchantId,
      cart_type: update.cartType,
    });

  // The caller's fields come last, so they can switch without_root_container off as well as add to
  // it.
  const merchant = (id: MaybeId, fields?: Fields) =>
    road.getJSON<StoreAnswer>(() => restPath`merchants/${id}.json`, {
      without_root_container: true,
      ...fields,
    });
  // Passes on the id alone. A second argument, such as the index that Array.map hands over, never
  // reaches the fields.
  const getMerchant = (merchantId: MaybeId) => merchant(merchantId);

  return {
    getCart,
    updateCart,
    cartSync: { get: getCart, update: updateCart },
    getMerchant,
    merchants: {
      getMerchant,
      getSlimMerchant: (merchantId: MaybeId, only_fields: readonly string[]) => merchant(merchantId, { only_fields }),
    },
    // Needs a browser, since it reads navigator and document. The referrer goes through
    // reportedAddress first and is not sent as the browser gives it.
    sendEventStat: (widget_name: string, event_name: string, event_params?: unknown) =>
      road.postJSON<Done>('widget_stat.json', {
        _type: 'WidgetEventStat',
        widget_name,
        event_name,
        event_params,
        user_agent: navigator.userAgent,
        referer: reportedAddress(document.referrer),
        url_origin: reportedAddress(),
        guid: pageGuid(),
      }),
  };
};
