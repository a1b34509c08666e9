import { DestroyRef, inject } from '@angular/core';
import { callRemote, registerRemote } from '../../shared/remote-functions';
import type { Sender } from '../../shared/window';

type Message = 'opened' | 'here' | 'changed';

const REMOTE = 'Cart_otherWindow';

/**
 * Lets the shopper's other tabs, and the other frames of a merchant's page, know that the carts have changed. The page
 * around a frame lies on another origin, where the channel does not reach: the two call each other.
 *
 * A change is sent with the whole content of its cart. A window that does not know what was added elsewhere would take
 * it out again with its own next change.
 */
export class OtherWindows {
  /** Closed while the page is left: a browser that keeps a page to come back to gives it up at the first message. */
  private channel?: BroadcastChannel;
  private readonly end = new AbortController();
  /** Most shoppers have one window, which need not wait for others. */
  areThere = false;
  /** The page and a frame in it know of each other. On most pages nobody would hear. */
  private isFramed = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.end.abort());
  }

  tellChange(): void {
    this.tell('changed');
  }

  /** Calls back when the carts may have changed elsewhere, also while this page was hidden or had no line. */
  onChange(callback: () => void): void {
    const { signal } = this.end;
    const hear = (message: Message) => {
      this.areThere = true;
      if (message === 'opened') this.tell('here');
      if (message === 'changed') callback();
    };
    const open = () => {
      this.channel = new BroadcastChannel('qz-carts');
      this.channel.addEventListener('message', ({ data }: MessageEvent<Message>) => hear(data), { signal });
      this.tell('opened');
    };
    open();
    const leave = () => {
      this.channel?.close();
      this.channel = undefined;
    };
    window.addEventListener('pagehide', leave, { signal });
    window.addEventListener('pageshow', ({ persisted }) => persisted && open(), { signal });
    registerRemote(REMOTE, (message: Message, { source }: Sender) => {
      // The phone app, all in one window, hears itself.
      if (source === window) return;
      this.isFramed = true;
      if (!signal.aborted) hear(message);
    });
    window.addEventListener('online', callback, { signal });
    document.addEventListener('visibilitychange', () => document.hidden || callback(), { signal });
  }

  private tell(message: Message): void {
    this.channel?.postMessage(message);
    if (this.isFramed || message === 'opened') callRemote(REMOTE, message).catch(() => undefined);
  }
}
