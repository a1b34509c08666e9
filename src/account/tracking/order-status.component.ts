/*
 * Turns an order's status log into steps with a look, an icon and a time, and finds the places for
 * a map beside them. The order arrives through one input, which `recordFrom` turns into the record
 * that the computed values read. The delivery address is looked up only for orders that travel,
 * and its place joins the map once the answer is there. Portfolio mode keeps the steps but has
 * neither lookup nor places.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { faBoxOpen } from '@fortawesome/free-solid-svg-icons/faBoxOpen';
import { faCalendarCheck } from '@fortawesome/free-solid-svg-icons/faCalendarCheck';
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck';
import { faClipboardList } from '@fortawesome/free-solid-svg-icons/faClipboardList';
import { faRotateLeft } from '@fortawesome/free-solid-svg-icons/faRotateLeft';
import { faTruck } from '@fortawesome/free-solid-svg-icons/faTruck';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import { positionOf } from '../../kit/maps/position-of';
import { recordFrom } from '../../kit/state/record-input';
import type { ConfirmationFields } from '../confirmation/confirmation-details';
import { locatedAddress } from './located-address';
import { mapReadiness } from './map-readiness';
import { type MarkedPlace, PlacesMapComponent } from './places-map.component';

/** What the element reads of an order. */
export type TrackedOrder = Pick<
  ConfirmationFields,
  'orderStatusLog' | 'paymentReceiverCoordinates' | 'paymentReceiverTimezone' | 'offerType' | 'deliveryAddress'
>;

/**
 * Keyed by the exact status text, capitals included. A status that is not listed, such as "Packed
 * by hand", still becomes a step, only without an icon.
 */
const actionsIcons: ReadonlyMap<string, IconDefinition> = new Map([
  ['Order Placed', faClipboardList],
  ['Confirmed', faCheck],
  ['Scheduled', faCalendarCheck],
  ['On Its Way', faTruck],
  ['Delivered', faBoxOpen],
  ['Refund', faRotateLeft],
  ['Chargedback', faRotateLeft],
  ['Declined', faXmark],
  ['Failed', faXmark],
]);
const erroneousStatus = ['Refund', 'Chargedback', 'Declined', 'Failed'];
/**
 * Offer types whose goods go to the customer; for the others the delivery address is neither
 * looked up nor marked.
 */
const TRAVELLING = ['delivery', 'shipping', 'scheduled'];

/** How far an order is, step by step, and where it goes. */
@Component({
  selector: 'qz-order-status',
  imports: [IconComponent, PlacesMapComponent],
  templateUrl: './order-status.component.html',
  styleUrl: './order-status.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderStatusComponent {
  static readonly needs = ['payment-confirmation-details-item'] as const;

  /** The order: its `orderStatusLog`, `offerType`, `deliveryAddress` and `paymentReceiverCoordinates`. */
  readonly paymentConfirmationDetailsItem = input<TrackedOrder | string | null>();

  private readonly config = inject(ConfigManagerService);
  private readonly isMapReady = mapReadiness();
  private readonly order = recordFrom<TrackedOrder>(this.paymentConfirmationDetailsItem);

  protected readonly steps = computed(() =>
    (this.order()?.orderStatusLog ?? []).map(({ status, timestamp }) => {
      // The failing statuses look declined even without a timestamp, while icon and time need one.
      // So "Refund" without a timestamp is declined and bare, "Delivered" without one has no look
      // yet, and "Order Placed" with one is visited and has both.
      const isFailed = erroneousStatus.includes(status);
      return {
        status,
        look: isFailed ? 'declined' : timestamp ? 'visited' : '',
        icon: timestamp ? actionsIcons.get(status) : undefined,
        time: timestamp ? this.timeText(new Date(timestamp)) : '',
      };
    }),
  );

  /**
   * Undefined means no lookup, and `locatedAddress` charges the store for each question. An order
   * that is not there yet has the offer type '', which is not in the list, so nothing is asked for
   * it either.
   */
  private readonly address = locatedAddress(() => {
    const { offerType = '', deliveryAddress } = this.order() ?? {};
    return TRAVELLING.includes(offerType) && !this.config.portfolioMode ? deliveryAddress : undefined;
  });
  protected readonly places = computed((): readonly MarkedPlace[] => {
    // Only a definite false empties the list; while the map script is still loading, the places
    // are already gathered.
    if (this.config.portfolioMode || this.isMapReady() === false) return [];
    const store = positionOf({ coordinates: this.order()?.paymentReceiverCoordinates });
    const address = this.address();
    return [
      ...(store ? [{ marker: 'mapMarkerAlt', title: 'The store', position: store } as const] : []),
      ...(address ? [{ marker: 'mapPin', title: 'The delivery address', position: address } as const] : []),
    ];
  });

  /** "Mar 7, 2025 14:05", on the store's clock. */
  private timeText(time: Date): string {
    // The order's own time zone goes before the one configured for the merchant.
    const timeZone = this.order()?.paymentReceiverTimezone ?? this.config.merchantTimezone;
    // Day and hour need the same zone, or they would disagree around midnight: 02:00 UTC on Mar 3
    // is 21:00 on Mar 2 in New York. The British format below gives the 24-hour clock.
    const day = time.toLocaleDateString('en-US', { dateStyle: 'medium', timeZone });
    return `${day} ${time.toLocaleTimeString('en-GB', { hour: '2-digit', minute: '2-digit', timeZone })}`;
  }
}
