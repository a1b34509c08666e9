import { DestroyRef, EnvironmentInjector, Injectable, computed, inject, signal } from '@angular/core';
import type { Identifier } from '../../core/models/product';
import { Refusal, isRefusal } from '../../core/rest/request-outcome';
import { type ToastOptions, ToastService } from '../../core/toasts/toast.service';
import { answerWithin } from '../../shared/answer-within';
import { Logger } from '../../shared/logger';
import { parseErrorMessage } from './checkout-errors';
import type { Orderable } from './checkout-strategy';
import { CheckoutVisit } from './checkout-visit';
import { notPlaced } from './kept-orders';
import { type OrderAnswer, OrdersUnderWay } from './orders-under-way';
import { SentOrder } from './sent-order';

/**
 * `checking`: the order was sent and no answer came. `unknown`: nobody could say yet whether it was placed; until then no
 * second one may be sent. `untraceable`: only the store can say it.
 */
type PlacingState = 'open' | 'placing' | 'checking' | 'unknown' | 'untraceable' | 'placed';
type Doubt = 'unknown' | 'untraceable';

/** With this a search ends that would find nothing, however often it is made. */
export const UNTRACEABLE = new Error('Nothing tells what became of the order.');

/** Whoever taps twice has not read yet why nothing was ordered, nor what he would pay now. */
const READING_MS = 1_500;

/** The server may still be at work on an order whose answer got lost. */
const LOOKS_MS = [1_000, 3_000, 6_000];
/** A line that went silent keeps nobody before a busy button. */
const LONGEST_LOOK_MS = 15_000;

const NOT_PLACED = new Refusal('Your order did not reach the store, and nothing was charged. Please try again.');

const FOUND = 'Your earlier order has reached the store.';
const FOUND_BY_CUSTOMER = `${FOUND} You find it in your account.`;
const STAYS: ToastOptions = { autoClose: false };

export const CHECKING = 'The line broke. We’re looking whether your order has reached the store…';

/**
 * Places an order, once: whatever the line does, and however often the button is pressed. Whoever has left the checkout by
 * then is told what came of it.
 */
@Injectable()
export class OrderPlacing {
  private readonly sentOrder = inject(SentOrder);
  private readonly toasts = inject(ToastService);
  private readonly underWay = inject(OrdersUnderWay);
  private readonly visit = inject(CheckoutVisit);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(EnvironmentInjector);

  readonly state = signal<PlacingState>('open');
  readonly isBusy = computed(() => ['placing', 'checking', 'placed'].includes(this.state()));
  readonly isInDoubt = computed(() => ['unknown', 'untraceable'].includes(this.state()));

  private readonly unread = signal(false);
  /** Whether nobody can have read yet why the latest attempt has failed. */
  readonly isUnread = this.unread.asReadonly();

  private doubt: Doubt = 'unknown';

  /** Whether an order was sent of which nobody knows yet whether it was placed; maybe in an earlier load of the page. */
  isUnanswered(): boolean {
    return this.underWay.has(this.visit.purchase()) || this.sentOrder.details() !== undefined;
  }

  /** Whether the shopper is elsewhere by now, and stays there. */
  get isLeft(): boolean {
    return this.destroyRef.destroyed;
  }

  /** Gives the order's id, or nothing while it is unknown whether there is one. A second call gets the first one's answer. */
  async place(strategy: Orderable): Promise<Identifier | undefined> {
    const { orderId } = await this.once(async () => {
      this.state.set('placing');
      try {
        return await strategy.placeOrder();
      } catch (failure) {
        if (isRefusal(failure)) throw failure;
        Logger.warn('The order got no answer: looking whether it was placed', failure);
        return this.search(strategy);
      }
    });
    return orderId;
  }

  /** Looks once more for an order of which nobody knows. It must not pass for one of what is on the page by now. */
  async lookAgain(strategy: Orderable): Promise<Identifier | undefined> {
    this.state.set('checking');
    const { orderId, sent } = await this.once(() => this.search(strategy));
    if (orderId === undefined || this.isLeft || !(await strategy.beginNext?.(sent))) return orderId;
    this.sayFound(orderId);
    this.state.set('open');
    return undefined;
  }

