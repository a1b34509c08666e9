import { Injectable, inject } from '@angular/core';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import type { CustomerModel } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product';

/** By which pages know that the dialog is open. */
const OPEN = 'customer-login-popup-visible';

/** Lets whoever needs a customer ask for one. */
@Injectable({ providedIn: 'root' })
export class CustomerLoginService {
  private readonly dialogs = inject(DialogOpener);

  /** Gives the customer who has signed in or up; fails without a reason when nobody wanted to. */
  async initiateLogin(merchantId: Identifier): Promise<CustomerModel> {
    document.body.classList.add(OPEN);
    try {
      const customer = await this.dialogs.open<CustomerModel>(
        () => import('./login-or-register.component').then((module) => module.LoginOrRegisterComponent),
        { data: merchantId, panelClass: 'customer-login-popup', width: '400px', maxWidth: '100vw' },
      );
      return await (customer ?? Promise.reject());
    } finally {
      document.body.classList.remove(OPEN);
    }
  }
}
