import { Injectable, signal } from '@angular/core';
import { sessionStore } from '../../shared/storage';

const KEY = 'qz_checkoutChoices';

interface Kept {
  /** The shopper, the goods and the store, as one text. */
  readonly purchase: string;
  readonly choices: object;
}

/**
 * What the shopper has chosen and typed in a checkout, so that it is there when he comes back to it, also by a reload.
 * Another customer, store or kind of purchase begins afresh, and so does the next order.
 */
@Injectable({ providedIn: 'root' })
export class CheckoutChoices {
  private readonly kept = signal<Kept | undefined>(sessionStore.getJson<Kept>(KEY));

  /** Whatever belongs to another purchase or another customer goes. Says whether this one begins afresh. */
  begin(purchase: string): boolean {
    if (this.kept()?.purchase === purchase) return false;
    this.forget();
    this.change(purchase, {});
    return true;
  }

  of<C extends object>(purchase: string): Partial<C> {
    const kept = this.kept();
    return kept?.purchase === purchase ? (kept.choices as Partial<C>) : {};
  }

  change<C extends object>(purchase: string, patch: Partial<C>): void {
    const kept = { purchase, choices: { ...this.of<C>(purchase), ...patch } };
    this.kept.set(kept);
    sessionStore.setJson(KEY, kept);
  }

  forget(): void {
    this.kept.set(undefined);
    sessionStore.remove(KEY);
  }
}
