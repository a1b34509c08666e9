/*
 * Shows a business its payment methods and lets it add or verify a bank account. Construction
 * starts one load of the payment code and the stored methods; when it is ready, the terms are
 * known and the customer is ready, the usable methods are computed. The main view and the
 * onboarding child take turns through the mainView signal. An effect watches the methods and the
 * child, so that an address naming an account can open its verification once both are there.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck';
import { faCircleXmark } from '@fortawesome/free-solid-svg-icons/faCircleXmark';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import type { CustomerModel } from '../../core/models/customer';
import type { PaymentMethod } from '../../core/models/customer-payments';
import { loadPayments } from '../../core/models/late-payments';
import { BrowserUtil } from '../../core/utilities/browser-util';
import { ContentLoadingPlaceholderComponent } from '../../kit/display/content-loading-placeholder.component';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import {
  AchOnboardingMainComponent,
  PaymentMethodsManagementItemComponent,
  StoredMethodsService,
} from '../../payments';

interface VerificationDetails {
  readonly step?: string;
  readonly paymentMethodToken?: string;
}

/** With what a business pays its distributor: its means of payment, and a way to connect a bank account. */
@Component({
  selector: 'qz-profile-banking',
  imports: [
    AchOnboardingMainComponent,
    ContentLoadingPlaceholderComponent,
    IconComponent,
    LoadFailureComponent,
    PaymentMethodsManagementItemComponent,
  ],
  templateUrl: './profile-banking.component.html',
  styleUrl: './profile-banking.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileBankingComponent {
  /** The business user. */
  readonly customer = input.required<CustomerModel>();

  private readonly config = inject(ConfigManagerService);
  private readonly stored = inject(StoredMethodsService);
  private readonly onboarding = viewChild(AchOnboardingMainComponent);

  /** How the business may pay depends on its terms with the distributor. The page around says when they are missing. */
  protected readonly link = inject(EntityMetadataService);
  protected readonly load = latestLoad<true>();
  /**
   * A load that ended well still counts as failed when the stored methods are missing.
   */
  protected readonly hasFailed = computed(
    () => this.load.state() === 'failed' || (this.load.state() === 'ready' && this.stored.areMissing()),
  );
  /**
   * Outside portfolio mode no supply link terms are awaited, so they count as known at once.
   */
  protected readonly areTermsKnown = computed(() => !this.config.portfolioMode || this.config.hasSupplyLinkMetadata);
  /**
   * One gate for both the list and the interaction: until all three conditions hold,
   * paymentMethods is empty and canInteract is false.
   */
  private readonly isKnown = computed(
    () => this.load.state() === 'ready' && this.areTermsKnown() && this.customer().isReady,
  );
  /**
   * While this is true canInteract is false; apply sets it back once the changed methods have
   * arrived.
   */
  protected readonly isChanging = signal(false);
  protected readonly canInteract = computed(() => this.isKnown() && !this.isChanging());
  /** False while a bank account is being added or verified. */
  protected readonly mainView = signal(true);

  protected readonly approvedForPayments = computed(() => this.config.paymentMethodsConfig.approvedForPayments);
  protected readonly isAchSupported = computed(() => this.config.paymentMethodsConfig.canVaultAch);
  /**
   * Unverified accounts are let in, because verify needs them in the list to start from.
   */
  protected readonly paymentMethods = computed<readonly PaymentMethod[]>(() =>
    this.isKnown() ? this.customer().usablePaymentMethods(this.config, { allowUnverified: true }) : [],
  );
  protected readonly icons = { yes: faCircleCheck, no: faCircleXmark };

  constructor() {
    // The loaded value is a bare true, since what matters here is the state of the load and not a
    // result.
    void this.load.run(async () => {
      await Promise.all([loadPayments(), this.stored.load()]);
      return true;
    });
    // Both signals are read before the condition, so a change of either reruns the effect. The
    // follow-up runs untracked, which keeps signals read during the verification from becoming
    // triggers too.
    effect(() => {
      const [methods, onboarding] = [this.paymentMethods(), this.onboarding()];
      if (onboarding) untracked(() => this.followAddress(methods));
    });
  }

  /**
   * Leaves the main view first, then hands the method to the onboarding child; without a rendered
   * child the second step does nothing.
   */
  protected verify(method: PaymentMethod): void {
    this.mainView.set(false);
    this.onboarding()?.initiatePaymentMethodVerification(method);
  }

  protected apply(methods: PaymentMethod[]): void {
    this.customer().creditCards = methods;
    this.isChanging.set(false);
  }

  /** A link can lead straight to the verification of one account. */
  private followAddress(methods: readonly PaymentMethod[]): void {
    const details = BrowserUtil.getJsonFromURLParam<VerificationDetails | null>('verification_details');
    // The token is tested for being set before it is compared: without details in the address the
    // right side is undefined, and a method without a token would otherwise match it.
    const method = methods.find(({ token }) => token && token === details?.paymentMethodToken);
    if (details?.step === 'verify' && method) this.verify(method);
  }
}
