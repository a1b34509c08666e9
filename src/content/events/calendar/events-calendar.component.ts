/*
 * Lays the events of a month out in rows of seven days and words the labels and hours of each
 * cell. The events and the range flow through calendarDays into the weeks. A click on an event
 * goes through choose, whether it comes from the calendar or from the dialog that showDay opens
 * for a full day.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { DialogOpener } from '../../../core/dialogs/dialog-opener';
import { PageNavigationDirective } from '../../../kit/navigation/page-navigation.directive';
import type { Event } from '../../../kit/sold/event';
import { asInStore, byOwnClock, byStoreClock, zoneAt } from '../days/event-clock';
import type { CalendarParams } from '../page/event-filters';
import { openHere } from '../services/open-here';
import { type CalendarDay, calendarDays } from './calendar-days';

const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'] as const;

/** A month of events in whole weeks: lines of text where there is room, and bars on narrow screens. */
@Component({
  selector: 'qz-events-calendar',
  imports: [PageNavigationDirective],
  templateUrl: './events-calendar.component.html',
  styleUrls: ['./events-calendar.component.css', './events-calendar-bars.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventsCalendarComponent {
  readonly events = input.required<readonly Event[]>();
  readonly params = input.required<CalendarParams>();
  /** Called with the event that somebody wants to see, in place of opening its page. */
  readonly eventClick = input<(event: Event) => void>();

  private readonly config = inject(ConfigManagerService);
  private readonly dialogs = inject(DialogOpener);

  protected readonly isNarrow = computed(() => this.config.isTabletWidth);
  protected readonly weekdays = WEEKDAYS;
  protected readonly weeks = computed(() => {
    // On narrow screens an event may start on the line where another ends, which is what the last
    // argument allows.
    const days = calendarDays(this.events(), this.params(), this.isNarrow());
    // Cuts by position, not by weekday, so the range has to begin on the first weekday and hold
    // whole weeks: 35 days make 5 rows.
    return Array.from({ length: days.length / 7 }, (_, week) => days.slice(week * 7, week * 7 + 7));
  });

  protected dayLabel({ date, completeEvents: { length } }: CalendarDay): string {
    return `${byOwnClock(date, { month: 'long', day: 'numeric' })}, ${length} event${length === 1 ? '' : 's'}`;
  }

  /**
   * Compares moments in time, so no zone matters. Both ends are included, and a missing start or
   * end parses to NaN, which makes the answer false.
   */
  protected isHappening({ start_time, end_time }: Event): boolean {
    const now = Date.now();
    return Date.parse(start_time ?? '') <= now && now <= Date.parse(end_time ?? '');
  }

  /** The hours of an event that lie on the day. */
  protected hours({ all_day, start_time, end_time }: Event, { date }: CalendarDay): string {
    if (all_day) return 'All-day event';
    // Compares in the store's time, as the date of the cell does. An event from the evening of May
    // 3 to the morning of May 5 keeps its start on the 3rd, its end on the 5th and nothing on the
    // 4th, where the text becomes empty.
    const times = [start_time, end_time].filter((time) => asInStore(time).toDateString() === date.toDateString());
    const hours = times.map((time) => byStoreClock(time, { hour: '2-digit', minute: '2-digit' })).join(' - ');
    return `${hours} ${zoneAt(times[0])}`.trim();
  }

  /**
   * An arrow function, since showDay hands it to the dialog and it must keep its this. Without an
   * eventClick, openHere receives undefined in place of a callback.
   */
  protected readonly choose = (click: globalThis.Event, event: Event): void => {
    const open = this.eventClick();
    openHere(click, open && (() => open(event)));
  };

  /**
   * The dialog's code is imported only when a day is opened. It gets the same choose, so clicks
   * there are treated like those in the calendar.
   */
  protected showDay({ completeEvents: events, date }: CalendarDay): void {
    void this.dialogs.open(
      () =>
        import('./events-calendar-see-more-modal.component').then(
          (module) => module.EventsCalendarSeeMoreModalComponent,
        ),
      { data: { events, date, choose: this.choose }, panelClass: 'see-more-modal' },
    );
  }
}
