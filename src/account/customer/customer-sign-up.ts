/*
 * Turns what a sign-up form holds into an account and a signed-in customer, in one step with a
 * password or in two with a code. Both ways check the required fields first, pick the fields to
 * send by name, and end in the same private method, which posts them within `SingleSignIn.run`.
 * For the code, `initTokenUser` has to come before `createUserWithToken`; nothing is kept here
 * between the two, so the caller passes the customer's details again.
 */
import { Injectable, inject } from '@angular/core';
import type { CustomerModel } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product';
import type { RestParameters } from '../../core/rest/standalone-api-client';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { SpinnerService } from '../../kit/dialogs/spinner.service';
import type { LoginType } from './customer-of-page';
import { SingleSignIn } from './single-sign-in';

/**
 * Everything is optional because one shape serves both ways; `demand` decides at run time what
 * each needs.
 */
export interface NewCustomer {
  readonly email?: string;
  readonly name?: string;
  readonly phone_number?: string;
  readonly country_code?: string | number;
  readonly date_of_birth?: string;
  readonly password?: string;
  readonly password_confirmation?: string;
  /** What the challenge gave, where the store wants one. */
  readonly qz_captcha_token?: string;
}

const PASSWORD_FIELDS = ['email', 'name', 'password', 'password_confirmation'] as const;
const CODE_FIELDS = ['email', 'name', 'phone_number', 'country_code'] as const;
const NO_ADDRESS = { state: '', city: '', street_address: '', zipcode: '', apt: '' };

/**
 * A falsy value counts as missing, so an empty name fails just as an absent one does. The error
 * lists all the required fields, not only the missing one, and reaches callers as a rejection
 * because the methods that call this are async.
 */
function demand(user: NewCustomer, fields: readonly (keyof NewCustomer)[]): void {
  if (!fields.every((field) => user[field])) throw new Error(`Must include ${fields.join(', ')}`);
}

/**
 * Makes accounts, with a password or with a code that comes to the phone. The new customer is signed in when the promise
 * settles; a failure is the screen's to show.
 */
@Injectable({ providedIn: 'root' })
export class CustomerSignUp {
  private readonly signIn = inject(SingleSignIn);
  private readonly spinner = inject(SpinnerService);
  private readonly vornNet = inject(VornNetService);

  async createUser(user: NewCustomer, merchant_id?: Identifier): Promise<CustomerModel | undefined> {
    demand(user, PASSWORD_FIELDS);
    const { email, name, phone_number, date_of_birth, password, password_confirmation, qz_captcha_token } = user;
    // Fields are picked by name, so anything else on `user`, such as an `id`, is not sent.
    const account = { email, name, phone_number, date_of_birth, password, password_confirmation, qz_captcha_token };
    return this.signUp('users/customer/sign_up.json', { ...account, address: NO_ADDRESS, merchant_id }, 'password');
  }

  /** Sends the code that `createUserWithToken` asks for. */
  async initTokenUser(user: NewCustomer): Promise<unknown> {
    demand(user, CODE_FIELDS);
    const { email, name, phone_number, country_code } = user;
    const person = { email, name, phone_number, country_code };
    return this.spinner.during(this.vornNet.postJSON('users/customer/request_token.json', person));
  }

  async createUserWithToken(
    user: NewCustomer,
    token: string,
    merchant_id?: Identifier,
  ): Promise<CustomerModel | undefined> {
    demand(user, CODE_FIELDS);
    const { email, name, phone_number, country_code, date_of_birth } = user;
    const account = { email, name, phone_number, country_code, date_of_birth };
    return this.signUp('users/customer/token_sign_up.json', { ...account, token, merchant_id }, 'token');
  }

  /**
   * The request is made inside the callback, so `run`, which gets the e-mail address, decides
   * whether it is sent at all.
   */
  private signUp(path: string, account: RestParameters, type: LoginType): Promise<CustomerModel | undefined> {
    return this.signIn.run(
      String(account['email']),
      (customers) => customers.detailsAfter(this.vornNet.postJSON(path, { ...account })),
      type,
    );
  }
}
