import { type ElementRef, type Signal, computed, effect, inject, signal, untracked } from '@angular/core';
import { MapsService } from '../../kit/maps/maps.service';
import { latestLoad } from '../../kit/state/latest-load';

/**
 * A map in its place of the template, as soon as the maps script has come. It ends with its component.
 *
 * @param isWanted before it says so, the script is not loaded
 */
export function drawnMap(
  canvas: Signal<ElementRef<HTMLElement> | undefined>,
  options: () => google.maps.MapOptions,
  isWanted = () => true,
) {
  const maps = inject(MapsService);
  const load = latestLoad<true>();
  const map = signal<google.maps.Map | undefined>(undefined);
  effect(() => {
    if (isWanted() && !maps.isSwitchedOff) void load.run(() => maps.ready().then(() => true));
  });
  effect((onCleanup) => {
    const element = canvas()?.nativeElement;
    if (!element || load.state() !== 'ready') return;
    const drawn = new google.maps.Map(element, untracked(options));
    map.set(drawn);
    onCleanup(() => google.maps.event.clearInstanceListeners(drawn));
  });
  return {
    map: map.asReadonly(),
    load,
    isSwitchedOff: maps.isSwitchedOff,
    /** There is no map to be seen, and there may never be one. */
    isMissing: computed(() => isWanted() && (maps.isSwitchedOff || load.state() === 'failed')),
  };
}
