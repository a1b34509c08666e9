import { Injectable, computed, inject } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { Identifier, InvoicesTotal } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { jsonText } from '../../../shared/plain-data';
import { CheckoutChoices } from '../../framework/checkout-choices';
import type { CheckoutStrategy, Obstacle } from '../../framework/checkout-strategy';
import { CheckoutTotal } from '../../framework/checkout-total';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { AddressedInvoices } from './addressed-invoices';
import { BillPayment } from './bill-payment';
import { BusinessTerms } from './business-terms';
import { InvoiceSteps } from './invoice-steps';
import { InvoicesToPay } from './invoices-to-pay';
import { SentCharge } from './sent-charge';

/** Open invoices of a business, paid in full or in part, and credits that lower what is due. */
@Injectable()
export class InvoiceCheckout implements CheckoutStrategy {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly visit = inject(CheckoutVisit);
  private readonly choices = inject(CheckoutChoices);
  private readonly total = inject(CheckoutTotal);
  private readonly addressed = inject(AddressedInvoices);
  private readonly toPay = inject(InvoicesToPay);
  private readonly terms = inject(BusinessTerms);
  private readonly payment = inject(BillPayment);
  private readonly sentCharge = inject(SentCharge);

  private readonly areLoaded = computed(() => ['ready', 'empty', 'failed'].includes(this.toPay.loaded.state()));
  readonly isLoaded = computed(() => this.terms.areKnown() && (this.terms.businessId() == null || this.areLoaded()));
  readonly obstacle = computed<Obstacle | undefined>(() => {
    const { loaded, all } = this.toPay;
    if (this.terms.obstacle() || !this.areLoaded()) return this.terms.obstacle();
    if (loaded.state() === 'failed') {
      return { text: 'We couldn’t load your invoices.', retry: () => void loaded.retry() };
    }
    if (all().length) return undefined;
    return { text: loaded.value()?.length ? 'No invoice is left to pay here.' : 'Invoice does not exist' };
  });
  readonly status = computed(() => ({
    order: this.toPay.all(),
    customer: this.visit.customer(),
    merchant: this.visit.merchant(),
    checkoutData: this.payment.data(),
  }));
  readonly sections = inject(InvoiceSteps).sections;
  /** Invoices are nobody else's business. */
  readonly orderSummarySection = computed(() => undefined);

  readonly priceQuestion = computed(() =>
    this.terms.areKnown() && this.toPay.paid().length ? jsonText(this.toPay.charged()) : undefined,
  );
  readonly estimate = computed(() => []);

  private readonly cents = computed(() => this.total.answer()?.payment_details?.total_amount?.cents ?? -1);
  readonly isComplete = computed(() => this.terms.obstacle() === undefined && this.cents() >= 0);
  readonly words = computed(() => this.payment.wordsFor('Pay Invoice', this.chargeAt()));

  /** Only where the store lets its customers choose one. */
  private readonly chargeAt = computed(() => this.payment.allowedDate(this.addressed.chargeAt()) || null);

  async askTotal(): Promise<InvoicesTotal> {
    return this.vornNet.invoices.getTotal(this.config.actualEntity, this.toPay.charged(), { with_line_items: true });
  }

  async placeOrder(): Promise<Identifier> {
    const charged = this.toPay.charged();
    const fields = { ...this.payment.fields, charge_at: this.chargeAt() };
    await this.sentCharge.remember({ invoiceIds: this.toPay.paid().map(({ id }) => id), cents: this.cents() });
    const answer = await this.vornNet.invoices.chargeInvoices(this.config.actualEntity, charged, fields);
    if (answer.error_message) throw `Payment failed: ${answer.error_message}`;
    return answer.id!;
  }

  hasUnansweredOrder(): boolean {
    return this.sentCharge.isUnanswered;
  }

  findPlacedOrder(): Promise<Identifier | undefined> {
    return this.sentCharge.find();
  }

  orderSettled(): void {
    this.sentCharge.forget();
  }

  finish(): void {
    this.choices.forget();
  }

  trackBeginCheckout(): void {
    // Nothing is sold here.
  }
}
