/*
 * Draws a group of checkboxes whose answer is one list of labels in one control. No form directive
 * is bound to the boxes: a change goes through toggle and enter to the control, comes back as
 * frame.value, and from there decides which boxes are checked. The objection follows from the same
 * value, and the first box carries it for the whole group.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FieldCaptionComponent } from '../field-caption.component';
import { FieldProblemComponent } from '../field-problem.component';
import { FORM_FIELD, FormFieldDirective } from '../form-field.directive';
import { optionsOf } from '../form-submission';
import { ObjectionDirective } from '../objection.directive';

@Component({
  selector: 'qz-checkbox-input',
  imports: [FieldCaptionComponent, FieldProblemComponent, ObjectionDirective],
  template: `<fieldset [attr.aria-describedby]="frame.problem() ? frame.problemId : null">
    <legend><qz-field-caption /></legend>
    @if (frame.field().showButtons) {
      <p>
        <button type="button" class="qz-link-button" (click)="enter(labels())">Select all</button> |
        <button type="button" class="qz-link-button" (click)="enter([])">Clear all</button>
      </p>
    }
    @if (frame.field().subtitle; as subtitle) {
      <p>
        <small>{{ subtitle }}</small>
      </p>
    }
    @for (option of options(); track $index) {
      <label>
        <input
          type="checkbox"
          [name]="frame.field().id"
          [value]="option.label"
          [checked]="ticked().includes(option.label)"
          [qzObjection]="$first ? objection() : ''"
          (change)="toggle(option.label)"
        />
        {{ option.label }}
        @if (option.subtitle) {
          <small>{{ option.subtitle }}</small>
        }
      </label>
    }
    <qz-field-problem />
  </fieldset>`,
  styleUrls: ['../../forms/link-button.css', './choices.css'],
  host: { '[id]': 'frame.field().id' },
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckboxInputComponent {
  protected readonly frame = inject(FormFieldDirective);
  protected readonly options = computed(() => optionsOf(this.frame.field()));
  /**
   * The answer tells options apart by label alone, so a label that occurs twice counts once: A, B,
   * A gives Select all ['A', 'B'].
   */
  protected readonly labels = computed(() => [...new Set(this.options().map(({ label }) => label))]);
  /** In the order of ticking. */
  protected readonly ticked = computed(() => (this.frame.value() || []) as readonly string[]);
  /** Browsers know nothing of a group of which one has to be ticked. */
  protected readonly objection = computed(() =>
    this.frame.isRequired() && !this.ticked().length ? 'Please choose at least one' : '',
  );

  /**
   * Makes a new list instead of changing the old one, as a signal that is given the same array
   * again tells nobody. From ['B'], ticking A gives ['B', 'A'], and unticking B then leaves ['A'].
   */
  protected toggle(label: string): void {
    const ticked = this.ticked();
    this.enter(ticked.includes(label) ? ticked.filter((other) => other !== label) : [...ticked, label]);
  }

  /**
   * The problem is emptied here because Select all and Clear all fire no input event, which is
   * what empties it in FormFieldDirective.
   */
  protected enter(labels: readonly string[]): void {
    this.frame.enter(labels);
    this.frame.problem.set('');
  }
}
