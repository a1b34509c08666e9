/*
 * Turns account operations, from sign-in to cards and addresses, into requests to the server. Each
 * factory takes the shared `RestCore` and returns functions that keep no state of their own: they
 * pick a path, shape the data and leave the sending to the client. A call wrapped in `dataOf`
 * yields the data of the server's envelope and rejects on a refusal; the others return what the
 * client gives them.
 */
import type { PaymentMethodRecord } from '../../../shared/payment-method';
import { dataOf } from '../answers';
import type { RestCore } from '../core';
import { apiPath } from '../paths';
import type {
  Address,
  CreditCardToken,
  CustomerAnswer,
  DistributorUser,
  Identifier,
  MerchantAppUser,
  UserDetails,
} from '../records';

const CURRENT_CUSTOMER = 'users/customer/current.json';

/** The ways to sign in. `bundleId` names the app, when it is one that asks. */
const signInRoutes = (client: RestCore) => {
  // Three providers share this route, and `provider` tells the server which one is meant. For
  // Apple the caller's data is spread first, so that nothing in it can replace the provider or the
  // ids.
  const openId = (data: object) => client.postJSON<CustomerAnswer>('users/customer/openid_sign_in.json', data);
  const customer = (data: object) => client.postJSON<CustomerAnswer>('users/customer/sign_in.json', data);
  return {
    // The shorthand properties make parameter names part of the request, so renaming a parameter
    // changes what is sent. The token's field differs between providers: `accessToken` here,
    // `access_token` for Google.
    facebook: (accessToken: string, merchant_id?: Identifier, date_of_birth?: string, bundleId?: string) =>
      openId({ provider: 'facebook', accessToken, merchant_id, date_of_birth, bundle_id: bundleId }),
    google: (access_token: string, merchant_id?: Identifier, date_of_birth?: string, bundleId?: string) =>
      openId({ provider: 'google', access_token, merchant_id, date_of_birth, bundle_id: bundleId }),
    /** `data` is what the sign-in with Apple gave. */
    apple: (data: object, merchantId?: Identifier, bundleId?: string) =>
      openId({ ...data, provider: 'apple', merchant_id: merchantId, bundle_id: bundleId }),
    emailPass: (email: string, password: string, bundleId?: string) =>
      customer({ email, password, bundle_id: bundleId }),
    /** With a code that was sent by text message. */
    token: (phone_number: string, token: string, bundleId?: string) =>
      customer({ phone_number, token, bundle_id: bundleId }),
    /** For business users. */
    universal: (email: string, password: string) =>
      client.postJSON<{ readonly merchant_app_user: MerchantAppUser }>('users/sign_in.json', {
        user: { email, password },
      }),
  };
};

export const sessionCalls = (client: RestCore) => ({
  signIn: { with: signInRoutes(client) },

  signUp: (
    email: string,
    name: string,
    phone_number: string | undefined,
    address: Address,
    date_of_birth: string | undefined,
    password: string,
    password_confirmation: string,
    merchant_id?: Identifier,
  ) =>
    client.postJSON<CustomerAnswer>('users/customer/sign_up.json', {
      email,
      name,
      phone_number,
      address,
      date_of_birth,
      password,
      password_confirmation,
      merchant_id,
    }),

  /** Makes an account with a code that was sent by text message. */
  signUpWithToken: (
    email: string,
    name: string,
    phone_number: string,
    country_code: string,
    date_of_birth: string | undefined,
    token: string,
    merchant_id?: Identifier,
  ) =>
    client.postJSON<CustomerAnswer>('users/customer/token_sign_up.json', {
      email,
      name,
      phone_number,
      country_code,
      date_of_birth,
      token,
      merchant_id,
    }),

  /** Sends that code. */
  sendLoginToken: (email: string | undefined, name: string | undefined, phone_number: string, country_code?: string) =>
    client.postJSON('users/customer/request_token.json', { email, name, phone_number, country_code }),

  /** Whether nobody has an account with the e-mail address or phone number yet. */
  signUpAvailability: (email?: string, phone_number?: string) =>
    client.postJSON<{ readonly sign_up_availability: boolean }>('users/customer/sign_up_availability.json', {
      ...(email ? { email } : {}),
      ...(phone_number ? { phone_number } : {}),
    }),

  // Gives the customer's data, not a boolean. A refusal, meaning any `result` other than 0,
  // rejects with the envelope's `description`, so callers have to handle the rejection.
  ifLoggedIn: () => dataOf(client.getJSON<CustomerAnswer>(CURRENT_CUSTOMER)),

  /** Mails a consumer the way to a new password. */
  sendPassword: (email: string, merchant_id?: Identifier) =>
    client.getJSON('users/customer/send_password.json', { email, merchant_id }),
  /** The same for a business user. */
  forgotPassword: (email: string) =>
    client.postJSON<string | { readonly message: string }>('users/reset_password.json', { email }),

  signOut: () => client.postJSON('users/customer/logout.json'),
  /** Ends the session of a business user. */
  universalSignOut: () => client.postJSON('users/sign_out.json'),
});

