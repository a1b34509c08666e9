/*
 * Puts one payment method on a single bordered row: its mark, its type name in bold and its number
 * as formattedNumber(false) words it. It keeps no state and emits nothing, so whoever places it
 * decides which account appears, and a new input value redraws the row.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { PaymentMethod } from '../../shared/payment-method';
import { PaymentMethodMarkComponent } from '../methods/payment-method-mark.component';

/** The bank account that is being verified. */
@Component({
  selector: 'qz-ach-onboarding-verification-payment-method-preview',
  imports: [PaymentMethodMarkComponent],
  template: `<qz-payment-method-mark [method]="paymentMethod()" /> <b>{{ paymentMethod().typeName }}</b>
    {{ paymentMethod().formattedNumber(false) }}`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--qz-space-2);
      padding: var(--qz-space-3) var(--qz-space-4);
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AchOnboardingVerificationPaymentMethodPreviewComponent {
  readonly paymentMethod = input.required<PaymentMethod>();
}
