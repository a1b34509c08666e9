import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import { DateFieldComponent } from '../../../kit/forms/date-field.component';
import { storeTime } from '../../../shared/store-time';
import { type OpenDays, bookableDays } from './bookable-days';

/** Asks for a day and a time some weeks ahead, for hosts that schedule orders themselves. */
@Component({
  selector: 'qz-time-scheduler',
  imports: [DateFieldComponent],
  template: `
    <h2>Choose a Future Date</h2>
    <qz-date-field
      [day]="day()"
      [earliest]="days.earliest"
      [latest]="days.latest"
      [problem]="problem()"
      (dayChanged)="day.set($event)"
    />
    <label>
      Time
      <input #field type="time" required [value]="time()" (input)="time.set(field.value)" />
    </label>
    <p>Please Note: Store & delivery hours may differ when selecting a future date</p>
    <button type="button" class="qz-button-solid" [disabled]="!isComplete()" (click)="done()">Done</button>
  `,
  styleUrls: ['../../../kit/forms/text-field.css', './time-scheduler.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TimeSchedulerComponent {
  /** Called with the chosen moment. A function, so that it can only be set as a property. */
  readonly onTimeSelected = input<((time: Date) => void) | null>();
  /** The store's `weekdays`, Sunday as 0, and the words that come before the name of another one; by default all days. */
  readonly openDays = input<OpenDays>();

  private readonly timeZone = inject(SellerConfig).merchantTimezone;
  protected readonly days = bookableDays(this.timeZone);
  protected readonly day = linkedSignal(() => this.days.firstOpen(this.openDays()));
  protected readonly time = signal('10:00');
  protected readonly problem = computed(() =>
    this.day() ? this.days.problemOf(this.day(), this.openDays()) : 'Please choose a day',
  );
  protected readonly isComplete = computed(() => !this.problem() && this.time() !== '');

  protected done(): void {
    this.onTimeSelected()?.(new Date(storeTime(this.day(), this.time(), this.timeZone)));
  }
}
