/*
 * Keeps what each customer is subscribed to and turns it into the records that the API and the
 * pages give out. The store is a map for each visit, keyed by owner: subscriptionsOf reads it,
 * keepSubscription writes it, and the checks for double membership go through the same reader.
 * Prices are not stored with a subscription; subscriptionRecord works them out through totalFor
 * from the club and the terms each time. A subscription is replaced by a changed copy, not altered
 * in place.
 */
import type * as Answers from '../../src/core/rest/answers';
import type { Account } from '../accounts/accounts';
import { consumerOf, ownerOf } from '../accounts/who';
import { toCents } from '../carts/open-carts';
import { money, moneyRecord } from '../checkout/order-total';
import { perVisit } from '../per-visit';
import type { ApiCall } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { SECOND_CHAIN } from '../stores/second-chain';
import { inDays, yearIn } from '../stores/store-days';
import { addressOf, CHAIN, findStore, storesUnder } from '../stores/stores';
import { feeFor, findClub, taxOn, type ClubRecord } from './wine-clubs';

/** What a member has settled with his club. */
export interface Terms {
  /**
   * One of "pick_up", "delivery" and "shipping", the ways that waysOf can give.
   */
  readonly offerType: string;
  /**
   * Null as long as nothing has to be sent, as with the pick-up subscriptions below. It is a copy
   * of its own, so it can outlive the entry in the account.
   */
  readonly address: Answers.AddressRecord | null;
  readonly method: Answers.PaymentMethodRecord | null;
  readonly phone: string;
  /**
   * Ids of selectable add-ons only. The fee for the way is found through offerType instead.
   */
  readonly addonIds: readonly string[];
  /**
   * Zero means until cancelled; the record then gives null for limited_cycles.
   */
  readonly cycles: number;
  /** The store that hands it out, where one can choose. */
  readonly storeId?: string;
  /** One piece of the product that a product's club sends. */
  readonly product?: { readonly optionId: string; readonly name: string; readonly price: number };
}

export interface Subscription {
  readonly id: string;
  readonly club: ClubRecord;
  /**
   * The business behind the subscription. It is not always CHAIN: 1904 belongs to SECOND_CHAIN
   * though its club has the same id as one of ours.
   */
  readonly offerer: { readonly id: string; readonly name: string };
  readonly subscriber: { readonly id: string; readonly email: string };
  /**
   * False once the member has ended it. The entry itself stays in the list.
   */
  readonly active: boolean;
  readonly terms: Terms;
}

/** What each cycle costs, line by line. */
export const totalFor = (club: ClubRecord, { offerType, addonIds, product }: Omit<Terms, 'address' | 'method'>) => {
  // Only a product's club has a saving, a percentage of the product's price: for 1902 that is 10
  // percent of 14, so 1.40.
  const saved = product ? toCents((product.price * Number(club.subscriber_discount_amount)) / 100) : 0;
  const plans = club.addons.filter(({ id, is_selectable }) => is_selectable && addonIds.includes(id));
  const extra = plans.reduce((sum, plan) => sum + Number(plan.subtotal_amount), 0);
  // A product's price takes the place of the club's amount, which is 0 for product clubs. Chosen
  // plans come on top: club 1506 with plan 15062 gives 72 + 42 = 114.
  const subtotal = toCents((product?.price ?? club.amount) + extra);
  const fee = feeFor(club, offerType);
  // The tax is taken after the saving and without the fee. For 1902 it is worked out on 14 - 1.40
  // = 12.60, and the delivery fee of 5 joins only in the total.
  const tax = taxOn(subtotal - saved);
  const total = toCents(subtotal - saved + fee + tax);
  return {
    total_amount: moneyRecord(total),
    price_descriptors: [
      { key: 'subtotal_amount', title: 'Subtotal', value: money(subtotal) },
      ...(saved ? [{ key: 'subscriber_discount_amount', title: 'Subscribe & Save', value: money(-saved) }] : []),
      ...(offerType === 'pick_up'
        ? []
        : [
            {
              key: 'delivery_fee_amount',
              title: offerType === 'delivery' ? 'Delivery' : 'Shipping',
              value: money(fee),
            },
          ]),
      { key: 'tax_amount', title: 'Tax Amount', value: money(tax) },
      { key: 'total_amount', title: 'Total', value: money(total) },
    ],
  };
};

const address = { ...addressOf('5 Old Quay', '10987', -73.8702, 41.0372), id: '899', apt: '5' };

