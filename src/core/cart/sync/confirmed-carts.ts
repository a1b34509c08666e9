import { Injectable, inject } from '@angular/core';
import type { CartMap, CartRecord } from '../../models/cart-record';
import { AnswerOrder } from './answer-order';
import { ChangeQueue } from './change-queue';
import { CartContents } from '../contents/cart-contents';
import { linesOf } from '../contents/cart-lines';

/** The carts as the server told them last, and how they come into the page's copy. */
@Injectable({ providedIn: 'root' })
export class ConfirmedCarts {
  private readonly contents = inject(CartContents);
  readonly answers = new AnswerOrder();
  readonly queue = new ChangeQueue();
  private confirmed: CartMap = {};
  /** When the server last told them. */
  toldAt = 0;
  /** What the server knows, or is being told. The copy may hold further changes. */
  sent: CartMap = {};
  /** Takes such changes over into newer carts; there as soon as a change may have to wait. */
  carryOver?: (before: CartMap, now: CartMap, confirmed: CartMap) => CartMap;
  private underWay: Promise<unknown> = Promise.resolve();

  get carts(): CartMap {
    return this.confirmed;
  }
  set carts(carts: CartMap) {
    this.confirmed = carts;
    this.toldAt = Date.now();
  }

  noteSending(answer: Promise<unknown>, key: string, cart: CartRecord | undefined): void {
    const { [key]: _, ...others } = this.sent;
    this.sent = cart ? { ...others, [key]: cart } : others;
    this.underWay = Promise.allSettled([this.underWay, answer]).then(() => undefined);
  }

  /** Waits until all that was sent is answered, or its answer lost. */
  async allAnswered(): Promise<void> {
    for (let last; last !== this.underWay; await last) last = this.underWay;
  }

  /** Puts the server's carts in place of the copy, unless it holds further changes that are on their way. */
  show(): void {
    const { isEmpty } = this.queue;
    if (this.answers.isWaiting || (!isEmpty && !this.carryOver)) return;
    this.contents.carts = isEmpty ? this.carts : this.carryOver!(this.sent, this.contents.carts, this.carts);
    this.sent = this.carts;
    this.contents.merchantId ??= Object.values(this.carts).flatMap(linesOf)[0]?.merchant_id;
  }

  /** The next page makes what has no answer yet. Back may bring this one up as it was, when that is done. */
  handOver(): void {
    this.answers.forget();
    this.queue.forget();
    this.sent = this.contents.carts;
  }

  forget(): void {
    this.answers.forget();
    this.queue.forget();
    this.carts = {};
    this.sent = {};
    this.contents.carts = {};
  }
}
