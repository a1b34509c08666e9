import { Injector, type Signal, afterNextRender, computed, effect, inject, signal } from '@angular/core';

/**
 * A list whose rows take long to draw: first those that can be seen, the others after them, so that a slow phone answers
 * in between.
 *
 * @param first how many come at once
 * @param next how many follow after each drawing
 */
export function inPieces<T>(list: () => readonly T[], first: () => number, next = Infinity): Signal<readonly T[]> {
  const injector = inject(Injector);
  const added = signal(0);
  const count = computed(() => first() + added());
  effect((onCleanup) => {
    if (count() >= list().length) return;
    const drawn = afterNextRender(
      () => requestAnimationFrame(() => setTimeout(() => added.update((number) => number + next))),
      { injector },
    );
    onCleanup(() => drawn.destroy());
  });
  return computed(() => (count() < list().length ? list().slice(0, count()) : list()));
}
