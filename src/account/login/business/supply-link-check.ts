import { Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { Identifier } from '../../../core/models/product';
import { isRefusal } from '../../../core/rest/request-outcome';
import { VornNetService } from '../../../core/rest/vorn-net.service';

/** Tells whether a store may buy from the distributor whose site this is. */
@Injectable({ providedIn: 'root' })
export class SupplyLinkCheck {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);

  /** Only the server's refusal says no. A lost line must not ask a known customer for his licence. */
  async isLinked(merchantId: Identifier | null | undefined): Promise<boolean> {
    // A customer without a store can't buy here either.
    if (merchantId == null) return false;
    return this.vornNet.Customer.getMerchantMetadata(this.config.actualEntity, merchantId).then(
      () => true,
      (failure: unknown) => !isRefusal(failure),
    );
  }
}
