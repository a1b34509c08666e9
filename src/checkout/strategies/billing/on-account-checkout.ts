import { Injectable, computed, inject } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { Identifier, OrderTotals } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { formatMoney } from '../../../kit/display/money.pipe';
import { type CheckoutSection, checkoutStep } from '../../../kit/steps/checkout-step';
import { B2bPaymentSettingsService } from '../../../kit/supply-link/b2b-payment-settings.service';
import { CheckoutChoices } from '../../framework/checkout-choices';
import type { CheckoutStrategy, Obstacle } from '../../framework/checkout-strategy';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { OnAccountPaymentAmountComponent } from '../../steps/invoices/on-account-payment-amount.component';
import { BillPayment } from './bill-payment';
import { BillSteps } from './bill-steps';
import { BusinessTerms } from './business-terms';
import { SentCharge } from './sent-charge';

/** Money that a business pays onto its account with the store, for no invoice in particular. */
@Injectable()
export class OnAccountCheckout implements CheckoutStrategy {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly visit = inject(CheckoutVisit);
  private readonly choices = inject(CheckoutChoices);
  private readonly settings = inject(B2bPaymentSettingsService);
  private readonly terms = inject(BusinessTerms);
  private readonly payment = inject(BillPayment);
  private readonly steps = inject(BillSteps);
  private readonly sentCharge = inject(SentCharge);

  private readonly amount = computed(() => this.payment.choices().amount ?? 0);

  readonly isLoaded = this.terms.areKnown;
  readonly obstacle = computed<Obstacle | undefined>(() => {
    if (this.terms.obstacle() || this.terms.businessId() == null || this.settings.allowOnAccountPayment) {
      return this.terms.obstacle();
    }
    return { text: 'This store takes no payments on account from your business.' };
  });
  readonly status = computed(() => ({
    order: {},
    customer: this.visit.customer(),
    merchant: this.visit.merchant(),
    checkoutData: this.payment.data(),
  }));

  private readonly amountStep = computed(() =>
    checkoutStep({
      value: 'on_account_payment_amount',
      component: OnAccountPaymentAmountComponent,
      params: { amount: this.amount() },
      callbacks: { amountChanged: (amount) => this.payment.choose({ amount }) },
      force_display: true,
      alwaysOpen: true,
      hideNextButton: true,
      hideIcon: true,
    }),
  );
  private readonly notesSection = this.steps.notesSection('Reference notes for the payment');
  readonly sections = computed<readonly CheckoutSection[]>(() => [
    {
      section: 'Payment',
      steps: [
        this.steps.paymentMethodStep(),
        ...this.steps.dateSteps(this.payment.choices().charge_at, (date) =>
          this.payment.choose({ charge_at: date ?? null }),
        ),
        this.amountStep(),
      ],
    },
    this.notesSection,
  ]);
  readonly orderSummarySection = computed(() => undefined);

  readonly priceQuestion = computed(() => (this.terms.businessId() == null ? undefined : String(this.amount())));
  readonly estimate = computed(() => []);
  readonly isComplete = computed(() => this.obstacle() === undefined && this.amount() > 0);
  readonly words = computed(() => this.payment.wordsFor('Place Payment', this.chargeAt()));

  private readonly chargeAt = computed(() => this.payment.allowedDate(this.payment.choices().charge_at));

  /** Nothing is added to the amount. */
  async askTotal(): Promise<OrderTotals> {
    const value = formatMoney(this.amount());
    return {
      price_descriptors: [
        { title: 'Original Subtotal Amount', key: 'original_subtotal_amount', value },
        { title: 'Total', key: 'total_amount', value },
      ],
    };
  }

  async placeOrder(): Promise<Identifier> {
    const payment = {
      receiver: this.config.actualEntityStr,
      amount: this.amount(),
      ...this.payment.fields,
      charge_at: this.chargeAt(),
    };
    await this.sentCharge.remember({ invoiceIds: [], cents: Math.round(payment.amount * 100) });
    const { id } = await this.vornNet.charges.placeOnAccountPayment(payment);
    return id;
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