  /** To be called with the words that say why nothing was ordered. */
  waitForReader(): void {
    this.unread.set(true);
    setTimeout(() => this.unread.set(false), READING_MS);
  }

  /** The shopper knows better: there is no such order. Should there be one after all, the next attempt finds it. */
  giveUp(): void {
    if (!this.isInDoubt()) return;
    this.sentOrder.miss();
    this.state.set('open');
  }

  /** To whoever has left the checkout. */
  sayNotPlaced(words: string): void {
    this.toasts.error(words, STAYS);
  }

  private async once(act: () => Promise<Identifier | undefined>): Promise<OrderAnswer> {
    try {
      const answer = await this.underWay.once(this.visit.purchase(), this, () => this.settle(act));
      // Another checkout of the same purchase deals with it.
      if (!answer) this.state.set('open');
      else if (answer.orderId === undefined) {
        this.state.set(this.doubt);
        if (this.isLeft) this.sayInDoubt();
      } else {
        this.state.set('placed');
        if (this.isLeft) this.sayFound(answer.orderId);
      }
      return answer ?? {};
    } catch (failure) {
      this.state.set('open');
      if (!this.isLeft) throw failure;
      this.sayNotPlaced(notPlaced(parseErrorMessage(failure).message));
      return {};
    }
  }

  private async settle(act: () => Promise<Identifier | undefined>): Promise<OrderAnswer> {
    try {
      const orderId = await act();
      const sent = this.sentOrder.details();
      if (orderId !== undefined) this.sentOrder.settle(orderId);
      return { orderId, sent };
    } catch (failure) {
      if (failure === NOT_PLACED) this.sentOrder.miss();
      // What failed before it was sent says nothing about an earlier one.
      else if (this.sentOrder.details()) this.sentOrder.forget();
      throw failure;
    }
  }

  private sayInDoubt(): void {
    const { phone } = this.sentOrder.seller;
    const whom = phone ? `Please call ${phone}` : 'Please ask there';
    this.toasts.warning(
      `We can’t see whether your order has reached the store. ${whom} before you order again.`,
      STAYS,
    );
    // Another look would find no more.
    if (this.doubt === 'untraceable') this.sentOrder.tell();
  }

  private sayFound(orderId: Identifier): void {
    this.toasts.success(this.visit.customer().isLoggedIn ? FOUND_BY_CUSTOMER : FOUND, STAYS);
    this.countSale(String(orderId)).catch((failure: unknown) => Logger.warn('A sale was not counted', failure));
  }

  /** As its confirmation would, which nobody opens. */
  private async countSale(orderId: string): Promise<void> {
    const { PurchaseSources } = await import('../../account');
    await this.injector.get(PurchaseSources).find(this.visit.request.context() ?? 'products', orderId);
  }

  private async search(strategy: Orderable): Promise<Identifier | undefined> {
    this.state.set('checking');
    this.doubt = 'unknown';
    let isKnown = false;
    // Whoever has left at once, and waits for nothing, is not told too early that he has to order again.
    for (let made = 0; made < LOOKS_MS.length || (this.isLeft && this.sentOrder.isFresh); made++) {
      await new Promise((over) => setTimeout(over, LOOKS_MS[made] ?? LOOKS_MS.at(-1)));
      try {
        const look = strategy.findPlacedOrder();
        const orderId = await answerWithin(LONGEST_LOOK_MS, look, 'The list of orders does not come');
        if (orderId !== undefined) return orderId;
        isKnown = true;
      } catch (failure) {
        Logger.warn('It could not be found out whether the order was placed', failure);
        isKnown = false;
        if (failure !== UNTRACEABLE) continue;
        this.doubt = 'untraceable';
        break;
      }
    }
    if (isKnown) throw NOT_PLACED;
    return undefined;
  }
}
