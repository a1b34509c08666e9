import { DestroyRef, inject } from '@angular/core';
import { generateGuid } from '../../shared/guid';
import { callRemote, registerRemote } from '../../shared/remote-functions';
import { localStore } from '../../shared/storage';
import type { Sender } from '../../shared/window';

type Message = 'opened' | 'here' | 'changed';

const REMOTE = 'Cart_otherWindow';
/** Changes with each change of a cart. Storage tells the browser's other windows. */
const LATEST_CHANGE = 'qz_cartChange';

/**
 * Lets the shopper's other tabs, and the other frames of a merchant's page, know that the carts have changed. The page
 * around a frame lies on another origin, where storage does not reach: the two call each other.
 *
 * A change is sent with the whole content of its cart. A window that does not know what was added elsewhere would take
 * it out again with its own next change.
 */
export class OtherWindows {
  private readonly end = new AbortController();
  /** The page and a frame in it know of each other. On most pages nobody would hear. */
  private isFramed = false;
  private hasChanged = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.end.abort());
  }

  tellChange(): void {
    this.hasChanged = true;
    localStore.set(LATEST_CHANGE, generateGuid());
    this.tell('changed');
  }

  /**
   * @param onNews the carts have changed elsewhere, or may have while there was no line
   * @param onReturn the shopper turns to this window
   */
  listen(onNews: () => void, onReturn: () => void): void {
    const { signal } = this.end;
    registerRemote(REMOTE, (message: Message, { source }: Sender) => {
      // The phone app, all in one window, hears itself.
      if (source === window || signal.aborted) return;
      this.isFramed = true;
      // A frame asks for the carts before it can hear, and may have got those from before a change.
      if (message === 'opened') this.tell(this.hasChanged ? 'changed' : 'here');
      if (message === 'changed') onNews();
    });
    this.tell('opened');
    window.addEventListener('storage', ({ key }) => key === LATEST_CHANGE && onNews(), { signal });
    window.addEventListener('online', onNews, { signal });
    window.addEventListener('pageshow', ({ persisted }) => persisted && onNews(), { signal });
    window.addEventListener('focus', onReturn, { signal });
    document.addEventListener('visibilitychange', () => document.hidden || onReturn(), { signal });
  }

  private tell(message: Message): void {
    if (this.isFramed || message === 'opened') callRemote(REMOTE, message).catch(() => undefined);
  }
}
