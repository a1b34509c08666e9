import { Injectable, inject } from '@angular/core';
import { sessionStore } from '../../shared/storage';
import { CheckoutVisit } from './checkout-visit';

const KEY = 'qz_sentOrder';

interface Sent<D> {
  readonly purchase: string;
  readonly details: D;
}

/** The order that was sent and has no answer yet. It is remembered when the shopper loads the page again meanwhile. */
@Injectable()
export class SentOrder {
  private readonly visit = inject(CheckoutVisit);

  /** With what it takes to find it again. */
  remember(details: object = {}): void {
    sessionStore.setJson(KEY, { purchase: this.visit.purchase(), details });
  }

  /** Nothing when no such order of this purchase is waiting for its answer. */
  details<D extends object>(): D | undefined {
    const sent = sessionStore.getJson<Sent<D>>(KEY);
    return sent?.purchase === this.visit.purchase() ? sent.details : undefined;
  }

  forget(): void {
    sessionStore.remove(KEY);
  }
}
