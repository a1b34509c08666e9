import { Injectable } from '@angular/core';
import { tellCart } from '../../shared/remote-functions';

/** A stored means of payment, as the customer's record lists it. */
export interface StoredCard {
  readonly token?: string;
  readonly nonce?: string;
  readonly default?: boolean;
  readonly isExpired?: boolean;
}

/** What a processor's client gave in exchange for a card: never the card itself. */
export interface TokenizedCard {
  readonly nonce: string;
  readonly [field: string]: unknown;
}

/** A card as it was typed would reach every script of the merchant's page. */
const TYPED_FIELDS = ['number', 'cvv', 'cvc', 'securityCode', 'creditCard'];

/** The customer's cards, for screens in a frame: the page around owns them, and makes each change. */
@Injectable({ providedIn: 'root' })
export class PaymentWidgetService {
  /** The default card, or "new_card" where there is none that can pay. */
  getDefaultToken(cards: readonly StoredCard[]): Pick<StoredCard, 'token' | 'nonce'> | 'new_card' {
    const card = cards.findLast((one) => one.default && !one.isExpired);
    return card ? { token: card.token, nonce: card.nonce } : 'new_card';
  }

  async createCreditCardToken(_customer: unknown, source: TokenizedCard): Promise<unknown> {
    if (TYPED_FIELDS.some((field) => field in source)) throw new Error('A typed card never leaves its form.');
    return tellCart('addCreditCard', { braintreeData: source });
  }

  removeCreditCard(_customer: unknown, card: StoredCard): Promise<unknown> {
    return tellCart('removeCreditCard', { card });
  }

  setDefaultCard(_customer: unknown, card: StoredCard): Promise<unknown> {
    return tellCart('setDefaultCreditCard', { card });
  }
}
