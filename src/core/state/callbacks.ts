import { untracked } from '@angular/core';
import { Logger } from '../../shared/logger';

/** Adds a callback to a list. What comes back takes it off again. */
export function register<T>(callbacks: T[], callback: T): () => void {
  callbacks.push(callback);
  return () => {
    const place = callbacks.indexOf(callback);
    if (place >= 0) callbacks.splice(place, 1);
  };
}

/** Runs all callbacks in order. One broken screen must not keep the others from following. */
export function runAll<A extends unknown[]>(callbacks: readonly ((...values: A) => unknown)[], ...values: A): void {
  untracked(() => {
    for (const callback of [...callbacks]) {
      try {
        callback(...values);
      } catch (failure) {
        Logger.error('A listener failed:', failure);
      }
    }
  });
}
