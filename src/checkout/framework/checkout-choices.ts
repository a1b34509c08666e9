import { Injectable, signal } from '@angular/core';
import type { AddressRecord } from '../../core/models/address';
import { sessionStore } from '../../shared/storage';
import type { CheckoutVisit } from './checkout-visit';
import { latestOrder } from './sent-order';

const KEY = 'qz_checkoutChoices';

interface Kept {
  /** The shopper, the goods and the store, as one text. */
  readonly purchase: string;
  /** The order after which they were made, if this is not the first. */
  readonly after?: string;
  readonly choices: object;
}

interface GuestChoices {
  readonly address?: AddressRecord;
  readonly guestCustomerDetails?: unknown;
}

/** The address of a guest has a number of its own on his page, and the key to his session is nothing to a customer. */
const asCustomer = ({ address, guestCustomerDetails: _, ...choices }: GuestChoices): object =>
  address ? { ...choices, address: { ...address, id: undefined } } : choices;

/**
 * What the shopper has chosen and typed in a checkout, so that it is there when he comes back to it, also by a reload, and
 * once he has signed in. Another customer, store or kind of purchase begins afresh, and so does the next order.
 */
@Injectable({ providedIn: 'root' })
export class CheckoutChoices {
  private readonly kept = signal<Kept | undefined>(sessionStore.getJson<Kept>(KEY));

  /** Whatever belongs to another purchase or another customer goes. Says whether this one begins afresh. */
  begin({ purchase, purchaseBeforeSignIn }: Pick<CheckoutVisit, 'purchase' | 'purchaseBeforeSignIn'>): boolean {
    const [now, before] = [purchase(), this.kept()];
    const kept = before && before.after === latestOrder(before.purchase) ? before : undefined;
    if (kept?.purchase === now) return false;
    const isHis = kept?.purchase === purchaseBeforeSignIn();
    this.forget();
    this.change(now, isHis ? asCustomer(kept.choices) : {});
    return !isHis;
  }

  of<C extends object>(purchase: string): Partial<C> {
    const kept = this.kept();
    return kept?.purchase === purchase ? (kept.choices as Partial<C>) : {};
  }

  change<C extends object>(purchase: string, patch: Partial<C>): void {
    const before = this.kept();
    const after = before?.purchase === purchase ? before.after : latestOrder(purchase);
    const kept = { purchase, after, choices: { ...this.of<C>(purchase), ...patch } };
    this.kept.set(kept);
    sessionStore.setJson(KEY, kept);
  }

  forget(): void {
    this.kept.set(undefined);
    sessionStore.remove(KEY);
  }
}
