/*
 * Draws one labelled select from a SelectInputConfig and emits the value that was chosen. It keeps
 * no choice of its own: the parent takes the emitted value and passes a new config in, from which
 * the selected option follows. Since the DOM deals in strings and the values may be numbers, both
 * directions convert between the two.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { SelectInputConfig } from './select-field';

/** A choice with its name above it. */
@Component({
  selector: 'qz-streamlime-select-general-input',
  template: `
    @if (!hideField()) {
      <label>
        <b>{{ selectInputConfig().label }}</b>
        <select #field data-hook="select-form-field" (change)="pick(field.value)">
          @if (!isKnown()) {
            <option hidden selected value=""></option>
          }
          @for (option of selectInputConfig().options; track option.value) {
            <option
              [value]="option.value"
              [disabled]="option.isOver"
              [selected]="isPicked(option.value)"
              [textContent]="option.viewValue"
            ></option>
          }
        </select>
      </label>
      @if (selectInputConfig().note !== undefined) {
        <p role="status">{{ selectInputConfig().note }}</p>
      }
    }
  `,
  styles: `
    label {
      display: grid;
      gap: var(--qz-space-1);
    }
    p {
      margin: 0;
      color: var(--qz-ink-soft);
      font-size: var(--qz-text-1);
    }
    select {
      box-sizing: border-box;
      width: 100%;
      min-height: 44px;
      margin: 0;
      padding: 0 var(--qz-space-3);
      border: 1px solid #8a8a94;
      border-radius: var(--qz-radius-2);
      background: var(--qz-surface);
      color: var(--qz-ink);
      font: inherit;
      text-overflow: ellipsis;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StreamlimeSelectGeneralInputComponent {
  readonly selectInputConfig = input.required<SelectInputConfig>();
  /**
   * Takes label, select and note out of the page, not just out of sight.
   */
  readonly hideField = input(false);
  readonly picked = output<string | number>();

  /** What is in force may have left the list since. */
  protected readonly isKnown = computed(() =>
    this.selectInputConfig().options.some(({ value }) => this.isPicked(value)),
  );

  /**
   * Compares as text, so 3 and "3" are the same. A value of 0 stays "0" and matches its option,
   * while undefined becomes an empty text and leaves the blank hidden option selected, unless an
   * option has an empty value itself.
   */
  protected isPicked(value: string | number): boolean {
    return String(value) === String(this.selectInputConfig().pickedOptionValue ?? '');
  }

  /**
   * Finds the option again to emit its own value: "3" from the DOM leaves as the number 3 if the
   * option holds a number. Text that fits no option, such as the blank one's, emits nothing.
   */
  protected pick(text: string): void {
    const option = this.selectInputConfig().options.find(({ value }) => String(value) === text);
    if (option) this.picked.emit(option.value);
  }
}
