import { Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { CustomerManager, type EntityUserType } from '../../../core/customer/customer-manager';
import { DialogOpener } from '../../../core/dialogs/dialog-opener';
import { CustomerModel, alike } from '../../../core/models/customer';
import { isRefusal } from '../../../core/rest/request-outcome';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { ToastService } from '../../../core/toasts/toast.service';
import { SessionBreak } from '../../../kit/state/session-break';
import { reloadPage } from '../../../shared/leave-page';
import { LoginFlow } from '../login-flow';

/**
 * Lets somebody whose session has ended sign in above the page, so that what he has typed there stays. The page is his:
 * with anybody else it begins anew.
 */
@Injectable({ providedIn: 'root' })
export class SessionRenewal {
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly dialogs = inject(DialogOpener);
  private readonly flow = inject(LoginFlow);
  private readonly toasts = inject(ToastService);
  private readonly vornNet = inject(VornNetService);

  private readonly sessionBreak = inject(SessionBreak);
  private isOffering = false;

  async offer(): Promise<void> {
    if (this.isOffering) return;
    this.isOffering = true;
    try {
      if (await this.hasEnded()) await this.ask();
    } finally {
      this.isOffering = false;
    }
  }

  /** Servers also refuse a wrong password in these words. */
  private async hasEnded(): Promise<boolean> {
    const isOver = await this.vornNet.Customer.getCurrentUser().then(() => false, isRefusal);
    return isOver && this.customers.loggedIn;
  }

  private async ask(): Promise<void> {
    const customer = this.customers.getCustomer();
    const { id } = customer;
    this.sessionBreak.begin(customer);
    const kind = this.config.currentEntityUserType.raw;
    const dialog = await this.dialogs.show<void>(
      () => import('./session-renewal.component').then((module) => module.SessionRenewalComponent),
      { width: '440px', maxWidth: '100vw' },
    );
    this.flow.takeOver = (user) => {
      if (!alike(new CustomerModel(user).id, id)) {
        this.customers.afterCustomerSignOut();
        return reloadPage();
      }
      dialog.close();
      this.sessionBreak.end();
      this.toasts.forgetErrors();
      this.toasts.success('You are signed in again. Please go on where you were.');
      // The customer's carts are read again, and whatever else follows him.
      this.customers.updateCustomer();
    };
    await new Promise<void>((closed) => dialog.closed.subscribe(() => closed()));
    this.flow.takeOver = undefined;
    // The customer may have looked at the login for another kind of user.
    if (kind) this.customers.storeUserType(kind as EntityUserType);
  }
}
