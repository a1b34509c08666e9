/*
 * Signs consumers in by provider, password or phone token, signs them up, and changes their
 * details, preferences and addresses. The provider sign-ins share `openIdSignIn`, which merges the
 * road's campaign values and the provider's proof into one body. The address book is a separate
 * set of calls, where updates and the choice of defaults go through one `change` helper. No
 * session is held here: the methods hand a request to the road and return its result.
 */
import { restPath } from '../../../shared/rest-path';
import type { AddressRecord } from '../../models/address';
import type { CustomerSource } from '../../models/customer-record';
import type {
  AddressBook,
  NotificationPreferences,
  SignUpAvailability,
  UnifiedSignup,
} from '../answers/account-answers';
import type { RequestRoad } from '../request-road';
import type { Done, Fields, MaybeId } from './call-types';

/**
 * A sign-up by password sends an address whose parts are all null. The object is shared by all
 * those requests, so nothing may write to it.
 */
const NO_ADDRESS = { state: null, city: null, street_address: null, zipcode: null, apt: null };

/** Signing in, signing up and the account of a consumer. */
export const consumerCalls = (road: RequestRoad) => {
  // The proof is spread last, so its fields win over the campaign and over the named ones. The
  // field that carries the token differs by provider, which is why each caller builds its own
  // proof.
  const openIdSignIn = (provider: string, merchant_id: MaybeId, bundle_id: MaybeId, proof: Fields) =>
    road.postJSON<Done>('users/customer/openid_sign_in.json', {
      provider,
      merchant_id,
      bundle_id,
      ...road.campaign,
      ...proof,
    });
  const preferencesPath = (merchantId: MaybeId) => () =>
    restPath`users/customer/merchant/${merchantId}/notification_preference`;

  return {
    facebookSignIn: (accessToken: string, merchantId: MaybeId, bundleId?: MaybeId) =>
      openIdSignIn('facebook', merchantId, bundleId, { accessToken }),
    googleSignIn: (token: string, merchantId: MaybeId, bundleId?: MaybeId) =>
      openIdSignIn('google_jwt', merchantId, bundleId, { token }),
    // The answer is spread whole into the body, so whatever fields it holds are sent, and one
    // called `merchant_id` would replace the argument.
    appleSignIn: (answer: Fields, merchantId: MaybeId, bundleId?: MaybeId) =>
      openIdSignIn('apple', merchantId, bundleId, answer),
    // Differs from `googleSignIn` in both the provider's name and the field of the token, so the
    // two kinds of token can't be swapped.
    googleNonJwtSignIn: (access_token: string, merchantId: MaybeId, bundleId?: MaybeId) =>
      openIdSignIn('google', merchantId, bundleId, { access_token }),
    signIn: (email: string, password: string, merchant_id: MaybeId) =>
      road.postJSON<Done>('users/customer/sign_in.json', { email, password, merchant_id, ...road.campaign }),
    signOut: () => road.postJSON<Done>('users/customer/logout.json'),
    resetPassword: (email: string, merchant_id: MaybeId) =>
      road.getJSON<Done>('users/customer/send_password.json', { email, merchant_id }),
    // `name` is a record of further fields, not a text. Being spread last, it could replace the
    // fields before it.
    newPassword: (reset_email_token: string, password: string, password_confirmation: string, name?: Fields) =>
      road.postJSON<Done>('users/customer/new_password.json', {
        reset_email_token,
        password,
        password_confirmation,
        ...name,
      }),
    // Only a contact that was given appears in the body: a call with just an email sends no
    // `phone_number` field at all.
    signUpAvailability: (email?: string, phone_number?: string) =>
      road.postJSON<SignUpAvailability>('users/customer/sign_up_availability.json', {
        ...(email && { email }),
        ...(phone_number && { phone_number }),
      }),
    signUp: (
      email: string,
      name: string,
      password: string,
      password_confirmation: string,
      merchant_id: MaybeId,
      qz_captcha_token?: string,
    ) =>
      road.postJSON<Done>('users/customer/sign_up.json', {
        email,
        name,
        password,
        password_confirmation,
        qz_captcha_token,
        address: NO_ADDRESS,
        date_of_birth: null,
        merchant_id,
        ...road.campaign,
      }),
    tokenSignUp: (email: string, name: string, phone_number: string, token: string, merchant_id: MaybeId) =>
      road.postJSON<Done>('users/customer/token_sign_up.json', { email, name, phone_number, token, merchant_id }),
    /** Somebody who is known by his number gives neither address nor name. */
    requestToken: (email: string | null, name: string | null, phone_number: string) =>
      road.postJSON<Done>('users/customer/request_token.json', { email, name, phone_number }),
    // Shares its path with the sign-in by password; the phone number and token stand in for email
    // and password. Unlike there, no campaign values are added.
    tokenLogIn: (phone_number: string, token: string, merchant_id: MaybeId) =>
      road.postJSON<Done>('users/customer/sign_in.json', { phone_number, token, merchant_id }),
    // Starts what `oneTimePasswordVerify` completes. Nothing is kept between the two, so the
    // caller has to pass the identifier, its type and the merchant again.
    oneTimePasswordInitiate: (identifier: string, identifier_type: string, merchantId: MaybeId) =>
      road.postJSON<Done>(() => restPath`merchants/${merchantId}/one_time_password/initiate_verification.json`, {
        identifier_type,
        identifier,
      }),
    oneTimePasswordVerify: (
      identifier: string,
      identifier_type: string,
      verification_code: string,
      merchantId: MaybeId,
    ) =>
      road.postJSON<Done>(() => restPath`merchants/${merchantId}/one_time_password/verify.json`, {
        identifier_type,
        identifier,
        verification_code,
      }),
    updateDetails: (details: Fields) => road.postJSON<CustomerSource>('users/customer.json', details),
    // Reading and updating call `_doJSON` directly with the same path and the same two flags; only
    // the verb and the fields differ. Change the flags in both places together.
    getNotificationPreferences: (merchantId: MaybeId) =>
      road._doJSON<NotificationPreferences>('GET', preferencesPath(merchantId), {}, false, true),
    updateNotificationPreferences: (merchantId: MaybeId, preferences: Fields) =>
      road._doJSON<NotificationPreferences>('POST', preferencesPath(merchantId), preferences, false, true),
    // The merchant is the page's entity, read when the path is built, and the `?.` lets a missing
    // entity reach `restPath` as undefined instead of throwing here.
    unifiedSignup: (signup_state: unknown, name?: Fields) =>
      road.postJSON<UnifiedSignup>(() => restPath`merchants/${road.config.actualEntity?.id}/unified_signup.json`, {
        signup_state,
        ...name,
      }),
    // Without an argument this concerns the merchant of the page. The id goes into the path and is
    // also passed along as a field.
    deleteAccount: (id: MaybeId = road.config.merchantId) =>
      road.deleteJSON<Done>(() => restPath`users/customer/merchant/${id}.json`, false, { id }),
  };
};

/** The address book of a consumer. Every change answers with the whole book. */
export const addressCalls = (road: RequestRoad) => {
  // The address supplies only the id for the path, and the fields decide what is sent: `update`
  // passes the whole address, the two default setters a single flag. The spread makes a shallow
  // copy, so the caller's own object isn't handed on.
  const change = (address: AddressRecord, fields: object) =>
    road.postJSON<AddressBook>(() => restPath`users/customer/address/${address.id}.json`, { ...fields });
  return {
    // A new address becomes the default unless the caller passes false.
    add: (address: AddressRecord, isDefault = true) =>
      road.postJSON<AddressBook>('users/customer/address.json', { default: isDefault, address }),
    update: (address: AddressRecord) => change(address, address),
    delete: (address: AddressRecord) =>
      road.deleteJSON<AddressBook>(() => restPath`users/customer/address/${address.id}.json`),
    // Only the flag is sent, so edits made to the address object are not saved by this call; they
    // need `update`.
    setDefault: (address: AddressRecord) => change(address, { default: true }),
    setDefaultBilling: (address: AddressRecord) => change(address, { default_billing_address: true }),
  };
};
