import { Injectable, inject } from '@angular/core';
import type { Identifier } from '../../core/models/product';
import type { Merchant } from '../../kit/merchant/merchant';
import { keepSentOrder, tellOfSentOrder } from '../../shared/purchases';
import { localStore } from '../../shared/storage';
import { CheckoutVisit } from './checkout-visit';
import { type KeptOrder, buyerIn, keptOrders } from './kept-orders';

const ANSWERED_KEY = 'qz_answeredOrders';
/** As many as somebody may place while one of them waits for its answer. */
const MOST_ANSWERED = 20;

/** By then a payment is through, or has failed. */
const LONGEST_WORK_MS = 45_000;

type AnsweredOrder = readonly [name: string, mark?: number, purchase?: string];
const answeredOrders = (): readonly AnsweredOrder[] => localStore.getJson(ANSWERED_KEY) ?? [];

/** The latest order of a purchase, in whatever tab it was placed. What was chosen before is nothing for the next one. */
export const latestOrder = (purchase: string): string | undefined =>
  answeredOrders().find(([, , ordered]) => ordered === purchase)?.[0];

/**
 * The orders that were sent and have no answer yet, one for each purchase. They are remembered when the shopper loads the
 * page again, or buys something else meanwhile.
 */
@Injectable()
export class SentOrder {
  private readonly visit = inject(CheckoutVisit);

  /** Until it is sent, leaving the page undoes it. Gives what ends that time, and says whether the page was left. */
  prepare(): () => boolean {
    const before = this.sent();
    this.keep({ ...this.record({}), ...before, sentAt: Date.now(), isMissed: true, isUnsent: true });
    const leaving = new AbortController();
    window.addEventListener('pagehide', () => leaving.abort(), { signal: leaving.signal });
    return () => {
      const isLeft = leaving.signal.aborted;
      leaving.abort();
      this.keep(before);
      return isLeft;
    };
  }

  /** With what it takes to find it again. */
  remember(details: object, seller?: Merchant): void {
    this.keep(this.record(details, seller));
  }

  /** Nothing when no such order of this purchase is waiting for its answer. */
  details<D extends object>(): D | undefined {
    const sent = this.sent();
    return sent?.isMissed ? undefined : (sent?.details as D | undefined);
  }

  /** The latest order of this purchase that was not found. */
  missed<D extends object>(): D | undefined {
    const sent = this.sent();
    return sent?.isMissed ? (sent.details as D) : undefined;
  }

  /** The server may still be at work on it. */
  get isFresh(): boolean {
    return Date.now() - (this.sent()?.sentAt ?? 0) < LONGEST_WORK_MS;
  }

  get seller(): KeptOrder['seller'] {
    return this.sent()?.seller ?? {};
  }

  /** Nobody waits for it any more. */
  miss(): void {
    const sent = this.sent();
    if (sent) this.keep({ ...sent, isMissed: true });
  }

  /** The shopper knows whom to ask about it. */
  tell(): void {
    const sent = this.sent();
    if (sent) this.keep({ ...sent, isTold: true });
  }

  forget(): void {
    this.keep(undefined);
  }

  /** It has its answer: what else was sent, also from other tabs, is another order. */
  settle(id: Identifier): void {
    const name = this.nameOf(id);
    const others = answeredOrders().filter(([other]) => other !== name);
    const answered: AnsweredOrder = [name, this.sent()?.mark, this.visit.purchase()];
    localStore.setJson(ANSWERED_KEY, [answered, ...others].slice(0, MOST_ANSWERED));
    this.forget();
  }

  isOfAnother(id: Identifier): boolean {
    const answered = answeredOrders().find(([name]) => name === this.nameOf(id));
    return answered !== undefined && answered[1] !== this.sent()?.mark;
  }

  private record(details: object, { display_name, name, phone_number }: Merchant = this.visit.merchant()): KeptOrder {
    const seller = { name: display_name || name, phone: phone_number ?? undefined };
    const { context, contextId, cartId, address, selectedGiftCardPriceValue } = this.visit.request;
    const opened = {
      merchantId: this.visit.merchant().id,
      context: context(),
      contextId: contextId(),
      cartId: cartId(),
      address: address?.(),
      selectedGiftCardPriceValue: selectedGiftCardPriceValue(),
    };
    const [buyer, { search }] = [buyerIn(this.visit.customer()), window.location];
    return { details, seller, buyer, opened, search, sentAt: Date.now(), mark: Math.random() };
  }

  private sent(): KeptOrder | undefined {
    return keptOrders()[this.visit.purchase()];
  }

  /** Each kind of purchase counts by itself. */
  private nameOf(id: Identifier): string {
    return `${this.visit.request.context() ?? ''} ${id}`;
  }

  private keep(sent: KeptOrder | undefined): void {
    const purchase = this.visit.purchase();
    keepSentOrder(purchase, sent);
    tellOfSentOrder(purchase, sent);
  }
}