/** The user who is signed in. */
export const currentUserCalls = (client: RestCore) => ({
  // The same request as `ifLoggedIn`, but with the envelope left on: a refusal fulfils the
  // promise, and the caller has to look at `result`.
  getCurrentCustomerUser: () => client.getJSON<CustomerAnswer>(CURRENT_CUSTOMER),
  // `dataOf` takes off the envelope only; the user still lies under `merchant_app_user`.
  getCurrentMerchantUser: () =>
    dataOf(client.getJSON<{ readonly merchant_app_user: MerchantAppUser }>('users/current_user.json')),
  getCurrentDistributorUser: () => dataOf(client.getJSON<DistributorUser>('distributor_users.json')),
});

/**
 * One path for three operations that differ by method: GET reads, POST associates, DELETE removes.
 * As a template tag, `apiPath` receives the id apart from the fixed text, so it can tell an id's
 * slashes from the path's own.
 */
const atMerchant = (merchant: Identifier) => apiPath`users/customer/merchant/${merchant}.json`;

export const customerCalls = (client: RestCore) => ({
  userDetails: () => client.getJSON<UserDetails>('users/customer/full_info.json'),

  /** Store credit and the like. The order history has a call of its own. */
  getMerchantRelatedInfo: (merchant_id: Identifier) =>
    client.getJSON<{ readonly store_credits?: unknown; readonly referral_coupon?: unknown } | null>(
      atMerchant(merchant_id),
      { omit_history: true },
    ),
  associateToMerchant: (merchant_id: Identifier, push_token?: string) =>
    client.postJSON(atMerchant(merchant_id), { push_token }),
  // Changes one field per request: `updateCustomer('name', 'Ann')` sends `{ name: 'Ann' }`.
  updateCustomer: (field: string, value: unknown) =>
    client.postJSON<CustomerAnswer>('users/customer.json', { [field]: value }),
  // The request names the merchant twice, in the path and as `id`, but no customer.
  deleteCustomer: (merchant_id: Identifier) => client.deleteJSON(atMerchant(merchant_id), { id: merchant_id }),

  /** Stores the card behind the card processor's one-time reference. */
  addCreditCard: (nonce: string) => client.postJSON<CustomerAnswer>('users/customer/credit_card.json', { nonce }),
  // Writes the token into `cardData` itself, over any `card_token` there, so the caller's object
  // is changed by the call. Missing data is replaced by a new object.
  updateCreditCard: (cardToken: CreditCardToken, cardData: { is_default?: boolean; [key: string]: unknown }) =>
    client.postJSON<CustomerAnswer>(
      'users/customer/update_credit_card.json',
      Object.assign(cardData ?? {}, { card_token: cardToken }),
    ),
  removeCreditCard: (token: CreditCardToken) =>
    client.deleteJSON<CustomerAnswer>(apiPath`users/customer/credit_card/${token}.json`),
});

export interface NewPaymentMethod {
  /** A store's id followed by "_merchant". */
  readonly payment_receiver: string;
  readonly payment_gateway?: string;
  readonly [key: string]: unknown;
}

export const paymentMethodCalls = (client: RestCore) => ({
  // Takes the bare id and builds the receiver from it, 7 becoming `7_merchant`, whereas `store`
  // expects the finished receiver.
  list: (merchantId: Identifier) =>
    client.getJSON<PaymentMethodRecord[]>('payments/customers/payment_methods.json', {
      payment_receiver: `${merchantId}_merchant`,
    }),
  store(params: NewPaymentMethod) {
    // Throws at once instead of returning a rejected promise, and before anything is sent. Missing
    // `params` and an empty receiver end in the same error; the form of the receiver is not
    // checked.
    if (!params?.payment_receiver) throw new Error('payment method params must contain a payment_receiver');
    return client.postJSON<PaymentMethodRecord[]>('payments/customers/payment_methods.json', params);
  },
});

export interface AddressList {
  /** All addresses of the kind that the request changed. */
  readonly addresses: Address[];
}

/**
 * These values are also segments of the request paths, so they can't be renamed freely.
 */
type AddressKind = 'address' | 'billing_address';

/** `params` go with the address, for instance whether it becomes the default. */
export const addressCalls = (client: RestCore) => {
  // Fixing the kind first lets three functions serve both kinds of address. `address` comes after
  // the spread, so an entry of that name in `params` can't replace it.
  const add = (kind: AddressKind) => (address: Address, params?: object) =>
    client.postJSON<AddressList>(`users/customer/${kind}.json`, { ...params, address });
  // Sends the changed fields at the top level, not under `address` as `add` does.
  const edit = (kind: AddressKind) => (id: Identifier, params: Partial<Address>) =>
    client.postJSON<AddressList>(apiPath`users/customer/${kind}/${id}.json`, params);
  const remove = (kind: AddressKind) => (address_id: Identifier) =>
    client.deleteJSON<AddressList>(apiPath`users/customer/${kind}/${address_id}.json`);
  return {
    addDeliveryAddress: add('address'),
    addBillingAddress: add('billing_address'),
    editDeliveryAddress: edit('address'),
    editBillingAddress: edit('billing_address'),
    deleteDeliveryAddress: remove('address'),
    deleteBillingAddress: remove('billing_address'),
  };
};
