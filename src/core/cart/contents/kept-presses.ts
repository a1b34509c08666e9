import { Injectable } from '@angular/core';
import { localStore, sessionStore, type TextStore } from '../../../shared/storage';
import type { AddToCartRecord } from '../cart-manager';
import type { PressPart } from './press';

/** What was asked before a page knew the carts. It means what it says only then: one more, or at least three. */
export interface Wish {
  /** Missing: the carts are to be emptied. */
  readonly change: AddToCartRecord | undefined;
  /** The store of the page. */
  readonly store: string;
}

/** Something that the shopper has pressed, and that has no answer yet. */
export interface Press {
  readonly id: string;
  readonly at: number;
  /** For whom it was pressed, as far as that was known. */
  readonly customer: string | undefined;
  readonly business: string | undefined;
  /** The requests that have no answer yet, one after the other. */
  readonly parts: readonly PressPart[];
  readonly wish?: Wish;
  /** What whoever waits for it will hear, where that is settled before the last request. */
  readonly isMade?: boolean;
}

const PRESSES = 'qz_cartPresses';
const ANSWERED = 'qz_answeredPresses';
/** More than may wait when a window opens. */
const REMEMBERED = 40;

/** In its own place, or behind all others. */
export const withPress = (presses: readonly Press[], press: Press): readonly Press[] =>
  presses.some(({ id }) => id === press.id)
    ? presses.map((other) => (other.id === press.id ? press : other))
    : [...presses, press];

/** The list in the tab's storage, where the next page finds it. */
@Injectable({ providedIn: 'root' })
export class KeptPresses {
  protected readonly tab: TextStore = sessionStore;

  read(): readonly Press[] {
    return this.unanswered(this.tab.getJson<readonly Press[]>(PRESSES) ?? []);
  }

  /** A window that the page has opened begins with a copy of the tab's storage, and is to make nothing again. */
  unanswered(presses: readonly Press[]): readonly Press[] {
    const answered = localStore.get(ANSWERED) ?? '';
    return presses.filter(({ id }) => !answered.includes(id));
  }

  keep(press: Press): void {
    this.write(withPress(this.read(), press));
  }

  drop(ids: readonly string[]): void {
    if (!ids.length) return;
    const former = (localStore.get(ANSWERED) ?? '').split(',');
    localStore.set(ANSWERED, [...ids, ...former].slice(0, REMEMBERED).join());
    this.write(this.read());
  }

  private write(presses: readonly Press[]): void {
    if (presses.length) this.tab.setJson(PRESSES, presses);
    else this.tab.remove(PRESSES);
  }
}
