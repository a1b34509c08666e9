/*
 * Signs business people in and out, renews their passwords, and tells them which businesses they
 * act for and on what terms. Store users and representatives of the distributor have a slot each
 * in `session.signedIn`, and most routes come in pairs that hand their kind to a shared function.
 * Links for a new password or a confirmation put a token into `sentCodes`, which later leads back
 * to the account. The business last chosen is kept on the account as `actingFor`; until there is
 * one, the first of `merchantIds` counts.
 */
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { keptAccounts, sentCodes, type Account } from './accounts';
import { nextNumber } from '../per-visit';
import { inDays } from '../stores/store-days';
import { entityExists, tradeStore } from '../stores/stores';
import { businessUserRecord, namesIn, tradeCustomer } from './user-records';
import { flagOf, numberOf, recordOf, textOf, textsOf, type RequestData } from '../rest/request-data';
import { findAccount, passwordFits, signIn } from './sign-in';
import { linkedStores } from './supply-links';
import { actingFor, replaceAccount, requireBusinessUser } from './who';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { checkNewPassword } from './consumer-session-calls';

type BusinessKind = 'storeUser' | 'distributorUser';

/**
 * The password is checked before the confirmation, so that only somebody who knows it hears that
 * the address still waits for one. Nothing is written to the session until both have passed.
 */
const welcome = (call: ApiCall, kind: BusinessKind, sent: RequestData) => {
  const user = findAccount(call.session, kind, sent['email']);
  if (!user || !passwordFits(call.platform.settings, user, sent['password'])) {
    return refuse('The email address or the password is not correct.', ResultCode.authenticationError);
  }
  if (!user.confirmed_at) {
    refuse(
      'Please confirm your email address first: follow the link that we have sent you.',
      ResultCode.authorizationError,
    );
  }
  signIn(call.session, user);
  return businessUserRecord(user, user.actingFor ?? user.merchantIds[0]);
};

/**
 * Looks in the slot of the given kind alone: a representative who is signed in doesn't pass as a
 * store user.
 */
const userOfKind = (call: ApiCall, kind: BusinessKind): Account =>
  keptAccounts(call.session).get(call.session.signedIn[kind] ?? '') ??
  refuse('Please sign in first.', ResultCode.authenticationError);

/**
 * Both business slots are emptied, whichever of the two paths was called. A consumer in the same
 * session stays signed in.
 */
const signOut = (call: ApiCall) => {
  delete call.session.signedIn.storeUser;
  delete call.session.signedIn.distributorUser;
  return {};
};

/**
 * The answer is the same with or without an account, so it doesn't give away who has one. The link
 * goes to the console; no mail is sent from here.
 */
const sendReset = (call: ApiCall, kind: BusinessKind) => {
  const user = findAccount(call.session, kind, call.data['email']);
  if (user) {
    const token = `reset-${nextNumber(call.session)}`;
    sentCodes(call.session).set(token, user.id);
    // The link has its own names for the kinds, and the `/reset-password` page passes them on to
    // its element as they are.
    const type = kind === 'storeUser' ? 'merchant_app_user' : 'distributor_user';
    console.log(`New password for ${user.email}: /reset-password?reset_password_token=${token}&user_type=${type}`);
  }
  return { message: 'If we know this address, a message is on its way.' };
};

/** Says the same of every address, known or not. */
const sendConfirmation = (call: ApiCall): string => {
  const email = textOf(call.data['email']);
  const user = findAccount(call.session, 'storeUser', email);
  // Accounts that are confirmed already get no new link. Following it sets `confirmed_at`, for
  // which `welcome` asks.
  if (user && !user.confirmed_at) {
    const token = `confirmation-${nextNumber(call.session)}`;
    sentCodes(call.session).set(token, user.id);
    console.log(`Confirmation of ${user.email}: /confirm-email?token=${token}`);
  }
  return `If ${email} waits for a confirmation, a message is on its way.`;
};

const setNewPassword = (call: ApiCall, sent: RequestData) => {
  const token = textOf(sent['reset_password_token']);
  const user = keptAccounts(call.session).get(sentCodes(call.session).get(token) ?? '');
  if (!user) return refuse('This link is no longer valid. Please ask for a new one.', ResultCode.authenticationError);
  // Checked before the token is used up: after a refused password the same link still works for
  // another try.
  const password = checkNewPassword(sent['password'], sent['password_confirmation']);
  sentCodes(call.session).delete(token);
  replaceAccount(call.session, { ...user, password });
  return {};
};

