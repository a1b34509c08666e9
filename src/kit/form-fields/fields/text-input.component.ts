/*
 * Binds a one-line text input to the field's control, which carries the value both ways without a
 * handler here.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { FieldFrameComponent } from '../field-frame.component';
import { FieldInputDirective } from '../field-input.directive';
import { FORM_FIELD, FormFieldDirective } from '../form-field.directive';

@Component({
  selector: 'qz-text-input',
  imports: [FieldFrameComponent, FieldInputDirective, ReactiveFormsModule],
  template: `<qz-field-frame>
    <input type="text" qzFieldInput [formControl]="frame.control()" />
  </qz-field-frame>`,
  styleUrl: '../../forms/text-field.css',
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TextInputComponent {
  /**
   * FORM_FIELD puts the directive on this component's own element, which is why inject finds it.
   */
  protected readonly frame = inject(FormFieldDirective);
}
