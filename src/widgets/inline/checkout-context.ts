import { getQueryStringParam } from '../../shared/location-parameters';

/** What a checkout is for. */
export interface CheckoutContext {
  readonly context: 'gift-card' | 'wine-club' | 'event' | 'invoice' | 'on-account-payment' | 'products';
  readonly contextId?: string;
}

/** In the order in which they count. */
const KEYS: readonly (readonly [key: string, context: CheckoutContext['context']])[] = [
  ['gift-card-id', 'gift-card'],
  ['wine-club-id', 'wine-club'],
  ['club-id', 'wine-club'],
  ['event-id', 'event'],
];

/** Said by a folder of the address or by its checkout type: such a word in a campaign's name means nothing. */
const PAYMENTS = [
  [/^invoices?$/, 'invoice'],
  [/^on-account-payments?$/, 'on-account-payment'],
] as const;

/** What the page's address asks a checkout for. */
export function checkoutContext(address: string): CheckoutContext {
  for (const [key, context] of KEYS) {
    const contextId = getQueryStringParam(key, address);
    if (contextId) return { context, contextId };
  }
  const named = ['checkoutType', 'payment-id'].map((key) => getQueryStringParam(key, address) ?? '');
  const words = [...new URL(address).pathname.split('/'), ...named];
  const payment = PAYMENTS.find(([pattern]) => words.some((word) => pattern.test(word)));
  return { context: payment?.[1] ?? 'products' };
}
