import { Injectable, computed, effect, signal, untracked } from '@angular/core';
import type { OrderTotals, PriceDescriptor } from '../../core/rest/answers';
import { Refusal } from '../../core/rest/request-outcome';
import { type PriceLine, buildDescriptors, totalLine } from '../../kit/price-lines/price-lines';
import { overBack } from '../../kit/state/over-back';
import { untilAnswered } from '../../shared/line';
import { type CheckoutError, parseErrorMessage } from './checkout-errors';
import type { Priced } from './checkout-strategy';

export const TOTAL_CHANGED = 'Your total has changed, and nothing was charged. Please look at it and pay again.';

/** A burst of changes costs one request. */
const PAUSE_MS = 300;

interface Outcome {
  readonly question?: string;
  readonly answer?: OrderTotals;
  readonly error?: CheckoutError;
}

/**
 * What the purchase costs. The server counts; each change of what the price depends on opens the total, until the answer
 * to that very change has come. Nothing can be ordered meanwhile.
 */
@Injectable()
export class CheckoutTotal {
  private readonly strategy = signal<Priced | undefined>(undefined);
  private readonly outcome = signal<Outcome>({});
  private readonly question = computed(() => this.strategy()?.priceQuestion());
  private readonly attempt = signal(0);

  /** The latest answer, also while the next one is on its way: what it offered stays on the screen. */
  readonly answer = computed(() => this.outcome().answer);
  /** As the server wrote them. */
  readonly priceLines = computed(() => {
    const answer = this.answer();
    return answer?.price_descriptors ?? answer?.payment_details?.price_descriptors ?? undefined;
  });
  /** Whether the answer on hand is not the one to what is chosen now. */
  readonly isOpen = computed(() => this.question() === undefined || this.question() !== this.outcome().question);
  /** Whether that answer is on its way. */
  readonly isAsked = computed(() => this.question() !== undefined && this.isOpen());
  readonly error = computed(() => (this.isOpen() ? undefined : this.outcome().error));
  readonly isSettled = computed(() => !this.isOpen() && !this.outcome().error);

  /** The lines to show; nothing while the server counts. */
  readonly priceDescriptors = computed<readonly PriceLine[] | undefined>(() => {
    if (this.question() === undefined) return buildDescriptors(this.strategy()?.estimate());
    if (this.isOpen()) return undefined;
    return this.outcome().error ? [] : buildDescriptors(this.priceLines());
  });

  /** Why delivery costs what it does, or is not possible. */
  readonly deliveryFeeReason = computed(() => {
    const fee = this.isSettled() ? this.answer()?.delivery_fee : undefined;
    const isWorthWords = fee && (fee.prevent_sale || fee.amount > 0 || fee.amount === -1);
    return isWorthWords ? fee.reason : undefined;
  });

  constructor() {
    effect((onCleanup) => {
      const question = this.question();
      this.attempt();
      if (question === undefined || question === untracked(this.outcome).question) return;
      const run = new AbortController();
      const timer = setTimeout(() => void this.ask(question, run.signal), PAUSE_MS);
      onCleanup(() => {
        clearTimeout(timer);
        run.abort();
      });
    });
  }

  /** Lets a wallet ask its owner for the total. What he agreed to pays nothing else. */
  async agreedBy<T>(ask: (total: PriceDescriptor) => Promise<T>): Promise<T> {
    const total = this.totalLine();
    if (!total) throw new Refusal('Order details are not ready yet, please try again');
    const payment = await ask(total);
    if (this.isSettled() && this.totalLine()?.value === total.value) return payment;
    throw new Refusal(TOTAL_CHANGED);
  }

  follow(strategy: Priced | undefined): void {
    this.strategy.set(strategy);
  }

  /** Asks again: after a failure, or when a refused order shows that the answer no longer holds. */
  renew(): void {
    this.outcome.update(({ answer }) => ({ answer }));
    this.attempt.update((count) => count + 1);
  }

  /** What is paid by the latest answer, which holds only while the total is settled. */
  totalLine(): PriceDescriptor | undefined {
    return totalLine(this.priceLines());
  }

  private async ask(question: string, run: AbortSignal): Promise<void> {
    const settle = (outcome: Outcome) => run.aborted || this.outcome.set(outcome);
    const fail = (failure: unknown) => settle({ question, answer: this.answer(), error: parseErrorMessage(failure) });
    const onBack = () => settle({ answer: this.answer() });
    const load = () => overBack(() => this.strategy()!.askTotal(run));
    await untilAnswered(load, { onLost: fail, onBack, stop: run }).then((answer) => settle({ question, answer }), fail);
  }
}
