import { Injectable, computed, inject, linkedSignal, signal } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import type { Identifier } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import { metresBetween } from '../../kit/maps/distance';
import type { Position } from '../../kit/maps/maps.service';
import { latestLoad } from '../../kit/state/latest-load';
import type { MapPin } from '../map/map-pins';
import { type MarkerLook, integratedProducts, merchantMarker } from '../map/merchant-marker-pictures';
import { type ListedStore, placeOf } from '../store/listed-store';

const PIN_SIZE = 36;

interface Selection {
  readonly stores: readonly ListedStore[];
  readonly chosen?: ListedStore;
  readonly place?: Position;
  readonly currentId?: Identifier;
}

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
  /** The store that the shopper buys from: it is selected until he chooses another one. */
  readonly currentId = signal<Identifier | undefined>(undefined);
  private readonly chosen = signal<ListedStore | undefined>(undefined);

  /** The shopper's choice stays, also when the next list lacks it. Without one, a listed store stays as long as it is listed. */
  readonly selectedMerchant = linkedSignal<Selection, ListedStore | undefined>({
    source: () => ({
      stores: this.merchantList(),
      chosen: this.chosen(),
      place: this.place(),
      currentId: this.currentId(),
    }),
    computation: ({ stores, chosen, place, currentId }, before) => {
      const listed = (store: ListedStore | undefined) => store && stores.find(({ id }) => sameId(id, store.id));
      if (chosen) return listed(chosen) ?? chosen;
      const isSameQuestion = before?.source.place === place && !before?.source.chosen;
      const current = stores.find(({ id }) => sameId(id, currentId));
      return (isSameQuestion && listed(before?.value)) || (place ? nearest(stores, place) : (current ?? stores[0]));
    },
  }).asReadonly();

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

  /** @param withAvailability says beside each pin how many of the searched products the store sells online, and when */
  pins(look: MarkerLook, withAvailability = false): MapPin[] {
    return this.shownStores().flatMap((store) => {
      const position = placeOf(store);
      if (!position) return [];
      const note = withAvailability ? availability(store) : undefined;
      return [{ id: store.id, position, title: store.name, size: PIN_SIZE, note, ...merchantMarker(store, look) }];
    });
  }

  places(): Position[] {
    return this.merchantList().flatMap((store) => placeOf(store) ?? []);
  }

  report(action: string, label: string | undefined): void {
    this.analytics.trackEvent({ category: 'StorePicker', action, label });
  }

  /** What was typed may be somebody's address: with a number in it, it is kept back. */
  reportSearch(action: string, text: string): void {
    this.report(action, /\d/.test(text) ? '' : text);
  }
}

function availability(store: ListedStore): MapPin['note'] {
  const count = integratedProducts(store);
  if (!count) return undefined;
  const { store_hours: hours } = store;
  const status = hours.isOpenNow() ? 'open' : `opens at ${hours.getNextOpenTimeString() ?? ''}`;
  return { count: String(count), text: `item${count > 1 ? 's' : ''} ${status}` };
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
