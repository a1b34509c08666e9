/*
 * Shows a customer's referral code and passes the invitation on, or leads to the login when there
 * is no code. The customer comes from the input if one is given and from the customer manager
 * otherwise; coupon and state are computed from that, so the page follows later changes. The
 * pattern behind it is fetched separately once the store is known, and the page works without it.
 */
import { Clipboard } from '@angular/cdk/clipboard';
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { faHandHoldingDollar } from '@fortawesome/free-solid-svg-icons/faHandHoldingDollar';
import { faShareNodes } from '@fortawesome/free-solid-svg-icons/faShareNodes';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { IconComponent } from '../../core/display/icon.component';
import type { ReferralCoupon } from '../../core/rest/answers';
import { ToastService } from '../../core/toasts/toast.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { whenKnown } from '../../kit/state/when-known';
import { leavePage } from '../../shared/leave-page';
import { Logger } from '../../shared/logger';
import { nativeBridge } from '../../shared/native-bridge';
import { LOGIN_PAGE, onStoreSite } from '../../shared/store-pages';
import { backgroundPattern } from './background-pattern';

/** What a customer gets for bringing friends, with the code that they enter. */
@Component({
  selector: 'qz-referral-page',
  imports: [IconComponent, SafeHtmlDirective, SpinnerComponent],
  templateUrl: './referral-page.component.html',
  styleUrl: './referral-page.component.css',
  host: { '[style.background-image]': 'pattern()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReferralPageComponent {
  /** Called when somebody has to log in first, in place of opening the login page. */
  readonly goToLoginCallback = input<() => void>();
  /** The customer who invites; by default the one of the page. */
  readonly customer = input<{ readonly referralProgram?: unknown } | null>();

  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly clipboard = inject(Clipboard);
  private readonly toast = inject(ToastService);
  /**
   * Read once, when the component is built: a bridge has to be there by then. Without one the
   * invitation goes to the clipboard.
   */
  private readonly share = nativeBridge()?.share;

  protected readonly icons = { invite: faHandHoldingDollar, share: faShareNodes };
  protected readonly programme = computed(() => this.config.currentMerchant?.referral_program);
  /**
   * Stays null until the picture has arrived, and for good when it fails; the host then gets no
   * background image from here.
   */
  protected readonly pattern = signal<string | null>(null);
  /** Nobody has one before he has logged in. */
  protected readonly coupon = computed(
    () => (this.customer() ?? this.customers.getCustomer()).referralProgram as ReferralCoupon | null | undefined,
  );

  /**
   * A customer given as input counts as known at once, the page's own only when `isReady` says so.
   * Before that, having no coupon does not yet mean that there is none.
   */
  protected readonly isKnown = computed(() => Boolean(this.customer() ?? this.customers.getCustomer().isReady));

  constructor() {
    // The store may not be loaded when the component is built, so the pattern waits for it.
    whenKnown(
      () => this.config.currentMerchant,
      (store) => {
        backgroundPattern(store.app_info?.colors ?? this.config.config?.colors).then(
          (picture) => this.pattern.set(`url("${picture}")`),
          (failure: unknown) => Logger.error('The page stays without its pattern', failure),
        );
      },
    );
  }

  protected handleInteractionButton(): void {
    const coupon = this.coupon();
    const logIn = this.goToLoginCallback();
    // The coupon goes first: whoever has one shares it, even when a login callback was given.
    if (coupon) this.shareCoupon(coupon);
    else if (logIn) logIn();
    else leavePage(onStoreSite(LOGIN_PAGE));
  }

  /**
   * An invitation that is left out is passed on as empty text.
   */
  private shareCoupon({ invite_message: message = '' }: ReferralCoupon): void {
    // The phone's share function goes before the clipboard and gets no toast. `copy` reports with
    // a boolean whether it worked, and that selects the toast.
    if (this.share) this.share(message);
    else if (this.clipboard.copy(message)) this.toast.success('Copied referral message');
    else this.toast.error('The referral message could not be copied');
  }
}
