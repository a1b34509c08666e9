import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FORM_FIELD, FormFieldDirective } from '../form-field.directive';

/** Sends the form around it, unless the store wants another type of button. By its id a form tells which one it was. */
@Component({
  selector: 'qz-button-input',
  template: `<button
    class="qz-button-solid"
    data-hook="qz-form-element-button"
    [id]="frame.field().id"
    [type]="frame.field().button_type || 'submit'"
  >
    {{ frame.field().button_content }}
  </button>`,
  styles: `
    button {
      margin: 0;
    }
  `,
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ButtonInputComponent {
  protected readonly frame = inject(FormFieldDirective);
}
