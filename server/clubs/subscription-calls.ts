/*
 * Lets a signed-in customer read, change, end and resume his subscriptions over the API. Each call
 * about a single subscription finds it through subscriptionOf. A change runs through changedTerms,
 * which checks what was sent against the account and the club, and is stored by keepSubscription
 * only after every check has passed, so a refused call leaves the stored terms as they were.
 */
import type * as Answers from '../../src/core/rest/answers';
import type { Account } from '../accounts/accounts';
import { requireConsumer } from '../accounts/who';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { flagOf, numberOf, textOf, textsOf } from '../rest/request-data';
import { storesUnder } from '../stores/stores';
import {
  keepSubscription,
  methodOf,
  refuseMembers,
  subscriptionRecord,
  subscriptionsOf,
  type Subscription,
  type Terms,
} from './subscriptions';
import { waysOf } from './wine-clubs';

const subscriptionOf = (call: ApiCall): Subscription => {
  // This has to come before the search: without a consumer subscriptionsOf is empty, and the
  // answer would be that the subscription cannot be found.
  requireConsumer(call);
  return (
    subscriptionsOf(call).find(({ id }) => id === call.params['subscriptionId']) ??
    refuse('We can’t find this subscription.', ResultCode.notFound)
  );
};

const reject = (words: string): never => refuse(words, ResultCode.invalidParameter);

/** The terms with what was sent. Whatever is no longer in the account stays as long as nobody changes it. */
const changedTerms = ({ data }: ApiCall, account: Account, { club, terms }: Subscription): Terms => {
  // The test with "in" tells a field that was not sent from one sent empty; a field that was not
  // sent keeps its old value.
  const offerType = 'offer_type' in data ? textOf(data['offer_type']) : terms.offerType;
  if (offerType !== terms.offerType && !waysOf(club).includes(offerType))
    reject('This club does not come to you in this way.');
  const street = textOf(data['full_address']);
  const address =
    street && street !== terms.address?.full_address
      ? (account.addresses.find(({ full_address }) => full_address === street) ?? reject('We don’t know this address.'))
      : terms.address;
  // Pick-up needs no address, so a change of way can lack one. Subscription 1901 has none: sending
  // offer_type "delivery" without full_address stops here.
  if (offerType !== 'pick_up' && !address) reject('Choose an address.');
  const token = textOf(data['payment_method']);
  const method =
    token && token !== terms.method?.payment_method_token
      ? (methodOf(account, token) ?? reject('We don’t know this payment method.'))
      : terms.method;
  // An expired card stops only a new choice. An untouched method is still the same object as in
  // the terms, so other changes go through.
  if (method !== terms.method && method?.is_expired_payment_method) reject('This card has expired.');
  // Zero means no limit and passes the check below. Club 1504 offers only 3, so a newly sent 6 is
  // refused.
  const cycles = 'limited_cycles' in data ? numberOf(data['limited_cycles']) : terms.cycles;
  if (cycles && cycles !== terms.cycles && !club.limited_cycle_options?.includes(cycles))
    reject('The club does not run for so many cycles.');
  // The sent list replaces the old one as a whole. Fee add-ons such as 15048 are not selectable
  // and cannot be chosen.
  const addonIds = 'addon_ids' in data ? textsOf(data['addon_ids']) : terms.addonIds;
  if (addonIds.some((id) => !club.addons.some((addon) => addon.id === id && addon.is_selectable)))
    reject('The club has no such plan.');
  // The spread carries over storeId and product, which no call here changes. An empty phone number
  // keeps the old one.
  return { ...terms, offerType, address, method, cycles, addonIds, phone: textOf(data['phone_number']) || terms.phone };
};

const update = (call: ApiCall) => {
  const account = requireConsumer(call);
  const subscription = subscriptionOf(call);
  // This call can switch a subscription on but not off; ending one is left to the delete route.
  // Resuming first checks that no equal membership is in force.
  const isResumed = flagOf(call.data['active']) && !subscription.active;
  if (isResumed) refuseMembers(call, subscription.club, subscription.terms);
  const changed = {
    ...subscription,
    active: subscription.active || isResumed,
    terms: changedTerms(call, account, subscription),
  };
  keepSubscription(call, changed);
  return subscriptionRecord(changed);
};

/** What somebody is subscribed to, and has been. */
export const subscriptionCalls = (api: ApiRoutes): void => {
  api.get<readonly Answers.SubscriptionRecord[]>('payments/customers/subscriptions', (call) => {
    requireConsumer(call);
    const id = textOf(call.data['offerer']).replace(/_merchant$/, '');
    // An empty offerer leaves offerers empty too, and the filter then lets everything through. A
    // chain's id also covers its stores.
    const offerers = id && [id, ...storesUnder(id)];
    return subscriptionsOf(call)
      .filter(({ offerer }) => !offerers || offerers.includes(offerer.id))
      .map(subscriptionRecord);
  });
  api.get<Answers.SubscriptionRecord>('payments/customers/subscriptions/sent/:subscriptionId', (call) =>
    subscriptionRecord(subscriptionOf(call)),
  );
  api.put<Answers.SubscriptionRecord>('payments/customers/subscriptions/:subscriptionId', update);
  api.delete<readonly Answers.SubscriptionRecord[]>('payments/customers/subscriptions/:subscriptionId', (call) => {
    // An ended subscription stays in the list with active set to false, so it can still be shown
    // and resumed.
    keepSubscription(call, { ...subscriptionOf(call), active: false });
    return subscriptionsOf(call).map(subscriptionRecord);
  });
};
