import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { IconComponent } from '../../../core/display/icon.component';
import type { ScheduleWindow } from '../../../core/rest/answers';
import { laterDay, storeDay, storeHour } from '../../../shared/store-time';
import { FutureOrders } from './future-orders';

const EARLIEST_DAYS = 7;
const LATEST_DAYS = 90;
const [FROM_HOUR, UNTIL_HOUR] = [10, 18];
const DAYS = ['Sundays', 'Mondays', 'Tuesdays', 'Wednesdays', 'Thursdays', 'Fridays', 'Saturdays'];

const weekday = (day: string) => new Date(`${day}T12:00:00Z`).getUTCDay();

/** A day further ahead than the store's list of times goes. */
@Component({
  selector: 'qz-future-date-selector',
  imports: [IconComponent],
  template: `
    <label>
      Date
      <input
        #field
        type="date"
        data-hook="future-date-selector"
        [min]="earliest"
        [max]="latest"
        [value]="day()"
        [attr.aria-invalid]="problem() !== ''"
        (input)="choose(field.value, field.validity.badInput)"
      />
    </label>
    @if (problem(); as words) {
      <p class="error" role="alert">{{ words }}</p>
    }
    <p class="note">
      <qz-icon [icon]="infoIcon" /> Please note: Store & delivery hours may differ when selecting a future date.
    </p>
    <button type="button" (click)="onGoBack.emit()">Or go back to dates list</button>
  `,
  styleUrls: ['../../../kit/forms/text-field.css', './future-date-selector.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FutureDateSelectorComponent {
  /** The window in force. One of the list's days is none of these. */
  readonly current = input<ScheduleWindow>();
  readonly onDateSelected = output<ScheduleWindow>();
  readonly onGoBack = output<void>();

  private readonly config = inject(ConfigManagerService);
  private readonly timeZone = this.config.merchantTimezone;
  private readonly openDays = inject(FutureOrders).openDays;
  private readonly today = storeDay(new Date(), this.timeZone);

  protected readonly infoIcon = faCircleInfo;
  protected readonly earliest = laterDay(this.today, EARLIEST_DAYS);
  protected readonly latest = laterDay(this.today, LATEST_DAYS);

  private readonly dayInForce = computed(() => {
    const window = this.current();
    const day = typeof window === 'object' ? storeDay(new Date(window.start), this.timeZone) : '';
    return day < this.earliest ? '' : day;
  });
  protected readonly day = linkedSignal(() => this.dayInForce());
  /** What the browser shows while a date is typed is no date yet. */
  private readonly isUnreadable = linkedSignal({ source: this.dayInForce, computation: () => false });
  readonly problem = computed(() => (this.isUnreadable() ? 'Please enter a whole date' : this.problemOf(this.day())));

  protected choose(day: string, isUnreadable: boolean): void {
    this.isUnreadable.set(isUnreadable);
    this.day.set(day);
    if (day < '1000' || isUnreadable || this.problemOf(day)) return;
    this.onDateSelected.emit({
      start: storeHour(day, FROM_HOUR, this.timeZone),
      end: storeHour(day, UNTIL_HOUR, this.timeZone),
    });
  }

  private problemOf(day: string): string {
    // Years have one digit after the other while they are typed.
    if (day < '1000') return '';
    if (day < this.earliest || day > this.latest) return `Please choose a day from ${this.earliest} to ${this.latest}`;
    return this.openDays.includes(weekday(day)) ? '' : `We’re closed on ${DAYS[weekday(day)]}`;
  }
}
