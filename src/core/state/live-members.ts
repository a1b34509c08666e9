import { signal } from '@angular/core';

/**
 * Gives an object plain members with a signal behind each: whatever reads one follows it, and anyone may assign it.
 *
 * They belong to the object itself, so that a spread, JSON and a message to another window carry them like all others.
 * Declare them in the class with `declare`.
 */
export function liveMembers<T extends object, K extends keyof T>(target: T, members: Pick<T, K>): void {
  for (const key of Object.keys(members) as K[]) {
    const value = signal(members[key]);
    Object.defineProperty(target, key, { configurable: true, enumerable: true, get: value, set: value.set });
  }
}
