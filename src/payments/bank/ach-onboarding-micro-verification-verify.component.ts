/*
 * Lets the owner enter the charged amount, or ask for a new charge if he can't find it. Both ways
 * run through `send`, which moves `progress` from 'none' to 'sending' and hides the form
 * meanwhile. Success tells the parent and doesn't bring the form back; a failure is shown for a
 * while and then the form returns. Leaving the component stops a running pause, and with it
 * everything that would have followed.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, output, signal } from '@angular/core';
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck';
import { faCircleExclamation } from '@fortawesome/free-solid-svg-icons/faCircleExclamation';
import { CustomerManager } from '../../core/customer/customer-manager';
import { IconComponent } from '../../core/display/icon.component';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { FormattedMoneyInputComponent } from '../../kit/forms/formatted-money-input.component';
import { failureText } from '../../kit/state/failure-text';
import { MoneyUtil } from '../../kit/utilities/money-util';
import { errorText } from '../../shared/error-text';
import type { PaymentMethod } from '../../shared/payment-method';
import { PaymentMethodsService } from '../payment-methods.service';
import { AchOnboardingVerificationPaymentMethodPreviewComponent } from './ach-onboarding-verification-payment-method-preview.component';
import { BankVerification } from './bank-verification';

const SUCCESS_SHOWN_MS = 1000;
const FAILURE_SHOWN_MS = 3000;

/** Asks for the amount of the small charge that stands on the bank statement. */
@Component({
  selector: 'qz-ach-onboarding-micro-verification-verify',
  imports: [
    AchOnboardingVerificationPaymentMethodPreviewComponent,
    FormattedMoneyInputComponent,
    IconComponent,
    SpinnerComponent,
  ],
  template: `
    <qz-ach-onboarding-verification-payment-method-preview [paymentMethod]="paymentMethod()" />
    <div class="qz-progress" role="status">
      @switch (progress()) {
        @case ('sending') {
          <qz-spinner /><b>Verifying...</b>
        }
        @case ('verified') {
          <qz-icon [icon]="icons.verified" /><b>Verified</b>
        }
        @case ('failed') {
          <qz-icon class="qz-error" [icon]="icons.failed" /><b>{{ error() }}</b>
        }
      }
    </div>
    <div class="qz-form" [hidden]="progress() !== 'none'">
      <div class="qz-entry">
        <span aria-hidden="true">Amount</span>
        <qz-formatted-money-general-input
          [value]="0"
          [originalValue]="0"
          [minValue]="0"
          [maxValue]="1"
          (valueChanged)="amount.set(read($event))"
          (invalidAmount)="amount.set(0)"
        />
        <button type="button" class="qz-button-solid" [disabled]="!(amount() > 0)" (click)="submit()">Submit</button>
      </div>
      <p>Don’t see the charge on your bank statement?</p>
      <button type="button" class="qz-button-outline" (click)="requestAgain()">Request new verification</button>
    </div>
  `,
  styleUrl: './verification.css',
  styles: `
    .qz-form:not([hidden]) {
      display: grid;
      gap: var(--qz-space-3);
    }
    .qz-entry {
      display: flex;
      gap: var(--qz-space-3);
      align-items: center;
    }
    .qz-entry button {
      flex: 1;
    }
    .qz-progress {
      display: grid;
      gap: var(--qz-space-3);
      justify-items: center;
      text-align: center;
    }
    .qz-progress qz-icon,
    .qz-progress qz-spinner {
      font-size: calc(3 * var(--qz-rem));
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AchOnboardingMicroVerificationVerifyComponent {
  readonly paymentMethod = input.required<PaymentMethod>();
  /** The account is verified, or another charge is on its way. */
  readonly verificationSubmitted = output<true>();

  private readonly customers = inject(CustomerManager);
  private readonly vornNet = inject(VornNetService);
  private readonly paymentMethods = inject(PaymentMethodsService);
  private readonly verification = inject(BankVerification);
  /**
   * One handle is enough, because `send` lets one action run at a time and an action pauses in
   * sequence.
   */
  private timer?: ReturnType<typeof setTimeout>;

  /** Nothing while the field holds an amount that can't have been charged. */
  protected readonly amount = signal(0);
  /**
   * Doubles as the lock of `send`: anything but 'none' hides the form and turns further calls
   * away.
   */
  protected readonly progress = signal<'none' | 'sending' | 'verified' | 'failed'>('none');
  protected readonly error = failureText();
  /**
   * Called from the template as a member of this component, so the function can't count on `this`
   * being `MoneyUtil`.
   */
  protected readonly read = MoneyUtil.formatMoneyToValidNumber;
  protected readonly icons = { verified: faCircleCheck, failed: faCircleExclamation };

  constructor() {
    // The cleared timer leaves its promise pending, so a success that is still being shown is not
    // emitted after the component is gone.
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  protected submit(): Promise<void> {
    // Taken once, so that the request and `pass` speak of the same account.
    const account = this.paymentMethod();
    // The amount and the customer are read when this function is called, not when it is made.
    const answer = () =>
      this.vornNet.PaymentMethods.verifyMicroTransaction({
        merchant_id: this.customers.getCustomer().merchant?.id,
        transaction_id: account.verificationData?.transaction_id,
        payment_method_token: account.token,
        amount: this.amount(),
      });
    return this.send(async () => {
      // A refusal that rejects here skips 'verified' and goes to the catch in `send`.
      await this.verification.pass(account, answer);
      this.progress.set('verified');
      // Holds back the event of `send` for a second, so that the customer sees the confirmation
      // before the parent reacts.
      await this.pause(SUCCESS_SHOWN_MS);
    });
  }

  protected requestAgain(): Promise<void> {
    const account = this.paymentMethod();
    const request = () => this.paymentMethods.sendMicroTransactions(account);
    // There is no 'verified' step here: the spinner stays until the parent reacts to the event.
    return this.send(() => this.verification.begin(account, request));
  }

  private async send(act: () => Promise<void>): Promise<void> {
    // Also turns calls away during the three seconds in which a failure is shown, not just while a
    // request runs.
    if (this.progress() !== 'none') return;
    this.progress.set('sending');
    try {
      await act();
      this.verificationSubmitted.emit(true);
    } catch (failure) {
      this.error.set(errorText(failure));
      this.progress.set('failed');
      await this.pause(FAILURE_SHOWN_MS);
      // Brings the form back for another try. This is the one place that returns to 'none'; after
      // a success `progress` keeps its last value.
      this.progress.set('none');
    }
  }

  /** Never ends once the step has been left. */
  private pause(milliseconds: number): Promise<void> {
    return new Promise((resolve) => (this.timer = setTimeout(resolve, milliseconds)));
  }
}
