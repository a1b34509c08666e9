/*
 * Draws a group of radio buttons whose answer is the label of the chosen one. A change calls
 * frame.enter, and the value that comes back decides which button is checked. The buttons share
 * the field's id as their name, by which the browser keeps two groups that both offer Yes and No
 * apart.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FieldCaptionComponent } from '../field-caption.component';
import { FieldProblemComponent } from '../field-problem.component';
import { FORM_FIELD, FormFieldDirective } from '../form-field.directive';
import { optionsOf } from '../form-submission';

@Component({
  selector: 'qz-radio-input',
  imports: [FieldCaptionComponent, FieldProblemComponent],
  template: `<fieldset [attr.aria-describedby]="frame.problem() ? frame.problemId : null">
    <legend><qz-field-caption /></legend>
    @for (option of options(); track $index) {
      <label>
        <input
          type="radio"
          [name]="frame.field().id"
          [value]="option.label"
          [required]="frame.isRequired()"
          [checked]="frame.value() === option.label"
          (change)="frame.enter(option.label)"
        />
        {{ option.label }}
      </label>
    }
    <qz-field-problem />
  </fieldset>`,
  styleUrl: './choices.css',
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RadioInputComponent {
  protected readonly frame = inject(FormFieldDirective);
  /**
   * optionsOf turns a plain 'Yes' into { label: 'Yes' }, so the template can read label either
   * way.
   */
  protected readonly options = computed(() => optionsOf(this.frame.field()));
}
