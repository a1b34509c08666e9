import { DestroyRef, inject } from '@angular/core';

/**
 * Runs once, so many milliseconds after the last call of a burst, with that call's values. An element makes it in its
 * constructor; what still waits when the element leaves is dropped.
 */
export function debounced<Values extends unknown[]>(ms: number, run: (...values: Values) => void) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  inject(DestroyRef).onDestroy(() => clearTimeout(timer));
  return (...values: Values): void => {
    clearTimeout(timer);
    timer = setTimeout(() => run(...values), ms);
  };
}
