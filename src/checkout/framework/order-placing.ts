import { Injectable, computed, inject, signal } from '@angular/core';
import type { Identifier } from '../../core/models/product';
import { isRefusal } from '../../core/rest/request-outcome';
import { Logger } from '../../shared/logger';
import type { Orderable } from './checkout-strategy';
import { SentOrder } from './sent-order';

/**
 * `checking`: the order was sent and no answer came. `unknown`: nobody could say yet whether it was placed; until then no
 * second one may be sent.
 */
type PlacingState = 'open' | 'placing' | 'checking' | 'unknown' | 'placed';

/** The server may still be at work on an order whose answer got lost. */
const LOOKS_MS = [1_000, 3_000, 6_000];

const NOT_PLACED = 'Your order did not reach the store, and nothing was charged. Please try again.';

const WORDS = {
  checking: 'The line broke. We’re looking whether your order has reached the store…',
  unknown: 'We can’t tell yet whether your order has reached the store. Please look again, or ask the store.',
  anew: 'It did not arrive: order anew',
};

/** Places an order, once: whatever the line does, and however often the button is pressed. */
@Injectable()
export class OrderPlacing {
  private readonly sentOrder = inject(SentOrder);

  readonly state = signal<PlacingState>('open');
  readonly isBusy = computed(() => ['placing', 'checking', 'placed'].includes(this.state()));

  readonly words = WORDS;

  private attempt?: Promise<Identifier | undefined>;

  /** Whether an order was sent of which nobody knows yet whether it was placed; maybe in an earlier load of the page. */
  isUnanswered(): boolean {
    return this.sentOrder.details() !== undefined;
  }

  /** Gives the order's id, or nothing while it is unknown whether there is one. A second call gets the first one's answer. */
  place(strategy: Orderable): Promise<Identifier | undefined> {
    return this.once(async () => {
      this.state.set('placing');
      try {
        return await strategy.placeOrder();
      } catch (failure) {
        if (isRefusal(failure)) throw failure;
        Logger.warn('The order got no answer: looking whether it was placed', failure);
        return this.search(strategy);
      }
    });
  }

  /** Looks once more for an order of which nobody knows. */
  lookAgain(strategy: Orderable): Promise<Identifier | undefined> {
    return this.once(() => this.search(strategy));
  }

  /** The shopper knows better: there is no such order. */
  giveUp(): void {
    if (this.state() !== 'unknown') return;
    this.sentOrder.forget();
    this.state.set('open');
  }

  private once(act: () => Promise<Identifier | undefined>) {
    this.attempt ??= act()
      .then((orderId) => {
        this.state.set(orderId === undefined ? 'unknown' : 'placed');
        if (orderId !== undefined) this.sentOrder.forget();
        return orderId;
      })
      .catch((failure: unknown) => {
        this.state.set('open');
        this.sentOrder.forget();
        throw failure;
      })
      .finally(() => (this.attempt = undefined));
    return this.attempt;
  }

  private async search(strategy: Orderable): Promise<Identifier | undefined> {
    this.state.set('checking');
    let isKnown = false;
    for (const pause of LOOKS_MS) {
      await new Promise((over) => setTimeout(over, pause));
      try {
        const orderId = await strategy.findPlacedOrder();
        if (orderId !== undefined) return orderId;
        isKnown = true;
      } catch (failure) {
        Logger.warn('It could not be found out whether the order was placed', failure);
        isKnown = false;
      }
    }
    if (isKnown) throw NOT_PLACED;
    return undefined;
  }
}
