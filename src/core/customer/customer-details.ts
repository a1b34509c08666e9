import { Injectable, inject } from '@angular/core';
import type { PaymentMethod } from '../../shared/payment-method';
import { SellerConfig } from '../configuration/seller-config';
import type { CustomerSource } from '../models/customer-record';
import { paymentMethodsOf } from '../models/late-payments';
import { VornNetService } from '../rest/vorn-net.service';
import { Outcome } from '../state/outcome';
import { AppShellService } from './app-shell.service';

/** Loads everything about the user, which no single call of the server tells. */
@Injectable({ providedIn: 'root' })
export class CustomerDetails {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(SellerConfig);
  private readonly appShell = inject(AppShellService);
  /** Hears that the server has somebody signed in, by whatever way, before the page knows who he is. */
  onSignedIn?: () => void;

  /** The signed-in user with all details. Fails when nobody is signed in. */
  userDetails(): Outcome<CustomerSource> {
    return this.detailsAfter(this.vornNet.Customer.getCurrentUser());
  }

  /** The means of payment that the user has stored for the store of this page. */
  listPaymentMethods(): Outcome<PaymentMethod[]> {
    return new Outcome(paymentMethodsOf(this.vornNet.PaymentMethods.list(this.config.actualEntityStr)));
  }

  /** The details of the user whom a request finds or signs in. */
  detailsAfter(request: Promise<unknown>, showSpinner = false): Outcome<CustomerSource> {
    return new Outcome(this.load(request, showSpinner));
  }

  /** Without them the customer is himself all the same, and only what pays has to ask again. */
  private methodsIfKnown(): Promise<PaymentMethod[] | undefined> {
    const ask = async () => this.listPaymentMethods();
    return ask()
      .catch(ask)
      .catch(() => undefined);
  }

  /** What a sign-in answers with is not the whole user: a consumer's details and all means of payment come extra. */
  private async load(request: Promise<unknown>, showSpinner: boolean): Promise<CustomerSource> {
    const answer = (await request) as CustomerSource;
    this.onSignedIn?.();
    if (showSpinner) this.appShell.setAppSpinnerState(true);
    try {
      const customers = this.vornNet.Customer;
      const methods = this.methodsIfKnown();
      if (this.vornNet.portfolioMode) return { ...answer, creditCards: await methods };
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
