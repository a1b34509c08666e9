import { DestroyRef, EnvironmentInjector, Injectable, Injector, computed, inject, signal } from '@angular/core';
import type { Identifier } from '../../core/models/product';
import { Refusal, isRefusal } from '../../core/rest/request-outcome';
import { type ToastOptions, ToastService } from '../../core/toasts/toast.service';
import { until } from '../../kit/state/until';
import { answerWithin } from '../../shared/answer-within';
import { Logger } from '../../shared/logger';
import { parseErrorMessage } from './checkout-errors';
import type { Orderable } from './checkout-strategy';
import { CheckoutTotal, TOTAL_CHANGED } from './checkout-total';
import { CheckoutVisit } from './checkout-visit';
import { LEFT_UNSENT, notPlaced } from './kept-orders';
import { type OrderAnswer, OrdersUnderWay } from './orders-under-way';
import { SentOrder } from './sent-order';

/**
 * `checking`: the order was sent and no answer came. `unknown`: nobody could say yet whether it was placed; until then no
 * second one may be sent. `untraceable`: only the store can say it.
 */
type PlacingState = 'open' | 'placing' | 'checking' | 'unknown' | 'untraceable' | 'placed';
type Doubt = 'unknown' | 'untraceable';

/** A checkout around its order: what the press on "Pay" asks it, and tells it. */
export interface PressedCheckout {
  /** Whether the order may be sent as it is on the screen. Otherwise the checkout says there what is missing. */
  mayOrder(): boolean;
  /** Whether something is still being found out that may change the price. */
  isPending?(): boolean;
  /** The shopper tries again: he has read what was said to his latest attempt. */
  begin(): void;
  finish(orderId: Identifier): void;
  /** Says why nothing was ordered, until the shopper does something. */
  refuse(failure: unknown): void;
}

/** The shopper closed the phone's payment sheet: nothing is ordered, and nobody has to tell him. */
export const SHEET_CLOSED = new Refusal('The payment sheet was closed');

/** With this a search ends that would find nothing, however often it is made. */
export const UNTRACEABLE = new Error('Nothing tells what became of the order.');

/** What the steps can't find out in this time is asked for again. */
const STEPS_PATIENCE_MS = 15_000;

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
  private readonly total = inject(CheckoutTotal);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  /** Is there also when the checkout is left. */
  private readonly lastingInjector = inject(EnvironmentInjector);

  private readonly current = signal<PlacingState>('open');
  readonly state = this.current.asReadonly();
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

  /** The press on "Pay". While an earlier order has no answer, it looks for that one, and sends no other. */
  async press(order: Orderable, checkout: PressedCheckout): Promise<void> {
    const isUnknown = this.isUnanswered();
    // The button may lag behind a change by a moment.
    if (this.isBusy() || !(isUnknown || checkout.mayOrder())) return;
    checkout.begin();
    try {
      if (!isUnknown) {
        const price = this.total.totalLine()?.value;
        // Nothing else is awaited: a wallet's window opens only in the click.
        const isLeft = checkout.isPending?.() && (await this.awaitSteps(checkout));
        if (isLeft) return this.sayNotPlaced(LEFT_UNSENT);
        this.ensureIsReady(order, checkout, price);
      }
      const orderId = await (isUnknown ? this.lookAgain(order) : this.place(order));
      if (orderId !== undefined) checkout.finish(orderId);
    } catch (failure) {
      if (failure === SHEET_CLOSED) return;
      checkout.refuse(failure);
      this.waitForReader();
      // The store may have turned down what its last answer still allowed.
      this.total.renew();
    }
  }

  /** Gives the order's id, or nothing while it is unknown whether there is one. A second call gets the first one's answer. */
  async place(strategy: Orderable): Promise<Identifier | undefined> {
    const { orderId } = await this.once(async () => {
      this.current.set('placing');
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
    this.current.set('checking');
    const { orderId, sent } = await this.once(() => this.search(strategy));
    if (orderId === undefined || this.isLeft || !(await strategy.beginNext?.(sent))) return orderId;
    this.sayFound(orderId);
    this.current.set('open');
    return undefined;
  }

  /** The shopper knows better: there is no such order. Should there be one after all, the next attempt finds it. */
  giveUp(): void {
    if (!this.isInDoubt()) return;
    this.sentOrder.miss();
    this.current.set('open');
  }

  /** Says whether the shopper has left meanwhile, though Back may have led him here again. */
  private async awaitSteps(checkout: PressedCheckout): Promise<boolean> {
    const leaving = new AbortController();
    window.addEventListener('pagehide', () => leaving.abort(), { signal: leaving.signal });
    this.current.set('placing');
    const settled = until(() => !checkout.isPending?.() && !this.total.isAsked(), this.injector);
    await answerWithin(STEPS_PATIENCE_MS, settled, '').catch(() => undefined);
    this.current.set('open');
    const isLeft = leaving.signal.aborted || this.isLeft;
    leaving.abort();
    return isLeft;
  }

  /** What was given up to the click may have changed the price that the shopper has agreed to. */
  private ensureIsReady(order: Orderable, checkout: PressedCheckout, price: string | undefined): void {
    order.ensureCanInitiatePlaceOrder?.();
    // What is still being found out after all that time is not what the shopper sees.
    if (!checkout.mayOrder() || checkout.isPending?.()) {
      throw this.total.error() ?? new Refusal('Order details are not ready yet, please try again');
    }
    if (this.total.totalLine()?.value !== price) throw new Refusal(TOTAL_CHANGED);
  }

  private waitForReader(): void {
    this.unread.set(true);
    setTimeout(() => this.unread.set(false), READING_MS);
  }

  /** To whoever has left the checkout. */
  private sayNotPlaced(words: string): void {
    this.toasts.error(words, STAYS);
  }

  private async once(act: () => Promise<Identifier | undefined>): Promise<OrderAnswer> {
    try {
      const answer = await this.underWay.once(this.visit.purchase(), this, () => this.settle(act));
      // Another checkout of the same purchase deals with it.
      if (!answer) this.current.set('open');
      else if (answer.orderId === undefined) {
        this.current.set(this.doubt);
        if (this.isLeft) this.sayInDoubt();
      } else {
        this.current.set('placed');
        if (this.isLeft) this.sayFound(answer.orderId);
      }
      return answer ?? {};
    } catch (failure) {
      this.current.set('open');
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
    await this.lastingInjector.get(PurchaseSources).find(this.visit.request.context() ?? 'products', orderId);
  }

  private async search(strategy: Orderable): Promise<Identifier | undefined> {
    this.current.set('checking');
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
