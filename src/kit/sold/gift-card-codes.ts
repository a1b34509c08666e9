import { Injectable, inject } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { Identifier } from '../../core/models/product-record';
import { VornNetService } from '../../core/rest/vorn-net.service';

/** Turns the codes of gift cards into store credit. */
@Injectable({ providedIn: 'root' })
export class GiftCardCodes {
  private readonly vornNet = inject(VornNetService);
  private readonly customers = inject(CustomerManager);

  /** Gives the store's words for the customer. Each code serves once: the credit tells whether it was taken. */
  redeem(code: string, merchantId: Identifier): Promise<string> {
    let before: number | undefined;
    const credit = async () => (await this.vornNet.getMerchantRelatedInfo(merchantId)).overall_credits ?? 0;
    return this.customers.sendOrFind(
      `gift card ${code}`,
      async () => {
        before = await credit();
        return this.vornNet.GiftCards.redeem(code, merchantId);
      },
      async () => before !== undefined && (await credit()) > before && 'Your gift card is now in your store credit.',
    );
  }
}
