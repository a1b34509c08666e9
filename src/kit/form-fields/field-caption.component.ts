import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input } from '@angular/core';
import { FormFieldDirective } from './form-field.directive';

/** The name of a field. A form that hides its names still tells them to those who listen. */
@Component({
  selector: 'qz-field-caption',
  template: `@if (frame.field().label; as label) {
    <span [class.qz-visually-hidden]="!frame.showFieldName() && !always()"
      >{{ label }}
      @if (frame.isRequired()) {
        <span class="qz-star" aria-hidden="true">*</span>
      }
    </span>
  }`,
  styles: `
    .qz-star {
      color: var(--qz-bad);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FieldCaptionComponent {
  readonly always = input(false, { transform: booleanAttribute });

  protected readonly frame = inject(FormFieldDirective);
}
