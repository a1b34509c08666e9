/*
 * Lets a business pay its invoices, as the bill behind `BillCheckout`. The address names invoices
 * and amounts, `InvoicesToPay` matches them with what was loaded, and `charged` goes to the server
 * twice: first for the total, then for the payment. `priceQuestion` is the text of these amounts,
 * so it changes with them, and `isComplete` waits for the total.
 */
import { Injectable, computed, inject } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import type { Identifier, InvoicesTotal } from '../../../core/rest/answers';
import { Refusal, isRefusal } from '../../../core/rest/request-outcome';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { jsonText } from '../../../shared/plain-data';
import type { Obstacle } from '../../framework/checkout-strategy';
import { CheckoutTotal } from '../../framework/checkout-total';
import { AddressedInvoices } from './addressed-invoices';
import type { Bill } from './bill-checkout';
import { BillPayment } from './bill-payment';
import { BusinessTerms } from './business-terms';
import { InvoiceSteps } from './invoice-steps';
import { InvoicesToPay } from './invoices-to-pay';

/** Open invoices of a business, paid in full or in part, and credits that lower what is due. */
@Injectable()
export class InvoiceCheckout implements Bill {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(SellerConfig);
  private readonly total = inject(CheckoutTotal);
  private readonly addressed = inject(AddressedInvoices);
  private readonly toPay = inject(InvoicesToPay);
  private readonly terms = inject(BusinessTerms);
  private readonly payment = inject(BillPayment);

  /** What is on the page stays there while it is read again. */
  private readonly areLoaded = computed(
    () => this.toPay.loaded.value() !== undefined || ['empty', 'failed'].includes(this.toPay.loaded.state()),
  );
  /**
   * Without a business there are no invoices to wait for, and the page can go on to say so.
   */
  readonly isLoaded = computed(() => this.terms.areKnown() && (this.terms.businessId() == null || this.areLoaded()));
  readonly obstacle = computed<Obstacle | undefined>(() => {
    const { loaded, all } = this.toPay;
    if (this.terms.obstacle() || !this.areLoaded()) return this.terms.obstacle();
    // A failed reading is an obstacle just when nothing was loaded before; otherwise the earlier
    // invoices stay.
    if (loaded.state() === 'failed' && !loaded.value()) {
      return { text: 'We couldn’t load your invoices.', retry: () => void loaded.retry() };
    }
    if (all().length) return undefined;
    // Invoices that were found but can't be paid are told apart from ids that match none.
    return { text: loaded.value()?.length ? 'No invoice is left to pay here.' : 'Invoice does not exist' };
  });
  readonly sections = inject(InvoiceSteps).sections;

  readonly priceQuestion = computed(() =>
    this.terms.areKnown() && !this.terms.obstacle() && this.toPay.paid().length
      ? jsonText(this.toPay.charged())
      : undefined,
  );
  readonly decisions = this.addressed.decisions;
  /**
   * -1 stands for a total that is not there yet, and keeps `isComplete` false. A total of 0
   * passes, as when a credit of 20 meets an invoice of 20.
   */
  private readonly cents = computed(() => this.total.answer()?.payment_details?.total_amount?.cents ?? -1);
  /** Credits can pay for everything, but nobody gets money back here. */
  readonly isComplete = computed(() => this.terms.obstacle() === undefined && this.cents() >= 0);

  /**
   * An empty or disallowed date becomes null, which is sent for a payment made at once.
   */
  private readonly chargeAt = computed(() => this.payment.allowedDate(this.addressed.chargeAt()) || null);
  readonly words = computed(() => this.payment.wordsFor('Pay Invoice', this.chargeAt()));

  readonly purpose = computed(() => ({
    invoiceIds: this.toPay.paid().map(({ id }) => id),
    cents: this.cents(),
    chargeAt: this.chargeAt(),
  }));

  async askTotal(): Promise<InvoicesTotal> {
    try {
      return await this.vornNet.invoices.getTotal(this.config.actualEntity, this.toPay.charged(), {
        with_line_items: true,
      });
    } catch (failure) {
      // Somebody may have paid them elsewhere.
      if (isRefusal(failure)) void this.toPay.loaded.retry();
      // Thrown on even though the invoices are read again, so that the caller still learns why
      // there is no total.
      throw failure;
    }
  }

  async pay(): Promise<Identifier> {
    const answer = await this.vornNet.invoices.chargeInvoices(this.config.actualEntity, this.toPay.charged(), {
      ...this.payment.fields,
      charge_at: this.chargeAt(),
    });
    // An answer can arrive normally and still carry an error. It has to be thrown, or the payment
    // would pass for made.
    if (answer.error_message) throw new Refusal(`Payment failed: ${answer.error_message}`);
    return answer.id!;
  }

  finish(): void {
    this.addressed.forgetAmounts();
  }
}
