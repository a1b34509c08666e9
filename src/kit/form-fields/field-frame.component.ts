import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FieldCaptionComponent } from './field-caption.component';
import { FieldProblemComponent } from './field-problem.component';

/** A field with a single control: it stands in its own label, since another form of the page may use the same ids. */
@Component({
  selector: 'qz-field-frame',
  imports: [FieldCaptionComponent, FieldProblemComponent],
  template: `<!-- eslint-disable-next-line @angular-eslint/template/label-has-associated-control -->
    <label><qz-field-caption /><ng-content /></label><qz-field-problem />`,
  styleUrl: '../forms/text-field.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FieldFrameComponent {}