/** Each of a kind that the account page must be able to show. */
const joinedBefore = (): readonly Subscription[] => {
  // Fills in what most of these entries share. The terms come after the spread of more, so they
  // are always built from the third argument over the defaults.
  const subscriptionTo = (
    id: string,
    clubId: string,
    terms: Partial<Terms>,
    more: Partial<Subscription> = {},
  ): Subscription => ({
    id,
    club: findClub(CHAIN.id, clubId)!,
    offerer: CHAIN,
    subscriber: { id: '9101', email: 'nora@pellworth.example' },
    active: true,
    ...more,
    terms: {
      offerType: 'pick_up',
      address: null,
      method: card('card-701', 'Visa', '4242'),
      phone: '+19145550111',
      addonIds: [],
      cycles: 0,
      ...terms,
    },
  });
  // subscriptionTo uses this in its body although it stands above; that works because its first
  // call comes after this line.
  const card = (payment_method_token: string, card_type: string, last_4: string): Answers.PaymentMethodRecord => ({
    payment_method_token,
    payment_gateway: 'braintree',
    info: { card_type, last_4, expiration_month: '7', expiration_year: yearIn(2) },
  });
  return [
    subscriptionTo('1901', '1504', { addonIds: ['15041'] }),
    // Its address and its card were deleted from the account since, and its wine is off the shelves.
    subscriptionTo('1902', '1602', {
      offerType: 'delivery',
      address,
      method: card('card-799', 'Mastercard', '0911'),
      cycles: 3,
      product: { optionId: '610901', name: 'House Red', price: 14 },
    }),
    subscriptionTo('1903', '1502', { offerType: 'shipping', address }, { active: false }),
    subscriptionTo('1904', '1501', {}, { offerer: SECOND_CHAIN }),
  ];
};

/** By their member, newest first. */
const keptSubscriptions = perVisit(() => new Map<string, readonly Subscription[]>([['consumer:9101', joinedBefore()]]));

/**
 * The check for a consumer comes first, so a visitor who is not signed in gets an empty list and
 * not an error. The order is the stored one.
 */
export const subscriptionsOf = (call: Pick<ApiCall, 'session' | 'data'>): readonly Subscription[] =>
  consumerOf(call.session) ? (keptSubscriptions(call.session).get(ownerOf(call)) ?? []) : [];

export const keepSubscription = (call: ApiCall, changed: Subscription): void => {
  const others = subscriptionsOf(call);
  // A known id is replaced where it stands, which keeps the order of the list. A new one goes to
  // the front, as the newest.
  const isKnown = others.some(({ id }) => id === changed.id);
  keptSubscriptions(call.session).set(
    ownerOf(call),
    isKnown ? others.map((one) => (one.id === changed.id ? changed : one)) : [changed, ...others],
  );
};

/** The memberships in force: a plan by which products come again and again has one for each of them. */
export const membershipsIn = (call: ApiCall, club: ClubRecord): readonly Subscription[] =>
  subscriptionsOf(call).filter(
    ({ active, club: { id }, offerer }) => active && id === club.id && offerer !== SECOND_CHAIN,
  );

/** Nobody gets the same twice. */
export const refuseMembers = (call: ApiCall, club: ClubRecord, { product }: Pick<Terms, 'product'>): void => {
  // For a club without a product both sides are undefined and therefore equal, so one active
  // membership is enough to refuse. With a product only the same option counts: 610901 on plan
  // 1602 does not stand in the way of another bottle on that plan.
  if (membershipsIn(call, club).some(({ terms }) => terms.product?.optionId === product?.optionId))
    refuse(`You are a member of ${product?.name ?? club.name} already.`, ResultCode.invalidTransition);
};

/** A chain is reached through the store that hands out its bottles. */
const contactOf = (chainId: string, storeId = storesUnder(chainId)[0]) => {
  // Without a chosen store the first one under the chain is used. If no store is found, all three
  // fields are undefined.
  const store = findStore(storeId ?? '');
  return { email: store?.email, phone_number: store?.phone_number, full_address: store?.address.full_address };
};

/**
 * The single place where a subscription becomes an answer; the calls, the welcome page and the
 * receipt all read from it. The next bill is counted from months of 30 days, so a club of three
 * months gives 90 days. The add-ons are the fees that the club has and, of the selectable plans,
 * only the chosen ones.
 */
export const subscriptionRecord = ({ id, club, offerer, subscriber, active, terms }: Subscription) => {
  const { offerType, address: where, method, phone, addonIds, cycles, product } = terms;
  return {
    id,
    is_wine_club: true,
    active,
    offer_type: offerType,
    address: where?.full_address ?? '',
    delivery_address: where,
    payment_method: method,
    billing_details: { next_bill_date: inDays(club.months * 30) },
    invoice_for_current_period: { payment_details: totalFor(club, terms) },
    plan_id: club.id,
    plan_products: product ? [{ option_id: product.optionId, quantity: 1 }] : [],
    plan_details: {
      cycle: club.cycle,
      friendly_name: product?.name ?? club.name,
      display_amount: moneyRecord(product?.price ?? club.amount),
      is_product_plan: product !== undefined,
      addons: club.addons.filter((addon) => !addon.is_selectable || addonIds.includes(addon.id)),
    },
    offerer: { ...contactOf(offerer.id, terms.storeId), id: offerer.id, type: 'merchant', name: offerer.name },
    subscriber: { ...subscriber, phone_number: phone },
    limited_cycles: cycles || null,
  };
};

/** What somebody chose, held against what there is to choose from. */
export const methodOf = (account: Account, token: string): Answers.PaymentMethodRecord | undefined =>
  account.paymentMethods.find(({ payment_method_token: known }) => known === token);
