/*
 * Shows the picture of an event, or a default one, above a link to its page and, while tickets are
 * on sale, the button for them. EventsService supplies the picture and the classes that go with
 * it, and the styles here set the size and background. Whether the button appears is derived from
 * the event alone.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { faTicket } from '@fortawesome/free-solid-svg-icons/faTicket';
import { IconComponent } from '../../../core/display/icon.component';
import { StopPropagationDirective } from '../../../kit/display/stop-propagation.directive';
import type { Event } from '../../../kit/sold/event';
import { assetAddress } from '../../../shared/assets';
import { DEFAULT_EVENT_ICON } from '../services/event.service';
import { EventsService } from '../services/events.service';
import { BuyOrAttendButtonComponent } from '../ticket/buy-or-attend-button.component';
import { EventLinkDirective } from './event-link.directive';

/** The picture of an event over the ways to its tickets and its page. */
@Component({
  selector: 'qz-event-image-section',
  imports: [BuyOrAttendButtonComponent, EventLinkDirective, IconComponent, StopPropagationDirective],
  template: `
    <div class="qz-picture" [class]="events.getEventBGClass(event())">
      @if (events.getEventImg(event()); as picture) {
        <img alt="Event image" loading="lazy" [class]="events.getEventImgClass(event())" [src]="picture" />
      } @else {
        <img
          class="qz-default"
          alt="Event default image"
          aria-label="Event default page"
          [class]="events.getEventImgClass(event())"
          [src]="defaultIcon"
        />
      }
    </div>
    <div class="qz-ways">
      @if (sellsTickets()) {
        <qz-buy-or-attend-button qzStopPropagation [event]="event()" [eventsListView]="true" [fullWidth]="false" />
      }
      <a class="qz-button-outline" [qzEventLink]="event()">
        <qz-icon [icon]="icon" /> More Details <span class="qz-visually-hidden">of {{ event().title }}</span>
      </a>
    </div>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-3);
      align-content: start;
    }
    .qz-picture {
      display: grid;
      place-items: center;
      height: 200px;
      border-radius: var(--qz-radius-2);
      overflow: hidden;
    }
    .event-gradient-container,
    .qz-picture:has(.qz-default) {
      background: var(--qz-surface-soft);
    }
    img {
      width: 100%;
      height: 200px;
      object-fit: contain;
      /* Firefox writes "Event image" there until the picture has come, half under the date. */
      color: transparent;
    }
    .qz-default {
      height: 120px;
    }
    .qz-ways {
      display: flex;
      flex-wrap: wrap;
      gap: var(--qz-space-2);
    }
    .qz-ways > * {
      flex: 1 1 9.5em;
    }
    a {
      display: inline-flex;
      gap: var(--qz-space-2);
      align-items: center;
      justify-content: center;
      height: auto;
      min-height: 44px;
      margin: 0;
      padding-inline: var(--qz-space-2);
      text-decoration: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventImageSectionComponent {
  readonly event = input.required<Event>();

  /**
   * Its getEventImg returns the image unchanged, so '', null and undefined all lead to the default
   * picture. Its classes single out only '': for null or undefined the background class is
   * event-transparent-background, and the style rule with :has(.qz-default) is what still gives
   * the soft background. Keep that rule when changing the class names.
   */
  protected readonly events = inject(EventsService);
  protected readonly icon = faTicket;
  /**
   * Worked out once for the component, since it doesn't depend on the event.
   */
  protected readonly defaultIcon = assetAddress(DEFAULT_EVENT_ICON);
  /**
   * Needs both a ticket configuration that is switched on and a sale that hasn't ended. An event
   * without any configuration gives undefined, which Boolean turns into false. Whether tickets are
   * left plays no part here.
   */
  protected readonly sellsTickets = computed(
    () => Boolean(this.event().event_tickets_config?.enable) && !this.event().hasSaleEnded,
  );
}
