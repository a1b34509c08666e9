/*
 * Shows the wine clubs of a store and lets signed-in customers price a membership or join.
 * Handlers first resolve the business and club from the path, then termsFrom checks the customer's
 * choices against the club and turns them into Terms. get_total and join share that step, so both
 * refuse the same choices. Joining adds checks on membership, gift and card, and only then writes
 * to the session. Clubs for a single product also take their product and price from the store's
 * own data.
 */
import type * as Answers from '../../src/core/rest/answers';
import { consumerOf, learnAbout, requireConsumer } from '../accounts/who';
import { findLine, type FoundLine } from '../carts/open-carts';
import { cardsWithoutMoney } from '../payments/processors';
import { nextNumber } from '../per-visit';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { flagOf, listOf, numberOf, recordOf, textOf, textsOf } from '../rest/request-data';
import { CHAIN, entityExists, findStore } from '../stores/stores';
import { hasPlans, PRODUCT_PLANS } from './product-plans';
import {
  keepSubscription,
  membershipsIn,
  methodOf,
  refuseMembers,
  subscriptionRecord,
  totalFor,
  type Subscription,
  type Terms,
} from './subscriptions';
import { clubsAt, findClub, isProductClub, waysOf, type ClubRecord } from './wine-clubs';

/**
 * Refuses ids that don't belong to a merchant, so that join can look up the store later without a
 * check of its own.
 */
const businessOf = (call: ApiCall): string => {
  const id = call.params['businessId'] ?? '';
  return entityExists(id, 'merchant') ? id : refuse('We don’t know this store.', ResultCode.notFound);
};

const clubOf = (call: ApiCall): ClubRecord =>
  findClub(businessOf(call), call.params['clubId'] ?? '') ?? refuse('We don’t know this club.', ResultCode.notFound);

/** A club as this visitor sees it. */
const clubFor = (call: ApiCall, club: ClubRecord) => ({
  ...club,
  subscribed: membershipsIn(call, club).length > 0,
});

/**
 * error goes into the errors list and repeats words unless a call gives another text. The return
 * type never lets it stand after ?? as the way out for a missing value.
 */
const reject = (words: string, error = words): never => refuse(words, ResultCode.invalidParameter, { errors: [error] });

/** An option that the store has, and sends again and again. */
const optionWithPlans = (call: ApiCall, option_id: string): FoundLine | undefined =>
  hasPlans(option_id)
    ? findLine({ product_id: '', option_id, quantity: 1, product_modifiers: [] }, businessOf(call))
    : undefined;

/** The product that is to come again and again, at today's price. */
const productOf = (call: ApiCall): Terms['product'] => {
  // Only the first entry counts, and only its option_id is read from it. Name and price come from
  // the line that the store finds.
  const line = recordOf(listOf(call.data['plan_products'])[0]);
  const found = optionWithPlans(call, textOf(line['option_id']));
  if (!found) return reject('This bottle does not come on subscription.');
  return { optionId: found.option.option_id, name: found.product.name, price: found.unitPrice };
};

/** What somebody who joins has chosen. Refuses what the club does not offer. */
const termsFrom = (call: ApiCall, club: ClubRecord): Terms => {
  const account = requireConsumer(call);
  const customer = recordOf(call.data['customer']);
  const offerType = textOf(recordOf(call.data['order'])['offer_type']);
  if (!waysOf(club).includes(offerType)) reject('Choose pick-up, delivery or shipping.');
  // Looks only among the addresses saved in the account, so an id from elsewhere gives null and is
  // refused below unless the order is picked up.
  const address = account.addresses.find(({ id }) => id === textOf(customer['address_id'])) ?? null;
  if (offerType !== 'pick_up' && !address) reject('Choose an address.', 'an invalid address was provided');
  const method =
    methodOf(account, textOf(customer['payment_token'])) ??
    reject('Choose a payment method.', 'payment_token is missing');
  const plans = club.addons.filter(({ is_selectable, active }) => is_selectable && active).map(({ id }) => id);
  const addonIds = listOf(call.data['addons']).map((addon) => textOf(recordOf(addon)['id']));
  // One unknown, inactive or unselectable id turns down the whole request; it is not dropped in
  // silence.
  if (addonIds.some((id) => !plans.includes(id))) reject('The club has no such plan.');
  const cycles = numberOf(call.data['limited_cycles']);
  // 0 skips this check. A club without limited_cycle_options refuses any other number, because the
  // optional call gives undefined.
  if (cycles && !club.limited_cycle_options?.includes(cycles)) reject('The club does not run for so many cycles.');
  const fulfiller = textOf(call.data['fulfiller']);
  if (fulfiller && !club.fulfillers?.some(({ entity_str }) => entity_str === fulfiller))
    reject('This store does not hand out the club’s bottles.');
  // Pick-up drops the address even if a valid one was sent. storeId is what stands before the
  // underscore, so '4101_merchant' gives '4101'. productOf runs only for product clubs, and
  // elsewhere the spread of false adds no product.
  return {
    offerType,
    address: offerType === 'pick_up' ? null : address,
    method,
    phone: textOf(customer['phone_number']) || account.phone_number,
    addonIds,
    cycles,
    storeId: fulfiller.split('_')[0],
    ...(isProductClub(club) && { product: productOf(call) }),
  };
};

