/*
 * Collects a guest's email and phone number and trades them for a token from the server. Each
 * change drops the token held so far and, after a pause in typing, opens a new session for the
 * details as they stand. The answer either brings a token, which is stored and reported to the
 * owner, or an error text and possibly an identity to confirm in a dialog. A counter ties each
 * answer to the input it was asked for, so late answers are ignored. Whether checkout is possible
 * is read back from the checkout status, not from local state.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import { GuestCheckoutService } from '../../../core/cart/order/guest-checkout.service';
import { DialogOpener } from '../../../core/dialogs/dialog-opener';
import type { GuestSession } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { NamedByDirective } from '../../../kit/display/named-by.directive';
import { isEmail } from '../../../kit/forms/email';
import { ProblemOfDirective } from '../../../kit/forms/problem-of.directive';
import { PhoneNumberGeneralInputComponent } from '../../../kit/phone/phone-number-general-input.component';
import { debounced } from '../../../kit/state/debounced';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus, GuestCustomerDetails } from '../../../kit/steps/checkout-status';
import { richText } from '../../../kit/steps/rich-text';
import { errorText } from '../../../shared/error-text';
import { LOGIN_PAGE, onStoreSite } from '../../../shared/store-pages';
import type { GuestIdentity } from './guest-2fa-login.component';

/**
 * How long typing has to rest before the server is asked.
 */
const PAUSE_MS = 300;

/** As whom the server knows a guest, and what it wants confirmed. */
function identityIn({ next_action, next_action_details }: GuestSession): GuestIdentity | undefined {
  const { phone_number: phone, email_address: email } = next_action_details ?? {};
  // The action alone is not enough: without the matching number or address there is nothing to
  // send a code to, and the result is undefined.
  if (next_action === 'mobile_2fa' && phone) return { identifier: phone, identifierType: 'phone_number' };
  return next_action === 'email_2fa' && email ? { identifier: email, identifierType: 'email_address' } : undefined;
}

