/*
 * Stacks the terms and conditions above the card authorization and passes its inputs on to the
 * terms, deciding by itself just whether the authorization is shown.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Merchant } from '../../kit/merchant/merchant';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import { CheckoutCardAuthorizedComponent } from './checkout-card-authorized.component';
import { CheckoutTermsAndConditionsComponent } from './checkout-terms-and-conditions.component';

/** What stands below the button that places an order. */
@Component({
  selector: 'qz-terms-cc-authorized-container',
  imports: [CheckoutCardAuthorizedComponent, CheckoutTermsAndConditionsComponent],
  template: `
    <qz-checkout-terms-and-conditions [merchant]="merchant()" [customTerms]="customTerms()" [context]="context()" />
    @if (!distributor()) {
      <qz-checkout-card-authorized />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-3);
      color: var(--qz-ink-soft);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TermsCcAuthorizedContainerComponent {
  /**
   * Required, because the terms are drawn in every case and read it at once.
   */
  readonly merchant = input.required<Merchant>();
  /**
   * When true, the card authorization is left out; the terms stay.
   */
  readonly distributor = input(false);
  /**
   * Handed to the terms as it is, without a check here.
   */
  readonly customTerms = input('');
  readonly context = input<PurchaseKind>();
}
