import { Injectable, inject } from '@angular/core';
import type { CartMap, CartRecord } from '../../models/cart-record';
import { CartContents } from '../contents/cart-contents';
import { linesOf } from '../contents/cart-lines';
import { carriedOver } from './carried-over';
import { CartQueue } from './cart-queue';

/** The carts as the server told them last, and how they come into the page's copy. */
@Injectable({ providedIn: 'root' })
export class ConfirmedCarts {
  private readonly contents = inject(CartContents);
  readonly queue = new CartQueue();
  private confirmed: CartMap = {};
  /** When the server last told them. */
  toldAt = 0;
  /** What the server knows, or is being told. The copy may hold further changes. */
  sent: CartMap = {};

  get carts(): CartMap {
    return this.confirmed;
  }
  set carts(carts: CartMap) {
    this.confirmed = carts;
    this.toldAt = Date.now();
  }

  noteSending(key: string, cart: CartRecord | undefined): void {
    const { [key]: _, ...others } = this.sent;
    this.sent = cart ? { ...others, [key]: cart } : others;
  }

  /** Puts the server's carts in place of the copy, with the changes laid over them that still wait for their turn. */
  show(): void {
    const { isEmpty, isSending } = this.queue;
    // The answer that is still to come tells more.
    if (isSending) return;
    this.contents.carts = isEmpty ? this.carts : carriedOver(this.sent, this.contents.carts, this.carts);
    this.sent = this.carts;
    this.contents.merchantId ??= Object.values(this.carts).flatMap(linesOf)[0]?.merchant_id;
  }

  /** The next page makes what has no answer yet. Back may bring this one up as it was, when that is done. */
  handOver(): void {
    this.queue.forget();
    this.sent = this.contents.carts;
  }

  forget(): void {
    this.queue.forget();
    this.carts = {};
    this.sent = {};
    this.contents.carts = {};
  }
}