/** How the store reaches a guest. The server gives him a token for it, without which there is no total and no order. */
@Component({
  selector: 'qz-contact-details',
  imports: [NamedByDirective, PhoneNumberGeneralInputComponent, ProblemOfDirective],
  template: `
    <p class="qz-login">Have an account? <a [href]="loginPage" (click)="logIn($event)">Log in</a></p>
    <div class="qz-fields">
      <div>
        <label>
          <span #words>Email Address</span>
          <input
            #email
            type="email"
            required
            autocomplete="shipping email"
            placeholder="name@example.com"
            aria-label="enter your email address"
            data-hook="guest-customer-email-input"
            [qzNamedBy]="words"
            [value]="details().emailAddress ?? ''"
            [attr.aria-invalid]="isEmailMissing() || null"
            (input)="change({ emailAddress: email.value })"
            (blur)="isLeft.set(true)"
          />
        </label>
        @if (isEmailMissing()) {
          <span class="qz-error" role="alert" [qzProblemOf]="email">Please provide a valid email address</span>
        }
      </div>
      <qz-phone-number-general-input
        label="Phone Number"
        [initPhoneNumber]="phoneAtStart"
        (onChangeCallback)="change({ phoneNumber: $event.valid ? $event.details : undefined })"
      />
    </div>
    @if (errorMessage(); as words) {
      <p class="qz-error" role="alert" data-hook="contact-details-error">{{ words }}</p>
    }
    @if (known(); as identity) {
      <button type="button" class="qz-button-outline" (click)="confirm(identity)">Confirm it's you</button>
    }
  `,
  styleUrl: '../../../kit/forms/text-field.css',
  styles: `
    .qz-login {
      margin: 0 0 var(--qz-space-2);
      text-align: end;
    }
    .qz-login a {
      display: inline-block;
      padding: var(--qz-space-2) 0;
      color: inherit;
    }
    .qz-fields {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 220px), 1fr));
      gap: var(--qz-space-3);
      align-items: start;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContactDetailsComponent implements CheckoutStepComponent, OnInit {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  /**
   * Called with a token when one is granted and with an undefined one when it is lost, along with
   * the details it belongs to.
   */
  readonly onGuestCustomerTokenChanged = input<(details: GuestCustomerDetails) => void>();

  private readonly config = inject(SellerConfig);
  private readonly vornNet = inject(VornNetService);
  private readonly guests = inject(GuestCheckoutService);
  private readonly dialogs = inject(DialogOpener);
  private readonly phone = viewChild(PhoneNumberGeneralInputComponent);

  protected readonly details = signal<GuestCustomerDetails>({});
  /**
   * Set once at the start and left alone afterwards, so typing does not feed back into the phone
   * field as a new initial number.
   */
  protected phoneAtStart?: string;
  /**
   * Keeps the email error from showing before the guest has left the field or tried to go on.
   */
  protected readonly isLeft = signal(false);
  protected readonly errorMessage = signal('');
  /** As whom the server knows him, until he signs in or names somebody else. */
  protected readonly known = signal<GuestIdentity | undefined>(undefined);
  protected readonly isEmailMissing = computed(() => this.isLeft() && !isEmail(this.details().emailAddress ?? ''));
  protected readonly loginPage = onStoreSite(LOGIN_PAGE);
  /**
   * True from the moment a valid address is entered, thus through the pause as well as the
   * request.
   */
  private readonly isUnanswered = signal(false);
  private readonly askLater = debounced(PAUSE_MS, () => void this.openSession());
  /** Answers to what was typed before count no more. */
  private turn = 0;

  /**
   * Depends on the owner putting the reported details into the checkout data; granting a token
   * does not change it by itself.
   */
  readonly canCheckout = computed(() =>
    Boolean(this.checkoutStatus().checkoutData.guestCustomerDetails?.guestCustomerToken),
  );
  /**
   * Also waits for the phone field while that has input it has not read yet.
   */
  readonly isPending = computed(() => this.isUnanswered() || Boolean(this.phone()?.isUnread()));
  readonly title = computed(() => richText`Add your <b>contact details</b>`);

  ngOnInit(): void {
    // What he gave in this checkout is newer than what he gave on an earlier visit.
    const { guestCustomerDetails: given } = this.checkoutStatus().checkoutData;
    // Taken as a whole from one source, decided by the email: a phone number from an earlier visit
    // is never mixed with an address given now.
    const { emailAddress, phoneNumber } = given?.emailAddress ? given : (this.guests.getLatestGuestDetails() ?? {});
    this.details.set({ emailAddress, phoneNumber });
    this.phoneAtStart = phoneNumber;
    // Asks anew even for details already known, without dropping a token the checkout still has.
    if (emailAddress) this.ask();
  }

  reflectCheckoutError(): boolean {
    const { emailAddress, phoneNumber } = this.details();
    // The phone number is demanded here although the session request goes out without one. If
    // anything is missing, both fields are made to show their errors and the result is false.
    if (emailAddress && phoneNumber && this.canCheckout()) return true;
    this.isLeft.set(true);
    this.phone()?.markAsTouched();
    return false;
  }

  /**
   * Takes only the field that changed. An invalid phone number arrives as undefined and so erases
   * the earlier one.
   */
  protected change(change: Partial<GuestCustomerDetails>): void {
    this.details.update((details) => ({ ...details, ...change }));
    this.errorMessage.set('');
    this.known.set(undefined);
    // Makes an answer still on its way outdated at once, not only when the next request starts.
    this.turn++;
    // An order must not go out for whom he was before.
    if (this.canCheckout()) this.tell(undefined);
    // Comes after the update, since it judges the new address.
    this.ask();
  }

  protected logIn(event: Event): void {
    // The link would otherwise leave the page; turning off guest checkout takes the place of that.
    event.preventDefault();
    event.stopPropagation();
    this.guests.disableGuestCheckout();
  }

  private ask(): void {
    // With an invalid address nothing is pending, and the delayed call will find this flag false
    // and send nothing.
    this.isUnanswered.set(isEmail(this.details().emailAddress ?? ''));
    this.askLater();
  }

  private async openSession(): Promise<void> {
    // Example: the first request runs as turn 1, a keystroke makes it 2, and the answer to 1 is
    // dropped. After the pause the next request runs as turn 3.
    const turn = ++this.turn;
    const { emailAddress = '', phoneNumber } = this.details();
    if (!this.isUnanswered()) return;
    // Stored before the answer is there, so the details are kept for a later visit even if the
    // request fails.
    if (phoneNumber) this.guests.storeLatestGuestDetails({ emailAddress, phoneNumber });
    try {
      const answer = await this.vornNet.getGuestCustomerSession({
        emailAddress: emailAddress.trim(),
        phoneNumber,
        receiver: this.config.actualEntityStr,
      });
      if (turn !== this.turn) return;
      // A token counts only when the answer calls it valid; otherwise the stored one is deleted.
      this.tell(answer.valid_token ? answer.guest_customer_token : undefined);
      if (answer.valid_token) return;
      this.errorMessage.set(answer.error_message ?? '');
      this.offerSignIn(answer);
    } catch (failure) {
      if (turn !== this.turn) return;
      this.errorMessage.set(errorText(failure));
      // A failed request also ends with no token, so checkout stays closed until the details
      // change and are asked about again.
      this.tell(undefined);
    } finally {
      // Runs after the early returns too. An outdated request must leave the flag alone, because
      // it now belongs to the newer input.
      if (turn === this.turn) this.isUnanswered.set(false);
    }
  }

  /** Each address and number is asked about once: whoever closes the dialog comes back to it by its button. */
  private offerSignIn(answer: GuestSession): void {
    const identity = identityIn(answer);
    // Set even when the dialog is not opened, as the button that reopens it depends on this.
    this.known.set(identity);
    const { guests } = this;
    // The email is consulted only if the phone yields null or undefined.
    const isNews = guests.getPhoneNumberForLoginIfRelevant(answer) ?? guests.getEmailForLoginIfRelevant(answer);
    if (identity && isNews) this.confirm(identity);
  }

  protected confirm(data: GuestIdentity): void {
    // The dialog's module is imported inside a function, so it is fetched when the opener calls
    // for it and not with this step.
    void this.dialogs.open(
      () => import('./guest-2fa-login.component').then((module) => module.Guest2faLoginComponent),
      {
        data,
        maxWidth: '400px',
      },
    );
  }

  private tell(guestCustomerToken: string | undefined): void {
    const { emailAddress, phoneNumber } = this.details();
    const details = { emailAddress, phoneNumber, guestCustomerToken };
    // Storage is brought up to date before the owner hears of it, so both agree when the callback
    // runs.
    if (guestCustomerToken) this.guests.storeLatestGuestToken(details);
    else this.guests.deleteLatestGuestToken();
    this.onGuestCustomerTokenChanged()?.(details);
  }
}
