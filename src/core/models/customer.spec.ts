/*
 * Builds `CustomerModel` from plain records and checks what comes out: the fields read, who counts
 * as the same person, and which payment methods and store credit may be used. Settings come in
 * through `openPage`, and the payment code has to be awaited with `loadPayments` before the model
 * offers any method. Some answers also depend on browser storage, which the model consults when it
 * is asked. Signals are checked by reading a `computed` before and after a change.
 */
import { computed } from '@angular/core';
import { describe, expect, it } from 'vitest';
import { PaymentMethod } from '../../shared/payment-method';
import { configReader } from '../configuration/config-reader';
import { openPage } from '../testing';
import { CustomerModel, CustomerSource } from './customer';
import { loadPayments } from './late-payments';

const store = { id: 9, name: 'Corner Wines', premise_type: 'off', secret_note: 'x' };

describe('reading a person', () => {
  // Each row names only the fields that matter to it. A first name outranks `name`, so the row
  // with `name: 'x'` gives "Ann". An older customer's own id 7 gives way to `customer_id` 12, and
  // his empty `rawEntity` counts as absent.
  it.each<[string, CustomerSource, object]>([
    ['nobody', {}, { id: undefined, isLoggedIn: false, isCustomer: false, isMerchantUser: false, addresses: [] }],
    ['a consumer', { id: 1, first_name: 'Ann', last_name: 'Lee', phone: '5' }, { name: 'Ann Lee', phone_number: '5' }],
    ['one name only', { id: 1, first_name: 'Ann', name: 'x' }, { name: 'Ann', isCustomer: true, isReady: true }],
    [
      'the details of an account',
      { customer_user: { id: 3, customer_info: { id: 4, name: 'Ann' } } },
      { id: 4, name: 'Ann' },
    ],
    [
      'a business user with his store inside a membership',
      { merchant_app_user: { id: 5, merchant: { id: 1, merchant: store } } },
      { id: 5, isMerchantUser: true, merchant: expect.objectContaining({ id: 9, type: 'merchant' }) },
    ],
    ['a business user with his store', { id: 5, merchant: store }, { id: 5, isMerchantUser: true }],
    ['an older customer', { vornNetCustomer: true, id: 7, customer_id: 12, rawEntity: {} }, { id: 12 }],
    [
      'an older business user',
      { vornNetCustomer: true, id: undefined, rawEntity: { id: 5, merchant: { merchant: store } } },
      { id: 5, isMerchantUser: true },
    ],
    [
      'addresses',
      { id: 1, default_address: { id: 2, city: 'Reno', junk: 1 }, allAddresses: [{ id: 2 }] },
      { default_address: { id: 2, city: 'Reno' }, billing_address: { id: 2, city: 'Reno' }, addresses: [{ id: 2 }] },
    ],
  ])('knows %s', (_, record, expected) => {
    expect(new CustomerModel(record)).toMatchObject(expected);
  });

  // The merchant is rebuilt from a fixed list of keys, so a new store field stays out of the model
  // until it is added there.
  it('leaves out what a store record holds beside the known fields', () => {
    expect(new CustomerModel({ id: 5, merchant: store }).merchant).not.toHaveProperty('secret_note');
  });
});

it('is followed by what shows it, and keeps its changing fields in copies and messages', () => {
  const customer = new CustomerModel({ id: 1 });
  // A `computed` keeps its value until a signal it has read changes. The first read below fills it
  // with "undefined 0", so "5 1" can only appear if both fields are signals.
  const shown = computed(() => `${customer.storeCredits} ${customer.addresses.length}`);
  expect(shown()).toBe('undefined 0');
  customer.storeCredits = 5;
  customer.setAddresses([{ id: 3 }]);
  expect(shown()).toBe('5 1');

  // The copy made by the constructor goes through `toJSON()`. Read as an ordinary record it would
  // lose `storeCredits`, which `readCustomer` does not return.
  const copies = [{ ...customer }, JSON.parse(JSON.stringify(customer)) as object, new CustomerModel(customer)];
  for (const copy of copies) expect(copy).toMatchObject({ storeCredits: 5, addresses: [{ id: 3 }] });
});

