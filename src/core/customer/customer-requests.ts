import { inject } from '@angular/core';
import type { EntityReference } from '../../shared/rest-path';
import type { PaymentMethod } from '../../shared/payment-method';
import { ConfigManagerService } from '../configuration/config-manager.service';
import { CustomerSource, toPaymentMethods } from '../models/customer-record';
import type { Identifier } from '../models/product-record';
import { VornNetService } from '../rest/vorn-net.service';
import { Outcome } from '../state/outcome';
import { AppShellService } from './app-shell.service';

type Fields = Readonly<Record<string, unknown>>;
type Id = Identifier | undefined;

export interface NewPaymentMethod {
  readonly paymentGateway?: string;
  readonly paymentMethodNonce?: unknown;
  /** Who is paid, written `<id>_<type>`; by default the store of this page. */
  readonly receiver?: string;
  readonly merchant_id?: Identifier;
}

/**
 * The requests about a customer that leave the current one as he is.
 *
 * Each is sent at the call. Sign-ins and sign-ups give the new user's record, which the screen that asked hands to
 * `afterCustomerSignIn`.
 */
export abstract class CustomerRequests {
  protected readonly vornNet = inject(VornNetService);
  protected readonly config = inject(ConfigManagerService);
  protected readonly appShell = inject(AppShellService);

  /** The signed-in user with all details. Fails when nobody is signed in. */
  userDetails(): Outcome<CustomerSource> {
    return this.detailsAfter(this.vornNet.Customer.getCurrentUser());
  }

  signIn(email: string, password: string, merchantId?: Id): Outcome<CustomerSource> {
    const { Customer } = this.vornNet;
    return this.signedIn(
      this.config.portfolioMode ? Customer.signIn(email, password) : Customer.signIn(email, password, merchantId),
    );
  }

  facebookSignIn(accessToken: string, merchantId: Id, bundleId?: string): Outcome<CustomerSource> {
    return this.signedIn(this.vornNet.Customer.facebookSignIn(accessToken, merchantId, bundleId));
  }

  googleSignIn(token: string, merchantId: Id, bundleId?: string): Outcome<CustomerSource> {
    return this.signedIn(this.vornNet.Customer.googleSignIn(token, merchantId, bundleId));
  }

  googleNonJwtSignIn(accessToken: string, merchantId: Id, bundleId?: string): Outcome<CustomerSource> {
    return this.signedIn(this.vornNet.Customer.googleNonJwtSignIn(accessToken, merchantId, bundleId));
  }

  appleSignIn(answer: Fields, merchantId: Id, bundleId?: string): Outcome<CustomerSource> {
    return this.signedIn(this.vornNet.Customer.appleSignIn(answer, merchantId, bundleId));
  }

  tokenLogIn(phoneNumber: string, token: string, merchantId: Id): Outcome<CustomerSource> {
    return this.signedIn(this.vornNet.Customer.tokenLogIn(phoneNumber, token, merchantId));
  }

  /** `identifierType` says whether the identifier is a phone number or an e-mail address. */
  oneTimePasswordVerify(
    identifier: string,
    identifierType: string,
    code: string,
    merchantId: Id,
  ): Outcome<CustomerSource> {
    return this.signedIn(this.vornNet.Customer.oneTimePasswordVerify(identifier, identifierType, code, merchantId));
  }

  signUp(
    email: string,
    name: string,
    password: string,
    passwordConfirmation: string,
    merchantId: Id,
    captchaToken?: string,
  ): Outcome<CustomerSource> {
    return this.detailsAfter(
      this.vornNet.Customer.signUp(email, name, password, passwordConfirmation, merchantId, captchaToken),
    );
  }

  tokenSignUp(email: string, name: string, phoneNumber: string, token: string, merchantId: Id) {
    return this.detailsAfter(this.vornNet.Customer.tokenSignUp(email, name, phoneNumber, token, merchantId));
  }

  updateSingleUserDetails(entity: EntityReference, userId: Identifier, params: Fields): Outcome<CustomerSource> {
    return this.vornNet.Customer.updateSingleUserDetails(entity, userId, params);
  }

  /** The means of payment that the user has stored for the store of this page. */
  listPaymentMethods(): Outcome<PaymentMethod[]> {
    return this.methodsOf(this.vornNet.PaymentMethods.list(this.config.actualEntityStr));
  }

  setDefaultPaymentMethod(method: PaymentMethod): Outcome<PaymentMethod[]> {
    const change = this.vornNet.PaymentMethods.setDefault(method, this.config.actualEntityStr);
    return new Outcome(change.then(() => this.listPaymentMethods()));
  }

  deletePaymentMethod(method: PaymentMethod): Outcome<PaymentMethod[]> {
    return this.methodsOf(this.vornNet.PaymentMethods.delete(method, this.config.actualEntityStr));
  }

  addPaymentMethod(method: NewPaymentMethod): Outcome<PaymentMethod[]> {
    return this.methodsOf(
      this.vornNet.PaymentMethods.store({
        payment_gateway: method.paymentGateway,
        payment_method_nonce: method.paymentMethodNonce,
        payment_receiver: method.receiver ?? this.config.actualEntityStr,
        merchant_id: method.merchant_id,
      }),
    );
  }

  private methodsOf(answer: Outcome<unknown>): Outcome<PaymentMethod[]> {
    return new Outcome(answer.then(toPaymentMethods));
  }

  private signedIn(request: Outcome<unknown>): Outcome<CustomerSource> {
    return this.detailsAfter(request, true);
  }

  private detailsAfter(request: Outcome<unknown>, showSpinner = false): Outcome<CustomerSource> {
    return new Outcome(this.loadDetails(request, showSpinner));
  }

  /** What a sign-in answers with is not the whole user: a consumer's details and all means of payment come extra. */
  private async loadDetails(request: Outcome<unknown>, showSpinner: boolean): Promise<CustomerSource> {
    const answer = (await request) as CustomerSource;
    if (showSpinner) this.appShell.setAppSpinnerState(true);
    try {
      const customers = this.vornNet.Customer;
      const methods = this.listPaymentMethods();
      if (!('userDetails' in customers)) return { ...answer, creditCards: await methods };
      const [details, creditCards] = await Promise.all([customers.userDetails(), methods]);
      const account = details['customer_user'] as { customer_info?: CustomerSource } | undefined;
      return { ...account?.customer_info, client_token: details['Token'], creditCards };
    } catch (failure) {
      // Nobody else will stop it: the customer that it waits for never comes.
      if (showSpinner) this.appShell.setAppSpinnerState(false);
      throw failure;
    }
  }
}
