import { randomBytes } from 'node:crypto';
import { brandOf, expiryOf, isPast, passesCardCheck } from './card-check';
import { verdictOf } from './sample-cards';

/** What a processor remembers under a token. The store never learns more of a card. */
export interface TokenisedCard {
  readonly gateway: string;
  readonly cardType: string;
  readonly brand: string;
  readonly last4: string;
  readonly month: string;
  readonly year: string;
  readonly isRefused: boolean;
  readonly isRefusedWhenOrdering: boolean;
  /** What a wallet's owner has agreed to pay. */
  readonly amount?: number;
}

/** What the processor's fields send, and what the phone app's forms send to it. */
export interface TypedCard {
  readonly gateway: string;
  readonly number: string;
  readonly expiry: string;
  readonly cvv: string;
}

const kept = new Map<string, TokenisedCard>();
/** Cards whose owner the bank is still asking. */
const waiting = new Map<string, TokenisedCard>();

/** Letters only: a token must never look like a card number. */
const newToken = (gateway: string): string =>
  `${gateway}_${Array.from(randomBytes(20), (byte) => String.fromCharCode(97 + (byte % 26))).join('')}`;

export type TokenAnswer =
  | { readonly token: string; readonly brand: string; readonly asksBank: boolean }
  | { readonly invalid: readonly ('number' | 'expirationDate' | 'cvv')[] };

export const tokenise = ({ gateway, number, expiry, cvv }: TypedCard): TokenAnswer => {
  const digits = number.replace(/\D/g, '');
  const date = expiryOf(expiry);
  const invalid = [
    ...(passesCardCheck(digits) ? [] : (['number'] as const)),
    ...(date && !isPast(date) ? [] : (['expirationDate'] as const)),
    ...(/^\d{3,4}$/.test(cvv) ? [] : (['cvv'] as const)),
  ];
  if (invalid.length || !date) return { invalid };
  const wanted = verdictOf(digits);
  // Its fields hand over at once: nobody could answer the bank any more.
  const verdict = wanted === 'asks the bank' && gateway === 'adyen' ? 'refused' : wanted;
  const [cardType, brand] = brandOf(digits);
  const token = newToken(gateway);
  (verdict === 'asks the bank' ? waiting : kept).set(token, {
    gateway,
    cardType,
    brand,
    last4: digits.slice(-4),
    month: String(date.month),
    year: String(date.year),
    isRefused: verdict === 'refused',
    isRefusedWhenOrdering: verdict === 'refused when ordering',
  });
  return { token, brand, asksBank: verdict === 'asks the bank' };
};

/** The owner has told his bank whether it was he. */
export const confirm = (token: string, isApproved: boolean): void => {
  const card = waiting.get(token);
  waiting.delete(token);
  if (card && isApproved) kept.set(token, card);
};

/** A wallet's agreement to one payment. */
export const agree = (gateway: string, wallet: string, amount: number): string => {
  const token = newToken(gateway);
  const card = { brand: 'visa', last4: '', month: '', year: '', isRefused: false, isRefusedWhenOrdering: false };
  kept.set(token, { ...card, gateway, cardType: wallet, amount });
  return token;
};

/** A token serves once, and only the processor that gave it. */
export const takeCard = (token: string, gateway: string): TokenisedCard | undefined => {
  const card = kept.get(token);
  if (card?.gateway !== gateway) return undefined;
  kept.delete(token);
  return card;
};
