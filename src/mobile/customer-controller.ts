import { Injectable, computed, inject } from '@angular/core';
import { CustomerService, LoginService } from '../account';
import { ConfigManagerService } from '../core/configuration/config-manager.service';
import { isRefusal } from '../core/rest/request-outcome';
import { States } from '../screens';
import { settings } from '../shared/settings';
import { AppSession } from './app-session';

const DELETION = 'Delete_Customer';

/** What a profile screen of the app offers beside the account's sections: its pages open above whatever shows. */
@Injectable({ providedIn: 'root' })
export class CustomerController {
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerService);
  private readonly logins = inject(LoginService);
  private readonly session = inject(AppSession);
  private readonly states = inject(States);

  readonly customer = computed(() => this.customers.getCustomer());
  /** Whether the last account that was to be deleted is gone. */
  customerDeltedRes = false;

  get merchant() {
    return this.config.currentMerchant;
  }

  isReady(): boolean {
    return this.customer().isLoggedIn && this.merchant !== undefined;
  }

  logout(): Promise<void> {
    return this.session.signOut();
  }

  bundleId(): string {
    return settings.appBundleId;
  }

  resetPassword(): Promise<void> {
    return this.logins.forgotPassword(this.customer().email ?? '', this.merchant?.id);
  }

  showAddresses(): Promise<void> {
    return this.customers.showAddress();
  }

  showDeleteCustomer(): Promise<void> {
    return this.customers.showDeleteCustomer(undefined, undefined, this);
  }

  hideDeleteCustomer(): void {
    this.customers.hideDeleteCustomer();
  }

  hideActiveModal(viewId: string): void {
    this.customers.hideActiveModal(viewId);
  }

  /** Without an answer the question stays open: nobody knows yet whether the account is gone. */
  async deleteCustomer(): Promise<void> {
    try {
      await this.customers.deleteCustomer(this.merchant!.id!);
      this.customerDeltedRes = true;
    } catch (failure) {
      if (!isRefusal(failure)) return;
      this.customerDeltedRes = false;
    }
    this.hideActiveModal(DELETION);
    // A change of screen takes along what lies above.
    if (this.customerDeltedRes) this.states.go('core.views');
    await this.customers.showCustomerDeleteConfirmation(undefined, undefined, this);
  }
}
