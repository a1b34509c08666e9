/*
 * Binds a textarea of four rows to the field's control, inside the common frame.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { FieldFrameComponent } from '../field-frame.component';
import { FieldInputDirective } from '../field-input.directive';
import { FORM_FIELD, FormFieldDirective } from '../form-field.directive';

@Component({
  selector: 'qz-text-area-input',
  imports: [FieldFrameComponent, FieldInputDirective, ReactiveFormsModule],
  template: `<qz-field-frame>
    <textarea rows="4" qzFieldInput [formControl]="frame.control()"></textarea>
  </qz-field-frame>`,
  styleUrl: '../../forms/text-field.css',
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TextAreaInputComponent {
  /**
   * The control belongs to the form and not to this component, so the text is still there after a
   * condition has hidden the field and shown it again.
   */
  protected readonly frame = inject(FormFieldDirective);
}
