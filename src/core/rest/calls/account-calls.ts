/*
 * Builds requests about one customer's standing with one store, all sent through the given road.
 * Each path is a function, so it is put together only when the road calls it.
 */
import { restPath } from '../../../shared/rest-path';
import type { MerchantRelatedInfo, StoreCreditsHistory } from '../answers/account-answers';
import type { RequestRoad } from '../request-road';
import type { MaybeId } from './call-types';

/** What a store keeps about its customers. */
export const accountCalls = (road: RequestRoad) => ({
  // With omitHistory false the parameter is left out altogether, not sent as false.
  getMerchantRelatedInfo: (merchantId: MaybeId, omitHistory = true) =>
    road.getJSON<MerchantRelatedInfo>(
      () => restPath`users/customer/merchant/${merchantId}.json`,
      omitHistory ? { omit_history: true } : {},
    ),
  getCustomerStoreCreditsHistory: (merchantId: MaybeId) =>
    road.getJSON<StoreCreditsHistory>(
      () => restPath`users/customer/merchant/${merchantId}/store_credit/histories.json`,
    ),
});
