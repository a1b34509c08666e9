import { Injectable } from '@angular/core';

export interface InvoiceCheckout {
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
  createCheckoutUrl({ invoicesIdsAndAmounts = {}, chargeAt, ransackCriteria }: InvoiceCheckout): string {
    const pairs: [string, unknown][] = Object.entries(invoicesIdsAndAmounts);
    if (chargeAt) pairs.push(['chargeAt', chargeAt instanceof Date ? chargeAt.toISOString() : chargeAt]);
    if (ransackCriteria) pairs.push(['ransackCriteria', JSON.stringify(ransackCriteria)]);
    const query = pairs.map(([key, value]) => `&${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`);
    return `/checkout?checkoutType=invoices${query.join('')}`;
  }
}
