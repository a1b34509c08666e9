/*
 * Builds the sections of a checkout that pays invoices, as computed signals that follow the shared
 * billing state. InvoicesToPay supplies the invoices and their amounts, and CheckoutTotal supplies
 * the server's count. An amount edited in the review goes to AddressedInvoices, whose amounts
 * InvoicesToPay reads in turn. The summary prefers the server's figures and falls back to the
 * chosen amounts.
 */
import { Injectable, computed, inject } from '@angular/core';
import type { InvoicesTotal } from '../../../core/rest/answers';
import { type CheckoutSection, checkoutStep } from '../../../kit/steps/checkout-step';
import { StringUtil } from '../../../kit/utilities/string-util';
import { LineItem } from '../../../lines';
import { CheckoutTotal } from '../../framework/checkout-total';
import {
  InvoicePaymentSummaryComponent,
  type PaidInvoice,
} from '../../steps/invoices/invoice-payment-summary.component';
import { InvoicesPaymentBreakdownComponent } from '../../steps/invoices/invoices-payment-breakdown.component';
import { AddressedInvoices } from './addressed-invoices';
import { BARE, BillSteps } from './bill-steps';
import { InvoicesToPay, MOST_INVOICES } from './invoices-to-pay';

/** "2 Invoices | 1 Credit". */
function countByType(paid: readonly PaidInvoice[]): string {
  const types = paid.map(({ invoice }) => StringUtil.titlize(invoice.invoiceType));
  // A Set keeps the order of first appearance, so Invoice, Credit, Invoice gives Invoice with 2,
  // then Credit with 1.
  const counted = [...new Set(types)].map((type) => [type, types.filter((one) => one === type).length] as const);
  return counted.map(([type, count]) => `${count} ${type}${count === 1 ? '' : 's'}`).join(' | ');
}

/** The steps in which invoices are paid. */
@Injectable()
export class InvoiceSteps {
  private readonly toPay = inject(InvoicesToPay);
  private readonly addressed = inject(AddressedInvoices);
  private readonly total = inject(CheckoutTotal);
  private readonly steps = inject(BillSteps);

  readonly sections = computed<readonly CheckoutSection[]>(() => [
    {
      section: 'Payment',
      steps: [
        this.steps.paymentMethodStep,
        ...this.steps.dateSteps(this.addressed.chargeAt(), (chargeAt) => this.addressed.keepChargeAt(chargeAt)),
      ],
    },
    this.notesSection,
    this.reviewSection(),
    ...this.summarySections(),
  ]);

  /**
   * Built once, on construction, so `steps` has to be declared above it. `sections` may stand
   * earlier because a computed runs only when it is read.
   */
  private readonly notesSection = this.steps.notesSection('Reference notes for the invoice');

  /**
   * Lists invoices that can't be paid as well; their amount is 0, so the summary leaves them out.
   */
  private readonly reviewSection = computed<CheckoutSection>(() => ({
    section: 'Review',
    warningMessage: this.warning(),
    steps: [
      checkoutStep({
        value: 'invoices',
        component: InvoicesPaymentBreakdownComponent,
        params: { invoices: this.toPay.all(), invoicesIdsAndAmounts: this.toPay.amounts() },
        callbacks: { onAmountChanged: (amounts) => this.addressed.choose(amounts) },
        ...BARE,
        force_display: true,
      }),
    ],
  }));

  private readonly warning = computed(() => {
    const { cents = 0 } = this.total.answer()?.payment_details?.total_amount ?? {};
    // A negative total comes before the note on left-out invoices. Without a settled total, or
    // with none in the answer, this check stays silent.
    if (this.total.isSettled() && cents < 0) {
      return 'Your credits come to more than the invoices. Please use less of them.';
    }
    // If the server counts 30 invoices and 25 were loaded, 5 are left out.
    const leftOut = this.toPay.leftOut();
    return leftOut > 0
      ? `Up to ${MOST_INVOICES} invoices can be paid at once. Left for the next time: ${leftOut}.`
      : '';
  });

  /** What the server makes of the amounts; until it has counted, the amounts themselves. */
  private readonly paid = computed<readonly PaidInvoice[]>(() => {
    const answer: InvoicesTotal | undefined = this.total.isSettled() ? this.total.answer() : undefined;
    const lines = (answer?.line_items ?? []).map(LineItem.fromAPI);
    return this.toPay.paid().map((invoice) => {
      // Several lines may belong to one invoice: 40 with 2 units and 10 with no unit count make
      // 90.
      const own = lines.filter((line) => invoice.isMeantBy(line));
      const sum = own.reduce((amount, line) => amount + line.totalAmount * (line.numberOfUnits ?? 1), 0);
      // Tests for lines, not for the sum, because lines that add up to 0 are still the server's
      // answer. The fallback finds an amount since paid invoices are a subset of those that
      // `amounts` is keyed by.
      return { invoice, amount: own.length ? sum : this.toPay.amounts().get(invoice.id)! };
    });
  });

  private readonly summarySections = computed<readonly CheckoutSection[]>(() =>
    this.paid().length
      ? [
          {
            section: countByType(this.paid()),
            steps: [
              checkoutStep({
                value: 'invoice_summary',
                component: InvoicePaymentSummaryComponent,
                params: { invoicesAmdAmounts: this.paid() },
                ...BARE,
                force_display: true,
              }),
            ],
          },
        ]
      : [],
  );
}
