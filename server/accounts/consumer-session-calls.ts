/*
 * Registers the REST calls by which shoppers sign up, sign in, sign out, reset a lost password or
 * delete their account. The calls that let somebody in first settle who it is, by password, code,
 * social token or a fresh sign-up, and end in welcome, which signs the session in and answers with
 * the customer record. A refusal on the way ends the call, because refuse does not return, so
 * nobody is signed in by a failed check. Accounts and reset tokens are both looked up through the
 * session of the call.
 */
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { keptAccounts, sentCodes, type Account } from './accounts';
import { nextNumber } from '../per-visit';
import { customerRecord } from './user-records';
import { textOf, type RequestData } from '../rest/request-data';
import { checkCaptcha } from './captcha-tokens';
import { plainNumber, sendCode, useCode } from './one-time-codes';
import { hasNoPassword, passwordFits, signIn } from './sign-in';
import { personBehind } from './social-sign-in';
import { consumerOf, replaceAccount, requireConsumer } from './who';
import type { ApiCall, ApiRoutes } from '../rest/api';

const SHORTEST_PASSWORD = 8;

/**
 * Business users are kept in the same map. Without this filter, a store user's address would count
 * as taken when a shopper signs up with it.
 */
const consumers = (call: ApiCall): Account[] =>
  [...keptAccounts(call.session).values()].filter((account) => account.kind === 'consumer');

/**
 * Finds a shopper by e-mail address, ignoring case, or by the last ten digits of a phone number:
 * "+1 (212) 555-0147" is compared as 2125550147. The checks for an empty address and for fewer
 * than ten digits keep an empty identifier from matching accounts that lack one or the other.
 */
export const findConsumer = (call: ApiCall, identifier: string): Account | undefined =>
  consumers(call).find(
    (account) =>
      (account.email !== '' && account.email.toLowerCase() === identifier.trim().toLowerCase()) ||
      (plainNumber(identifier).length === 10 && plainNumber(account.phone_number) === plainNumber(identifier)),
  );

/**
 * signIn also brings the guest cart along, so a new way in should end here too, or the shopper's
 * cart stays behind.
 */
const welcome = (call: ApiCall, account: Account) => {
  signIn(call.session, account);
  return customerRecord(account);
};

/**
 * Gives back the password as text, ready to be stored. Nothing is trimmed here, so spaces count:
 * seven characters are refused, eight pass, and the confirmation has to match exactly, including
 * case.
 */
export const checkNewPassword = (password: unknown, confirmation: unknown): string => {
  const text = textOf(password);
  if (text.length < SHORTEST_PASSWORD)
    refuse('Choose a password of at least 8 characters.', ResultCode.invalidParameter);
  if (text !== textOf(confirmation)) refuse('The two passwords are not the same.', ResultCode.invalidParameter);
  return text;
};

/**
 * Stores a new shopper but does not sign him in; the callers pass the result to welcome. Without a
 * password the field is left out, and passwordFits then compares with the password of the
 * settings.
 */
export const createAccount = (call: ApiCall, person: RequestData, password?: string): Account => {
  const email = textOf(person['email']).trim();
  const phone = textOf(person['phone_number']).trim();
  if (!/^\S+@\S+\.\S+$/.test(email)) refuse('Enter a valid email address.', ResultCode.invalidParameter);
  // The phone number is optional. An empty one ends the condition without a second search, so only
  // the address is compared.
  if (findConsumer(call, email) ?? (phone && findConsumer(call, phone))) {
    refuse('There is an account with these details already. Please sign in.', ResultCode.invalidParameter);
  }
  // The first word becomes the first name and the rest the last name: "Ana Maria Silva" gives
  // "Ana" and "Maria Silva". A single word leaves the last name empty.
  const [firstName = '', ...lastNames] = textOf(person['name']).trim().split(/\s+/);
  return replaceAccount(call.session, {
    id: nextNumber(call.session),
    kind: 'consumer',
    first_name: firstName,
    last_name: lastNames.join(' '),
    email,
    phone_number: phone,
    date_of_birth: textOf(person['date_of_birth']) || null,
    confirmed_at: new Date().toISOString(),
    role: null,
    image: null,
    ...(password === undefined ? {} : { password }),
    addresses: [],
    billingAddresses: [],
    paymentMethods: [],
    merchantIds: [],
    storeCredits: {},
    notifications: { promotional_channels: [], topics: [] },
  });
};

