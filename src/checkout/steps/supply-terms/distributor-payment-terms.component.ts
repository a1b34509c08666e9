/*
 * Names the supplier's payment terms in its title, with nothing to fill in or to render.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import { richText } from '../../../kit/steps/rich-text';

/** On what terms the supplier is paid. */
@Component({ selector: 'qz-distributor-payment-terms', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class DistributorPaymentTermsComponent implements CheckoutStepComponent {
  readonly paymentTerms = input<string>();

  readonly hasValue = computed(() => true);
  /**
   * An empty text counts as missing too, which ?? would let through.
   */
  readonly title = computed(() => richText`Payment terms: <b>${this.paymentTerms() || 'N/A'}</b>`);
}
