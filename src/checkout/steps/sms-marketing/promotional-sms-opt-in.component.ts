/*
 * Records whether the shopper wants offers by text message, and lets only those agree whose
 * birthday passes the age check. Consent itself lives in the checkout status and is reported
 * through a callback, while the birthday is kept here once the dialog has given one. Ticking the
 * box and changing the birthday both go through the same dialog.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { DialogOpener } from '../../../core/dialogs/dialog-opener';
import { isOfAge } from '../../../kit/age/of-age';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import { assetAddress } from '../../../shared/assets';

/** Whether the store may send its offers as text messages. Only adults can agree, so it has to know a birthday. */
@Component({
  selector: 'qz-promotional-sms-opt-in',
  templateUrl: './promotional-sms-opt-in.component.html',
  styleUrls: ['../../../kit/forms/link-button.css', './promotional-sms-opt-in.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PromotionalSmsOptInComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  readonly smsMarketingAdded = input<(isWanted: boolean) => void>();

  private readonly dialogs = inject(DialogOpener);

  protected readonly termsPage = assetAddress('terms/customers/terms_and_conditions.html');
  protected readonly privacyPage = assetAddress('terms/customers/privacy_policy.html');
  protected readonly storeName = computed(() => this.checkoutStatus().merchant.name ?? 'this store');
  protected readonly isWanted = computed(() => this.checkoutStatus().checkoutData.sms_marketing ?? false);
  private readonly storedBirthday = computed(() => this.checkoutStatus().checkoutData.date_of_birth ?? '');
  /** It serves this question only, and goes nowhere. */
  protected readonly birthday = linkedSignal(this.storedBirthday);
  /**
   * "1988-04-12" becomes "4/12/88", as Number drops the leading zeros. Without a birthday the year
   * is empty, and so is the result.
   */
  protected readonly writtenBirthday = computed(() => {
    const [year = '', month, day] = this.birthday().split('-');
    return year && `${Number(month)}/${Number(day)}/${year.slice(2)}`;
  });

  protected async toggle(box: HTMLInputElement): Promise<void> {
    // The dialog opens only for a tick without a known birthday; unticking asks nothing.
    if (box.checked && !this.birthday()) await this.askBirthday();
    // Has to come after the dialog, whose answer it checks. A tick without a fitting birthday is
    // taken back in the box itself, and false is reported.
    box.checked &&= isOfAge(this.birthday());
    this.smsMarketingAdded()?.(box.checked);
  }

  protected async changeBirthday(): Promise<void> {
    await this.askBirthday();
    // Consent is withdrawn only if the birthday in force fails the check. After a cancelled dialog
    // the former birthday still stands, so nothing is reported.
    if (!isOfAge(this.birthday())) this.smsMarketingAdded()?.(false);
  }

  private async askBirthday(): Promise<void> {
    // The popup's code is loaded when it is first asked for.
    const birthday = await this.dialogs.open<string>(
      () =>
        import('./promotional-sms-age-gate-popup.component').then(
          (module) => module.PromotionalSmsAgeGatePopupComponent,
        ),
      { width: '400px', panelClass: 'promotional-sms-opt-in', ariaLabel: 'Please enter your birthday' },
    );
    // Cancelling gives no value and must not wipe a birthday that is already known.
    if (birthday) this.birthday.set(birthday);
  }
}
