import { type Signal, computed, signal } from '@angular/core';
import { afterDrawing } from './after-drawing';

/**
 * A list whose rows take long to draw: first those that can be seen, the others after them, so that a slow phone answers
 * in between.
 *
 * @param first how many come at once
 * @param next how many follow after each drawing
 */
export function inPieces<T>(list: () => readonly T[], first: () => number, next = Infinity): Signal<readonly T[]> {
  const added = signal(0);
  const count = computed(() => first() + added());
  afterDrawing(
    () => count() < list().length,
    (isMore) => {
      if (isMore) requestAnimationFrame(() => setTimeout(() => added.update((number) => number + next)));
    },
  );
  return computed(() => (count() < list().length ? list().slice(0, count()) : list()));
}
