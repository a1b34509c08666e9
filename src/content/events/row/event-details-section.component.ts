/*
 * Shows the first lines of an event's description under a heading. The description is HTML and
 * goes in through the safeHtml binding, while the styles cut it after four lines and cap its
 * height.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SafeHtmlDirective } from '../../../kit/html/safe-html.directive';
import type { Event } from '../../../kit/sold/event';
import { OwnLinksDirective } from '../services/own-links.directive';

/** How the description of an event begins. */
@Component({
  selector: 'qz-event-details-section',
  imports: [OwnLinksDirective, SafeHtmlDirective],
  template: `
    @if (event().description; as description) {
      <b>Details</b>
      <div class="qz-description" qzOwnLinks [safeHtml]="description"></div>
    }
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    .qz-description {
      display: -webkit-box;
      max-height: calc(7.5 * var(--qz-rem));
      overflow: hidden;
      overflow-wrap: anywhere;
      /* Styles that the store wrote must not reach beyond the card. */
      contain: paint;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 4;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventDetailsSectionComponent {
  /**
   * When the description is missing or empty, the heading goes with it, so no "Details" stands
   * over nothing.
   */
  readonly event = input.required<Event>();
}
