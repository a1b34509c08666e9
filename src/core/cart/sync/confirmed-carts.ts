import { Injectable, inject } from '@angular/core';
import type { CartMap } from '../../models/cart-record';
import { AnswerOrder } from './answer-order';
import { CartContents } from '../contents/cart-contents';
import { linesOf } from '../contents/cart-lines';

/** The carts as the server told them last, and how they come into the page's copy. */
@Injectable({ providedIn: 'root' })
export class ConfirmedCarts {
  private readonly contents = inject(CartContents);
  readonly answers = new AnswerOrder();
  private confirmed: CartMap = {};
  /** When the server last told them. */
  toldAt = 0;
  /** The copy as it was when all that it held was on its way, or confirmed. */
  sent: CartMap = {};
  /** How many changes of the copy have yet to be sent. */
  unsent = 0;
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

  /** Everything that the copy holds now is sent. */
  noteSending(answer: Promise<unknown>): void {
    this.sent = this.contents.carts;
    this.underWay = Promise.allSettled([this.underWay, answer]).then(() => undefined);
  }

  /** Waits until all that was sent is answered, or its answer lost. */
  async allAnswered(): Promise<void> {
    for (let last; last !== this.underWay; await last) last = this.underWay;
  }

  /** Puts the server's carts in place of the copy, unless it holds further changes that are on their way. */
  show(): void {
    if (this.answers.isWaiting || (this.unsent && !this.carryOver)) return;
    this.contents.carts = this.unsent ? this.carryOver!(this.sent, this.contents.carts, this.carts) : this.carts;
    this.sent = this.carts;
    this.contents.merchantId ??= Object.values(this.carts).flatMap(linesOf)[0]?.merchant_id;
  }

  forget(): void {
    this.answers.forget();
    this.carts = {};
    this.sent = {};
    this.contents.carts = {};
  }
}
