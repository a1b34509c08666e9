import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { inDays, moneyRecord } from '../checkout/order-total';
import { nextNumber, perVisit } from '../per-visit';
import { CHAIN, entityExists } from '../stores/stores';
import { hasPlans, PRODUCT_PLANS } from './product-plans';
import { clubsAt, type ClubRecord } from './wine-clubs';
import { numberOf, recordOf, textOf, textsOf } from '../rest/request-data';
import { consumerOf, ownerOf, requireConsumer } from '../accounts/who';
import type { ApiCall, ApiRoutes } from '../rest/api';

type ClubSubscription = Readonly<Record<string, unknown>> & { readonly id: string; readonly plan_id: string };

const keptSubscriptions = perVisit(() => new Map<string, readonly ClubSubscription[]>());

const OFFER_TYPES = ['pick_up', 'delivery', 'shipping'];

const clubsOf = (call: ApiCall): readonly ClubRecord[] => {
  const id = call.params['businessId'] ?? '';
  return entityExists(id, 'merchant') ? clubsAt(id) : refuse('We don’t know this store.', ResultCode.notFound);
};

const clubOf = (call: ApiCall): ClubRecord =>
  clubsOf(call).find((club) => club.id === call.params['clubId']) ??
  refuse('We don’t know this club.', ResultCode.notFound);

const subscriptionTo = (call: ApiCall, club: ClubRecord): ClubSubscription | undefined =>
  consumerOf(call.session) &&
  keptSubscriptions(call.session)
    .get(ownerOf(call))
    ?.find((subscription) => subscription.plan_id === club.id);

/** A club as this visitor sees it. */
const clubFor = (call: ApiCall, club: ClubRecord) => ({
  ...club,
  subscribed: subscriptionTo(call, club) !== undefined,
});

const join = (call: ApiCall) => {
  const club = clubOf(call);
  const account = requireConsumer(call);
  if (subscriptionTo(call, club)) refuse(`You are a member of ${club.name} already.`, ResultCode.invalidTransition);
  const customer = recordOf(call.data['customer']);
  const offerType = textOf(recordOf(call.data['order'])['offer_type']);
  if (!OFFER_TYPES.includes(offerType)) refuse('Choose pick-up, delivery or shipping.', ResultCode.invalidParameter);
  const address = account.addresses.find(({ id }) => id === textOf(customer['address_id'])) ?? null;
  if (offerType !== 'pick_up' && !address) refuse('Choose an address.', ResultCode.missingParameter);
  const method =
    account.paymentMethods.find(({ payment_method_token: token }) => token === textOf(customer['payment_token'])) ??
    refuse('Choose a payment method.', ResultCode.missingParameter);

  const subscriptions = keptSubscriptions(call.session);
  const subscription: ClubSubscription = {
    id: nextNumber(call.session),
    plan_id: club.id,
    is_wine_club: true,
    active: true,
    offer_type: offerType,
    address: address?.full_address ?? '',
    delivery_address: address,
    payment_method: method,
    billing_details: { next_bill_date: inDays(club.months * 30) },
    invoice_for_current_period: { payment_details: { total_amount: moneyRecord(club.amount + club.tax_amount) } },
    plan_details: { cycle: club.cycle, friendly_name: club.name, is_product_plan: false, addons: club.addons },
    offerer: { id: CHAIN.id, type: 'merchant', name: CHAIN.name },
    subscriber: { id: account.id, phone_number: textOf(customer['phone_number']) || account.phone_number },
    limited_cycles: numberOf(call.data['limited_cycles']) || null,
  };
  subscriptions.set(ownerOf(call), [subscription, ...(subscriptions.get(ownerOf(call)) ?? [])]);
  return { subscription };
};

/** The plans by which an option is sent again and again. */
const plansFor = (call: ApiCall) => {
  if (!entityExists(call.params['businessId'] ?? '', 'merchant'))
    refuse('We don’t know this store.', ResultCode.notFound);
  return textsOf(call.data['option_ids']).flatMap((id) => (hasPlans(id) ? PRODUCT_PLANS : []));
};

/** Clubs of the chain, and who has joined them. */
export const clubCalls = (api: ApiRoutes): void => {
  api.get<readonly Answers.ClubRecord[]>('wine_clubs/:businessId', (call) =>
    clubsOf(call).map((club) => clubFor(call, club)),
  );
  api.get<Answers.ClubRecord>('wine_clubs/:businessId/:clubId', (call) => clubFor(call, clubOf(call)));
  api.get<unknown>('wine_clubs/:businessId/:clubId/subscription_details', (call) => {
    const club = clubOf(call);
    requireConsumer(call);
    return subscriptionTo(call, club) ?? refuse('You are no member of this club.', ResultCode.missingAssociation);
  });
  api.post<readonly Answers.ProductPlan[]>('wine_clubs/:businessId/get_product_club', plansFor);
  api.post<Answers.NewSubscription>('wine_clubs/:businessId/:clubId', join);
};
