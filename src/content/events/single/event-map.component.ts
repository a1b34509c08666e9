/*
 * Draws a map once the event service both wants one and has a location. The computed list below
 * turns the chosen store into the one place marked on it.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MapComponent, type StoreRecord } from '../../../locations';
import { EventService } from '../services/event.service';

/** Where an event takes place, once the maps have found it. */
@Component({
  selector: 'qz-event-map',
  imports: [MapComponent],
  template: `
    @if (service.shouldShowMap() && service.eventLocation(); as location) {
      <qz-map [center]="location" [businesses]="places()" />
    }
  `,
  styles: `
    qz-map {
      height: 250px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventMapComponent {
  protected readonly service = inject(EventService);
  /**
   * Gives an empty list until both store and location are there. The name falls back to the
   * event's title only when the store's is null or undefined; an empty name stays.
   */
  protected readonly places = computed<readonly StoreRecord[]>(() => {
    const [store, location] = [this.service.selectedStore(), this.service.eventLocation()];
    if (!store || !location) return [];
    const address = { full_address: this.service.selectedAddress(), address_properties: location };
    return [{ id: store.id ?? '', name: store.name ?? this.service.event()?.title, is_integrated: true, address }];
  });
}
