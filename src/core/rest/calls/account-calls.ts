import { restPath } from '../../../shared/rest-path';
import type { RequestRoad } from '../request-road';
import type { Fields, Id } from './call-types';

export interface MerchantRelatedInfo {
  readonly store_credits?: number;
  readonly payment_credits?: number;
  readonly overall_credits?: number;
  readonly referral_coupon?: unknown;
}

export interface StoreCreditsHistory {
  readonly histories: readonly {
    readonly value_diff: number;
    readonly message?: string;
    readonly value: number;
    readonly created_at: string;
  }[];
}

/** What a store keeps about its customers. */
export const accountCalls = (road: RequestRoad) => {
  const getMerchantMessages = <T = { messages: unknown[] }>(merchantId: Id, skip = 0, limit = 10, more: Fields = {}) =>
    road.getJSON<T>(() => restPath`users/customer/merchant/${merchantId}/messages.json`, { ...more, skip, limit });

  return {
    getMerchantRelatedInfo: (merchantId: Id, omitHistory = true) =>
      road.getJSON<MerchantRelatedInfo>(
        () => restPath`users/customer/merchant/${merchantId}.json`,
        omitHistory ? { omit_history: true } : {},
      ),
    getCustomerStoreCreditsHistory: (merchantId: Id) =>
      road.getJSON<StoreCreditsHistory>(
        () => restPath`users/customer/merchant/${merchantId}/store_credit/histories.json`,
      ),
    getMerchantMessages,
  };
};
