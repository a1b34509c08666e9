import { computed, effect, untracked } from '@angular/core';

/**
 * Acts on a value as soon as there is one, and on each that takes its place. A merchant's page learns from the server for
 * which store it stands, often after the code of its elements has come.
 */
export function whenKnown<T>(read: () => T | null | undefined, act: (value: T) => void): void {
  const value = computed(read);
  effect(() => {
    const known = value();
    if (known != null) untracked(() => act(known));
  });
}
