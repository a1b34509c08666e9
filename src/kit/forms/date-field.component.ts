import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import { ProblemOfDirective } from './problem-of.directive';

/** A day of the calendar as YYYY-MM-DD; empty for none. */
export type CalendarDate = string;

/** While a year is typed, it has one digit after the other. */
const isWhole = (day: CalendarDate) => day === '' || day >= '1000';

/**
 * The browser's own field for a date. It tells its host only what is a date or empty; half of one is neither, and shows
 * in `isUnfinished`.
 */
@Component({
  selector: 'qz-date-field',
  imports: [ProblemOfDirective],
  template: `
    <label>
      {{ label() }}
      <input
        #field
        type="date"
        [min]="earliest()"
        [max]="latest()"
        [value]="shown()"
        [attr.data-hook]="hook()"
        [attr.aria-invalid]="message() !== ''"
        (input)="read(field)"
        (keydown)="isLeft.set(false)"
        (keyup)="read(field)"
        (blur)="leave(field)"
      />
    </label>
    @if (message(); as words) {
      <p class="qz-error" [attr.role]="isLeft() ? 'alert' : null" [qzProblemOf]="field">{{ words }}</p>
    }
  `,
  styleUrl: './text-field.css',
  styles: `
    label {
      max-width: 220px;
    }
    p {
      margin: var(--qz-space-1) 0 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DateFieldComponent {
  readonly label = input('Date');
  readonly day = input<CalendarDate>('');
  readonly earliest = input<CalendarDate>('');
  readonly latest = input<CalendarDate>('');
  readonly hook = input<string>();
  /** What is wrong with the date, when its host can't take it. */
  readonly problem = input('');
  readonly dayChanged = output<CalendarDate>();

  protected readonly shown = linkedSignal(() => this.day());
  readonly isUnfinished = linkedSignal({ source: this.day, computation: () => false });
  /** Nobody is interrupted, or told that a date is not whole, while he still types it. */
  protected readonly isLeft = signal(true);
  protected readonly message = computed(() => {
    if (this.isUnfinished()) return this.isLeft() ? 'Please enter a whole date' : '';
    return this.problem();
  });

  /** Also at each key: browsers report nothing before a date is whole for the first time. */
  protected read({ value, validity }: HTMLInputElement): void {
    this.isUnfinished.set(validity.badInput || !isWhole(value));
    if (this.isUnfinished() || value === this.shown()) return;
    this.shown.set(value);
    this.dayChanged.emit(value);
  }

  protected leave(field: HTMLInputElement): void {
    this.read(field);
    this.isLeft.set(true);
  }
}
