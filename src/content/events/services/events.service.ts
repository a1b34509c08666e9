import { Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { CustomerManager } from '../../../core/customer/customer-manager';
import type { Identifier } from '../../../core/models/product-record';
import { sameId } from '../../../core/models/same-id';
import type { EventRecord, SentOrder } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import type { EntityReference } from '../../../shared/rest-path';
import { leavePage } from '../../../shared/leave-page';
import { lastsSeveralDays } from '../days/event-clock';

export const REFUNDED = 'refunded';

/** What the lists of events and their cards ask for. */
@Injectable({ providedIn: 'root' })
export class EventsService {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);

  getEvents(entity: EntityReference, skip: number, limit: number, params: Readonly<Record<string, unknown>>) {
    return this.vornNet.getEvents(entity, skip, limit, params);
  }

  /**
   * The customer's own order of tickets. One that was cancelled counts only when none was made afterwards.
   *
   * @param receiverId the store that has sold them; without it, any store of the chain
   */
  async gotEventsTickets(receiverId: Identifier | undefined, itemReference: string): Promise<SentOrder> {
    const orders = await this.ordersOf(itemReference);
    const ofStore = orders.filter(({ receiver }) => receiverId === undefined || sameId(receiver?.id, receiverId));
    const order = ofStore.find(({ order_state }) => order_state !== REFUNDED) ?? ofStore[0];
    if (!order) throw new Error("Couldn't find the given ordered items.");
    return order;
  }

  /** Gives a free place back. */
  cancelRsvp({ id, order_items }: SentOrder): Promise<SentOrder> {
    const reference = order_items?.[0]?.item_reference;
    return this.customers.sendOrFind(
      `place ${id} given back`,
      () => this.vornNet.cancelEventRsvp(id),
      async () => {
        const orders = reference ? await this.ordersOf(reference) : [];
        return orders.find((order) => sameId(order.id, id) && order.order_state === REFUNDED);
      },
    );
  }

  isMultpleDays(event: EventRecord): boolean {
    return lastsSeveralDays(event);
  }

  isOnlineEvent({ online_event_url }: EventRecord): boolean {
    return Boolean(online_event_url);
  }

  getEventBGClass({ image }: Pick<EventRecord, 'image'>): string {
    return image === '' ? 'event-gradient-container' : 'event-transparent-background';
  }

  getEventImgClass({ image }: EventRecord): string {
    return image === '' ? 'image-section-event-img-default' : 'image-section-event-img';
  }

  getEventImg({ image }: EventRecord): string | null | undefined {
    return image;
  }

  stopEvent(domEvent: Event): void {
    domEvent.preventDefault();
    domEvent.stopPropagation();
  }

  /** Opens a page beside this one; the phone app leaves that to the phone's own browser. */
  openLink(address: string): void {
    leavePage(address, { newWindow: this.config.isMobileApp ? '_system' : true });
  }

  /** Links inside an event's own words open beside the page. All other clicks pass. */
  eventClicked(domEvent: Event): void {
    const link = domEvent.target instanceof Element && domEvent.target.closest<HTMLAnchorElement>('a[href]');
    // Those to a heading of the text stay in it.
    if (!link || link.getAttribute('href')!.startsWith('#')) return;
    this.stopEvent(domEvent);
    this.openLink(link.href);
  }

  private async ordersOf(itemReference: string): Promise<readonly SentOrder[]> {
    // Whoever has tickets from one store of a chain must not buy them again at the next.
    const payment_receiver = `${this.config.mainMerchantId}_merchant`;
    const answer = await this.vornNet.getSentOrders({ payment_receiver, item_reference: itemReference });
    return 'orders' in answer ? answer.orders : answer;
  }
}
