import { Injectable, computed, inject, signal } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import type { Identifier } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import { metresBetween } from '../../kit/maps/distance';
import type { Position } from '../../kit/maps/maps.service';
import { latestLoad } from '../../kit/state/latest-load';
import type { MapPin } from '../map/map-pins';
import { type MarkerLook, merchantMarker } from '../map/merchant-marker-pictures';
import { type ListedStore, placeOf } from '../store/listed-store';

const PIN_SIZE = 36;

/** Stores on a map and in a list, of which one is selected. A picker provides one and says where its stores come from. */
@Injectable()
export class MapPicker {
  private readonly analytics = inject(AnalyticsManager);

  readonly load = latestLoad<readonly ListedStore[]>();
  readonly finishedFirstLoading = computed(() => this.load.value() !== undefined || this.load.state() === 'failed');
  /** Which of the loaded stores the picker shows. */
  readonly narrow = signal((stores: readonly ListedStore[]): readonly ListedStore[] => stores);
  readonly merchantList = computed(() => this.narrow()(this.load.value() ?? []));
  /** The place that the shopper looks for: without a choice of his, the store next to it is selected. */
  readonly place = signal<Position | undefined>(undefined);
  private readonly chosen = signal<ListedStore | undefined>(undefined);

  /** The shopper's choice stays, also when the next list lacks it. */
  readonly selectedMerchant = computed((): ListedStore | undefined => {
    const [stores, chosen, place] = [this.merchantList(), this.chosen(), this.place()];
    if (chosen) return stores.find(({ id }) => sameId(id, chosen.id)) ?? chosen;
    return place ? nearest(stores, place) : stores[0];
  });

  /** What lies on the map: the list, and the selected store in any case. */
  readonly shownStores = computed(() => {
    const [stores, selected] = [this.merchantList(), this.selectedMerchant()];
    return selected && !stores.includes(selected) ? [...stores, selected] : stores;
  });

  setSelectedMerchant(store: ListedStore | undefined): void {
    this.chosen.set(store);
  }

  find(id: Identifier): ListedStore | undefined {
    return this.shownStores().find((store) => sameId(store.id, id));
  }

  pins(look: MarkerLook): MapPin[] {
    return this.shownStores().flatMap((store) => {
      const position = placeOf(store);
      if (!position) return [];
      return [{ id: store.id, position, title: store.name, size: PIN_SIZE, ...merchantMarker(store, look) }];
    });
  }

  places(): Position[] {
    return this.merchantList().flatMap((store) => placeOf(store) ?? []);
  }

  report(action: string, label: string | undefined): void {
    this.analytics.trackEvent({ category: 'StorePicker', action, label });
  }
}

function nearest(stores: readonly ListedStore[], place: Position): ListedStore | undefined {
  const distance = (store: ListedStore): number => {
    const position = placeOf(store);
    return (position && metresBetween(place, position)) ?? Infinity;
  };
  let best: readonly [ListedStore, number] | undefined;
  for (const store of stores) {
    const far = distance(store);
    if (!best || far < best[1]) best = [store, far];
  }
  return best?.[0];
}
