import { ChangeDetectionStrategy, Component, ElementRef, computed, inject, input, output, signal } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import { afterDrawing } from '../../kit/state/after-drawing';
import { isFocusFree } from '../../shared/focus-place';
import { PageAddress } from '../../shared/page-address';
import type { PaymentMethod } from '../../shared/payment-method';
import { newMethodIn } from '../stored-methods.service';
import { AchOnboardingMicroVerificationComponent } from './ach-onboarding-micro-verification.component';
import { AchOnboardingOwnerVerificationComponent } from './ach-onboarding-owner-verification.component';
import { NewAchFormComponent } from './new-ach-form.component';

/** Connects a business's bank account, and has it verified where the terms with the store ask for it. */
@Component({
  selector: 'qz-ach-onboarding-main',
  imports: [AchOnboardingMicroVerificationComponent, AchOnboardingOwnerVerificationComponent, NewAchFormComponent],
  template: `
    @if (account(); as account) {
      @if (usesMicroTransactions()) {
        <qz-ach-onboarding-micro-verification
          [paymentMethod]="account"
          (verificationSubmitted)="finish()"
          (resetState)="reset()"
        />
      } @else {
        <qz-ach-onboarding-owner-verification
          [paymentMethod]="account"
          (verificationSubmitted)="finish()"
          (resetState)="reset()"
        />
      }
    } @else if (before()) {
      <qz-new-ach-form (newPaymentMethodAdded)="added($event)" />
    } @else {
      <section>
        <h3>Connect a bank account</h3>
        <p>Let's connect your bank account for payments</p>
        <button type="button" class="qz-button-solid" (click)="start()">Continue</button>
      </section>
    }
  `,
  styles: `
    :host {
      display: block;
      max-width: 640px;
      outline: none;
    }
    section {
      display: grid;
      gap: var(--qz-space-3);
      padding: var(--qz-space-5);
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-3);
    }
    h3,
    p,
    button {
      margin: 0;
    }
    h3 {
      font-size: var(--qz-text-3);
    }
  `,
  host: { tabindex: '-1' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AchOnboardingMainComponent {
  /** Taken for the sake of pages that give it; an account is verified by `initiatePaymentMethodVerification`. */
  readonly verifyPaymentMethod = input<PaymentMethod | null>();
  /** True once the customer begins to add an account, false when he is back at the start. */
  readonly inProgress = output<boolean>();

  private readonly config = inject(SellerConfig);
  private readonly customers = inject(CustomerManager);
  private readonly profile = inject(ProfilePageService);

  /** What was stored when the customer began to add an account; nothing while he doesn't. */
  protected readonly before = signal<readonly PaymentMethod[] | undefined>(undefined);
  /** The account that is being verified. */
  protected readonly account = signal<PaymentMethod | undefined>(undefined);
  protected readonly usesMicroTransactions = computed(
    () => this.config.paymentMethodsConfig.useMicroTransactionVerification,
  );

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const step = computed(() => (this.account() ? 'verify' : this.before() ? 'add' : 'initial'));
    let last: string | undefined;
    // The button that led to a step is gone with the one before, and takes the focus along.
    afterDrawing(step, (current) => {
      if (last && last !== current && isFocusFree()) host.focus();
      last = current;
    });
  }

  initiatePaymentMethodVerification(paymentMethod: PaymentMethod): void {
    this.account.set(paymentMethod);
    this.profile.breadCrubmbs = ['Request Verification'];
  }

  protected start(): void {
    this.before.set(this.customers.getCustomer().creditCards ?? []);
    this.inProgress.emit(true);
  }

  protected async added(methods: PaymentMethod[] | null): Promise<void> {
    if (!methods) {
      this.reset();
      return;
    }
    const account = newMethodIn(methods, this.before() ?? []);
    await this.customers.refreshCustomer();
    if (account && this.config.paymentMethodsConfig.requiresAchVerification) {
      this.initiatePaymentMethodVerification(account);
    } else this.reset();
  }

  protected async finish(): Promise<void> {
    await this.customers.refreshCustomer();
    this.reset();
  }

  protected reset(): void {
    new PageAddress().remove('verification_details').replaceState();
    this.before.set(undefined);
    this.account.set(undefined);
    this.inProgress.emit(false);
    this.profile.resetBreadcrumbs();
  }
}
