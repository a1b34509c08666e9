import { DestroyRef, inject } from '@angular/core';

/**
 * Lets the shopper's other tabs, and the other frames of a merchant's page, know that the carts have changed.
 *
 * A change is sent with the whole content of its cart. A window that does not know what was added elsewhere would take
 * it out again with its own next change.
 */
export class OtherWindows {
  private readonly channel = new BroadcastChannel('qz-carts');

  constructor() {
    inject(DestroyRef).onDestroy(() => this.channel.close());
  }

  tellChange(): void {
    this.channel.postMessage('changed');
  }

  onChange(callback: () => void): void {
    this.channel.addEventListener('message', callback);
  }
}
