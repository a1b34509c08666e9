import { DestroyRef, Signal, computed, inject, signal, untracked } from '@angular/core';
import { errorText } from '../../shared/error-text';
import { untilAnswered } from '../../shared/line';
import { overBack } from './over-back';

export type LoadState = 'idle' | 'loading' | 'ready' | 'empty' | 'failed';

export interface LatestLoad<T> {
  readonly state: Signal<LoadState>;
  /** What the latest successful load gave. It stays while the next one is under way, so that nothing jumps. */
  readonly value: Signal<T | undefined>;
  /** Why the latest load failed, as a sentence for the customer. */
  readonly error: Signal<string>;
  /**
   * Starts a load; whatever an earlier one still brings is ignored. Says whether its answer was the latest.
   *
   * Without a line the state says that it failed, and the load runs again once the line is back. Only then there is an
   * answer: whoever needs to go on without one looks at the state.
   */
  run(load: () => Promise<T>): Promise<boolean>;
  /** Runs the latest load again. */
  retry(): Promise<boolean>;
  /** Forgets the value and ignores what is under way. */
  clear(): void;
}

interface Snapshot<T> {
  readonly state: LoadState;
  readonly value?: T;
  readonly error?: string;
}

const isEmpty = (value: unknown) => value == null || (Array.isArray(value) && value.length === 0);

/**
 * Data that a part of the screen loads and may load again before the first answer has come.
 *
 * A failed load is a state of its own: it never reads "nothing found". Made by something that has an injector, with which
 * it ends.
 */
export function latestLoad<T>(empty: (value: T) => boolean = isEmpty): LatestLoad<T> {
  const snapshot = signal<Snapshot<T>>({ state: 'idle' });
  let latest = new AbortController();
  inject(DestroyRef).onDestroy(() => latest.abort());
  let again: (() => Promise<T>) | undefined;

  const run = async (load: () => Promise<T>): Promise<boolean> => {
    latest.abort();
    const { signal: stop } = (latest = new AbortController());
    again = load;
    const before = untracked(snapshot).value;
    const begin = () => snapshot.set({ state: 'loading', value: before });
    const fail = (failure: unknown) => {
      if (!stop.aborted) snapshot.set({ state: 'failed', value: before, error: errorText(failure) });
    };
    begin();
    try {
      const value = await untilAnswered(() => overBack(load), { onLost: fail, onBack: begin, stop });
      if (!stop.aborted) snapshot.set({ state: empty(value) ? 'empty' : 'ready', value });
    } catch (failure) {
      fail(failure);
    }
    return !stop.aborted;
  };

  return {
    state: computed(() => snapshot().state),
    value: computed(() => snapshot().value),
    error: computed(() => snapshot().error ?? ''),
    run,
    retry: () => (again ? run(again) : Promise.resolve(false)),
    clear: () => {
      latest.abort();
      snapshot.set({ state: 'idle' });
    },
  };
}
