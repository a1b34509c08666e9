import { Injectable, inject } from '@angular/core';
import type { Identifier } from '../../core/models/product';
import { isRefusal } from '../../core/rest/request-outcome';
import { VornNetService } from '../../core/rest/vorn-net.service';

/** Deletes the account of the signed-in customer. After a lost answer it asks whether it was done. */
@Injectable({ providedIn: 'root' })
export class AccountDeletion {
  private readonly vornNet = inject(VornNetService);
  private isUnanswered = false;

  async delete(merchantId?: Identifier): Promise<unknown> {
    if (this.isUnanswered && (await this.isGone())) return undefined;
    try {
      return await this.vornNet.CustomerUser.deleteAccount(merchantId);
    } catch (failure) {
      this.isUnanswered = !isRefusal(failure);
      if (this.isUnanswered && (await this.isGone())) return undefined;
      throw failure;
    }
  }

  /** Nobody is signed in with an account that is no more. */
  private isGone(): Promise<boolean> {
    return this.vornNet.Customer.getCurrentUser().then(() => false, isRefusal);
  }
}
