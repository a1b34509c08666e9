/*
 * Reads and changes subscriptions, prices and joins wine clubs, and lists and redeems gift cards.
 * The total of a club subscription and the joining itself take the same tuple of arguments and
 * build the same body in `clubRequest`; only the end of the path differs. A price is therefore
 * asked for with just the fields that the later subscription sends.
 */
import { restPath } from '../../../shared/rest-path';
import type { OrderTotals } from '../answers/checkout-answers';
import type { ClubRecord, GiftCards, NewSubscription, ProductPlan, SubscriptionRecord } from '../answers/club-answers';
import type { RequestRoad } from '../request-road';
import type { Fields, MaybeId } from './call-types';

/**
 * `clubRequest` copies these fields one by one, so a field added here reaches the server only once
 * it is added there too.
 */
export interface GiftInfo {
  readonly is_a_gift?: boolean;
  readonly name?: string;
  readonly phone_number?: string;
  readonly email?: string;
  readonly note?: string;
}

type Contact = string | null | undefined;

/** What joining a club takes; the total is asked for with the same. */
type ClubSubscription = [
  merchantId: MaybeId,
  clubId: MaybeId,
  offerType: string | undefined,
  addressId?: MaybeId,
  phoneNumber?: Contact,
  paymentToken?: Contact,
  fulfiller?: unknown,
  addons?: unknown,
  limitedCycles?: unknown,
  gift?: GiftInfo,
  planProducts?: readonly unknown[],
];

/** Subscriptions, wine clubs and gift cards. */
export const clubCalls = (road: RequestRoad) => {
  const clubRequest = <T>(call: string, subscription: ClubSubscription) => {
    // The tuple is unpacked by position, six values here and five from `rest` below, so a change
    // to the order in `ClubSubscription` has to be made in both lines as well.
    const [merchantId, clubId, offer_type, address_id, phone_number, payment_token, ...rest] = subscription;
    // The defaults step in where the caller stopped early or passed undefined. Without `{}` for
    // the gift, reading `gift.name` below would throw for a subscription that is no gift. A null
    // would not be replaced.
    const [fulfiller, addons, limited_cycles, gift = {}, plan_products = []] = rest;
    // `call` is joined on after the template and brings its own slash or dot: merchant 7 and club
    // 3 give `wine_clubs/7/3/get_total.json` for the total and `wine_clubs/7/3.json` for joining.
    // Contact values that are missing are turned into explicit nulls in the body.
    return road.postJSON<T>(() => restPath`wine_clubs/${merchantId}/${clubId}` + call, {
      customer: {
        address_id: address_id ?? null,
        payment_token: payment_token ?? null,
        phone_number: phone_number ?? null,
      },
      order: { offer_type },
      fulfiller,
      addons,
      limited_cycles,
      gift_info: {
        is_a_gift: gift.is_a_gift,
        name: gift.name,
        phone_number: gift.phone_number,
        email: gift.email,
        note: gift.note,
      },
      plan_products,
    });
  };
  const getGiftCards = (merchant_id: MaybeId) => road.getJSON<GiftCards>('gifts/gift_cards/list.json', { merchant_id });

  return {
    getAllSubscriptions: (fields: Fields = {}) =>
      road.getJSON<readonly SubscriptionRecord[]>('payments/customers/subscriptions', fields),
    getSubscription: (subscriptionId: MaybeId) =>
      road.getJSON<SubscriptionRecord>(() => restPath`payments/customers/subscriptions/sent/${subscriptionId}`),
    // The answer is typed as a list of subscriptions, not as the one that was ended, so callers
    // can't read it like the answer of `updateSubscription`.
    unsubscribeFromSubscription: (subscriptionId: MaybeId) =>
      road.deleteJSON<readonly SubscriptionRecord[]>(
        () => restPath`payments/customers/subscriptions/${subscriptionId}`,
      ),
    updateSubscription: (subscriptionId: MaybeId, fields: Fields) =>
      road.putJSON<SubscriptionRecord>(() => restPath`payments/customers/subscriptions/${subscriptionId}`, fields),

    getWineClubs: (entityId: MaybeId) =>
      road.getJSON<readonly ClubRecord[]>(() => restPath`wine_clubs/${entityId}.json`),
    getWineClub: (merchantId: MaybeId, clubId: MaybeId) =>
      road.getJSON<ClubRecord>(() => restPath`wine_clubs/${merchantId}/${clubId}.json`),
    getProductPlans: (merchantId: MaybeId, option_ids: readonly MaybeId[]) =>
      road.postJSON<readonly ProductPlan[]>(() => restPath`wine_clubs/${merchantId}/get_product_club.json`, {
        option_ids,
      }),
    getWineClubTotal: (...subscription: ClubSubscription) => clubRequest<OrderTotals>('/get_total.json', subscription),
    subscribeToWineClub: (...subscription: ClubSubscription) => clubRequest<NewSubscription>('.json', subscription),

    getGiftCards,
    GiftCards: {
      fetchAll: getGiftCards,
      redeem: (gift_code: string, merchant_id: MaybeId) =>
        road.postJSON<string>('gifts/gift_cards/redeem.json', { gift_code, merchant_id }),
    },
  };
};
