import { sameId } from '../../core/models/same-id';
import type { EventRecord, Identifier } from '../../core/rest/answers';
import { wholeAddress } from '../../shared/read-url';
import { recordModel } from '../../shared/record-model';
import { fromStoreSite } from '../../shared/store-pages';

/** Events have pages of their own, and nobody asks for a file there: a mere name with dots is a host. */
const HOST = /^(?:[\w-]+\.)+(?!(?:html?|php|aspx?|pdf)\b)[a-z]{2,}(?=[:?#]|$)/i;
const addressOf = (typed: string) => fromStoreSite(wholeAddress(typed, HOST));

/** A tasting or another event of a store, as its pages and its checkout see it. */
export class Event extends recordModel<EventRecord>() {
  /** The event's page on another site, or one that the store wrote. */
  get pageAddress(): string | undefined {
    return this.url ? addressOf(this.url) : undefined;
  }

  /** Where those meet who take part from elsewhere. */
  get onlineAddress(): string | undefined {
    return this.online_event_url ? addressOf(this.online_event_url) : undefined;
  }

  /** The first of these stores that takes part, else any that does. Nothing for an event that takes place elsewhere. */
  storeAt(...wanted: readonly (Identifier | undefined)[]) {
    const stores = this.participating_merchants ?? [];
    const [found] = wanted.flatMap((id) => stores.find((store) => sameId(store.id, id)) ?? []);
    return found ?? stores[0];
  }

  /** Of one ticket. */
  get price(): number | undefined {
    const { free_event: isFree, ticket_price: price } = this.event_tickets_config ?? {};
    return isFree ? 0 : (price ?? undefined);
  }

  /** How many are offered in all, not how many are left. */
  get availableTickets(): number | undefined {
    return this.event_tickets_config?.available_tickets ?? undefined;
  }

  /** Without a price there is nothing to pay: guests only say that they come. */
  get isFree(): boolean {
    return !Number(this.price);
  }

  get noPaymentRequired(): boolean {
    return this.isFree;
  }

  /** An event without a number of tickets has room for all. */
  get isSoldOut(): boolean {
    return Boolean(this.sold_out) || (Boolean(this.availableTickets) && this.remainingTickets <= 0);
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

  /** The sale ends with the event at the latest. */
  get hasSaleEnded(): boolean {
    return [this.sale_end_date, this.end_time].some((end) => Date.now() >= Date.parse(end ?? ''));
  }

  private get remainingTickets(): number {
    return (this.availableTickets ?? 0) - (this.tickets_count ?? 0);
  }
}
