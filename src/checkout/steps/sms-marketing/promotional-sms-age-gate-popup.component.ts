/*
 * Asks for a birthday in a dialog and hands it to the opener only if it passes the age check. The
 * date field writes each change into a signal, and saving either closes the dialog with that value
 * or turns on the error message. Cancelling closes it without a value, which the opener has to
 * take as no answer.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { isOfAge } from '../../../kit/age/of-age';
import { DateFieldComponent } from '../../../kit/forms/date-field.component';
import { storeDay } from '../../../shared/store-time';

/** Asks how old somebody is who wants to hear of offers. It closes with a birthday that is long enough ago, or nothing. */
@Component({
  selector: 'qz-promotional-sms-age-gate-popup',
  imports: [DateFieldComponent],
  template: `
    <h2>Please enter your birthday</h2>
    <p>You must be 21+ to receive promotional messages</p>
    <qz-date-field
      label="Date of birth"
      hook="promotional-sms-age-gate-popup-dob-input"
      [latest]="today"
      [problem]="problem()"
      (dayChanged)="birthday.set($event)"
    />
    <div>
      <button
        type="button"
        class="qz-button-outline"
        data-hook="promotional-sms-age-gate-popup-cancel"
        (click)="dialog.close()"
      >
        Cancel
      </button>
      <button type="button" class="qz-button-solid" data-hook="promotional-sms-age-gate-popup-submit" (click)="save()">
        Save
      </button>
    </div>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-4);
      padding: var(--qz-space-5);
    }
    h2,
    p {
      margin: 0;
    }
    h2 {
      font-size: var(--qz-text-4);
    }
    div {
      display: flex;
      gap: var(--qz-space-3);
    }
    div button {
      flex: 1;
      margin: 0 !important;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PromotionalSmsAgeGatePopupComponent {
  protected readonly dialog = inject<DialogRef<string>>(DialogRef);
  /**
   * Worked out once when the dialog opens, as the latest day that the field is given.
   */
  protected readonly today = storeDay(new Date());
  protected readonly birthday = signal('');
  /**
   * Stays false until the first refused save, so nobody sees an error before having tried.
   */
  private readonly showInvalid = signal(false);
  /**
   * The flag is never reset, but the age is checked again with each change: the message goes as
   * soon as a fitting birthday is entered and returns with one that is too late.
   */
  protected readonly problem = computed(() =>
    this.showInvalid() && !isOfAge(this.birthday()) ? 'You must be 21 or older' : '',
  );

  protected save(): void {
    // The dialog stays open after a refusal, so the date can be corrected.
    if (isOfAge(this.birthday())) this.dialog.close(this.birthday());
    else this.showInvalid.set(true);
  }
}
