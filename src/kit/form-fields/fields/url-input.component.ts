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
      qzFieldInput
      [hint]="hint()"
      [formControl]="frame.control()"
      (blur)="check()"
    />
  </qz-field-frame>`,
  styleUrl: '../../forms/text-field.css',
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UrlInputComponent {
  protected readonly frame = inject(FormFieldDirective);
  protected readonly hint = computed(() => `${this.frame.field().placeholder ?? ''} e.g. https://www.example.com`);

  /** A doubt, no objection: other addresses may be sent too. */
  protected check(): void {
    const isFine = isValidHttps(String(this.frame.control().value ?? ''));
    this.frame.problem.set(isFine ? '' : 'Please enter a url with https');
  }
}
