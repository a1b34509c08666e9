/*
 * Signs up people of bars and shops, and ties their stores to the distributor. A call first has
 * its person checked, then its numbers compared with the supplied stores, and only then does
 * `welcome` make an account, so a refusal leaves nothing behind. Which numbers count is a setting
 * of the site in `session.site.signUp`. A store that the distributor knows is linked at once; any
 * other can be linked later through `makeLink`, when its owner is signed in.
 */
import type * as Answers from '../../src/core/rest/answers';
import { nextNumber } from '../per-visit';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { flagOf, textOf, textsOf } from '../rest/request-data';
import { DISTRIBUTOR, withFields } from '../stores/stores';
import { findPlace } from '../stores/places';
import { SUPPLIED_STORES, type SuppliedStore } from '../stores/supplied-stores';
import { keptAccounts, type Account } from './accounts';
import { checkNewPassword } from './consumer-session-calls';
import { findAccount } from './sign-in';
import { linkedStores } from './supply-links';
import { replaceAccount, requireBusinessUser } from './who';

/**
 * Spaces, dashes and letters don't count in a license number: `NY-12 345` equals `12345`.
 */
const digitsOf = (text: string): string => text.replace(/\D/g, '');

/** The stores that have the numbers for which this site asks; all are possible where it asks for none. */
const storesOfNumbers = ({ data, session }: ApiCall): readonly SuppliedStore[] => {
  const { method } = session.site.signUp;
  const license = digitsOf(textOf(data['license_number']));
  const account = textOf(data['external_account_id']);
  // Where the site asks for no number, this very array is returned, and `signUp` recognises the
  // case by that. A copy would break it.
  let stores = SUPPLIED_STORES;
  if (method.includes('license')) {
    stores = stores.filter((store) => digitsOf(store.license_number) === license);
    if (stores.length === 0) refuse('We don’t know this license number.', ResultCode.notFound);
  }
  // New customers have no account number yet.
  if (method.includes('account_number') && (account || !method.includes('license'))) {
    stores = stores.filter((store) => store.external_account_id === account);
    if (stores.length === 0) refuse('We don’t know this account number.', ResultCode.notFound);
  }
  return stores;
};

/**
 * A store belongs to the store user who has it as his first business; further businesses in his
 * list don't make him its owner.
 */
const ownerOf = ({ session }: ApiCall, storeId: string): Account | undefined =>
  [...keptAccounts(session).values()].find(
    ({ kind, merchantIds }) => kind === 'storeUser' && merchantIds[0] === storeId,
  );

const checkDistributor = ({ data }: ApiCall): void => {
  if (textOf(data['distributor_id']) !== DISTRIBUTOR.id) refuse('Whose customer is this?', ResultCode.missingParameter);
};

/** Turns down whoever can't get an account, before anything is made. */
const checkPerson = (call: ApiCall): string => {
  const { data, session } = call;
  checkDistributor(call);
  if (!textOf(data['first_name']).trim() || !textOf(data['last_name']).trim()) {
    refuse('Please tell us your name.', ResultCode.missingParameter);
  }
  if (!/^\S+@\S+\.\S+$/.test(textOf(data['email'])))
    refuse('Enter a valid email address.', ResultCode.invalidParameter);
  // Exactly ten digits: `9145550121` passes, the same number with `+1` or dashes doesn't.
  if (!/^\d{10}$/.test(textOf(data['phone_number'])))
    refuse('Enter a valid phone number.', ResultCode.invalidParameter);
  // Only store users are searched, so a consumer may sign up here with the email he already has.
  if (findAccount(session, 'storeUser', data['email'])) {
    refuse('For this email address an account already exists. Please sign in.', ResultCode.invalidParameter);
  }
  if (session.site.signUp.needsAddress && !textOf(data['address'])) {
    refuse('Please choose the address of your store from the suggestions.', ResultCode.missingParameter);
  }
  // Hands the checked password back, ready for `welcome`.
  return checkNewPassword(data['password'], data['password_confirmation']);
};

