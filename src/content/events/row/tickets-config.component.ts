/*
 * Shows the remaining tickets of an event while its sale lasts, and a line about the end of that
 * sale. Once it has ended, only the line saying so is left.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { faTicketSimple } from '@fortawesome/free-solid-svg-icons/faTicketSimple';
import { IconComponent } from '../../../core/display/icon.component';
import { SafeHtmlDirective } from '../../../kit/html/safe-html.directive';
import type { Event } from '../../../kit/sold/event';
import { byStoreClock, zoneOf } from '../days/event-clock';

/** How many tickets are left, and until when they are sold. */
@Component({
  selector: 'qz-tickets-config',
  imports: [IconComponent, SafeHtmlDirective],
  template: `
    <qz-icon class="qz-primary-alt-color" [icon]="icon" />
    <span>
      @if (!event().hasSaleEnded) {
        <span [safeHtml]="event().getRemainingTicketsText()"></span>
      }
      @if (saleText(); as text) {
        <b class="qz-primary-alt-color">{{ text }}</b>
      }
    </span>
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--qz-space-2);
      align-items: baseline;
    }
    qz-icon {
      flex: none;
      justify-content: center;
      width: 1.25em;
    }
    b,
    span > span {
      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketsConfigComponent {
  readonly event = input.required<Event>();

  protected readonly icon = faTicketSimple;
  protected readonly saleText = computed(() => {
    const { hasSaleEnded, sale_end_date: end } = this.event();
    // Comes before the check of the date, so a sale that has ended is announced even when no end
    // date is given.
    if (hasSaleEnded) return 'Sale has ended';
    // Without an end date there is nothing to announce, and the empty text keeps the template from
    // showing the line.
    if (!end) return '';
    // Shared by both calls below, so that the day and the time can't come from different zones
    // near midnight.
    const timeZone = zoneOf(this.event());
    const day = byStoreClock(end, { month: 'long', day: 'numeric', year: 'numeric', timeZone });
    // The zone's short name is part of the text, since a reader may be in another zone. In US
    // English the whole would read like "Sale ends on July 4, 2025 at 5:00 PM EDT".
    const time = byStoreClock(end, { hour: 'numeric', minute: '2-digit', timeZone, timeZoneName: 'short' });
    return `Sale ends on ${day} at ${time}`;
  });
}
