import { Injectable, inject } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import { sameId } from '../../../core/models/same-id';
import type { ChargeRecord, Identifier } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { purchaseList } from '../../framework/purchase-list';
import { BusinessTerms } from './business-terms';

/** What a payment is for. */
export interface Purpose {
  /** None for a payment on account. */
  readonly invoiceIds: readonly string[];
  readonly cents: number;
  /** Nothing for a payment that is made at once. */
  readonly chargeAt: string | null | undefined;
}

interface SentPayment extends Purpose {
  /** The end of the card's number. */
  readonly card: Identifier | null | undefined;
}

const IN_VAIN = ['failed', 'canceled'];

/** A day of the store's calendar begins at another hour in each time zone. */
const DAY_MS = 86_400_000;

const isForDay = (chargeAt: string | null | undefined, charge: ChargeRecord): boolean => {
  const { charge_state, payment_scheduled_for: day } = charge;
  if (!chargeAt) return charge_state !== 'scheduled';
  return !day || Math.abs(Date.parse(day) - Date.parse(chargeAt)) < DAY_MS;
};

/** Finds out whether a payment whose answer got lost was made. */
@Injectable()
export class SentCharge {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(SellerConfig);
  private readonly terms = inject(BusinessTerms);

  readonly charges = purchaseList<SentPayment, ChargeRecord>({
    latest: () => this.latest(),
    isOf: ({ invoiceIds, cents, chargeAt, card }, charge) => {
      const { charge_state = '', invoices = [], payment_details, payment_method } = charge;
      const { last_4 } = payment_method?.info ?? {};
      return (
        !IN_VAIN.includes(charge_state) &&
        payment_details?.total_amount?.cents === cents &&
        invoices.length === invoiceIds.length &&
        invoices.every(({ id }) => invoiceIds.includes(id)) &&
        isForDay(chargeAt, charge) &&
        // Colleagues pay on the same account.
        (!last_4 || !card || sameId(last_4, card))
      );
    },
    isRepeatable: true,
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
