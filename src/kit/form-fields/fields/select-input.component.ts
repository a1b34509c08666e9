/*
 * Offers the options in a native select bound to the field's control, with the chosen label as the
 * answer. The first entry has the value '', which a new control holds too, so it shows until
 * something is chosen; being disabled, it can't be picked again.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { FieldFrameComponent } from '../field-frame.component';
import { FieldInputDirective } from '../field-input.directive';
import { FORM_FIELD, FormFieldDirective } from '../form-field.directive';
import { optionsOf } from '../form-submission';

@Component({
  selector: 'qz-select-input',
  imports: [FieldFrameComponent, FieldInputDirective, ReactiveFormsModule],
  template: `<qz-field-frame>
    <select qzFieldInput hint="" [formControl]="frame.control()">
      <option value="" disabled>{{ frame.field().placeholder || 'Please select...' }}</option>
      @for (option of options(); track $index) {
        <option [value]="option.label">{{ option.label }}</option>
      }
    </select>
  </qz-field-frame>`,
  styleUrl: '../../forms/text-field.css',
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectInputComponent {
  protected readonly frame = inject(FormFieldDirective);
  /**
   * A field without group_options gives an empty list, which leaves just the first entry.
   */
  protected readonly options = computed(() => optionsOf(this.frame.field()));
}