const checkGift = (call: ApiCall): void => {
  const gift = recordOf(call.data['gift_info']);
  // The fields of a gift count only when it is marked as one, so leftover text in them can't block
  // a normal purchase.
  if (!flagOf(gift['is_a_gift'])) return;
  if (!textOf(gift['name']).trim()) reject('Gift name is missing');
  if (!textOf(gift['phone_number'])) reject('Gift phone number is missing');
};

/**
 * Every refusal comes before learnAbout and keepSubscription, so a failed attempt changes neither
 * the account nor the memberships. Keep new checks above those two calls.
 */
const join = (call: ApiCall) => {
  const club = clubOf(call);
  const account = requireConsumer(call);
  const terms = termsFrom(call, club);
  refuseMembers(call, club, terms);
  checkGift(call);
  const token = textOf(terms.method?.payment_method_token);
  if (methodOf(account, token)?.is_expired_payment_method)
    reject('This card has expired. Please choose another one.', 'payment_method has expired');
  if (cardsWithoutMoney(call.session).has(token)) reject('The bank declined this payment. Please use another card.');
  // A product club is offered by the store in the path, other clubs by the chain.
  const subscription: Subscription = {
    id: nextNumber(call.session),
    club,
    offerer: isProductClub(club) ? findStore(businessOf(call))! : CHAIN,
    subscriber: { id: account.id, email: account.email },
    active: true,
    terms,
  };
  learnAbout(call.session, account, recordOf(call.data['customer']));
  keepSubscription(call, subscription);
  return { subscription: subscriptionRecord(subscription) };
};

/** The plans by which an option is sent again and again. */
const plansFor = (call: ApiCall) => {
  // Called only for its refusal, which has to come even when no option ids are sent.
  businessOf(call);
  // Each option that the store has and that comes with plans adds the full list; others add
  // nothing, so the answer may be empty.
  return textsOf(call.data['option_ids']).flatMap((id) => (optionWithPlans(call, id) ? PRODUCT_PLANS : []));
};

/** Clubs of the chain, and the way into them. */
export const clubCalls = (api: ApiRoutes): void => {
  api.get<readonly Answers.ClubRecord[]>('wine_clubs/:businessId', (call) =>
    clubsAt(businessOf(call)).map((club) => clubFor(call, club)),
  );
  api.get<Answers.ClubRecord>('wine_clubs/:businessId/:clubId', (call) => clubFor(call, clubOf(call)));
  api.get<unknown>('wine_clubs/:businessId/:clubId/subscription_details', (call) => {
    const club = clubOf(call);
    // Sends visitors who aren't signed in away with its own refusal, before the one for customers
    // who are no members.
    requireConsumer(call);
    // With several memberships in the club, the first one is shown.
    const membership = consumerOf(call.session) && membershipsIn(call, club)[0];
    return membership
      ? subscriptionRecord(membership)
      : refuse('You are no member of this club.', ResultCode.missingAssociation);
  });
  api.post<readonly Answers.ProductPlan[]>('wine_clubs/:businessId/get_product_club', plansFor);
  api.post<Answers.OrderTotals>('wine_clubs/:businessId/:clubId/get_total', (call) => {
    const club = clubOf(call);
    // Leaves out the member, gift and card checks of join, so a price can be shown before those
    // are settled.
    return { payment_details: totalFor(club, termsFrom(call, club)) };
  });
  api.post<Answers.NewSubscription>('wine_clubs/:businessId/:clubId', join);
};
