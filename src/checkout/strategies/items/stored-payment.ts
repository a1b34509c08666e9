/*
 * Derives the means of payment for the current purchase and provides the step that changes it. The
 * step writes the identifier of a card into the choices kept under that purchase; the computed
 * method reads it back from there, so the two share no other state.
 */
import { Injectable, computed, inject } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import { checkoutStep } from '../../../kit/steps/checkout-step';
import { CheckoutChoices } from '../../framework/checkout-choices';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { offeredPayments, paymentInForce } from '../../steps/payment-method/offered-payments';
import { PaymentMethodStepComponent } from '../../steps/payment-method/payment-method-step.component';

interface Choice {
  /** By what identifies it. */
  readonly payment: string;
}

/** The means of payment for what is bought without a cart: one that the customer has stored, and no wallet. */
@Injectable()
export class StoredPayment {
  private readonly visit = inject(CheckoutVisit);
  private readonly config = inject(SellerConfig);
  private readonly choices = inject(CheckoutChoices);

  readonly method = computed(() => {
    const { payment } = this.choices.of<Choice>(this.visit.purchase());
    // Customer, configuration and choice are weighed again when a signal among them changes, so
    // nothing has to be reset here.
    return paymentInForce(offeredPayments(this.visit.customer(), this.config, false), payment);
  });

  readonly step = checkoutStep({
    value: 'credit_card',
    component: PaymentMethodStepComponent,
    params: {
      // A null identifier becomes undefined, which is also what a purchase without a choice
      // yields.
      creditCardAdded: ({ identifier }) =>
        this.choices.change<Choice>(this.visit.purchase(), { payment: identifier ?? undefined }),
    },
  });
}
