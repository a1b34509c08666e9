/*
 * Edits one text value in a dialog, with label, input type and checks taken from the rules of the
 * given field. Saving runs the entry through those rules: a problem keeps the dialog open,
 * otherwise it closes with the value in the form to be saved.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ProfileEditFormComponent } from './profile-edit-form.component';
import { PROFILE_FIELDS, type ProfileField } from './profile-fields';

export interface EditedField {
  readonly field: ProfileField;
  readonly value: string;
}

/** One field of the customer's profile. It closes with the new value, and only when that can be meant. */
@Component({
  selector: 'qz-edit-profile-data',
  imports: [ProfileEditFormComponent],
  template: `<qz-profile-edit-form [what]="rules.label" [problem]="problem()" (saved)="save(entry)">
    <input
      #entry
      class="profile-edit-input"
      aria-describedby="qz-profile-edit-problem"
      [attr.aria-label]="rules.label"
      [type]="rules.type"
      [autocomplete]="rules.autocomplete"
      [value]="before"
      [attr.aria-invalid]="problem() !== ''"
      (input)="problem.set('')"
    />
  </qz-profile-edit-form>`,
  styleUrl: '../../kit/forms/text-field.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditProfileDataComponent {
  protected readonly data = inject<EditedField>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef<string>>(DialogRef);
  /**
   * Must stay below data and above before, since field initializers run in order and each reads
   * the one above.
   */
  protected readonly rules = PROFILE_FIELDS[this.data.field];
  protected readonly before = this.rules.shown?.(this.data.value) ?? this.data.value;
  protected readonly problem = signal('');

  protected save(field: HTMLInputElement): void {
    const entry = field.value.trim();
    // Compared with the text as first shown, so an email left unchanged is refused. The signal can
    // be read back at once on the next line.
    this.problem.set(this.rules.problem(entry, this.before));
    if (this.problem()) field.focus();
    else this.dialog.close(this.rules.saved?.(entry) ?? entry);
  }
}
