/*
 * Runs a sign-in behind the spinner and hands out the customer of the page afterwards. The promise
 * under way is kept and shared until it settles.
 */
import { Injectable, inject } from '@angular/core';
import type { CustomerModel } from '../../core/models/customer';
import { SpinnerService } from '../../kit/dialogs/spinner.service';
import { LoginFlow, type SignIn } from '../login/login-flow';
import { CustomerOfPage, type LoginType } from './customer-of-page';

/** Signs in or up in the phone app and in frames, one at a time: a second tap gets the first one's customer. */
@Injectable({ providedIn: 'root' })
export class SingleSignIn {
  private readonly flow = inject(LoginFlow);
  private readonly page = inject(CustomerOfPage);
  private readonly spinner = inject(SpinnerService);
  private running?: Promise<CustomerModel | undefined>;

  run(who: string | object, request: SignIn, type: LoginType): Promise<CustomerModel | undefined> {
    // While one runs, the arguments of a further call are ignored. Clearing in finally covers
    // failures too; otherwise a rejected promise would be handed to later calls.
    this.running ??= this.signIn(who, request, type).finally(() => (this.running = undefined));
    return this.running;
  }

  private async signIn(who: string | object, request: SignIn, type: LoginType): Promise<CustomerModel | undefined> {
    this.flow.begin();
    await this.spinner.during(this.flow.signIn(who, request));
    // The flow can end without anybody being logged in, so the page is asked before its customer
    // is used.
    if (!this.page.loggedIn()) throw new Error('Another login is still under way. Please wait a moment.');
    return this.page.customerLoggedIn(this.page.getCustomer(), type);
  }
}
