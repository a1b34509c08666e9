import { Injectable, InjectionToken, type Signal, computed, inject } from '@angular/core';
import type { Identifier } from '../../../core/rest/answers';
import { jsonText } from '../../../shared/plain-data';
import { CheckoutChoices } from '../../framework/checkout-choices';
import type { CheckoutStrategy } from '../../framework/checkout-strategy';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { BillPayment } from './bill-payment';
import { type Purpose, SentCharge } from './sent-charge';

type PartsOfStrategy = Pick<
  CheckoutStrategy,
  'isLoaded' | 'obstacle' | 'sections' | 'priceQuestion' | 'decisions' | 'askTotal' | 'isComplete' | 'words'
>;

/** In what the payments of businesses differ. `BillCheckout` does the rest for all of them. */
export interface Bill extends PartsOfStrategy {
  /** By which the payment can be found again. */
  readonly purpose: Signal<Purpose>;
  /** Gives the payment's id. */
  pay(): Promise<Identifier>;
  /** It is paid. */
  finish?(): void;
}

export const BILL = new InjectionToken<Bill>('BILL');

/** A payment of a business, for which nothing is ordered. */
@Injectable()
export class BillCheckout implements CheckoutStrategy {
  private readonly visit = inject(CheckoutVisit);
  private readonly choices = inject(CheckoutChoices);
  private readonly payment = inject(BillPayment);
  private readonly charges = inject(SentCharge).charges;
  private readonly bill = inject(BILL);

  readonly isLoaded = this.bill.isLoaded;
  readonly obstacle = this.bill.obstacle;
  readonly sections = this.bill.sections;
  readonly priceQuestion = this.bill.priceQuestion;
  readonly decisions = this.bill.decisions;
  readonly isComplete = this.bill.isComplete;
  readonly words = this.bill.words;

  readonly status = computed(() => ({
    order: undefined,
    customer: this.visit.customer(),
    merchant: this.visit.merchant(),
    checkoutData: this.payment.data(),
  }));
  /** Bills are nobody else's business. */
  readonly orderSummarySection = computed(() => undefined);
  readonly estimate = computed(() => []);

  askTotal(run: AbortSignal) {
    return this.bill.askTotal(run);
  }

  placeOrder(): Promise<Identifier> {
    const purpose = { ...this.bill.purpose(), card: this.payment.card() };
    return this.charges.place(purpose, () => this.bill.pay());
  }

  findPlacedOrder(): Promise<Identifier | undefined> {
    return this.charges.find();
  }

  /** Invoices share a page: those that were paid before may not be those that are on it now. */
  async beginNext(sent: Partial<Purpose> | undefined): Promise<boolean> {
    if (jsonText(sent?.invoiceIds) === jsonText(this.bill.purpose().invoiceIds)) return false;
    // The note was for them.
    this.finish();
    return true;
  }

  finish(): void {
    this.bill.finish?.();
    this.choices.forget();
  }

  trackBeginCheckout(): void {
    // Nothing is sold here.
  }
}
