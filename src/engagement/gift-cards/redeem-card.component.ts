/*
 * Sends a typed code for the current store and tells the outcome: a toast and an emptied field, or
 * the reason of the failure under the field. Typing goes through type, and a submit by key or by
 * click goes through onRedeemGiftCard. Both work on the same signals, from which the template
 * takes the text, the error and the waiting state.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { ToastService } from '../../core/toasts/toast.service';
import { ProblemOfDirective } from '../../kit/forms/problem-of.directive';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { GiftCardCodes } from '../../kit/sold/gift-card-codes';
import { failureText } from '../../kit/state/failure-text';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import { InteractionReminderComponent } from './interaction-reminder.component';

/** Turns the code of a gift card into store credit. */
@Component({
  selector: 'qz-redeem-card',
  imports: [InteractionReminderComponent, PageNavigationDirective, ProblemOfDirective],
  template: `
    <qz-interaction-reminder
      primaryText="Have a E-Gift Card?"
      secondaryText="Please enter the code you received via email and click redeem to apply it"
    />
    <form (submit)="$event.preventDefault(); onRedeemGiftCard()">
      <input
        #field
        qz-secret
        type="text"
        name="giftCardCode"
        placeholder="Add E-Gift Card Code"
        aria-label="Add E-Gift Card Code"
        autocomplete="off"
        autocapitalize="characters"
        spellcheck="false"
        [readOnly]="isRedeeming()"
        [value]="giftCardCode()"
        [attr.aria-invalid]="resErrorValue() ? true : null"
        (input)="type(field.value)"
      />
      <p class="qz-error" role="alert" [qzProblemOf]="field">
        {{ resErrorValue() }}
        @if (resErrorValue() && !customers.loggedIn) {
          <a qzPageNavigation="LOGIN">Log in</a>
        }
      </p>
      <button
        class="qz-button-solid"
        [attr.aria-disabled]="!giftCardCode().trim() || null"
        [attr.aria-busy]="isRedeeming()"
      >
        {{ isRedeeming() ? 'Redeeming…' : 'Redeem' }}
      </button>
    </form>
  `,
  styleUrls: ['../../kit/forms/text-field.css', './redeem-card.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RedeemCardComponent {
  private readonly codes = inject(GiftCardCodes);
  private readonly config = inject(ConfigManagerService);
  /**
   * The template reads it too, to offer the login beside an error when nobody is logged in.
   */
  protected readonly customers = inject(CustomerManager);
  private readonly toasts = inject(ToastService);

  protected readonly giftCardCode = signal('');
  /**
   * Empty means no error: the field is then not marked as invalid.
   */
  protected readonly resErrorValue = failureText();
  /** A code serves once: a second request would be told that it has been used. */
  protected readonly isRedeeming = signal(false);

  /**
   * An error belongs to the code that was sent, so the first change to the text removes it.
   */
  protected type(code: string): void {
    this.giftCardCode.set(code);
    this.resErrorValue.set('');
  }

  protected async onRedeemGiftCard(): Promise<void> {
    const code = this.giftCardCode().trim();
    // The button is only marked as disabled and still submits, so empty codes are stopped here.
    // The flag is set before anything is awaited, so the second click of a double click already
    // finds it.
    if (!code || this.isRedeeming()) return;
    this.isRedeeming.set(true);
    this.resErrorValue.set('');
    try {
      // The store must be known by now, as the assertion checks nothing at run time.
      const words = await this.codes.redeem(code, this.config.merchantId!);
      // Not awaited: the good news need not wait for the refresh, and a failed refresh is not
      // shown as a failed code.
      void this.customers.refreshCustomer();
      // Only after success. A refused code stays in the field to be corrected.
      this.giftCardCode.set('');
      // Each card has its message, also beside that of the card before.
      this.toasts.success(words, { id: code });
    } catch (failure) {
      Logger.error('[RedeemCardComponent] The gift card could not be redeemed', failure);
      this.resErrorValue.set(errorText(failure));
    }
    // Reached after a failure as well, since the catch above does not throw again; otherwise the
    // field would stay read-only.
    this.isRedeeming.set(false);
  }
}
