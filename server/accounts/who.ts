import { refuse, ResultCode } from '../rest/envelope';
import { keptAccounts, type Account } from './accounts';
import type { ApiCall } from '../rest/api';
import type { Session } from '../sessions';
import { findPlace } from '../stores/places';
import { flagOf, recordOf, textOf, textsOf, type RequestData } from '../rest/request-data';

/** The source of a question: a call of the REST server, or a page that is being built. */
export type Visitor = Pick<ApiCall, 'session' | 'data'> & Partial<Pick<ApiCall, 'entity'>>;

const accountOf = (session: Session, id: string | undefined): Account | undefined =>
  id === undefined ? undefined : keptAccounts(session).get(id);

export const consumerOf = (session: Session): Account | undefined => accountOf(session, session.signedIn.consumer);

/** The business user that the request speaks for. The scope decides when a browser holds both kinds. */
export const businessUserOf = ({ session, data }: Visitor): Account | undefined => {
  const storeUser = accountOf(session, session.signedIn.storeUser);
  const distributorUser = accountOf(session, session.signedIn.distributorUser);
  const scope = textOf(data['actor_scope']);
  if (scope === 'distributor_user') return distributorUser;
  if (scope === 'user') return storeUser;
  return storeUser ?? distributorUser;
};

export const requireConsumer = (call: Visitor): Account =>
  consumerOf(call.session) ?? refuse('Please sign in first.', ResultCode.authenticationError);

export const requireBusinessUser = (call: Visitor): Account =>
  businessUserOf(call) ?? refuse('Please sign in with your business account.', ResultCode.authenticationError);

/** The business that a user acts for: the one that the request names, else the one they chose last. */
export const actingFor = (call: Visitor, user: Account): string | undefined => {
  const [id] = textOf(call.data['acting_as_entity']).split('_');
  const { actingAs } = call.session;
  const chosen = user.kind === 'distributorUser' && actingAs && user.merchantIds.includes(actingAs) ? actingAs : '';
  return id || chosen || user.actingFor || user.merchantIds[0];
};

/**
 * Turns down who claims to act for somebody else's business. A claim without a signed-in business user is left over in
 * the browser from an earlier visit: it gives no rights, and such a request counts as anybody's. Calls about the
 * account itself must work whatever is left over, or nobody could ever mend it.
 */
export const checkActingAs = (call: ApiCall): void => {
  if (/^\/(distributor_)?users(\/|$)/.test(call.request.path)) return;
  const claimed = textOf(call.data['acting_as_entity']).split('_')[0];
  const user = businessUserOf(call);
  if (claimed && user && !user.merchantIds.includes(claimed)) {
    refuse('You may not act for this business.', ResultCode.authorizationError);
  }
};

/** Who buys. A browser may hold a consumer and a business user: the latter names his scope, or buys from a distributor. */
export const buyerOf = (call: Visitor): Account | undefined => {
  const consumer = consumerOf(call.session);
  const isFromDistributor =
    call.entity?.type === 'distributor' || recordOf(call.data['order'])['offer_type'] === 'purchase_order';
  const isForBusiness = textOf(call.data['actor_scope']) || isFromDistributor;
  return isForBusiness || !consumer ? (businessUserOf(call) ?? consumer) : consumer;
};

/** Under whose name carts, orders and lists are kept. */
export const ownerOf = (call: Visitor): string => {
  const buyer = buyerOf(call);
  if (!buyer) return 'guest';
  return buyer === consumerOf(call.session) ? `consumer:${buyer.id}` : `business:${actingFor(call, buyer)}`;
};

export const replaceAccount = (session: Session, account: Account): Account => {
  keptAccounts(session).set(account.id, account);
  return account;
};

/** Offers by text message, as he wants them with this order. */
const withTexts = (notifications: Account['notifications'], wanted: unknown): Account['notifications'] => {
  if (wanted === undefined) return notifications;
  const others = textsOf(notifications['promotional_channels']).filter((channel) => channel !== 'sms');
  return { ...notifications, promotional_channels: flagOf(wanted) ? [...others, 'sms'] : others };
};

/**
 * How a buyer is reached, when he was born and where his bar stands, the store knows from his first order on. What it knew
 * before stays.
 */
export const learnAbout = (session: Session, account: Account, told: RequestData): Account =>
  replaceAccount(session, {
    ...account,
    notifications: withTexts(account.notifications, told['sms_marketing']),
    phone_number: account.phone_number || textOf(told['phone_number']),
    date_of_birth: account.date_of_birth || textOf(told['date_of_birth']) || null,
    ownStore: account.ownStore && {
      ...account.ownStore,
      address: account.ownStore.address ?? findPlace(textOf(recordOf(told['address'])['street_address'])) ?? null,
    },
  });
