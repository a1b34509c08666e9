/*
 * Takes a web address and, once the input is left, shows a doubt if isValidHttps turns it down.
 * The doubt goes to frame.problem and not into the control's rules, so an address with plain http
 * is remarked on while its control stays valid.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TooltipDirective } from '../../display/tooltip.directive';
import { FieldFrameComponent } from '../field-frame.component';
import { FieldInputDirective } from '../field-input.directive';
import { FORM_FIELD, FormFieldDirective } from '../form-field.directive';
import { isValidHttps } from '../is-valid-https';

@Component({
  selector: 'qz-url-input',
  imports: [FieldFrameComponent, FieldInputDirective, ReactiveFormsModule, TooltipDirective],
  template: `<qz-field-frame>
    <input
      type="url"
      qzTooltip="Include https://"
      qzTooltipSide="below"
      qzFieldInput
      [hint]="hint()"
      [formControl]="frame.control()"
      (blur)="frame.check(findProblem)"
    />
  </qz-field-frame>`,
  styleUrl: '../../forms/text-field.css',
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UrlInputComponent {
  protected readonly frame = inject(FormFieldDirective);
  /**
   * The example follows the store's placeholder and does not replace it; without a placeholder it
   * stands alone after a space.
   */
  protected readonly hint = computed(() => `${this.frame.field().placeholder ?? ''} e.g. https://www.example.com`);

  /** A doubt, no objection: other addresses may be sent too. */
  protected readonly findProblem = () =>
    isValidHttps(String(this.frame.control().value ?? '')) ? '' : 'Please enter a url with https';
}
