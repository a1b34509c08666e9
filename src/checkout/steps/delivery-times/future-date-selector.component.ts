/*
 * Lets the shopper name a day beyond the listed ones and turns it into a window with fixed hours.
 * What he enters goes into `day` at once, but `onDateSelected` emits only a day without a problem.
 * The window in force comes back through `current` and sets `day` anew when its day changes.
 * Meanwhile `isOpen` tells the parent that the field holds something unfinished or refused.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo';
import { SellerConfig } from '../../../core/configuration/seller-config';
import { IconComponent } from '../../../core/display/icon.component';
import type { ScheduleWindow } from '../../../core/rest/answers';
import { DateFieldComponent } from '../../../kit/forms/date-field.component';
import { storeDay, storeHour } from '../../../shared/store-time';
import { type OpenDays, bookableDays } from './bookable-days';

const [FROM_HOUR, UNTIL_HOUR] = [10, 18];

/** A day further ahead than the store's list of times goes. */
@Component({
  selector: 'qz-future-date-selector',
  imports: [DateFieldComponent, IconComponent],
  template: `
    <qz-date-field
      hook="future-date-selector"
      [day]="day()"
      [earliest]="days.earliest"
      [latest]="days.latest"
      [problem]="problemOfDay()"
      (dayChanged)="choose($event)"
    />
    <p class="qz-note">
      <qz-icon [icon]="infoIcon" /> Please note: Store & delivery hours may differ when selecting a future date.
    </p>
    <button type="button" class="qz-link-button" (click)="onGoBack.emit()">Or go back to dates list</button>
  `,
  styleUrls: ['../../../kit/forms/link-button.css', './future-date-selector.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FutureDateSelectorComponent {
  /** The window in force. One of the list's days is none of these. */
  readonly current = input<ScheduleWindow>();
  /** On which the store takes such orders. */
  readonly openDays = input.required<OpenDays>();
  readonly onDateSelected = output<ScheduleWindow>();
  readonly onGoBack = output<void>();

  private readonly timeZone = inject(SellerConfig).merchantTimezone;

  protected readonly infoIcon = faCircleInfo;
  /**
   * Uses the default range of 7 to 90 days, counted once at creation: if today is 2024-05-01, it
   * runs from 2024-05-08 to 2024-07-30.
   */
  protected readonly days = bookableDays(this.timeZone);

  private readonly dayInForce = computed(() => {
    const window = this.current();
    const day = typeof window === 'object' ? storeDay(new Date(window.start), this.timeZone) : '';
    // Days are written year first, so comparing them as text follows the calendar. With 2024-05-08
    // as the earliest, a window on 2024-05-03 belongs to the ordinary list and leaves the field
    // empty.
    return day < this.days.earliest ? '' : day;
  });
  /**
   * Can be written by `choose`, yet starts over from `dayInForce` whenever that changes.
   */
  protected readonly day = linkedSignal(() => this.dayInForce());
  protected readonly problemOfDay = computed(() => this.problemOf(this.day()));
  private readonly field = viewChild.required(DateFieldComponent);
  /** Whether the field shows another day than the one in force. */
  readonly isOpen = computed(() => this.field().isUnfinished() || this.problemOfDay() !== '');

  protected choose(day: string): void {
    // Set before the check, so that a refused day stays in the field together with its problem.
    this.day.set(day);
    // An emptied field or a refused day emits nothing, so the parent is not told of a new window.
    if (!day || this.problemOf(day)) return;
    this.onDateSelected.emit({
      start: storeHour(day, FROM_HOUR, this.timeZone),
      end: storeHour(day, UNTIL_HOUR, this.timeZone),
    });
  }

  private problemOf(day: string): string {
    // An empty day has no problem. Without this test it would sort before `earliest` and bring up
    // the message about the range.
    return day && this.days.problemOf(day, this.openDays());
  }
}
