/*
 * Lets a business pay a freely chosen amount, with the same payment method, date and notes steps
 * that BillSteps offers to other bills. The steps write the amount and the date into BillPayment,
 * and the computed signals here read them back. From these come the price question, the totals,
 * the button's words and the request that places the payment.
 */
import { Injectable, computed, inject } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import type { Identifier, OrderTotals } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { formatMoney } from '../../../kit/display/money.pipe';
import { type CheckoutSection, checkoutStep } from '../../../kit/steps/checkout-step';
import { B2bPaymentSettingsService } from '../../../kit/supply-link/b2b-payment-settings.service';
import type { Obstacle } from '../../framework/checkout-strategy';
import { OnAccountPaymentAmountComponent } from '../../steps/invoices/on-account-payment-amount.component';
import type { Bill } from './bill-checkout';
import { BillPayment } from './bill-payment';
import { BillSteps } from './bill-steps';
import { BusinessTerms } from './business-terms';

/** Money that a business pays onto its account with the store, for no invoice in particular. */
@Injectable()
export class OnAccountCheckout implements Bill {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(SellerConfig);
  private readonly settings = inject(B2bPaymentSettingsService);
  private readonly terms = inject(BusinessTerms);
  private readonly payment = inject(BillPayment);
  private readonly steps = inject(BillSteps);

  /**
   * Stays 0 until an amount is chosen, which keeps `isComplete` false.
   */
  private readonly amount = computed(() => this.payment.choices().amount ?? 0);

  readonly isLoaded = this.terms.areKnown;
  readonly obstacle = computed<Obstacle | undefined>(() => {
    // An obstacle of the terms goes first. Without a business id the setting is not judged, so the
    // refusal below needs a known business that may not pay on account.
    if (this.terms.obstacle() || this.terms.businessId() == null || this.settings.allowOnAccountPayment) {
      return this.terms.obstacle();
    }
    return { text: 'This store takes no payments on account from your business.' };
  });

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
        this.steps.paymentMethodStep,
        ...this.steps.dateSteps(this.payment.choices().charge_at, (date) =>
          this.payment.choose({ charge_at: date ?? null }),
        ),
        this.amountStep(),
      ],
    },
    this.notesSection,
  ]);

  /**
   * Changes with the amount, and is undefined as long as there is no business to ask for.
   */
  readonly priceQuestion = computed(() => (this.terms.businessId() == null ? undefined : String(this.amount())));
  readonly isComplete = computed(() => this.obstacle() === undefined && this.amount() > 0);

  /**
   * The date step shows the raw choice, while the words, the purpose and the request share this
   * checked date and so can't disagree.
   */
  private readonly chargeAt = computed(() => this.payment.allowedDate(this.payment.choices().charge_at));
  readonly words = computed(() => this.payment.wordsFor('Place Payment', this.chargeAt()));

  /**
   * SentCharge compares cents with strict equality, so they must be whole: 19.99 * 100 gives
   * 1998.9999999999998, which rounds to 1999.
   */
  readonly purpose = computed(() => ({
    invoiceIds: [],
    cents: Math.round(this.amount() * 100),
    chargeAt: this.chargeAt(),
  }));

  /** Nothing is added to the amount. */
  async askTotal(): Promise<OrderTotals> {
    // Answers without a request; subtotal and total show the same value.
    const value = formatMoney(this.amount());
    return {
      price_descriptors: [
        { title: 'Original Subtotal Amount', key: 'original_subtotal_amount', value },
        { title: 'Total', key: 'total_amount', value },
      ],
    };
  }

  async pay(): Promise<Identifier> {
    // `charge_at` comes after the spread so that the checked date wins over one in `fields`. The
    // amount goes out in currency units, not in cents as in `purpose`. A failed request rejects to
    // the caller.
    const { id } = await this.vornNet.charges.placeOnAccountPayment({
      receiver: this.config.actualEntityStr,
      amount: this.amount(),
      ...this.payment.fields,
      charge_at: this.chargeAt(),
    });
    return id;
  }
}
