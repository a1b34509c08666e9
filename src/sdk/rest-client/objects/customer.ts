import type { PaymentMethodRecord } from '../../../shared/payment-method';
import type { PendingAnswer } from '../../../shared/request';
import type { Envelope } from '../../../shared/result-codes';
import { restClient } from '../published-client';
import type { CustomerAnswer, CustomerUser, Identifier, MerchantAppUser, UserDetails } from '../records';
import { CustomerAccount, paymentMethods } from './customer-account';
import type { EntityType } from './customer-record';
import { orderCustomer, type FinalCustomer, type OrderingCustomer } from './order-customer';

/** What a customer signs in with; which fields are needed depends on the way. */
export interface Credentials {
  readonly email?: string;
  readonly password?: string;
  readonly phone_number?: string;
  readonly token?: string;
  readonly accessToken?: string;
  readonly access_token?: string;
  readonly date_of_birth?: string;
  readonly [key: string]: unknown;
}

export type SignInRoute = 'user' | 'facebook' | 'google' | 'token' | 'apple' | 'universal';

export interface NewUser {
  readonly email: string;
  readonly name: string;
  readonly phone_number?: string;
  readonly date_of_birth?: string;
}

export interface NewPasswordUser extends NewUser {
  readonly password: string;
  readonly password_confirmation: string;
}

export interface NewPhoneUser extends NewUser {
  readonly phone_number: string;
  readonly country_code: string;
}

const PASSWORD_USER = ['email', 'name', 'password', 'password_confirmation'];
const PHONE_USER = ['email', 'name', 'phone_number', 'country_code'];
const NO_ADDRESS = { state: '', city: '', street_address: '', zipcode: '', apt: '' };

function demand(user: object, fields: readonly string[]): void {
  if (!fields.every((field) => Reflect.get(user ?? {}, field))) throw new Error(`Must include ${fields.join(', ')}`);
}

/** Sign-ups and code requests count an answer without a result as accepted. */
const accepted = ({ result }: Envelope): boolean => (result ?? 0) === 0;

type SignIn = (
  credentials: Credentials,
  merchantId?: Identifier,
  bundleId?: string,
) => PendingAnswer<Envelope<CustomerAnswer>>;

const text = (value: unknown) => value as string;

const ROUTES: Readonly<Record<Exclude<SignInRoute, 'universal'>, SignIn>> = {
  user: ({ email, password }, _merchant, bundle) =>
    restClient().signIn.with.emailPass(text(email), text(password), bundle),
  token: ({ phone_number, token }, _merchant, bundle) =>
    restClient().signIn.with.token(text(phone_number), text(token), bundle),
  facebook: ({ accessToken, date_of_birth }, merchant, bundle) =>
    restClient().signIn.with.facebook(text(accessToken), merchant, date_of_birth, bundle),
  google: ({ access_token, date_of_birth }, merchant, bundle) =>
    restClient().signIn.with.google(text(access_token), merchant, date_of_birth, bundle),
  apple: (credentials, merchant, bundle) => restClient().signIn.with.apple(credentials, merchant, bundle),
};

/**
 * The older screens' customer. Its static operations sign somebody in, up, or back in from the browser's cookies; each
 * hands the customer over only when he is complete.
 */
export class Customer extends CustomerAccount {
  /** Sends a sign-in code to the phone of somebody who has an account. */
  static sendLoginToken(user: { readonly phone_number: string }): Promise<unknown> {
    if (!user?.phone_number) throw new Error("Must include the user's phone number");
    return this.codeSent(
      restClient().sendLoginToken(undefined, undefined, user.phone_number),
      'Failed sending a new code to the user: ',
    );
  }

  /** The same for somebody who is about to make one. */
  static initUserWithToken(user: NewPhoneUser): Promise<unknown> {
    demand(user, PHONE_USER);
    return this.codeSent(
      restClient().sendLoginToken(user.email, user.name, user.phone_number, user.country_code),
      'Failed creating a new user: ',
    );
  }

  private static async codeSent(request: Promise<Envelope>, complaint: string): Promise<unknown> {
    const answer = await request;
    if (!accepted(answer)) throw complaint + answer.description;
    return answer.data;
  }

  static logIn(
    route: SignInRoute,
    credentials: Credentials,
    merchantId?: Identifier,
    packageName?: string,
  ): Promise<Customer> {
    const known = route === 'universal' || Object.hasOwn(ROUTES, route);
    if (!known || !credentials) {
      throw new Error('type must be user, token, facebook, apple, google or universal and have data');
    }
    return route === 'universal'
      ? this.businessLogIn(credentials)
      : this.consumerLogIn(route, ROUTES[route](credentials, merchantId, packageName), merchantId);
  }

