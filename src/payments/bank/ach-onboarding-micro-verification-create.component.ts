/*
 * Explains the verification by a small charge and asks for that charge once the terms are
 * accepted. The click handler passes the account and the request to `BankVerification` and tells
 * the parent when that has succeeded. A failure is shown below the button, which can then be used
 * again.
 */
import { ChangeDetectionStrategy, Component, inject, input, output, signal } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { failureText } from '../../kit/state/failure-text';
import { errorText } from '../../shared/error-text';
import type { PaymentMethod } from '../../shared/payment-method';
import { PaymentMethodsService } from '../payment-methods.service';
import { AchOnboardingVerificationPaymentMethodPreviewComponent } from './ach-onboarding-verification-payment-method-preview.component';
import { BankVerification } from './bank-verification';
import { storeNameOf } from './store-name';
import { TermsAgreementComponent } from './terms-agreement.component';

/** Has a small charge made to a bank account, whose amount only its owner can read. */
@Component({
  selector: 'qz-ach-onboarding-micro-verification-create',
  imports: [AchOnboardingVerificationPaymentMethodPreviewComponent, TermsAgreementComponent, TooltipDirective],
  template: `
    <p>
      To add a bank account to your <b>{{ storeName }}</b> account, You can verify your bank account using a
      micro-transaction method. In this process, a random transaction of up to $1.00 will be charged to your account,
      and you will need to provide the exact transaction amount to confirm account ownership.
    </p>
    <qz-ach-onboarding-verification-payment-method-preview [paymentMethod]="paymentMethod()" />
    <b>Micro Transaction:</b>
    <ul>
      <li>The bank account must be a business</li>
      <li>Saving, deposit-only and prepaid debit accounts cannot be eligible</li>
      <li>Access to your bank statement or account activity is needed to retrieve the transaction amount</li>
      <li>This process can take up to 48 hours</li>
    </ul>
    <qz-terms-agreement [(accepted)]="isAgreed" />
    <span [qzTooltip]="isAgreed() ? '' : 'Verifying will charge up to $1.00'">
      <button type="button" class="qz-button-solid" [disabled]="!isAgreed() || isBusy()" (click)="verify()">
        Verify
      </button>
    </span>
    <p class="qz-error" role="alert">{{ error() }}</p>
  `,
  styleUrl: './verification.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AchOnboardingMicroVerificationCreateComponent {
  /**
   * Read anew at each attempt, so a retry uses the account that is set by then.
   */
  readonly paymentMethod = input.required<PaymentMethod>();
  /** The charge is on its way. */
  readonly verificationSubmitted = output<true>();

  private readonly paymentMethods = inject(PaymentMethodsService);
  private readonly verification = inject(BankVerification);

  protected readonly storeName = storeNameOf(inject(SellerConfig));
  /**
   * Bound both ways to the terms. While it is false the button is disabled and the tooltip tells
   * of the charge.
   */
  protected readonly isAgreed = signal(false);
  /** Every request is another charge, and the last one alone counts. */
  protected readonly isBusy = signal(false);
  protected readonly error = failureText();

  protected async verify(): Promise<void> {
    // A second click can come before the button is drawn as disabled.
    if (this.isBusy()) return;
    // Set before the first await, so that a second call finds it and returns.
    this.isBusy.set(true);
    // The message of an earlier attempt would otherwise stay beside the running one.
    this.error.set('');
    try {
      const account = this.paymentMethod();
      // The request is handed over as a function, so calling it is left to `begin`. Both use the
      // same `account`, even if the input changes while the request runs.
      await this.verification.begin(account, () => this.paymentMethods.sendMicroTransactions(account));
      this.verificationSubmitted.emit(true);
    } catch (failure) {
      this.error.set(errorText(failure));
      // Released on failure alone. After a success the button stays disabled for as long as this
      // component lives, so it can't ask for a second charge while the parent moves on.
      this.isBusy.set(false);
    }
  }
}
