/*
 * Derives what a card shows about one order of event tickets, all from a single required input.
 * Computed signals read the event data stored with the order, and the status, price and link build
 * on that. Leaving for the event's page first lets the host close its dialog through the shared
 * event service.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { EventRecord, SentOrder } from '../../core/rest/answers';
import { DEFAULT_EVENT_ICON, EventService, EventTimePipe } from '../../content';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { Event } from '../../kit/sold/event';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { type ChosenAddress, addressText } from '../../locations';
import { assetAddress } from '../../shared/assets';
import { EventStatusPipe } from './event-status.pipe';

/**
 * Partial, because the stored data may be missing altogether and is then an empty object.
 */
type OrderedEvent = Partial<EventRecord> & { readonly number_of_units?: number };

/** The tickets of one order: what for, how many, and what they cost. */
@Component({
  selector: 'qz-my-event-item',
  imports: [EventTimePipe, MoneyPipe, PageNavigationDirective],
  templateUrl: './my-event-item.component.html',
  styleUrl: './my-event-item.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MyEventItemComponent {
  readonly eventTicket = input.required<SentOrder>();

  private readonly service = inject(EventService);
  protected readonly defaultIcon = assetAddress(DEFAULT_EVENT_ICON);

  /** As it was when the tickets were ordered. */
  protected readonly event = computed(() => (this.eventTicket().order_item_metadata ?? {}) as OrderedEvent);
  protected readonly units = computed(() => this.event().number_of_units ?? 0);
  /**
   * Event is the imported class here, not the browser's global of the same name.
   */
  protected readonly price = computed(() => new Event(this.event()).price ?? 0);
  protected readonly tickets = computed(() => `${this.units()} ${this.units() === 1 ? 'Ticket' : 'Tickets'}`);
  protected readonly address = computed(() => addressText(this.event().address as ChosenAddress | undefined));
  /**
   * A refund outweighs the dates: a refunded order reads "Cancelled" even when its event is still
   * to come.
   */
  protected readonly status = computed(() =>
    this.eventTicket().order_state === 'refunded' ? 'Cancelled' : new EventStatusPipe().transform(this.event()),
  );
  protected readonly isOver = computed(() => ['Past', 'Cancelled'].includes(this.status()));
  /**
   * An empty slug also falls back to the id, hence || and not ??. An item reference of
   * lref_Event_77 gives the slug 77.
   */
  protected readonly page = computed(() => ({ event_slug: this.event().slug || this.eventId() }));
  private readonly eventId = computed(() =>
    this.eventTicket().order_items?.[0]?.item_reference?.replace(/^lref_Event_/, ''),
  );

  /**
   * The callback is optional, since a page without such a dialog leaves it unset.
   */
  protected leave(): void {
    this.service.hideMobileAppMyEventsModal?.();
  }
}
