/*
 * Takes one file as the field's answer. Angular's own form binding does not carry files, so choose
 * hands the File to frame.enter, and showChosen puts it back into an input that is drawn anew. The
 * objection follows from the value: sizeProblem's words, or '' without a file.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  computed,
  inject,
  viewChild,
} from '@angular/core';
import { sizeProblem } from '../../forms/read-document';
import { FieldFrameComponent } from '../field-frame.component';
import { FieldInputDirective } from '../field-input.directive';
import { FORM_FIELD, FormFieldDirective } from '../form-field.directive';
import { ObjectionDirective } from '../objection.directive';

@Component({
  selector: 'qz-upload-input',
  imports: [FieldFrameComponent, FieldInputDirective, ObjectionDirective],
  template: `<qz-field-frame>
    <input #input type="file" qzFieldInput [qzObjection]="objection()" (change)="choose(input.files?.[0])" />
  </qz-field-frame>`,
  styleUrl: '../../forms/text-field.css',
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UploadInputComponent {
  protected readonly frame = inject(FormFieldDirective);
  private readonly input = viewChild.required<ElementRef<HTMLInputElement>>('input');
  protected readonly objection = computed(() => {
    const file = this.frame.value();
    return file instanceof File ? sizeProblem(file) : '';
  });

  constructor() {
    afterNextRender(() => this.showChosen());
  }

  /**
   * The order matters: enter reaches frame.value at once through valueChanges, so objection
   * already speaks of the new file. An emptied input gives undefined, stored as null.
   */
  protected choose(file: File | undefined): void {
    this.frame.enter(file ?? null);
    this.frame.problem.set(this.objection());
  }

  /** A condition may have hidden the field after a file was chosen. */
  private showChosen(): void {
    const file: unknown = this.frame.control().value;
    if (!(file instanceof File)) return;
    // An input takes a FileList and no array, and a DataTransfer is a way to get one.
    const chosen = new DataTransfer();
    chosen.items.add(file);
    this.input().nativeElement.files = chosen.files;
  }
}
