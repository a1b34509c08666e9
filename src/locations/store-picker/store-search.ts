import { computed, effect, inject, signal, untracked } from '@angular/core';
import type { MapCenter } from '../map/map-location.service';
import { StoresListService } from '../store-lists/stores-list.service';
import type { StoreMatcher } from '../store-search/store-type-picker.component';
import { MapPicker } from './map-picker';
import {
  type StoreCriteria,
  type StoreSubject,
  fetchStores,
  hasSubject,
  narrowed,
  storeRequest,
} from './store-request';

/** What the shopper looks for in a picker, and the loads that follow from it. A component makes it in its constructor. */
export function storeSearch(subject: () => StoreSubject) {
  const [picker, stores] = [inject(MapPicker), inject(StoresListService)];
  const searchValue = signal('');
  /** Kinds of store. A filter above the list sets it. */
  const matcher = signal<StoreMatcher>({});
  /** Around which the stores are to lie. */
  const area = signal<MapCenter | undefined>(undefined);
  const criteria = computed((): StoreCriteria => ({
    ...subject(),
    searchValue: searchValue(),
    matcher: matcher(),
    area: area(),
  }));
  const request = computed(() => storeRequest(criteria()), {
    equal: (one, other) => JSON.stringify(one) === JSON.stringify(other),
  });
  picker.narrow.set((list) => narrowed(list, criteria()));
  effect(() => {
    const next = request();
    if (next) untracked(() => void picker.load.run(() => fetchStores(stores, next)));
  });
  return { searchValue, matcher, area, hasSubject: computed(() => hasSubject(subject())) };
}