/** Shoppers: signing up, in and out, and lost passwords. */
export const consumerSessionCalls = (api: ApiRoutes): void => {
  // One call serves two ways in. Without a token the password decides; with one, the code sent to
  // the phone number does, and the password is not looked at.
  api.post<Answers.Done>('users/customer/sign_in', (call) => {
    const { email, password, phone_number: phone, token } = call.data;
    const account = findConsumer(call, textOf(email) || textOf(phone));
    if (token === undefined) {
      // An unknown address and a wrong password share one answer, so the reply does not tell which
      // of the two it was.
      if (!account || !passwordFits(call.platform.settings, account, password)) {
        return refuse('The email address or the password is not correct.', ResultCode.authenticationError);
      }
      return welcome(call, account);
    }
    // The code is spent before the missing account is reported, so an unknown number needs a new
    // code afterwards. Codes are kept under the identifier exactly as it was sent, so the number
    // has to be written here as it was when the code was requested.
    useCode(call, textOf(phone), token);
    return welcome(call, account ?? refuse('We don’t know this phone number. Please sign up.', ResultCode.notFound));
  });

  // The address comes from the provider's proof, not from the request. A known shopper is signed
  // in; for a new one an account is made without a phone number or password.
  api.post<Answers.Done>('users/customer/openid_sign_in', (call) => {
    const { name, email } = personBehind(call.data);
    if (!email) {
      return refuse('We need an email address for your account. Please sign up with it.', ResultCode.missingParameter);
    }
    return welcome(call, findConsumer(call, email) ?? createAccount(call, { name, email }));
  });

  // Only the shopper is signed out; a business user signed in to the same session stays.
  api.post<Answers.Done>('users/customer/logout', (call) => {
    delete call.session.signedIn.consumer;
    return {};
  });

  api.get<Answers.CustomerSource>('users/customer/current', (call) => customerRecord(requireConsumer(call)));
  api.get<Answers.CustomerSource>('users/customer/full_info', (call) => ({
    Token: 'sample-client-token',
    ...customerRecord(requireConsumer(call)),
  }));

  // The phone number counts only when no address is sent. Without an account the answer is
  // "available" and both other flags are false; a reset is asked for when the account was made at
  // the till and has no password yet.
  api.post<Answers.SignUpAvailability>('users/customer/sign_up_availability', (call) => {
    const account = findConsumer(call, textOf(call.data['email']) || textOf(call.data['phone_number']));
    return {
      sign_up_availability: !account,
      should_show_reminder: account?.madeAt === 'another store',
      require_password_reset: account !== undefined && hasNoPassword(account),
    };
  });

  api.post<Answers.Done>('users/customer/sign_up', (call) => {
    // This comes first, so where the challenge is required it is used up even if the password is
    // refused next, and another try needs a new one.
    checkCaptcha(call);
    const password = checkNewPassword(call.data['password'], call.data['password_confirmation']);
    return welcome(call, createAccount(call, call.data, password));
  });

  api.post<Answers.Done>('users/customer/request_token', (call) => {
    sendCode(call, textOf(call.data['phone_number']) || textOf(call.data['email']));
    return 'We sent you a code.';
  });

  api.post<Answers.Done>('users/customer/token_sign_up', (call) => {
    // Proves the same number that createAccount then stores. The code is gone even if
    // createAccount refuses, for example because the address is taken.
    useCode(call, textOf(call.data['phone_number']), call.data['token']);
    return welcome(call, createAccount(call, call.data));
  });

  api.post<Answers.Done>('merchants/:merchantId/one_time_password/initiate_verification', (call) => {
    sendCode(call, textOf(call.data['identifier']));
    return {};
  });

  api.post<Answers.Done>('merchants/:merchantId/one_time_password/verify', (call) => {
    const identifier = textOf(call.data['identifier']);
    // The identifier may be a phone number or an address, but it must be the same text as in the
    // call that sent the code.
    useCode(call, identifier, call.data['verification_code']);
    return welcome(
      call,
      findConsumer(call, identifier) ?? refuse('We don’t know you yet. Please sign up.', ResultCode.notFound),
    );
  });

  // Whether an address has an account is nobody else's business, so the answer is always the same.
  api.get<Answers.Done>('users/customer/send_password', (call) => {
    const account = findConsumer(call, textOf(call.data['email']));
    if (account) {
      const token = `reset-${nextNumber(call.session)}`;
      // The token points to the account's id rather than its address, so the link still works if
      // the address changes in the meantime.
      sentCodes(call.session).set(token, account.id);
      console.log(`New password for ${account.email}: /reset-password?reset_password_token=${token}`);
    }
    return {};
  });

  api.post<Answers.Done>('users/customer/new_password', (call) => {
    const token = textOf(call.data['reset_email_token']);
    const account = keptAccounts(call.session).get(sentCodes(call.session).get(token) ?? '');
    if (!account)
      return refuse('This link is no longer valid. Please ask for a new one.', ResultCode.authenticationError);
    // Checked before the token is deleted, so a password that is too short or mistyped leaves the
    // link usable for another try.
    const password = checkNewPassword(call.data['password'], call.data['password_confirmation']);
    sentCodes(call.session).delete(token);
    replaceAccount(call.session, { ...account, password });
    return {};
  });

  api.delete<Answers.Done>('users/customer/merchant/:merchantId', (call) => {
    const account = consumerOf(call.session) ?? refuse('Please sign in first.', ResultCode.authenticationError);
    if (textOf(call.data['id']) !== call.params['merchantId'])
      refuse('Two different stores are named.', ResultCode.invalidParameter);
    // The account itself goes, not just its tie to one store. The sign-in has to be cleared with
    // it, or the session would name an account that no longer exists.
    keptAccounts(call.session).delete(account.id);
    delete call.session.signedIn.consumer;
    return {};
  });
};