/** Businesses of the user. `ransack_criteria` holds the text of a search by name. */
const associatedMerchants = (call: ApiCall, user: Account) => {
  const criteria = recordOf(call.data['ransack_criteria']);
  // The search key may carry an ending, as in `name_cont`, so the first key with `name` in it is
  // taken.
  const name = Object.entries(criteria).find(([key]) => key.includes('name'))?.[1];
  const fields = new Set(textsOf(call.data['only_fields']));
  // Ids without a customer record drop out, and the limit counts what is left after the search,
  // not the businesses before it.
  return user.merchantIds
    .flatMap((id) => tradeCustomer(user, id) ?? [])
    .filter((merchant) => merchant.name.toLowerCase().includes(textOf(name).toLowerCase()))
    .slice(0, numberOf(call.data['limit'], 100))
    .map((merchant) =>
      fields.size === 0
        ? merchant
        : Object.fromEntries(Object.entries(merchant).filter(([key]) => key === 'id' || fields.has(key))),
    );
};

/**
 * Email, role and businesses can't be changed this way; when they are sent, they are passed over.
 */
const EDITABLE = ['first_name', 'last_name', 'phone_number', 'date_of_birth'] as const;

const updateDetails = (call: ApiCall) => {
  const user = requireBusinessUser(call);
  const sent = recordOf(call.data['entity_params']);
  // `namesIn` comes last, so its values win over the plain fields of the same name.
  const changes = {
    ...Object.fromEntries(EDITABLE.filter((key) => sent[key] !== undefined).map((key) => [key, textOf(sent[key])])),
    ...namesIn(sent),
  };
  return businessUserRecord(replaceAccount(call.session, { ...user, ...changes }), actingFor(call, user));
};

/** The van goes to this customer on dates, not on weekdays. */
const nextVan = () => ({
  next_delivery_date_before_eod: inDays(2),
  next_delivery_date_after_eod: inDays(3),
});

/** What the sample bars may do, by the terms that they have with the distributor. */
const supplyLink = (call: ApiCall): Answers.SupplyLinkData => {
  const user = requireBusinessUser(call);
  // Both shapes of the path call the bar `linkedId`, whichever side it stands on.
  const merchantId = call.params['linkedId'] ?? '';
  // Acting for a business isn't enough, it must be linked as well. Somebody who signed up with an
  // unknown store passes this check and fails the next one until `wholesale_link_creation` has
  // added the store.
  if (!user.merchantIds.includes(merchantId))
    refuse('You may not act for this business.', ResultCode.authorizationError);
  if (!linkedStores(call.session).has(merchantId)) refuse('Your store is not verified yet.', ResultCode.notFound);
  // This one customer has the full terms: account, card and bank payment, and fixed weekdays. For
  // the others it is checks, no credit limit, and dates from `nextVan`.
  const isMain = merchantId === '5201';
  // The other side is `otherId` under `merchants/…` and `distributorId` under `distributors/…`; a
  // path fills one of them.
  return {
    id: call.params['otherId'] ?? call.params['distributorId'],
    acting_as_merchant_id: tradeStore.id,
    entity_metadata: {
      allow_bill_and_store_release: isMain,
      allow_bill_and_store_store: isMain,
      can_pay_invoices: true,
      allowed_payment_method_types: isMain ? ['ach', 'card', 'out_of_band'] : ['check'],
      approved_for_payments: true,
      approved_for_auto_payments: isMain,
      allow_adding_ach_without_verification: false,
      sales_divisions: isMain ? ['West'] : [],
      payment_terms: isMain ? 'Net 30' : null,
      external_account_name: tradeCustomer(user, merchantId)?.name.toUpperCase(),
      external_account_id: `NG-${merchantId}`,
      price_group: isMain ? 'On-premise A' : null,
      credit_limit: isMain ? '$5,000' : null,
      ...(isMain ? { delivery_days: ['Tuesday', 'Friday'], cutoff_time: '16:00' } : nextVan()),
    },
    b2b_payment_settings: {
      enabled: true,
      allow_on_account_payment: isMain,
      enable_invoice_auto_payments: isMain,
      allow_partial_payments: true,
      allow_scheduled_payments: true,
      require_payment_method_verification: true,
      // Others send in a check or a letter of their bank.
      use_micro_verification: isMain,
    },
  };
};

