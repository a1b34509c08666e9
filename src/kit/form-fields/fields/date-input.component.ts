/*
 * Binds the browser's date input to the field's control, so the answer is a text such as
 * '1980-02-01', or '' while no full date is entered.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { FieldFrameComponent } from '../field-frame.component';
import { FieldInputDirective } from '../field-input.directive';
import { FORM_FIELD, FormFieldDirective } from '../form-field.directive';

@Component({
  selector: 'qz-date-input',
  imports: [FieldFrameComponent, FieldInputDirective, ReactiveFormsModule],
  template: `<qz-field-frame>
    <input type="date" qzFieldInput [formControl]="frame.control()" />
  </qz-field-frame>`,
  styleUrl: '../../forms/text-field.css',
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DateInputComponent {
  /**
   * For a date of birth, startField may have filled the control before this is drawn.
   */
  protected readonly frame = inject(FormFieldDirective);
}
