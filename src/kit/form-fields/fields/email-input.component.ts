/*
 * Takes an email address and tells of a bad one in two ways. Leaving the input runs findProblem,
 * whose words go to frame.problem; objection follows the value as it is typed and hands the same
 * words to qzObjection. The effect adds the required rule to the control and takes it off when the
 * component goes.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject } from '@angular/core';
import { ReactiveFormsModule, Validators } from '@angular/forms';
import { FieldFrameComponent } from '../field-frame.component';
import { FieldInputDirective } from '../field-input.directive';
import { FORM_FIELD, FormFieldDirective } from '../form-field.directive';
import { ObjectionDirective } from '../objection.directive';

const INVALID = 'Please enter a valid email address';

@Component({
  selector: 'qz-email-input',
  imports: [FieldFrameComponent, FieldInputDirective, ObjectionDirective, ReactiveFormsModule],
  template: `<qz-field-frame>
    <input
      type="email"
      data-hook="qz-form-element-email-input"
      qzFieldInput
      [qzObjection]="objection()"
      [formControl]="frame.control()"
      (blur)="frame.check(findProblem)"
    />
  </qz-field-frame>`,
  styleUrl: '../../forms/text-field.css',
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailInputComponent {
  protected readonly frame = inject(FormFieldDirective);
  /**
   * Reads the control when it is called, so it also finds a required address that was left empty.
   */
  protected readonly findProblem = () => (this.frame.control().invalid ? INVALID : '');
  /** Browsers let pass what the form's own rule does not, such as two dots in a row. */
  protected readonly objection = computed(() =>
    this.frame.value() && this.frame.control().hasError('email') ? INVALID : '',
  );

  /**
   * A rule added or removed counts only once the validity is worked out again. Without emitEvent:
   * false that would fire valueChanges, on which FormFieldsComponent refreshes.
   */
  constructor() {
    effect((onCleanup) => {
      const control = this.frame.control();
      if (!this.frame.isRequired()) return;
      control.addValidators(Validators.required);
      control.updateValueAndValidity({ emitEvent: false });
      onCleanup(() => {
        control.removeValidators(Validators.required);
        control.updateValueAndValidity({ emitEvent: false });
      });
    });
  }
}
