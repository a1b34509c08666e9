import { type Signal, computed, effect, inject, signal } from '@angular/core';
import { MapsService, type Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';

/** Where an address lies, once that is known. Each is looked up once: every question costs the store money. */
export function locatedAddress(address: () => string | null | undefined): Signal<Position | undefined> {
  const maps = inject(MapsService);
  const places = signal<ReadonlyMap<string, Position | undefined>>(new Map());
  effect(() => {
    const text = address();
    if (!text || maps.isSwitchedOff) return;
    maps.geocode({ address: text }).then(
      (place) => places.update((known) => new Map(known).set(text, positionOf(place?.geometry.location))),
      () => undefined,
    );
  });
  return computed(() => places().get(address() ?? ''));
}
