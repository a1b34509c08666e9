import { signal } from '@angular/core';
import type { ListAction } from '../list-definition';
import type { ListRecord } from '../list-selection';

/** Runs actions, and tells while one is under way, so that no second click starts it again. */
export function oneActionAtATime<R extends ListRecord>() {
  const loading = signal(false);
  return {
    loading: loading.asReadonly(),
    async run({ action }: ListAction<R>, chosen: readonly R[]): Promise<void> {
      loading.set(true);
      try {
        await action(chosen);
      } finally {
        loading.set(false);
      }
    },
  };
}
