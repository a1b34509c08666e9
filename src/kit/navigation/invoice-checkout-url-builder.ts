import { Injectable } from '@angular/core';
import { checkoutPage } from '../../shared/store-pages';

export interface InvoicePayment {
  /** The amount to pay for each invoice id. */
  readonly invoicesIdsAndAmounts?: Readonly<Record<string, string | number>>;
  /** Date of a scheduled charge. */
  readonly chargeAt?: string | Date;
  /** Criteria of an invoice list, to pay all that it finds. */
  readonly ransackCriteria?: unknown;
}

/** Builds the address under which a set of invoices is paid. */
@Injectable({ providedIn: 'root' })
export class InvoiceCheckoutUrlBuilder {
  createCheckoutUrl({ invoicesIdsAndAmounts = {}, chargeAt, ransackCriteria }: InvoicePayment): string {
    return checkoutPage({
      checkoutType: 'invoices',
      ...invoicesIdsAndAmounts,
      ...(chargeAt && { chargeAt: chargeAt instanceof Date ? chargeAt.toISOString() : chargeAt }),
      ...(ransackCriteria ? { ransackCriteria: JSON.stringify(ransackCriteria) } : {}),
    });
  }
}