describe('usable payment methods', () => {
  const method = (payment_gateway: string, card_type: string, verification_status?: string) =>
    new PaymentMethod({ payment_gateway, info: { card_type }, verification_data: { verification_status } });
  const types = (methods: PaymentMethod[]) => methods.map(({ cardType }) => cardType);

  it('offers a consumer the wallets of the store once each, as soon as the code for them has come', async () => {
    // Overrides the wallet switches alone; every other setting is still inherited from the real
    // reader.
    const config = Object.create(configReader, {
      externalPayments: { value: { allowApplePay: true, allowGooglePay: false } },
    }) as typeof configReader;
    openPage({ paymentsConfig: { paymentGateway: 'braintree' } });
    const customer = new CustomerModel({ id: 1 });
    const offered = computed(() => types(customer.usablePaymentMethods(config)));
    // Must be read before `loadPayments`: until then the model answers with an empty list, and the
    // same `computed` has to follow once the code is there.
    expect(offered()).toEqual([]);
    await loadPayments();
    expect(offered()).toEqual(['ApplePay']);
    expect(customer.usablePaymentMethods(config, { useWalletPayments: false })).toEqual([]);
    customer.creditCards = [method('braintree', 'ApplePay')];
    expect(types(customer.usablePaymentMethods(config))).toEqual(['ApplePay']);
  });

  it('offers a business what its supply link allows', async () => {
    await loadPayments();
    const terms = (allowed: string[], settings = {}) => {
      openPage({
        portfolioMode: true,
        paymentsConfig: { paymentGateway: 'adyen' },
        supplyLinkData: { entity_metadata: { allowed_payment_method_types: allowed }, b2b_payment_settings: settings },
      });
    };
    const customer = new CustomerModel({ id: 5, merchant: store });
    // The gateway is adyen, so the stripe card never qualifies. The out-of-band method does
    // without a matching gateway, because it is accepted before gateways are compared.
    customer.creditCards = [
      method('adyen', 'ach', 'pending'),
      method('adyen', 'Visa'),
      method('stripe', 'Visa'),
      method('out_of_band', 'OutOfBand'),
    ];
    const usable = (options = {}) => types(customer.usablePaymentMethods(configReader, options));

    terms(['ach']);
    expect(usable()).toEqual(['ach']);
    // With verification required the pending bank account drops out, while the card, which is no
    // bank account, stays. `allowUnverified` brings the account back.
    terms(['ach', 'card'], { require_payment_method_verification: true });
    expect(usable()).toEqual(['Visa']);
    expect(usable({ allowUnverified: true })).toEqual(['ach', 'Visa']);
    terms(['out_of_band']);
    expect(usable()).toEqual(['OutOfBand']);

    // The stored user type is looked up on every call, so the same customer loses all methods at
    // once, though the terms still allow one.
    localStorage.setItem('qz_currentEntityUserType', 'distributor_user');
    expect(usable()).toEqual([]);
  });
});

it('tells people apart by id, name, e-mail and the store they act for', () => {
  const ann = { id: 1, name: 'Ann', email: 'ann@x.test' };
  const same = (one: CustomerSource, other: CustomerSource) => new CustomerModel(one).isSame(new CustomerModel(other));
  // Two people without an id are both nobody, and their names are not compared.
  expect(same({}, { name: 'x' })).toBe(true);
  expect(same(ann, { ...ann, id: '1' })).toBe(true);
  expect(same(ann, { ...ann, email: 'other' })).toBe(false);
  expect(same(ann, {})).toBe(false);
  // A business user and a consumer differ even when id, name and e-mail agree; between two
  // business users the store's id decides as well, here 9 against 8.
  expect(same({ ...ann, merchant: store }, ann)).toBe(false);
  expect(same({ ...ann, merchant: store }, { ...ann, merchant: { id: 8 } })).toBe(false);
});

it('remembers the store that a representative acts for, for him alone', () => {
  const customer = new CustomerModel({ id: 5, merchant: store });
  customer.storeActingAsEntity();
  expect(document.cookie).toContain('qz_actingAsEntity=9_merchant');
  // The store is saved with the user's id, and ids are compared as text, so '5' finds what 5 saved
  // while 6 and nobody get nothing.
  expect(new CustomerModel({ id: '5' }).getActingAsEntity()).toMatchObject({ id: 9, entity_type: 'merchant' });
  expect(new CustomerModel({ id: 6 }).getActingAsEntity()).toBeUndefined();
  expect(new CustomerModel().getActingAsEntity()).toBeUndefined();
});

// Credit must be above zero and must reach the minimum. With 0 and 0 nothing is missing, yet there
// is nothing to spend.
it.each([
  { credits: 0, minimum: 0, reached: false },
  { credits: 5, minimum: 0, reached: true },
  { credits: 5, minimum: 10, reached: false },
  { credits: 10, minimum: 10, reached: true },
])('with $credits of credit and a minimum of $minimum, credit is usable: $reached', ({ credits, minimum, reached }) => {
  const customer = new CustomerModel({ id: 1 });
  customer.storeCredits = credits;
  const rules = { minimum_store_credit_amount: minimum, allow_store_credit_use: true, user_defined_store_credit: true };
  expect(customer.enableStoreCreditUse({ storeCreditConfig: rules })).toBe(reached);
  expect(customer.enableStoreCreditUse({ storeCreditConfig: { ...rules, allow_store_credit_use: false } })).toBe(false);
  // The difference is not cut off at zero: 5 of credit and a minimum of 0 give -5.
  expect(customer.creditsNeededForMinimum({ storeCreditConfig: rules })).toBe(minimum - credits);
});
