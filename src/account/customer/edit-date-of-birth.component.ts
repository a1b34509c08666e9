/*
 * Edits one calendar date in a dialog. The opener's date seeds a signal that the input writes back
 * to, and Save either closes the dialog with that date or brings up the message.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import type { CalendarDate } from '../../kit/forms/date-field.component';
import { InputBirthdayComponent } from '../../kit/forms/input-birthday.component';
import { ProfileEditFormComponent } from './profile-edit-form.component';

/** The customer's birthday. It closes with a whole date. */
@Component({
  selector: 'qz-edit-date-of-birth',
  imports: [InputBirthdayComponent, ProfileEditFormComponent],
  template: `<qz-profile-edit-form what="Birthday" [problem]="problem()" (saved)="save()">
    <qz-input-birthday qz-secret [(date)]="date" />
  </qz-profile-edit-form>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditDateOfBirthComponent {
  private readonly dialog = inject<DialogRef<CalendarDate>>(DialogRef);
  protected readonly date = signal(inject<CalendarDate>(DIALOG_DATA));
  /**
   * Set by the first refused save and never reset: an empty date shows no message before that, and
   * afterwards the message comes and goes with the date.
   */
  private readonly isTried = signal(false);
  protected readonly problem = computed(() =>
    this.isTried() && !this.date() ? 'Please choose a day, a month and a year' : '',
  );

  protected save(): void {
    if (this.date()) this.dialog.close(this.date());
    else this.isTried.set(true);
  }
}
