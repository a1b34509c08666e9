import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormFieldDirective } from './form-field.directive';

/** Stands under a field and says what is wrong with its answer. */
@Component({
  selector: 'qz-field-problem',
  template: `@if (frame.problem(); as problem) {
    <p role="alert" [id]="frame.problemId">{{ problem }}</p>
  }`,
  styles: `
    p {
      margin: var(--qz-space-1) 0 0;
      color: var(--qz-bad);
      font-size: var(--qz-text-1);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FieldProblemComponent {
  protected readonly frame = inject(FormFieldDirective);
}
