import { DestroyRef, inject } from '@angular/core';

const NAME = 'qz-carts';
/** A page that sleeps in the background in the middle of its turn would keep all others waiting. */
const LONGEST_TURN_MS = 8_000;
/** Others hear of a change a moment after it. A window that asks for a turn before that must learn that it was second. */
const TELLING_MS = 100;

/** Lets the shopper's windows change the carts one after the other. */
export class CartTurns {
  private asking?: Promise<boolean>;
  private release?: () => void;
  private ending?: ReturnType<typeof setTimeout>;
  private isOver = false;

  constructor() {
    // The page may live on without these carts, and would keep all others waiting.
    inject(DestroyRef).onDestroy(() => {
      this.isOver = true;
      this.leave();
      window.removeEventListener('pagehide', this.leave);
    });
    // So would one that Back may bring up.
    window.addEventListener('pagehide', this.leave);
  }

  /** Waits until no other window changes the carts, and says whether one did so meanwhile. */
  async take(): Promise<boolean> {
    clearTimeout(this.ending);
    return !this.release && (this.asking ??= this.ask().finally(() => (this.asking = undefined)));
  }

  end(): void {
    clearTimeout(this.ending);
    this.ending = setTimeout(this.leave, TELLING_MS);
  }

  private readonly leave = (): void => {
    this.release?.();
    this.release = undefined;
  };

  private async ask(): Promise<boolean> {
    let isSecond = false;
    try {
      isSecond = !(await this.lock({ ifAvailable: true }));
      if (isSecond) await this.lock({ signal: AbortSignal.timeout(LONGEST_TURN_MS) });
    } catch {
      // The other window sleeps. Or there are no turns to take: pages from local files and old browsers have no locks.
    }
    return isSecond;
  }

  private lock(options: LockOptions): Promise<boolean> {
    return new Promise((resolve, reject) => {
      const hold = (lock: Lock | null) => {
        resolve(Boolean(lock));
        return lock && !this.isOver && new Promise<void>((release) => (this.release = release));
      };
      navigator.locks.request(NAME, options, hold).catch(reject);
    });
  }
}
