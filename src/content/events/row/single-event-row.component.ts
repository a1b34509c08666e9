/*
 * Prepares an event for its card. The input passes through recordFrom into a model that is an
 * Event, and the day and month of the card are read from that model. All of it is derived by
 * signals, so a new input renews the model and both texts.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { EventRecord } from '../../../core/rest/answers';
import { Event } from '../../../kit/sold/event';
import { recordFrom } from '../../../kit/state/record-input';
import { byStoreClock, zoneOf } from '../days/event-clock';
import { EventActionButtonsComponent } from './event-action-buttons.component';
import { EventDetailsSectionComponent } from './event-details-section.component';
import { EventImageSectionComponent } from './event-image-section.component';
import { EventLinkDirective } from './event-link.directive';
import { EventMetadataSectionComponent } from './event-metadata-section.component';

/** An event as a card: its day, its picture, when and where it takes place, and the way to its tickets. */
@Component({
  selector: 'qz-single-event-row',
  imports: [
    EventActionButtonsComponent,
    EventDetailsSectionComponent,
    EventImageSectionComponent,
    EventLinkDirective,
    EventMetadataSectionComponent,
  ],
  templateUrl: './single-event-row.component.html',
  styleUrl: './single-event-row.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SingleEventRowComponent {
  static readonly needs = ['event'] as const;

  /** The event, or its JSON text. */
  readonly event = input<EventRecord | string | null>();

  private readonly record = recordFrom(this.event);
  protected readonly model = computed(() => {
    const record = this.record();
    // An Event is passed on as the same object, and a plain record is wrapped, because the
    // sections of the card require an Event. A missing record stays as it is.
    return record instanceof Event || !record ? record : new Event(record);
  });
  protected readonly day = computed(() => this.partOfDay({ day: 'numeric' }));
  protected readonly month = computed(() => this.partOfDay({ month: 'short' }).toUpperCase());

  /**
   * For a start on July 4, { day: 'numeric' } asks for the 4 and { month: 'short' } for the month,
   * which is then put in capitals. Without a model the text is empty.
   */
  private partOfDay(form: Intl.DateTimeFormatOptions): string {
    const event = this.model();
    // The zone of the event comes after the spread, so a form can't replace it. Day and month thus
    // always belong to the same clock.
    return event ? byStoreClock(event.start_time, { ...form, timeZone: zoneOf(event) }) : '';
  }
}
