import { Injector, inject, signal } from '@angular/core';
import { onceDrawn } from '../../../kit/state/once-drawn';
import { isFocusFree } from '../../../shared/focus-place';
import type { ListAction } from '../list-definition';
import type { ListRecord } from '../list-selection';

/** Runs actions, and tells while one is under way, so that no second click starts it again. */
export function oneActionAtATime<R extends ListRecord>() {
  const injector = inject(Injector);
  const loading = signal(false);
  return {
    loading: loading.asReadonly(),
    async run({ action }: ListAction<R>, chosen: readonly R[], button: HTMLElement): Promise<void> {
      loading.set(true);
      try {
        await action(chosen);
      } finally {
        loading.set(false);
      }
      // It lost the focus when it was disabled, so that a dialog had nothing to give it back to.
      onceDrawn(injector, () => void (isFocusFree() && button.focus()));
    },
  };
}
