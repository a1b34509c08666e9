import type * as Answers from '../../src/core/rest/answers';
import { sentCodes, type Account } from '../accounts/accounts';
import { guestKey } from '../checkout/buyers';
import { takeCard, type TokenisedCard } from '../outside/processors/card-tokens';
import { perVisit } from '../per-visit';
import { paymentsAt } from '../sites/configuration';
import { findStore, type StoreRecord } from '../stores/stores';
import type { ApiCall } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { recordOf, textOf } from '../rest/request-data';

/** Stored cards that the bank turns down as soon as they are to pay. */
export const cardsWithoutMoney = perVisit(() => new Set(['card-714']));

/** Why a stored card does not pay; nothing when it does. */
export const refusalOf = ({ session }: ApiCall, method: Account['paymentMethods'][number]): string | undefined => {
  if (method.is_expired_payment_method) return 'This card has expired. Please choose another one.';
  const isEmpty = cardsWithoutMoney(session).has(textOf(method.payment_method_token));
  return isEmpty ? 'The bank declined this payment. Please use another card.' : undefined;
};

const parsed = (text: string): unknown => {
  try {
    return JSON.parse(text) as unknown;
  } catch {
    return refuse('The payment method could not be read.', ResultCode.invalidParameter);
  }
};

/** What the processor's own library handed out, wherever this processor's clients put it. */
const tokenIn = (gateway: string, nonce: unknown): string => {
  if (gateway === 'stripe') return textOf(recordOf(nonce)['payment_method_token']);
  if (gateway === 'adyen') return textOf(recordOf(parsed(textOf(nonce)))['encryptedCardNumber']);
  return textOf(nonce);
};

const take = (gateway: string, token: string): TokenisedCard => {
  const card = takeCard(token, gateway) ?? refuse('This card can’t be used. Please enter it again.');
  if (card.isRefused) refuse('The bank declined this card.', ResultCode.invalidTransaction);
  return card;
};

export const takeStoredCard = (gateway: string, nonce: unknown): TokenisedCard => {
  const token = tokenIn(gateway, nonce);
  if (!token) refuse('No payment method was sent.', ResultCode.missingParameter);
  return take(gateway, token);
};

/** Apple's payment data come encoded once more where the processor wants them so. */
const walletToken = (payload: string): string =>
  payload.includes('_') ? payload : textOf(recordOf(parsed(Buffer.from(payload, 'base64').toString()))['token']);

const ONE_TIME = /^(braintree|adyen)_(google_pay|apple_pay|credit_card)_.+?_([\w+/=]+)$/;

/** Charges what pays once and is stored nowhere: a wallet, or a guest's card. */
export const chargeOnce = (gateway: string, nonce: string, total: number): TokenisedCard => {
  const [, owner, kind, payload] = ONE_TIME.exec(nonce) ?? refuse('payment_method is not valid');
  if (owner !== gateway) refuse('payment_method belongs to another processor');
  const result = recordOf(parsed(Buffer.from(payload!, 'base64').toString('latin1')));
  const payment = result['gateway_payload'];
  const card = take(
    gateway,
    kind === 'credit_card' ? textOf(recordOf(payment)['encryptedCardNumber']) : walletToken(textOf(payment)),
  );
  if (card.isRefusedWhenOrdering) refuse('The bank declined this payment.', ResultCode.invalidTransaction);
  if (kind !== 'credit_card' && Math.abs((card.amount ?? 0) - total) > 0.004) {
    refuse('The amount has changed since you agreed to it.', ResultCode.invalidTransaction);
  }
  return card;
};

export const isGuest = (call: ApiCall): boolean =>
  sentCodes(call.session).has(guestKey(textOf(call.data['guest_customer_token'])));

const ADYEN_SESSION = {
  environment: 'test',
  client_key: 'sample-client-key',
  public_key: 'sample-public-key',
  card_brands: ['visa', 'mc', 'amex', 'discover'],
  session_id: 'sample-session',
  session_data: 'sample-session-data',
  apple_pay_merchant_id: 'merchant.example.pellworth',
  google_pay_gateway_merchant_id: 'PellworthCellars',
  google_pay_merchant_id: 'SAMPLEMERCHANT00',
};

/** Whoever pays a store names its processor: no other one can read what was typed into the frames of this one. */
export const checkProcessor = ({ session: { site } }: ApiCall, store: StoreRecord, gateway: string): void => {
  const { current_payment_gateway_name: own } = paymentsAt(site, store);
  if (gateway !== own)
    refuse(`${store.name} can’t read this card. Please enter it again.`, ResultCode.invalidParameter);
};

/** What the client needs to talk to the processors of the site's stores. */
export const sessionParams = ({ session: { site } }: ApiCall): Answers.PaymentSessionParams => {
  const used = site.storeIds.map((id) => paymentsAt(site, findStore(id)!).current_payment_gateway_name);
  return {
    adyen_session_params: used.includes('adyen') ? ADYEN_SESSION : null,
    braintree_session_params: used.includes('braintree') ? { client_token: 'sample-client-token' } : null,
    stripe_publishable_key: used.includes('stripe') ? 'sample-publishable-key' : null,
  };
};
