import { type WritableSignal, signal, untracked } from '@angular/core';

const LIVE = Symbol('live');

interface Live {
  readonly [LIVE]: WritableSignal<Readonly<Record<string, unknown>>>;
}

const accessors = new Map<string, PropertyDescriptor>();

function accessorOf(name: string): PropertyDescriptor {
  const known = accessors.get(name);
  if (known) return known;
  const accessor = {
    configurable: true,
    enumerable: true,
    get(this: Live): unknown {
      return this[LIVE]()[name];
    },
    set(this: Live, value: unknown): void {
      const before = untracked(this[LIVE]);
      if (!Object.is(before[name], value)) this[LIVE].set({ ...before, [name]: value });
    },
  };
  accessors.set(name, accessor);
  return accessor;
}

/**
 * Gives an object, once, plain members that anyone may assign and whatever reads them follows.
 *
 * The members belong to the object itself, so that a spread, JSON and a message to another window carry them too.
 * Those of one object share a signal, since a page may hold a thousand products: what an effect acts on is best a
 * `computed()` of its own.
 */
export function liveMembers<T extends object, K extends keyof T>(target: T, members: Pick<T, K>): void {
  Object.defineProperty(target, LIVE, { value: signal(members) });
  for (const name of Object.keys(members)) Object.defineProperty(target, name, accessorOf(name));
}
