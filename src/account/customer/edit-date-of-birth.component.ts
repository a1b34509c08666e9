import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import type { Day } from '../../kit/forms/date-field.component';
import { InputBirthdayComponent } from '../../kit/forms/input-birthday.component';

/** The customer's birthday. It closes with a whole date. */
@Component({
  selector: 'qz-edit-date-of-birth',
  imports: [InputBirthdayComponent],
  template: `
    <form novalidate (submit)="$event.preventDefault(); save()">
      <h2>Edit Birthday</h2>
      <qz-input-birthday [(date)]="date" />
      <p class="error" role="alert">{{ isIncomplete() && !date() ? 'Please choose a day, a month and a year' : '' }}</p>
      <div class="actions">
        <button type="button" class="qz-button-outline" (click)="dialog.close()">Cancel</button>
        <button type="submit" class="qz-button-solid">Save</button>
      </div>
    </form>
  `,
  styleUrls: ['../../kit/forms/text-field.css', './profile-edit.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditDateOfBirthComponent {
  protected readonly dialog = inject<DialogRef<Day>>(DialogRef);
  protected readonly date = signal(inject<Day>(DIALOG_DATA));
  protected readonly isIncomplete = signal(false);

  protected save(): void {
    if (this.date()) this.dialog.close(this.date());
    else this.isIncomplete.set(true);
  }
}
