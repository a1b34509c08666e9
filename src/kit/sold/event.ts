import type { EventRecord } from '../../core/rest/answers';
import { recordModel } from '../../shared/record-model';

/** A tasting or another event of a store, as its pages and its checkout see it. */
export class Event extends recordModel<EventRecord>() {
  /** Of one ticket. */
  get price(): number | undefined {
    return this.event_tickets_config?.ticket_price;
  }

  /** How many are offered in all, not how many are left. */
  get availableTickets(): number | undefined {
    return this.event_tickets_config?.available_tickets;
  }

  /** Who comes only says so. */
  get noPaymentRequired(): boolean | undefined {
    return this.event_tickets_config?.free_event;
  }

  /** An event without a number of tickets has room for all. */
  get isSoldOut(): boolean {
    return Boolean(this.availableTickets) && this.remainingTickets <= 0;
  }

  shouldShowTickets(): boolean {
    return Boolean(this.event_tickets_config?.show_in_sf) && (this.availableTickets ?? 0) > 0;
  }

  /** Markup. */
  getRemainingTicketsText(): string {
    const left = this.remainingTickets;
    return `<strong>${left > 0 ? `${left} Remaining Tickets` : 'Sold Out'}</strong>`;
  }

  isFutureSaleDate(): boolean {
    return Date.now() < Date.parse(this.sale_end_date ?? '');
  }

  /** Without a day of its own the sale ends with the event. */
  get hasSaleEnded(): boolean {
    return Date.now() >= Date.parse(this.sale_end_date ?? this.end_time ?? '');
  }

  private get remainingTickets(): number {
    return (this.availableTickets ?? 0) - (this.tickets_count ?? 0);
  }
}
