import { DestroyRef, inject } from '@angular/core';
import { generateGuid } from '../../../shared/guid';
import { callRemote, registerRemote } from '../../../shared/remote-functions';
import { localStore } from '../../../shared/storage';
import type { Sender } from '../../../shared/window';

const REMOTE = 'Cart_otherWindow';
/** What a window says that has just opened. Everything else is the name of a change. */
const OPENED = 'opened';
/** Names the latest change of a cart. Storage tells the browser's other windows. */
const LATEST_CHANGE = 'qz_cartChange';

/**
 * Lets the shopper's other tabs, and the other frames of a merchant's page, know that the carts have changed. The page
 * around a frame lies on another origin, where storage does not reach, and on many sites frames have no storage at all. So
 * page and frames call each other, and the page's loader passes on to all frames what one of them says. A window may hear
 * of a change several times, also of its own, and knows it by its name.
 *
 * A change is sent with the whole content of its cart. A window that does not know what was added elsewhere would take
 * it out again with its own next change.
 */
export class OtherWindows {
  private readonly end = new AbortController();
  /** Somebody hears what is told. On most merchants' pages nobody would until the cart is opened. */
  private isHeard = false;
  /** The change that this window made or heard of last. */
  private latest?: string;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.end.abort());
  }

  tellChange(): void {
    this.latest = generateGuid();
    localStore.set(LATEST_CHANGE, this.latest);
    if (this.isHeard) this.tell(this.latest);
  }

  /**
   * @param onNews the carts have changed elsewhere, or may have while there was no line
   * @param onReturn the shopper turns to this window
   */
  listen(onNews: () => void, onReturn: () => void): void {
    const { signal } = this.end;
    const hear = (change: string | null): void => {
      if (!change || change === this.latest) return;
      this.latest = change;
      onNews();
    };
    registerRemote(REMOTE, (message: string, { source }: Sender) => {
      // The phone app, all in one window, hears itself.
      if (source === window || signal.aborted) return;
      this.isHeard = true;
      if (message !== OPENED) hear(message);
      // A frame asks for the carts before it can hear, and may have got those from before a change.
      else if (this.latest) this.tell(this.latest);
    });
    this.tell(OPENED);
    window.addEventListener('storage', ({ key, newValue }) => key === LATEST_CHANGE && hear(newValue), { signal });
    window.addEventListener('online', onNews, { signal });
    window.addEventListener('pageshow', ({ persisted }) => persisted && onNews(), { signal });
    window.addEventListener('focus', onReturn, { signal });
    document.addEventListener('visibilitychange', () => document.hidden || onReturn(), { signal });
  }

  private tell(message: string): void {
    callRemote(REMOTE, message).then(
      () => (this.isHeard = true),
      () => undefined,
    );
  }
}
