/*
 * Shows the events of one calendar day in a dialog, from the events, date and click handler that
 * its opener passes as dialog data. The heading and the days of each event are written in the same
 * form, which lets kindOf compare them as plain text. Pictures that fail to load are remembered
 * here and replaced by the default icon.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../../core/display/icon.component';
import { PageNavigationDirective } from '../../../kit/navigation/page-navigation.directive';
import type { Event } from '../../../kit/sold/event';
import { assetAddress } from '../../../shared/assets';
import { byOwnClock, byStoreClock, zoneAt } from '../days/event-clock';
import { DEFAULT_EVENT_ICON } from '../services/event.service';

const DAY = { month: 'long', day: 'numeric', year: 'numeric' } as const;

interface CalendarDayData {
  readonly events: readonly Event[];
  readonly date: Date;
  /** Hears of each click that leads to an event, before the browser follows it. */
  readonly choose: (click: globalThis.Event, event: Event) => void;
}

/** All events of one day of the calendar. */
@Component({
  selector: 'qz-events-calendar-see-more-modal',
  imports: [IconComponent, PageNavigationDirective],
  templateUrl: './events-calendar-see-more-modal.component.html',
  styleUrl: './events-calendar-see-more-modal.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventsCalendarSeeMoreModalComponent {
  protected readonly dialog = inject<DialogRef>(DialogRef);
  protected readonly data = inject<CalendarDayData>(DIALOG_DATA);

  protected readonly closeIcon = faXmark;
  /**
   * The date already reads as the store's day, so it is formatted by the own clock; a second
   * conversion to the store's zone could move it to another day.
   */
  protected readonly title = byOwnClock(this.data.date, DAY);
  protected readonly zone = zoneAt;
  protected readonly day = (time: string | null | undefined) => byStoreClock(time, DAY);
  protected readonly hour = (time: string | null | undefined) => byStoreClock(time, { hour: 'numeric' });
  private readonly lostPictures = signal<readonly Event[]>([]);

  protected pictureOf(event: Event): string {
    return (!this.lostPictures().includes(event) && event.image) || assetAddress(DEFAULT_EVENT_ICON);
  }

  /**
   * Makes a new array because a signal compares by reference and would not notice a push.
   */
  protected loseImage(event: Event): void {
    if (!this.lostPictures().includes(event)) this.lostPictures.update((lost) => [...lost, event]);
  }

  /**
   * For a heading of May 3, an event within that day is single-day, one from May 1 to May 5 is
   * continuous, and one from May 3 to May 5 gets no label. A missing end counts as the start.
   */
  protected kindOf({ all_day, start_time, end_time }: Event): string {
    if (all_day) return 'All-day Event';
    const ends = [start_time, end_time ?? start_time].map((time) => this.day(time) === this.title);
    return ends.every(Boolean) ? 'Single-day Event' : ends.some(Boolean) ? '' : 'Continuous Event';
  }
}
