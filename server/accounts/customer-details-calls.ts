/*
 * Registers the calls by which a signed-in shopper changes his details and message preferences and
 * reads his credit at a store. Each one starts from requireConsumer. Changes are spread over the
 * old account and handed to replaceAccount, and the answer is built from what that returns, so the
 * shopper sees the stored state.
 */
import { referralCouponOf } from '../engagement/referrals';
import type * as Answers from '../../src/core/rest/answers';
import type { Account } from './accounts';
import { webConfiguration } from '../sites/configuration';
import { customerRecord, namesIn } from './user-records';
import { flagOf, recordOf, textOf, textsOf, type RequestData } from '../rest/request-data';
import { countedBy, creditHistoryOf } from './store-credit';
import { replaceAccount, requireConsumer } from './who';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { findStore } from '../stores/stores';

/**
 * Only these fields are copied under their own names, so an id or storeCredits in the request is
 * not taken over through this list.
 */
const EDITABLE = ['email', 'phone_number', 'first_name', 'last_name'] as const;

/**
 * Holds only what the request mentions, so spreading it over an account leaves the rest alone. An
 * empty text does count as a change: it empties the phone number and turns the date of birth into
 * null. Names from namesIn come last and win over first_name and last_name.
 */
const changesFrom = (data: RequestData): Partial<Account> => ({
  ...Object.fromEntries(EDITABLE.filter((key) => data[key] !== undefined).map((key) => [key, textOf(data[key])])),
  ...(data['date_of_birth'] !== undefined && { date_of_birth: textOf(data['date_of_birth']) || null }),
  ...namesIn(data),
});

/**
 * Goes through the topics the site offers, not those saved: with "news" and "events" on offer and
 * only "events" chosen, both are listed and "news" is marked false. A saved tag that is no longer
 * offered does not appear.
 */
const preferencesOf = (call: ApiCall, account: Account) => {
  const chosen = textsOf(account.notifications['topics']);
  const topics = webConfiguration(call.session.site).notification_preferences.available_topics;
  return {
    promotional_channels: textsOf(account.notifications['promotional_channels']),
    topics: topics.map((topic) => ({ ...topic, subscribed: chosen.includes(topic.tag) })),
  };
};

/** Topics come as tags, or as records that say whether each is wanted. */
const chosenTopics = (value: unknown): string[] =>
  (Array.isArray(value) ? value : Object.values(recordOf(value))).flatMap((topic: unknown) => {
    const { tag, subscribed } = recordOf(topic);
    // An entry without a tag is taken as the tag itself. A record that is not subscribed yields an
    // empty list, which flatMap drops.
    return tag === undefined ? textOf(topic) : flagOf(subscribed) ? textOf(tag) : [];
  });

/** What a signed-in shopper keeps with us: details, wishes for messages, credit. */
export const customerDetailsCalls = (api: ApiRoutes): void => {
  api.post<Answers.Done>('users/customer', (call) =>
    customerRecord(replaceAccount(call.session, { ...requireConsumer(call), ...changesFrom(call.data) })),
  );

  api.get<Answers.NotificationPreferences>('users/customer/merchant/:merchantId/notification_preference', (call) =>
    preferencesOf(call, requireConsumer(call)),
  );
  api.post<Answers.Done>('users/customer/merchant/:merchantId/notification_preference', (call) => {
    const account = requireConsumer(call);
    // The channels are replaced by each request, while the topics stay as they are unless the
    // request names them.
    const notifications = {
      ...account.notifications,
      promotional_channels: textsOf(call.data['promotional_channels']),
      ...(call.data['topics'] === undefined ? {} : { topics: chosenTopics(call.data['topics']) }),
    };
    return preferencesOf(call, replaceAccount(call.session, { ...account, notifications }));
  });

  api.get<Answers.StoreCreditsHistory>('users/customer/merchant/:merchantId/store_credit/histories', (call) =>
    creditHistoryOf(call.session, requireConsumer(call), call.params['merchantId'] ?? ''),
  );
  api.get<Answers.MerchantRelatedInfo>('users/customer/merchant/:merchantId', (call) => {
    const account = requireConsumer(call);
    const store = findStore(call.params['merchantId'] ?? '') ?? refuse('No such store.', ResultCode.notFound);
    // No entry for this store means no credit yet. Below, store_credits may be in points while
    // overall_credits stays money: 12.5 at a factor of 100 is shown as 1250 and 12.5.
    const credit = account.storeCredits[store.id] ?? 0;
    return {
      store_credits: countedBy(store.id, credit),
      payment_credits: 0,
      overall_credits: credit,
      referral_coupon: referralCouponOf(account, store),
    };
  });
  // A phone app ties its customer to the store, for push messages.
  api.post<unknown>('users/customer/merchant/:merchantId', (call) => customerRecord(requireConsumer(call)));
};