  private static async consumerLogIn(
    route: string,
    request: Promise<Envelope<CustomerAnswer>>,
    merchantId?: Identifier,
  ): Promise<Customer> {
    const answer = await request;
    if (answer.result !== 0) throw answer;
    return new Customer().getUserDetails(answer.data.customer_user, route, merchantId);
  }

  private static async businessLogIn({ email, password }: Credentials): Promise<Customer> {
    const answer = await restClient().signIn.with.universal(text(email), text(password));
    if (answer.result !== 0) throw answer;
    const user = answer.data.merchant_app_user;
    return Object.assign(new Customer(), {
      name: user.name,
      email: user.email,
      merchant: user.merchant,
      type: 'MerchantAppUser',
    });
  }

  static createUser(user: NewPasswordUser, merchantId?: Identifier): Promise<Customer> {
    demand(user, PASSWORD_USER);
    const { email, name, phone_number, date_of_birth, password, password_confirmation } = user;
    return this.signedUp(
      restClient().signUp(
        email,
        name,
        phone_number,
        NO_ADDRESS,
        date_of_birth,
        password,
        password_confirmation,
        merchantId,
      ),
      merchantId,
    );
  }

  static createUserWithToken(user: NewPhoneUser, token: string, merchantId?: Identifier): Promise<Customer> {
    demand(user, PHONE_USER);
    const { email, name, phone_number, country_code, date_of_birth } = user;
    return this.signedUp(
      restClient().signUpWithToken(email, name, phone_number, country_code, date_of_birth, token, merchantId),
      merchantId,
    );
  }

  private static async signedUp(
    request: Promise<Envelope<CustomerAnswer>>,
    merchantId?: Identifier,
  ): Promise<Customer> {
    const answer = await request;
    // eslint-disable-next-line no-restricted-syntax -- older screens show what they get
    if (!accepted(answer)) throw `Failed creating a new user: ${answer.description}`;
    return new Customer().getUserDetails(answer.data.customer_user, 'user', merchantId);
  }

  /** The customer whom the browser's cookies still know; fails with null when there is none. */
  static async fromCookie(merchantId?: Identifier): Promise<Customer> {
    const answer = await restClient().Customer.getCurrentCustomerUser();
    if (answer.result !== 0) throw null;
    return new Customer().getUserDetails(answer.data.customer_user, 'user', merchantId);
  }

  static fromEntity(entity: MerchantAppUser, entityType: EntityType): Customer {
    const { name, email, phone } = entity;
    return Object.assign(new Customer(), { name, email, phone_number: phone, entityType, rawEntity: entity });
  }

  static forgotPassword(email: string, merchantId?: Identifier): PendingAnswer<Envelope> {
    return restClient().sendPassword(email, merchantId);
  }

  /** The customer's means of payment at a store, as the server sends them. */
  static async getPaymentMethods(merchantId: Identifier): Promise<PaymentMethodRecord[]> {
    const answer = await restClient().paymentMethods.list(merchantId);
    // eslint-disable-next-line no-restricted-syntax -- older screens show what they get
    if (answer.result !== 0) throw `Failed getting payment methods: ${answer.description}`;
    return answer.data;
  }

  static generateCustomer(customer: OrderingCustomer): FinalCustomer {
    return orderCustomer(customer);
  }

  /** Fills the customer with all that the server knows, or else with the record at hand, and marks him signed in. */
  async getUserDetails(record: CustomerUser, route: string, merchantId?: Identifier): Promise<this> {
    const details = await this.userDetails();
    if (details.result === 0) {
      const cards = await this.cardsAt(merchantId);
      this.setUserInClient(details.data.customer_user, cards);
      this.client_token = details.data.Token ?? null;
    } else {
      this.setUserInClient(record, []);
    }
    this.loggedIn[route] = true;
    return this;
  }

  /** Cards that can't be had are no reason to refuse a sign-in. */
  private async cardsAt(merchantId?: Identifier) {
    if (merchantId == null) return [];
    try {
      const answer = await restClient().paymentMethods.list(merchantId);
      return answer.result === 0 ? paymentMethods(answer.data) : [];
    } catch {
      return [];
    }
  }

  userDetails(): PendingAnswer<Envelope<UserDetails>> {
    return restClient().userDetails();
  }

  /** Fills the customer when the browser's cookies still hold a sign-in. */
  currentUser(merchantId?: Identifier): void {
    const load = async () => {
      const answer = await restClient().Customer.getCurrentCustomerUser();
      if (answer.result === 0) await this.getUserDetails(answer.data.customer_user, 'user', merchantId);
    };
    load().catch(() => undefined);
  }

  /** Ends the session on the server; the caller then drops this customer. */
  logOut(): PendingAnswer<Envelope> {
    return restClient().signOut();
  }

  deleteCustomer(merchantId: Identifier): PendingAnswer<Envelope> {
    return restClient().deleteCustomer(merchantId);
  }
}
