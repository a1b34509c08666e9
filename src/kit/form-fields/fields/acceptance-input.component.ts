/*
 * Binds one checkbox to the control that the form holds under the field's id, with the caption
 * inside the label so that a click on the words ticks it too.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { FieldCaptionComponent } from '../field-caption.component';
import { FieldInputDirective } from '../field-input.directive';
import { FieldProblemComponent } from '../field-problem.component';
import { FORM_FIELD, FormFieldDirective } from '../form-field.directive';

/** Its words always show: nobody agrees to what he can't read. */
@Component({
  selector: 'qz-acceptance-input',
  imports: [FieldCaptionComponent, FieldInputDirective, FieldProblemComponent, ReactiveFormsModule],
  template: `<label>
      <input type="checkbox" qzFieldInput hint="" [formControl]="frame.control()" />
      <qz-field-caption always />
    </label>
    <qz-field-problem />`,
  styleUrl: './choices.css',
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AcceptanceInputComponent {
  /**
   * The control starts as '' and turns true or false with a click; for a required field of type
   * 'acceptance', rulesOf asks for true.
   */
  protected readonly frame = inject(FormFieldDirective);
}
