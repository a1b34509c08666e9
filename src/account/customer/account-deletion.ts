import { Injectable, inject } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { Identifier } from '../../core/models/product';
import { isRefusal } from '../../core/rest/request-outcome';
import { VornNetService } from '../../core/rest/vorn-net.service';

/** Deletes the account of the signed-in customer. */
@Injectable({ providedIn: 'root' })
export class AccountDeletion {
  private readonly vornNet = inject(VornNetService);
  private readonly customers = inject(CustomerManager);

  delete(merchantId?: Identifier): Promise<unknown> {
    return this.customers.sendOrFind(
      'account deletion',
      () => this.vornNet.CustomerUser.deleteAccount(merchantId),
      // Nobody is signed in with an account that is no more.
      () => this.vornNet.Customer.getCurrentUser().then(() => false, isRefusal),
    );
  }
}
