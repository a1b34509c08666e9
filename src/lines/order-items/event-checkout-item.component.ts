/*
 * Shows an event's name, times and place beside a ticket counter. The order and the current number
 * flow down from the checkout, and each new count from the counter is passed up unchanged; no
 * count is kept here, so the counter holds the picked number.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { faTicket } from '@fortawesome/free-solid-svg-icons/faTicket';
import { IconComponent } from '../../core/display/icon.component';
import { QuantityInputFieldComponent } from './quantity-input-field.component';

export interface EventOrder {
  readonly title?: string;
  /** Guests of a free event only say that they come. */
  readonly noPaymentRequired?: boolean;
  /**
   * Becomes the counter's upper limit; with null or nothing the counter falls back to its own
   * limit of 50.
   */
  readonly availableTickets?: number | null;
  /** Day and hours. */
  readonly times?: string;
  readonly place?: string;
}

/** The event whose tickets are being bought, with their number. */
@Component({
  selector: 'qz-event-checkout-item',
  imports: [IconComponent, QuantityInputFieldComponent],
  template: `
    @let event = order();
    <qz-icon [icon]="ticketIcon" />
    <div class="qz-what">
      <b role="group" aria-label="Event name">{{ event?.title }}{{ event?.noPaymentRequired ? ' - RSVP' : '' }}</b>
      @if (event?.times; as times) {
        <div class="qz-soft">{{ times }}</div>
      }
      @if (event?.place; as place) {
        <div class="qz-soft">{{ place }}</div>
      }
    </div>
    <qz-quantity-input-field
      [availableQuantity]="event?.availableTickets"
      [currentQuantity]="currentQuantity()"
      (quantityChanged)="quantityChanged.emit($event)"
    />
  `,
  styleUrl: './order-item.css',
  host: { role: 'group', 'aria-label': 'Event details' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventCheckoutItemComponent {
  /**
   * Without an order the row is still drawn, with an empty name and a counter.
   */
  readonly order = input<EventOrder | null>();
  /** The number of tickets that the checkout counts with. */
  readonly currentQuantity = input<number | null>();
  /**
   * Carries the new total, not the difference: going from 2 to 3 emits 3.
   */
  readonly quantityChanged = output<number>();
  protected readonly ticketIcon = faTicket;
}
