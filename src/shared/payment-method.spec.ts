import { describe, expect, it } from 'vitest';
import { PaymentMethod, PaymentMethodRecord } from './payment-method';

const method = (info: PaymentMethodRecord['info'], record: Omit<PaymentMethodRecord, 'info'> = {}) =>
  new PaymentMethod({ payment_gateway: 'adyen', ...record, info });

it.each([
  ['a card', method({ last_4: 4242, expiration_month: 7, expiration_year: 2027 }), '**** 4242', '07/27'],
  ['a deleted card', method({}), '**** Deleted', ''],
  ['a wallet', method({ card_type: 'GooglePay', expiration_month: 7 }), 'Google Pay', ''],
  [
    'an account',
    method({ card_type: 'ach', last_4: '12', routing_number: '021', bank_name: 'B' }),
    '**** 12',
    '021 / B',
  ],
  [
    'an account of an unnamed bank',
    method({ card_type: 'ach', last_4: '12', routing_number: '021' }),
    '**** 12',
    '021',
  ],
  [
    'an eGift card',
    method({ card_type: 'PaymentCredit', meta_data: { current_balance: 12.5 } }, { payment_gateway: 'payment_credit' }),
    'eGift Card Balance',
    '$12.5',
  ],
  ['an invoice', new PaymentMethod({ card_type: 'OutOfBand', last_4: 'oobp' }), 'Request an Invoice', ''],
])('shows %s', (_, shown, number, expiration) => {
  expect([shown.formattedNumber(false), shown.formattedExp]).toEqual([number, expiration]);
});

it('knows what may be done with each kind', () => {
  const abilities = (shown: PaymentMethod) => [shown.isCreditCard, shown.canSetAsDefault(), shown.deleteable];
  expect(abilities(new PaymentMethod({ card_type: 'Visa' }))).toEqual([true, true, true]);
  expect(abilities(method({ card_type: 'Visa' }, { payment_gateway: 'stripe' }))).toEqual([true, false, true]);
  expect(abilities(method({}, { payment_gateway: 'braintree_ach' }))).toEqual([false, false, true]);
  expect(abilities(method({ card_type: 'ApplePay' }))).toEqual([false, false, false]);
});

it('is whole again after it travelled between windows as plain data', () => {
  const original = method(
    { card_type: 'Visa', last_4: '4242' },
    { payment_method_nonce: 'n1', verification_data: { verification_status: 'pending' } },
  );
  const copy = new PaymentMethod(structuredClone({ ...original }) as PaymentMethod);
  expect(copy).toEqual(original);
  expect([copy.isPendingVerification, copy.isSame(original), copy.isSame(undefined)]).toEqual([true, true, false]);
});

describe('new methods', () => {
  it('carries a guest’s card, whatever letters the name on it has', () => {
    const nonce = { brand: 'amex', holder: 'Zoë Łuka 李' };
    const card = PaymentMethod.createCreditCardNonce('adyen', nonce);
    const [, payload] = /^adyen_credit_card_guest-checkout-payment-sender-id_(.+)$/.exec(card.nonce!)!;
    const bytes = Uint8Array.from(atob(payload!), (letter) => letter.charCodeAt(0));
    expect(JSON.parse(new TextDecoder().decode(bytes))).toEqual({
      type: 'credit_card',
      raw_payload: nonce,
      gateway_payload: nonce,
    });
    expect([card.cardType, card.isNewPaymentMethod]).toEqual(['American Express', true]);
  });

  it('names the wallet, the payer and the gateway, and refuses a gateway that can’t take it', () => {
    const wallet = PaymentMethod.createApplePay({ id: 5 }, 'braintree', 'abc');
    expect(wallet.nonce).toBe('braintree_apple_pay_5_abc');
    expect(wallet.imageUrl).toMatch(/applepay\.png$/);
    expect(() => PaymentMethod.createApplePay({ id: 5 }, 'stripe', 'abc')).toThrow('Invalid apple pay gateway: stripe');
    expect(() => PaymentMethod.createCreditCardNonce('braintree', {})).toThrow(
      'Invalid credit card nonce gateway: braintree',
    );
  });
});