/** Makes the account. A store that nobody knew has to be verified before it can order. */
const welcome = (call: ApiCall, password: string, known?: SuppliedStore): string => {
  const { data, session } = call;
  const [firstName, lastName] = [textOf(data['first_name']).trim(), textOf(data['last_name']).trim()];
  // An unknown store is named after its owner, as in `Rosa Lindqvist’s store`, and has no address
  // when the place isn't found.
  const ownStore: SuppliedStore = known ?? {
    id: nextNumber(session),
    name: `${firstName} ${lastName}’s store`,
    dba_name: '',
    address: findPlace(textOf(data['address'])) ?? null,
    license_number: textOf(data['license_number']),
    license_expiration_date: '',
    phone_number: textOf(data['phone_number']),
    premise_type: 'On-premise',
  };
  // `confirmed_at` is set right away, so the account can sign in without following a link first.
  // The session isn't signed in here.
  replaceAccount(session, {
    id: nextNumber(session),
    kind: 'storeUser',
    first_name: firstName,
    last_name: lastName,
    email: textOf(data['email']).trim(),
    phone_number: textOf(data['phone_number']),
    date_of_birth: null,
    confirmed_at: new Date().toISOString(),
    role: 'owner',
    image: null,
    password,
    addresses: [],
    billingAddresses: [],
    paymentMethods: [],
    merchantIds: [ownStore.id],
    ownStore,
    storeCredits: {},
    notifications: {},
  });
  // Without this entry `supplyLink` answers that the store is not verified yet.
  if (known) linkedStores(session).add(known.id);
  return `Your account for ${ownStore.name} is ready. Please sign in.`;
};

const signUp = (call: ApiCall): Answers.WholesaleSignUp => {
  const password = checkPerson(call);
  const stores = storesOfNumbers(call);
  const asksForNone = stores === SUPPLIED_STORES;
  // Just lists the stores that fit, and makes no account. The person has been checked by then all
  // the same.
  if (flagOf(call.data['list_possible_merchants'])) {
    const fields = textsOf(call.data['only_fields']);
    return { merchants: asksForNone ? [] : stores.map((store) => withFields(store, fields)) };
  }
  if (asksForNone) return welcome(call, password);
  // Several stores can share a number, so the first without an owner is taken. `stores[0]` below
  // exists, because `storesOfNumbers` refuses an empty result.
  const free = stores.find(({ id }) => !ownerOf(call, id));
  return free
    ? welcome(call, password, free)
    : refuse(`Somebody from ${stores[0]!.name} has already signed up.`, ResultCode.invalidParameter);
};

const takeOwnership = (call: ApiCall): string => {
  const password = checkPerson(call);
  const id = textOf(call.data['merchant_id']);
  // Without an id the store is a new one: no numbers are compared, and it starts unlinked.
  if (!id) return welcome(call, password);
  // The id has to be among the stores that fit the numbers sent along, where the site asks for
  // any.
  const store =
    storesOfNumbers(call).find((known) => known.id === id) ?? refuse('We don’t know this store.', ResultCode.notFound);
  if (ownerOf(call, id)) refuse(`${store.name} belongs to somebody else.`, ResultCode.authorizationError);
  return welcome(call, password, store);
};

/** Lets the store of who is signed in order here, when its numbers are those of a customer. */
const makeLink = (call: ApiCall): string => {
  const user = requireBusinessUser(call);
  if (user.kind !== 'storeUser') refuse('Only stores have to be verified.', ResultCode.authorizationError);
  checkDistributor(call);
  // A store is free when nobody owns it or when this user does. Users are compared as objects, so
  // `requireBusinessUser` has to give the kept record and not a copy.
  const isFree = storesOfNumbers(call).some(({ id }) => [undefined, user].includes(ownerOf(call, id)));
  if (!isFree) refuse('Somebody from this store has already signed up.', ResultCode.invalidParameter);
  // The link is for the id of his own store, not for that of the record whose numbers fitted,
  // since `supplyLink` asks by the ids in `merchantIds`.
  linkedStores(call.session).add(user.merchantIds[0]!);
  return `Thank you, your store is verified. You can order from ${DISTRIBUTOR.name} now.`;
};

/** How the people of bars and shops get an account with their distributor. */
export const businessSignUpCalls = (api: ApiRoutes): void => {
  // Tells the sign-up form which numbers to ask for, from the same settings that the checks above
  // read.
  api.get<Answers.EntityInfo>(':entity/info', ({ session }) => ({
    merchant_signup_validation_method: session.site.signUp.method,
    merchant_signup_require_address: session.site.signUp.needsAddress,
  }));
  api.post<Answers.WholesaleSignUp>('merchant_app_users/wholesale_sign_up', signUp);
  api.post<string>('merchant_app_users/take_ownership_over_merchant', takeOwnership);
  api.post<string>('merchant_app_users/wholesale_link_creation', makeLink);
};
