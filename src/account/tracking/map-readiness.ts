import { type Signal, inject, signal } from '@angular/core';
import { MapsService } from '../../kit/maps/maps.service';

/** Whether maps can be shown. Nothing while their script is on its way: it may still be blocked. */
export function mapReadiness(): Signal<boolean | undefined> {
  const maps = inject(MapsService);
  const isReady = signal<boolean | undefined>(maps.isSwitchedOff ? false : undefined);
  if (!maps.isSwitchedOff) {
    maps.ready().then(
      () => isReady.set(true),
      () => isReady.set(false),
    );
  }
  return isReady.asReadonly();
}
