import { type Signal, computed, signal, untracked } from '@angular/core';
import { Logger } from '../../shared/logger';

export interface SaveInTurn<T> {
  /** Whether something is on its way to the server, or waits to be. */
  readonly isSaving: Signal<boolean>;
  /** Whether the server has not taken the values that were saved last. */
  readonly hasFailed: Signal<boolean>;
  /**
   * Sends the values as soon as the request under way has its answer. Values that still wait by then are left out: these
   * take their place.
   *
   * @returns when nothing is left to send, whether the server has taken the newest values
   */
  save(values: T): Promise<boolean>;
  /** Waits in the same way, without anything new. */
  settled(): Promise<boolean>;
}

/**
 * Saves what keeps changing while it is being saved: one request at a time, the newest values next. Side by side, the
 * older request might be carried out last.
 *
 * @param send fails when the server has not taken the values; what the customer is told about it is its own affair
 */
export function saveInTurn<T>(send: (values: T) => Promise<unknown>): SaveInTurn<T> {
  const work = signal<Promise<boolean> | undefined>(undefined);
  const hasFailed = signal(false);
  let next: { readonly values: T } | undefined;

  const sendAll = async (): Promise<boolean> => {
    while (next) {
      const { values } = next;
      next = undefined;
      try {
        await send(values);
        hasFailed.set(false);
      } catch (failure) {
        Logger.warn('Saving has failed:', failure);
        hasFailed.set(true);
      }
    }
    work.set(undefined);
    return !hasFailed();
  };

  const settled = () => untracked(() => work() ?? Promise.resolve(!hasFailed()));
  return {
    isSaving: computed(() => work() !== undefined),
    hasFailed: hasFailed.asReadonly(),
    save(values) {
      next = { values };
      // An effect that saves must not follow this signal.
      untracked(() => work() ?? work.set(Promise.resolve().then(sendAll)));
      return settled();
    },
    settled,
  };
}
