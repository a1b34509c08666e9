import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { PaymentMethod } from '../../shared/payment-method';
import { AchOnboardingMicroVerificationCreateComponent } from './ach-onboarding-micro-verification-create.component';
import { AchOnboardingMicroVerificationVerifyComponent } from './ach-onboarding-micro-verification-verify.component';
import { AchOnboardingVerificationStepComponent } from './ach-onboarding-verification-step.component';

/** Verifies a bank account by a small charge: first it is made, days later its owner names the amount. */
@Component({
  selector: 'qz-ach-onboarding-micro-verification',
  imports: [
    AchOnboardingMicroVerificationCreateComponent,
    AchOnboardingMicroVerificationVerifyComponent,
    AchOnboardingVerificationStepComponent,
  ],
  template: `<qz-ach-onboarding-verification-step>
    @if (paymentMethod().hasVerificationData) {
      <qz-ach-onboarding-micro-verification-verify
        [paymentMethod]="paymentMethod()"
        (verificationSubmitted)="verificationSubmitted.emit(true)"
      />
    } @else {
      <qz-ach-onboarding-micro-verification-create
        [paymentMethod]="paymentMethod()"
        (verificationSubmitted)="verificationSubmitted.emit(true)"
      />
    }
    <button type="button" class="qz-button-outline" (click)="resetState.emit()">Cancel</button>
  </qz-ach-onboarding-verification-step>`,
  styleUrl: './verification.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AchOnboardingMicroVerificationComponent {
  readonly paymentMethod = input.required<PaymentMethod>();
  /** A charge was asked for, or its amount was right. */
  readonly verificationSubmitted = output<true>();
  /** The owner changed his mind. */
  readonly resetState = output();
}
