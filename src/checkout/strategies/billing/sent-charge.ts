import { Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { ChargeRecord } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { purchaseList } from '../../framework/purchase-list';
import { BusinessTerms } from './business-terms';

/** What a payment is for. */
export interface Purpose {
  /** None for a payment on account. */
  readonly invoiceIds: readonly string[];
  readonly cents: number;
}

const IN_VAIN = ['failed', 'canceled'];

/** Finds out whether a payment whose answer got lost was made. */
@Injectable()
export class SentCharge {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly terms = inject(BusinessTerms);

  readonly charges = purchaseList<Purpose, ChargeRecord>({
    latest: () => this.latest(),
    isOf: ({ invoiceIds, cents }, { charge_state = '', invoices = [], payment_details }) =>
      !IN_VAIN.includes(charge_state) &&
      payment_details?.total_amount?.cents === cents &&
      invoices.length === invoiceIds.length &&
      invoices.every(({ id }) => invoiceIds.includes(id)),
  });

  private async latest(): Promise<readonly ChargeRecord[]> {
    const { charges } = await this.vornNet.charges.fetchSentCharges(this.terms.businessId(), {
      skip: 0,
      // Colleagues may pay at the same time.
      limit: 25,
      order: 'created_at desc',
      receiver: this.config.actualEntityStr,
    });
    return charges;
  }
}
