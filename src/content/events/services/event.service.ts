import { Injectable, computed, inject, signal } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { Identifier } from '../../../core/models/product-record';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { searchPage } from '../../../kit/maps/map-pages';
import { MapsService, type Position } from '../../../kit/maps/maps.service';
import { positionOf } from '../../../kit/maps/position-of';
import { Event } from '../../../kit/sold/event';
import { type ChosenAddress, addressText } from '../../../locations';
import { assetAddress } from '../../../shared/assets';
import { nativeBridge } from '../../../shared/native-bridge';
import { lastsSeveralDays } from '../days/event-clock';
import { EventsService } from './events.service';

export const DEFAULT_EVENT_ICON = 'images/default_event_icon.svg';

/** One that takes part, or the event itself when no store does. */
export interface EventPlace {
  readonly id?: Identifier;
  readonly name?: string;
  readonly address?: unknown;
}

const addressOf = (place: EventPlace | undefined): string => addressText(place?.address as ChosenAddress | undefined);

/** The one event that the page of an event shows, and the store that was chosen for it. */
@Injectable({ providedIn: 'root' })
export class EventService {
  private readonly config = inject(ConfigManagerService);
  private readonly vornNet = inject(VornNetService);
  private readonly maps = inject(MapsService);
  private readonly events = inject(EventsService);

  readonly event = signal<Event | undefined>(undefined);
  readonly selectedStore = signal<EventPlace | undefined>(undefined);
  /** Nothing until the maps have found it. */
  readonly eventLocation = signal<Position | undefined>(undefined);
  readonly ticketsEnabled = computed(() => Boolean(this.event()?.event_tickets_config?.enable));

  /** Closes the list of the customer's events where that stands in a dialog of the phone app. */
  hideMobileAppMyEventsModal?: () => void;

  private turn = 0;

  /** Nothing of the event before may stay, least of all its tickets. */
  async init(eventId: Identifier): Promise<Event | undefined> {
    const turn = ++this.turn;
    this.event.set(undefined);
    this.selectedStore.set(undefined);
    const answer = await this.vornNet.getEvent(this.entity, eventId);
    if (turn !== this.turn || !answer?.event) return undefined;
    const event = new Event(answer.event);
    this.event.set(event);
    this.storeSelected(event.storeAt(this.entity?.id) ?? event);
    return event;
  }

  storeSelected(store: EventPlace): void {
    this.selectedStore.set(store);
    this.eventLocation.set(undefined);
    void this.findLocation(store);
  }

  readonly selectedAddress = computed(() => addressOf(this.selectedStore()));

  get address(): string {
    return addressOf(this.event()) || this.selectedAddress();
  }

  get baseUrl(): string | undefined {
    return this.config.storeUrl;
  }

  get entity() {
    return this.config.actualEntity;
  }

  hasParticipatingMerchants(): boolean {
    return Boolean(this.event()?.participating_merchants?.length);
  }

  hasProducts(): boolean {
    return Boolean(this.event()?.product_ids?.length);
  }

  isMultipleDays(): boolean {
    return lastsSeveralDays(this.event() ?? {});
  }

  isOnlineEvent(): boolean {
    return Boolean(this.event()?.online_event_url);
  }

  shouldShowMap(): boolean {
    return !this.isOnlineEvent() && this.address !== '';
  }

  getEventBGClass(): string {
    return this.events.getEventBGClass(this.event() ?? {});
  }

  getEventImgClass(): string {
    return this.event()?.image === '' ? 'event-img-default' : 'event-img';
  }

  getEventImg(): string {
    return this.event()?.image || assetAddress(DEFAULT_EVENT_ICON);
  }

  /** Leads the way in the phone app, and looks the address up on a map elsewhere. */
  mapClick(): void {
    const navigation = nativeBridge()?.navigation;
    if (navigation) {
      const options = { destinationName: this.event()?.title ?? '', startName: 'Your location' };
      navigation.navigate(this.selectedAddress() || this.address, options);
      return;
    }
    const page = searchPage(this.selectedAddress());
    if (page) this.events.openLink(page);
  }

  private async findLocation(store: EventPlace): Promise<void> {
    const address = addressOf(store);
    if (!address || this.isOnlineEvent() || this.maps.isSwitchedOff) return;
    try {
      const position = positionOf((await this.maps.geocode({ address }))?.geometry.location);
      if (position && this.selectedStore() === store) this.eventLocation.set(position);
    } catch {
      // The address stands beside the place of the map.
    }
  }
}
