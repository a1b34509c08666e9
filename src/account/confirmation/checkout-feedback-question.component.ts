/*
 * Shows a question with a row of rating buttons and reports the button pressed. A click runs
 * select, which keeps the choice in a signal for the pressed state and sends the same number to
 * the parent.
 */
import { ChangeDetectionStrategy, Component, input, output, signal } from '@angular/core';

/**
 * Counts across all instances in the module, so that two questions on one page get different
 * element ids.
 */
let questions = 0;

/** One question that is answered on a scale. */
@Component({
  selector: 'qz-checkout-feedback-question',
  template: `
    <div role="group" [attr.aria-labelledby]="id">
      <p [id]="id">{{ question() }}</p>
      <div class="qz-scale">
        @for (option of ratingOptions(); track option) {
          <button type="button" [attr.aria-pressed]="selected() === option" (click)="select(option)">
            {{ option }}
          </button>
        }
      </div>
      <div class="qz-ends">
        <small>{{ minLabel() }}</small>
        <small>{{ maxLabel() }}</small>
      </div>
    </div>
  `,
  styles: `
    p {
      margin: 0 0 var(--qz-space-2);
    }
    .qz-scale,
    .qz-ends {
      display: flex;
      gap: var(--qz-space-2);
      justify-content: space-between;
      max-width: 300px;
    }
    .qz-ends {
      color: var(--qz-ink-soft);
    }
    button {
      width: 44px;
      height: 44px;
      margin: 0;
      padding: 0;
      border: 1px solid #8a8a94;
      border-radius: var(--qz-radius-2);
      background: var(--qz-surface);
      color: inherit;
      font: inherit;
      cursor: pointer;
    }
    [aria-pressed='true'] {
      border-color: var(--qz-alt-words, var(--qz-main-alt));
      background: var(--qz-main-alt);
      color: var(--qz-on-main-alt);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutFeedbackQuestionComponent {
  readonly question = input('');
  /**
   * The template tracks options by their value, so the numbers have to differ from each other.
   */
  readonly ratingOptions = input<readonly number[]>([1, 2, 3, 4, 5]);
  readonly minLabel = input('');
  readonly maxLabel = input('');
  readonly ratingSelected = output<number>();

  /**
   * Ties the group to its question through aria-labelledby; the first instance gets
   * qz-feedback-question-1, the second qz-feedback-question-2.
   */
  protected readonly id = `qz-feedback-question-${++questions}`;
  protected readonly selected = signal<number | undefined>(undefined);

  protected select(option: number): void {
    // Pressing the chosen button again keeps it chosen and emits once more.
    this.selected.set(option);
    this.ratingSelected.emit(option);
  }
}
