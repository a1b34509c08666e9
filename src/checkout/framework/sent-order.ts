import { Injectable, inject } from '@angular/core';
import type { Merchant } from '../../kit/merchant/merchant';
import { sessionStore } from '../../shared/storage';
import { CheckoutVisit } from './checkout-visit';

const KEY = 'qz_sentOrders';

/** Whom to ask about an order. */
export interface Seller {
  readonly name?: string;
  readonly phone?: string;
}

interface Sent {
  readonly details: object;
  readonly seller: Seller;
  /** Set once it was looked for in vain. It may still arrive. */
  readonly isMissed?: boolean;
}

/**
 * The orders that were sent and have no answer yet, one for each purchase. They are remembered when the shopper loads the
 * page again, or buys something else meanwhile.
 */
@Injectable()
export class SentOrder {
  private readonly visit = inject(CheckoutVisit);

  /** With what it takes to find it again. */
  remember(details: object, { display_name, name, phone_number }: Merchant = this.visit.merchant()): void {
    this.keep({ details, seller: { name: display_name || name, phone: phone_number ?? undefined } });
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

  get seller(): Seller {
    return this.sent()?.seller ?? {};
  }

  /** Nobody waits for it any more. */
  miss(): void {
    const sent = this.sent();
    if (sent) this.keep({ ...sent, isMissed: true });
  }

  forget(): void {
    this.keep(undefined);
  }

  private sent(): Sent | undefined {
    return this.all()[this.visit.purchase()];
  }

  private keep(sent: Sent | undefined): void {
    sessionStore.setJson(KEY, { ...this.all(), [this.visit.purchase()]: sent });
  }

  private all(): Readonly<Record<string, Sent | undefined>> {
    return sessionStore.getJson(KEY) ?? {};
  }
}
