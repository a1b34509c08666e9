import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { PROFILE_FIELDS, type ProfileField } from './profile-fields';

export interface EditedField {
  readonly field: ProfileField;
  readonly value: string;
}

/** One field of the customer's profile. It closes with the new value, and only when that can be meant. */
@Component({
  selector: 'qz-edit-profile-data',
  template: `
    <form novalidate (submit)="$event.preventDefault(); save(entry)">
      <h2 id="qz-edit-profile-data">Edit {{ rules.label }}</h2>
      <input
        #entry
        class="profile-edit-input"
        aria-labelledby="qz-edit-profile-data"
        aria-describedby="qz-edit-profile-problem"
        [type]="rules.type"
        [autocomplete]="rules.autocomplete"
        [value]="before"
        [attr.aria-invalid]="problem() !== ''"
        (input)="problem.set('')"
      />
      <p class="error" role="alert" id="qz-edit-profile-problem">{{ problem() }}</p>
      <div class="actions">
        <button type="button" class="qz-button-outline" (click)="dialog.close()">Cancel</button>
        <button type="submit" class="qz-button-solid">Save</button>
      </div>
    </form>
  `,
  styleUrls: ['../../kit/forms/text-field.css', './profile-edit.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditProfileDataComponent {
  protected readonly data = inject<EditedField>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef<string>>(DialogRef);
  protected readonly rules = PROFILE_FIELDS[this.data.field];
  protected readonly before = this.rules.shown?.(this.data.value) ?? this.data.value;
  protected readonly problem = signal('');

  protected save(field: HTMLInputElement): void {
    const entry = field.value.trim();
    this.problem.set(this.rules.problem(entry, this.before));
    if (this.problem()) field.focus();
    else this.dialog.close(this.rules.saved?.(entry) ?? entry);
  }
}