const availability = (kind: BusinessKind) => (call: ApiCall) => {
  if (!entityExists(call.entity.id, call.entity.type)) refuse('We don’t know this business.', ResultCode.notFound);
  // Kinds are apart here: an email that a representative uses is still free for a store user.
  return {
    sign_up_availability: !findAccount(call.session, kind, call.data['email']),
    should_show_reminder: false,
    require_password_reset: false,
  };
};

/** People of bars and shops ("store users") and the distributor's own representatives. */
export const businessSessionCalls = (api: ApiRoutes): void => {
  // The credentials are nested, under `user` here and under `distributor_user` for
  // representatives.
  api.post<Answers.CustomerSource>('users/sign_in', (call) => welcome(call, 'storeUser', recordOf(call.data['user'])));
  api.post<Answers.CustomerSource>('distributor_users/sign_in', (call) =>
    welcome(call, 'distributorUser', recordOf(call.data['distributor_user'])),
  );
  api.post<Answers.Done>('users/sign_out', signOut);
  api.delete<Answers.Done>('distributor_users/sign_out', signOut);

  api.get<Answers.CustomerSource>('users/current_user', (call) => {
    const user = userOfKind(call, 'storeUser');
    const record = businessUserRecord(user, user.actingFor ?? user.merchantIds[0]);
    // The businesses are part of the answer unless the caller asks to leave them out.
    return flagOf(call.data['hide_associated_merchants'])
      ? record
      : { ...record, merchants: associatedMerchants(call, user) };
  });
  api.get<Answers.CustomerSource>('distributor_users', (call) =>
    businessUserRecord(userOfKind(call, 'distributorUser'), undefined),
  );

  api.post<Answers.Done>('users/reset_password', (call) => sendReset(call, 'storeUser'));
  api.post<Answers.Done>('distributor_users/reset_password', (call) => sendReset(call, 'distributorUser'));
  api.post<string>('users/send_confirmation', sendConfirmation);
  api.post<Answers.Done>('users/set_new_password', (call) => setNewPassword(call, recordOf(call.data['user'])));
  api.post<Answers.Done>('distributor_users/set_new_password', (call) =>
    setNewPassword(call, recordOf(call.data['distributor_user'])),
  );
  api.put<Answers.CustomerSource>('merchant_users/my_details', updateDetails);
  api.put<Answers.CustomerSource>('distributor_users/my_details', updateDetails);

  api.get<readonly Answers.CustomerMerchant[]>('distributor_users/associations/merchants', (call) =>
    associatedMerchants(call, userOfKind(call, 'distributorUser')),
  );
  api.get<readonly Answers.CustomerMerchant[]>('users/:userId/merchants', (call) => {
    const user = userOfKind(call, 'storeUser');
    // The id in the path has to be that of whoever is signed in; it doesn't open the list of
    // another user.
    if (user.id !== call.params['userId']) refuse('These are not your businesses.', ResultCode.authorizationError);
    return associatedMerchants(call, user);
  });
  api.post<Answers.Done>('users/:userId/merchants', (call) => {
    const user = userOfKind(call, 'storeUser');
    const merchantId = textOf(call.data['merchant_id']);
    if (user.id !== call.params['userId'] || !user.merchantIds.includes(merchantId)) {
      refuse('You may not act for this business.', ResultCode.authorizationError);
    }
    // Kept on the account and not in the session's slot, so the choice outlasts signing out and in
    // again.
    replaceAccount(call.session, { ...user, actingFor: merchantId });
    return {};
  });

  api.get<Answers.SignUpAvailability>(':entity/merchant_app_user/sign_up_availability', availability('storeUser'));
  api.get<Answers.SignUpAvailability>(':entity/distributor_user/sign_up_availability', availability('distributorUser'));
  // The kind of the other side makes no difference to the answer, so all three paths share one
  // handler.
  for (const kind of ['merchants', 'distributors', 'suppliers']) {
    api.get<Answers.SupplyLinkData>(`merchants/:linkedId/entities/${kind}/:otherId`, supplyLink);
  }
  api.get<Answers.SupplyLinkData>('distributors/:distributorId/entities/merchants/:linkedId', supplyLink);
};
