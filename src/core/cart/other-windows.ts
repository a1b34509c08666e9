import { DestroyRef, inject } from '@angular/core';

type Message = 'opened' | 'here' | 'changed';

/**
 * Lets the shopper's other tabs, and the other frames of a merchant's page, know that the carts have changed.
 *
 * A change is sent with the whole content of its cart. A window that does not know what was added elsewhere would take
 * it out again with its own next change.
 */
export class OtherWindows {
  private readonly channel = new BroadcastChannel('qz-carts');
  private readonly end = new AbortController();
  /** Most shoppers have one window, which need not wait for others. */
  areThere = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.end.abort());
    this.tell('opened');
  }

  tellChange(): void {
    this.tell('changed');
  }

  /** Calls back when the carts may have changed elsewhere, also while this page was hidden or had no line. */
  onChange(callback: () => void): void {
    const { signal } = this.end;
    const hear = ({ data }: MessageEvent<Message>) => {
      this.areThere = true;
      if (data === 'opened') this.tell('here');
      if (data === 'changed') callback();
    };
    this.channel.addEventListener('message', hear, { signal });
    window.addEventListener('online', callback, { signal });
    document.addEventListener('visibilitychange', () => document.hidden || callback(), { signal });
  }

  private tell(message: Message): void {
    this.channel.postMessage(message);
  }
}
