/*
 * Offers the field for a texted code and the means to read and empty it. The field accepts digits
 * with blanks, so a pasted "12 34" passes, and codeIn then makes "1234" of it when the form is
 * sent. The value stays in the input itself and is not copied into the component.
 */
import { ChangeDetectionStrategy, Component, type ElementRef, viewChild } from '@angular/core';
import { ValidationMessagesComponent } from '../../kit/forms/validation-messages.component';
import type { FieldReader } from '../login/step/login-step.component';

/** Copied codes have blanks around and in them. */
export const codeIn = (field: FieldReader): string => field('code').replace(/\s/g, '');

/** Where the code of a text message goes. */
@Component({
  selector: 'qz-code-field',
  imports: [ValidationMessagesComponent],
  template: `
    <label>
      Verification code
      <input
        #field
        type="text"
        name="code"
        inputmode="numeric"
        autocomplete="one-time-code"
        placeholder="Verification code"
        required
        pattern="[\\d\\s]+"
      />
    </label>
    <qz-validation-messages [of]="field" />
  `,
  styles: ':host { display: block; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CodeFieldComponent {
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');
  private readonly messages = viewChild.required(ValidationMessagesComponent);

  /** Another code is on its way. */
  clear(): void {
    // The old code, its messages and the focus are dealt with together, so the buyer can type the
    // next code at once.
    const field = this.field().nativeElement;
    field.value = '';
    field.focus();
    this.messages().reset();
  }
}
