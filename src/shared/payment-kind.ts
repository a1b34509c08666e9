/**
 * Every kind of means of payment. What is to be said or done for each is a table over them, so that a new one does not
 * compile until each place knows it.
 */
export type PaymentKind =
  | 'card'
  | 'googlePay'
  | 'applePay'
  | 'bankAccount'
  /** One that the other processor keeps. */
  | 'olderBankAccount'
  /** The wish to be billed. */
  | 'invoice'
  /** What is left on gift cards that were bought here. */
  | 'giftBalance'
  /** A deleted one, or one that only the platform knows. */
  | 'unknown';

interface KindFacts {
  /** What it is called, for lack of a number that tells it from others. */
  readonly ownName?: string;
  /** Not stored: it is asked anew for each payment. */
  readonly isWallet?: true;
  readonly isDeletable?: true;
}

export const PAYMENT_KINDS: Readonly<Record<PaymentKind, KindFacts>> = {
  card: { isDeletable: true },
  googlePay: { ownName: 'Google Pay', isWallet: true },
  applePay: { ownName: 'Apple Pay', isWallet: true },
  bankAccount: { isDeletable: true },
  olderBankAccount: { isDeletable: true },
  invoice: { ownName: 'Request an Invoice' },
  giftBalance: { ownName: 'eGift Card Balance' },
  unknown: {},
};

/** By the processor, then by the type of the card where it matters. */
const PROCESSORS: Readonly<Record<string, Readonly<Record<string, PaymentKind>>>> = {
  braintree: { '': 'card' },
  adyen: { '': 'card', ach: 'bankAccount', 'ACH Direct Debit': 'bankAccount' },
  stripe: { '': 'card' },
  braintree_ach: { '': 'olderBankAccount' },
  out_of_band: { OutOfBand: 'invoice' },
  payment_credit: { PaymentCredit: 'giftBalance' },
};
const WALLETS: Readonly<Record<string, PaymentKind>> = { GooglePay: 'googlePay', ApplePay: 'applePay' };

export const paymentKind = (processor = '', cardType = ''): PaymentKind =>
  WALLETS[cardType] ?? PROCESSORS[processor]?.[cardType] ?? PROCESSORS[processor]?.[''] ?? 'unknown';
