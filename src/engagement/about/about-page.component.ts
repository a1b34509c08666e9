/*
 * Shows the store's contact details and loads the text of one policy at a time, either for a
 * pressed row or for the policy that the host page requests. Both ways go through redirectToPolicy
 * and end in the `policy` state. Once the text is drawn, clicks on its links are watched, so that
 * outside addresses can be handed to the app. The contact details are computed from the merchant
 * and the inputs, and follow when these change.
 */
import { ChangeDetectionStrategy, Component, type ElementRef, computed, inject, input, viewChild } from '@angular/core';
import { faChevronRight } from '@fortawesome/free-solid-svg-icons/faChevronRight';
import { faEnvelope } from '@fortawesome/free-solid-svg-icons/faEnvelope';
import { faPhoneAlt } from '@fortawesome/free-solid-svg-icons/faPhoneAlt';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import { ToastService } from '../../core/toasts/toast.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { afterDrawing } from '../../kit/state/after-drawing';
import { latestLoad } from '../../kit/state/latest-load';
import { recordFrom } from '../../kit/state/record-input';
import { whenKnown } from '../../kit/state/when-known';
import { PhoneFormatPipe, type StoreRecord } from '../../locations';
import { leavePage } from '../../shared/leave-page';
import { Logger } from '../../shared/logger';
import { settings } from '../../shared/settings';
import { type DeviceInfo, mailAddress } from './mail-address';
import { POLICIES, type ShownPolicy, StorePolicies } from './store-policies';

/** How to reach the store, its policies, and the version of the app. */
@Component({
  selector: 'qz-about-page',
  imports: [IconComponent, PageNavigationDirective, SafeHtmlDirective, SpinnerComponent],
  templateUrl: './about-page.component.html',
  styleUrl: './about-page.component.css',
  host: { '[class.mobile-app]': 'config.isMobileApp' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AboutPageComponent {
  /** The phone, as mails to the store describe it: `model`, `platform`, `version` and `manufacturer`. */
  readonly deviceInfo = input<DeviceInfo | string | null>();
  /** The version of the app. */
  readonly appVersion = input<string | null>();
  /** Opens an outside address, which it gets as the `url` of a record; otherwise a new window does. */
  readonly openURLCallback = input<(page: { readonly url: string }) => void>();
  /** A policy to open at once: "content-claim", "accessibility", "terms-and-conditions", "privacy-policy" or "return-and-refund". */
  readonly requestedPolicy = input<string | null>();

  protected readonly config = inject(ConfigManagerService);
  private readonly storePolicies = inject(StorePolicies);
  private readonly toasts = inject(ToastService);
  private readonly text = viewChild<ElementRef<HTMLElement>>('text');
  /**
   * Tells a policy the shopper pressed from one opened by requestedPolicy alone, which must not
   * pull the focus to itself.
   */
  private isPressed = false;
  private readonly device = recordFrom(this.deviceInfo);

  protected readonly policies = POLICIES;
  protected readonly icons = { open: faChevronRight, mail: faEnvelope, phone: faPhoneAlt };
  protected readonly policy = latestLoad<ShownPolicy>();

  protected readonly merchant = computed(() => this.config.currentMerchant as StoreRecord | undefined);
  /**
   * Undefined without a merchant or number, so the pipe never gets an empty one.
   */
  protected readonly phoneNumber = computed(() => {
    const { phone_number } = this.merchant() ?? {};
    return phone_number ? new PhoneFormatPipe().transform(phone_number) : undefined;
  });
  protected readonly storeMail = computed(() => this.getContactUs(true));
  protected readonly feedbackMail = computed(() => this.getContactUs(false));

  constructor() {
    // Waits for both the merchant and a request. Null and an empty string become undefined, which
    // stands for nothing requested.
    whenKnown(
      () => (this.merchant() && this.requestedPolicy()) || undefined,
      (type) => void this.redirectToPolicy(type),
    );
    afterDrawing(this.text, (text) => {
      // The links come with the policy's HTML and can carry no Angular bindings, so one listener
      // on the element around them catches their clicks as they bubble up.
      text?.nativeElement.addEventListener('click', (event) => this.followLink(event));
      // The row that was pressed is gone.
      if (this.isPressed) text?.nativeElement.focus({ preventScroll: true });
    });
  }

  protected press(type: string): void {
    // Set before loading starts, because the drawing that follows reads it to decide about the
    // focus.
    this.isPressed = true;
    void this.redirectToPolicy(type);
  }

  private async redirectToPolicy(type: string): Promise<void> {
    await this.policy.run(() =>
      this.storePolicies.read(type).catch((failure: unknown) => {
        Logger.error(`[AboutPageComponent] The policy "${type}" could not be shown`, failure);
        this.toasts.error('This page could not be loaded. Please try again.');
        // Thrown on after the log and the toast, so that the load counts as failed; swallowed
        // here, it would look like a finished one with undefined as its policy.
        throw failure;
      }),
    );
  }

  protected openPage(url: string): void {
    const open = this.openURLCallback();
    if (open) open({ url });
    else leavePage(url, { newWindow: true });
  }

  /** In the phone app a link of the policy would take the place of the app. */
  private followLink(event: Event): void {
    // The click may land on something inside the link, hence the search upwards. The selector
    // tests the attribute as written: mail, phone and relative links do not match and keep their
    // usual behaviour.
    const link = (event.target as Element).closest<HTMLAnchorElement>('a[href^="http"]');
    // Without the callback the browser follows the link by itself.
    if (!link || !this.openURLCallback()) return;
    // Otherwise the web view would follow the link as well as passing it to the callback.
    event.preventDefault();
    this.openPage(link.href);
  }

  /**
   * Gives undefined when there is no recipient: the store's mail needs a merchant with a
   * display_email, while the feedback mail goes to the address from the settings and can exist
   * before the merchant is known, with an empty name. Called from computed signals, it makes them
   * depend on the app version and the device too.
   */
  private getContactUs(isForStore: boolean): string | undefined {
    const { name = '', display_email } = this.merchant() ?? {};
    const recipient = isForStore ? display_email : settings.feedbackMail;
    return recipient ? mailAddress(recipient, name, this.appVersion() ?? '', this.device()) : undefined;
  }
}
