/*
 * Draws the field's markup through safeHtml and writes the text that drawn reports, trimmed, into
 * the field's control, from where it is sent like an answer.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SafeHtmlDirective } from '../../html/safe-html.directive';
import { FieldCaptionComponent } from '../field-caption.component';
import { FORM_FIELD, FormFieldDirective } from '../form-field.directive';

/** Words of the store, such as terms. What was read goes along with the answers. */
@Component({
  selector: 'qz-text-block',
  imports: [FieldCaptionComponent, SafeHtmlDirective],
  template: `<qz-field-caption />
    @if (frame.field().text_block_value; as markup) {
      <div htmlStrength="content" [safeHtml]="markup" (drawn)="frame.control().setValue($event.trim())"></div>
    }`,
  styles: `
    qz-field-caption {
      font-size: var(--qz-text-1);
    }
    div {
      overflow-wrap: anywhere;
    }
  `,
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TextBlockComponent {
  /**
   * That setValue fires valueChanges, so the conditions of the form are looked at again. Without a
   * text_block_value no markup is drawn and the control keeps its ''.
   */
  protected readonly frame = inject(FormFieldDirective);
}
