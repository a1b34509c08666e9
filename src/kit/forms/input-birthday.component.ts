import { ChangeDetectionStrategy, Component, computed, linkedSignal, model } from '@angular/core';
import type { CalendarDate } from './date-field.component';

const YEARS = 130;
const monthName = new Intl.DateTimeFormat('en-US', { month: 'long', timeZone: 'UTC' });
const MONTHS = Array.from({ length: 12 }, (_, month) => monthName.format(Date.UTC(2000, month)));
const twoDigits = (number: number) => String(number).padStart(2, '0');

/** Without a year February has 29 days: the year may still be chosen. */
const daysIn = (month: number, year: number) => new Date(Date.UTC(year || 2000, month, 0)).getUTCDate();

/**
 * A birthday as three choices: nobody turns a calendar back by forty years. `date` is empty until all three are there.
 */
@Component({
  selector: 'qz-input-birthday',
  template: `
    <select #dayChoice aria-label="Day" [disabled]="!month() || !year()" (change)="choose({ day: dayChoice.value })">
      <option value="">Day</option>
      @for (entry of days(); track entry) {
        <option [value]="entry" [selected]="entry === day()">{{ entry }}</option>
      }
    </select>
    <select #monthChoice aria-label="Month" (change)="choose({ month: monthChoice.value })">
      <option value="">Month</option>
      @for (name of months; track name) {
        <option [value]="$index + 1" [selected]="$index + 1 === month()">{{ name }}</option>
      }
    </select>
    <select #yearChoice aria-label="Year" (change)="choose({ year: yearChoice.value })">
      <option value="">Year</option>
      @for (entry of years; track entry) {
        <option [value]="entry" [selected]="entry === year()">{{ entry }}</option>
      }
    </select>
  `,
  styleUrl: './text-field.css',
  styles: `
    :host {
      display: grid;
      grid-template-columns: 1fr 2fr 1.4fr;
      gap: var(--qz-space-2);
    }
  `,
  host: { role: 'group', 'aria-label': 'Birthday' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InputBirthdayComponent {
  /** The chosen day of the calendar. */
  readonly date = model<CalendarDate>('');

  protected readonly months = MONTHS;
  protected readonly years = Array.from({ length: YEARS }, (_, ago) => new Date().getFullYear() - ago);

  /** Year, month and day as far as they are chosen; 0 for none. */
  private readonly parts = linkedSignal<CalendarDate, readonly [number, number, number]>({
    source: this.date,
    computation: (date, previous) => {
      if (!date && previous) return previous.value;
      const [year = 0, month = 0, day = 0] = date.split('-').map(Number);
      return [year, month, day];
    },
  });
  protected readonly year = computed(() => this.parts()[0]);
  protected readonly month = computed(() => this.parts()[1]);
  protected readonly day = computed(() => this.parts()[2]);
  protected readonly days = computed(() => {
    const length = this.month() ? daysIn(this.month(), this.year()) : 31;
    return Array.from({ length }, (_, before) => before + 1);
  });

  /** From the 31st, the choice of a shorter month leads to its last day. */
  protected choose(change: { readonly year?: string; readonly month?: string; readonly day?: string }): void {
    const year = Number(change.year ?? this.year());
    const month = Number(change.month ?? this.month());
    const day = Math.min(Number(change.day ?? this.day()), month ? daysIn(month, year) : 31);
    this.parts.set([year, month, day]);
    this.date.set(year && month && day ? `${year}-${twoDigits(month)}-${twoDigits(day)}` : '');
  }
}
