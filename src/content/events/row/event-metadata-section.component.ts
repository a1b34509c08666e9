/*
 * Lists the facts of an event as rows with icons: time, place, online link, tickets and number of
 * products. Time and place have a row for each event, the others only when there is something to
 * tell. The place is derived here, while the remaining rows ask the event itself or EventsService.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { faBarcode } from '@fortawesome/free-solid-svg-icons/faBarcode';
import { faClock } from '@fortawesome/free-solid-svg-icons/faClock';
import { faLocationDot } from '@fortawesome/free-solid-svg-icons/faLocationDot';
import { faVideo } from '@fortawesome/free-solid-svg-icons/faVideo';
import { IconComponent } from '../../../core/display/icon.component';
import { NamedByDirective } from '../../../kit/display/named-by.directive';
import type { Event } from '../../../kit/sold/event';
import { type ChosenAddress, addressText } from '../../../locations';
import { EventTimePipe } from '../days/event-time.pipe';
import { EventsService } from '../services/events.service';
import { OwnLinksDirective } from '../services/own-links.directive';
import { TicketsConfigComponent } from './tickets-config.component';

/** When and where an event takes place, and what is left of its tickets. */
@Component({
  selector: 'qz-event-metadata-section',
  imports: [EventTimePipe, IconComponent, NamedByDirective, OwnLinksDirective, TicketsConfigComponent],
  template: `
    @let shown = event();
    <p>
      <qz-icon class="qz-primary-alt-color" [icon]="icons.time" />
      <span>
        <b>{{ shown | eventTime }}</b>
        @if (!events.isMultpleDays(shown)) {
          {{ ' ' + (shown | eventTime: true) }}
        }
      </span>
    </p>
    <p>
      <qz-icon class="qz-primary-alt-color" [icon]="icons.place" />
      @if (place(); as one) {
        <span>
          @if (one.name) {
            <b>{{ one.name }}</b>
          }
          {{ one.address }}
        </span>
      } @else {
        <b>{{ shown.participating_merchants?.length }} Locations</b>
      }
    </p>
    @if (events.isOnlineEvent(shown)) {
      <p>
        <qz-icon class="qz-primary-alt-color" [icon]="icons.online" />
        <a qzOwnLinks aria-label="Event link" [qzNamedBy]="words" [href]="shown.onlineAddress"
          ><span #words>{{ shown.online_event_url }}</span></a
        >
      </p>
    }
    @if (shown.shouldShowTickets()) {
      <qz-tickets-config [event]="shown" />
    }
    @if (shown.product_ids?.length; as count) {
      <p>
        <qz-icon class="qz-primary-alt-color" [icon]="icons.products" />
        <span>{{ count }} {{ count === 1 ? 'Product' : 'Products' }}</span>
      </p>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-2);
      align-content: start;
      overflow-wrap: anywhere;
    }
    p {
      display: flex;
      gap: var(--qz-space-2);
      align-items: baseline;
      margin: 0;
    }
    p > span > b {
      display: block;
    }
    qz-icon {
      flex: none;
      justify-content: center;
      width: 1.25em;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventMetadataSectionComponent {
  /**
   * Has to be an Event and not a plain record, because the template calls shouldShowTickets on it.
   * A product list of length 0 counts as false and gives no row; 1 gives "1 Product" and 3 gives
   * "3 Products".
   */
  readonly event = input.required<Event>();

  /**
   * Decides on the second text of the time row: an event that lasts several days shows only the
   * first.
   */
  protected readonly events = inject(EventsService);
  protected readonly icons = { time: faClock, place: faLocationDot, online: faVideo, products: faBarcode };
  /** Nothing when it takes place in several stores. */
  protected readonly place = computed(() => {
    const { participating_merchants, store_name, address } = this.event();
    // A missing list is treated like an empty one, so both fall back to the event's own store
    // below.
    const stores = participating_merchants ?? [];
    // Undefined sends the template to its other branch, which counts the stores: three of them
    // read "3 Locations". With one store or none an object must come back, even if its texts are
    // empty, or that branch would show a count for them too.
    if (stores.length > 1) return undefined;
    // The default applies only when the list is empty. A single participating store therefore wins
    // over the event's own store_name and address.
    const [store = { name: store_name, address }] = stores;
    return { name: store.name, address: addressText(store.address as ChosenAddress | undefined) };
  });
}
