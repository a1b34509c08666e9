/*
 * Words what a payment does to each invoice or credit, one paragraph per entry and in the order of
 * the input. The lines are tracked by invoice id, so an invoice should occur only once in the
 * list.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { formatMoney } from '../../../kit/display/money.pipe';
import type { Invoice } from '../../../lines';

export interface PaidInvoice {
  readonly invoice: Invoice;
  /** In dollars; below 0 for a credit. */
  readonly amount: number;
}

/**
 * Compares whole cents, because sums of fractions are inexact: 0.1 + 0.2 is not 0.3, but both
 * round to 30.
 */
const isSameAmount = (one: number, other: number) => Math.round(one * 100) === Math.round(other * 100);

function sentenceFor({ invoice, amount }: PaidInvoice): string {
  if (invoice.isCredit) {
    // Both amounts are below 0 for a credit. Using -20 of an open -50 gives -20 + 50, so 30
    // remain, and the sign is turned to show 20 as used.
    const rest = formatMoney(amount - invoice.openAmount);
    return `Use ${formatMoney(-amount)} out of the credit. You'll have ${rest} remaining`;
  }
  const deed = isSameAmount(amount, invoice.openAmount) ? 'Pay' : 'Partially pay';
  return `${deed} ${formatMoney(amount)} towards the invoice`;
}

/** Says in a sentence for each invoice what the payment does to it. */
@Component({
  selector: 'qz-invoice-payment-summary',
  template: `
    @for (line of lines(); track line.id) {
      <p>{{ line.text }} - {{ line.number }}</p>
    }
  `,
  styles: `
    p {
      margin: 0 0 var(--qz-space-2);
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoicePaymentSummaryComponent {
  readonly invoicesAmdAmounts = input<readonly PaidInvoice[]>([]);

  protected readonly lines = computed(() =>
    this.invoicesAmdAmounts().map((paid) => ({
      id: paid.invoice.id,
      number: paid.invoice.displayableId,
      text: sentenceFor(paid),
    })),
  );
}
