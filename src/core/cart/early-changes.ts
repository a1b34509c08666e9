import { generateGuid } from '../../shared/guid';
import { localStore, sessionStore } from '../../shared/storage';
import type { AddToCartRecord } from './cart-manager';

/** For whom, and where, a change is meant. What a page doesn't know yet is missing; after a sign-out, the customer is empty. */
export type MeantFor = Readonly<Record<string, string | undefined>>;

interface EarlyChange {
  readonly id: string;
  readonly at: number;
  readonly meantFor: MeantFor;
  /** Missing: the carts are to be emptied. */
  readonly change: AddToCartRecord | undefined;
}

const KEY = 'qz_early_changes';
const TAKEN = 'qz_early_taken';
/** After this time the shopper has given it up. */
const STILL_MEANT_MS = 600_000;

const kept = (): readonly EarlyChange[] => sessionStore.getJson(KEY) ?? [];

/**
 * Keeps what is asked of the carts before a page knows them. A hurried shopper is gone before they come, so it lies in the
 * tab's storage from its first moment: the first page that knows the carts makes it.
 */
export const keepEarly = (change: AddToCartRecord | undefined, meantFor: MeantFor): void =>
  sessionStore.setJson(KEY, [
    ...kept(),
    { id: generateGuid(), at: Date.now(), meantFor, change } satisfies EarlyChange,
  ]);

/** Gives what is still meant, once. */
export function takeEarly(present: MeantFor): readonly EarlyChange[] {
  const changes = kept();
  if (!changes.length) return changes;
  sessionStore.remove(KEY);
  // A window that the page has opened began with a copy of the tab's storage.
  const taken = localStore.get(TAKEN) ?? '';
  localStore.set(TAKEN, changes.map(({ id }) => id).join());
  return changes.filter(({ id, at, meantFor }) => {
    const isSame = Object.entries(present).every(([name, now]) => now === meantFor[name] || (now && !meantFor[name]));
    return isSame && Date.now() - at < STILL_MEANT_MS && !taken.includes(id);
  });
}
