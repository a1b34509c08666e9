/*
 * Checks customers from sign-in to payment against a recording client instead of a server.
 * `platform` publishes that client as `window.VornNet` and returns the list of requests it
 * records, so a test calls it before it makes or changes a customer. Each test overrides just the
 * answers it is about, keyed by method and path, and then compares the customer's fields, the
 * requests or the failure. Calling `platform` again in the middle of a test swaps the answers for
 * the steps that follow.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { PaymentMethod } from '../../../shared/payment-method';
import { accepted, recordingClient, refused, withoutIdentity } from '../testing/recording-client';
import { Customer, type NewPasswordUser, type SignInRoute } from './customer';

/**
 * Read once while the module loads, before a test replaces the client, so that `afterEach` can put
 * back what was there.
 */
const before = window.VornNet;

afterEach(() => {
  window.VornNet = before;
});

/**
 * The login account is 9 and the person is 4, so a mix-up of `id` and `customer_id` shows. The
 * second card has no `default` at all, which lets the tests tell an undefined mark from false.
 */
const user = {
  id: 9,
  email: 'ann@example.com',
  customer_info: {
    id: 4,
    name: 'Ann',
    phone_number: '201',
    addresses: [{ id: 'd1', default: true }],
    billing_addresses: [{ id: 'b1' }],
    default_address: { id: 'd1' },
  },
  credit_cards: [
    { token: 'card-1', card_type: 'Visa', last_4: '1111', default: true },
    { token: 'card-2', card_type: 'Visa', last_4: '2222' },
  ],
};
/**
 * Its token differs from those in `user.credit_cards`, so a test can see from which answer the
 * cards were taken.
 */
const stored = { payment_method_token: 'stored-1', payment_gateway: 'adyen', info: { card_type: 'Visa' } };

/** The platform as far as customers need it; `own` replaces single answers. */
function platform(own: Record<string, unknown> = {}) {
  const answers: Record<string, unknown> = {
    'GET users/customer/full_info.json': accepted({ Token: 'client-token', customer_user: user }),
    'GET payments/customers/payment_methods.json': accepted([stored]),
    ...own,
  };
  // A call that is not listed is accepted and answered with `user`. That is why sign-in works here
  // with empty credentials, and why adding a card by nonce yields `card-1` and `card-2`.
  const { client, requests } = recordingClient(({ call }) =>
    call in answers ? answers[call] : accepted({ customer_user: user }),
  );
  window.VornNet = client as unknown as Window['VornNet'];
  return requests;
}

describe('signing in', () => {
  // Each row holds the route, the path it must post to, and credentials in the form of that route.
  // Three of the routes share one path, so the credentials are what tells their requests apart.
  it.each([
    ['user', 'users/customer/sign_in.json', { email: 'a', password: 'b' }],
    ['token', 'users/customer/sign_in.json', { phone_number: '201', token: '123' }],
    ['facebook', 'users/customer/openid_sign_in.json', { accessToken: 'f' }],
    ['google', 'users/customer/openid_sign_in.json', { access_token: 'g' }],
    ['apple', 'users/customer/openid_sign_in.json', { id_token: 'a' }],
  ] as const)('by %s gives a customer with all that the server knows', async (route, path, credentials) => {
    const requests = platform();
    const customer = await Customer.logIn(route, credentials, 7, 'app');
    expect(requests[0]!.call).toBe(`POST ${path}`);
    // A partial match, since the request carries more than the credentials.
    expect(requests[0]!.data).toMatchObject({ ...credentials, bundle_id: 'app' });
    // The fields come from more than one request: `client_token` is the `Token` of the full
    // details, which the sign-in answer does not hold.
    expect(customer).toMatchObject({ id: 9, customer_id: 4, name: 'Ann', client_token: 'client-token' });
    expect(customer.allAddresses.map(({ id }) => id)).toEqual(['d1', 'b1']);
    expect(customer.creditCards[0]).toBeInstanceOf(PaymentMethod);
    expect(customer.isLoggedInWith()).toBe(route);
  });

  it('as a business user gives one who is not signed in as a customer', async () => {
    const merchant_app_user = { name: 'Bo', email: 'bo@example.com', merchant: { merchant: { id: 7 } } };
    platform({ 'POST users/sign_in.json': accepted({ merchant_app_user }) });
    const customer = await Customer.logIn('universal', { email: 'bo', password: 'b' });
    // `id` stays null because the account is no customer login; the name, email and merchant are
    // taken over as they came.
    expect(customer).toMatchObject({ ...merchant_app_user, id: null, type: 'MerchantAppUser' });
    expect(customer.isLoggedIn()).toBe(false);
  });

  it('works with what is at hand when details or cards are refused', async () => {
    platform({
      'GET users/customer/full_info.json': refused('No details'),
    });
    // The name still arrives, from the answer about the current user. The cards in that answer are
    // not used, so the list is empty.
    const plain = await Customer.fromCookie(7);
    expect(plain).toMatchObject({ name: 'Ann', creditCards: [], client_token: null });
    // Now the details are accepted and the card request itself fails, so the client token is there
    // while the cards are missing.
    platform({ 'GET payments/customers/payment_methods.json': Promise.reject({ status: 500 }) });
    const cardless = await Customer.fromCookie(7);
    expect(cardless).toMatchObject({ creditCards: [], client_token: 'client-token' });
  });

  // Four callers get four forms: the refused answer itself from `logIn`, a sentence ending in the
  // server's message from `createUser` and `sendLoginToken`, and null from `fromCookie`.
  it('fails in the form that each caller shows', async () => {
    const no = refused('No');
    platform({
      'POST users/customer/sign_in.json': no,
      'POST users/customer/sign_up.json': no,
      'POST users/customer/request_token.json': no,
      'GET users/customer/current.json': no,
    });
    const person = { email: 'a', name: 'b', password: 'c', password_confirmation: 'c' };
    await expect(Customer.logIn('user', {})).rejects.toEqual(no);
    await expect(Customer.createUser(person)).rejects.toBe('Failed creating a new user: No');
    await expect(Customer.sendLoginToken({ phone_number: '1' })).rejects.toBe(
      'Failed sending a new code to the user: No',
    );
    await expect(Customer.fromCookie()).rejects.toBeNull();
  });

  // The calls sit in functions and are checked with `toThrow`, not `rejects`: a missing value has
  // to throw before a promise is returned, and nothing may be sent.
  it('tells the caller at once what is missing', () => {
    const requests = platform();
    expect(() => Customer.logIn('sms' as SignInRoute, {})).toThrow(/^type must be user, token/);
    // The cast lets a person without `password_confirmation` past the type check, so that the
    // check at run time is reached.
    expect(() => Customer.createUser({ email: 'a', name: 'b', password: 'c' } as NewPasswordUser)).toThrow(
      'Must include email, name, password, password_confirmation',
    );
    expect(() => Customer.sendLoginToken({ phone_number: '' })).toThrow("Must include the user's phone number");
    expect(requests).toEqual([]);
  });
});

describe('addresses', () => {
  const DELIVERY = 'DELETE users/customer/address/d1.json';
  const BILLING = 'POST users/customer/billing_address.json';
  // A function, because the sign-in must run after `platform` has published the answers of the
  // test.
  const signedIn = () => Customer.logIn('user', {}, 7);

  it('follow the list that the server answers with', async () => {
    // One entry carries both marks, so a single delivery list has to set both `default_address`
    // and `billing_address`.
    const both = { id: 'd2', street: '12 Vine Street', default: true, default_billing_address: true };
    const billing = { id: 'b2', street_address: '3 Oak Lane', default: true };
    platform({
      [DELIVERY]: accepted({ addresses: [{ id: 'd3' }, both] }),
      [BILLING]: accepted({ addresses: [billing] }),
    });
    const customer = await signedIn();
    await customer.deleteDeliveryAddress('d1');
    // `street` has become `street_address`, and the other properties are unchanged.
    const placed = { id: 'd2', street_address: '12 Vine Street', default: true, default_billing_address: true };
    expect(customer.default_address).toEqual(placed);
    expect(customer.billing_address).toEqual(placed);
    await customer.addBillingAddress({ street_address: '3 Oak Lane' });
    // The billing answer replaces `billing_address` but must not touch `default_address`, which
    // still comes from the delivery list.
    expect(customer.billing_address).toEqual(billing);
    expect(customer.default_address).toEqual(placed);
    // Delivery entries d3 and d2 come first, then b2. The earlier d1 and b1 are gone, because each
    // answer replaces its whole list.
    expect(customer.allAddresses.map(({ id }) => id)).toEqual(['d3', 'd2', 'b2']);
  });

  it('leave nothing behind when the last one goes', async () => {
    platform({ [DELIVERY]: accepted({ addresses: [] }) });
    const customer = await signedIn();
    await customer.deleteDeliveryAddress('d1');
    // No entry is marked in an empty list, so both single addresses become empty objects instead
    // of keeping d1.
    expect(customer).toMatchObject({ deliveryAddresses: [], default_address: {}, billing_address: {} });
    expect(customer.allAddresses).toEqual(customer.billingAddresses);
  });

  it('stay when the server refuses the change', async () => {
    platform({ [DELIVERY]: refused('In use') });
    const customer = await signedIn();
    // A deep copy of the customer's own fields, so a change inside a list or an address would show
    // as well as a replaced field.
    const fields = structuredClone({ ...customer });
    // A refusal resolves here: the caller gets the answer and has to look at its `result`.
    await expect(customer.deleteDeliveryAddress('d1')).resolves.toEqual(refused('In use'));
    expect({ ...customer }).toEqual(fields);
  });
});

describe('cards', () => {
  const UPDATE = 'POST users/customer/update_credit_card.json';
  const defaults = (customer: Customer) => customer.creditCards.map((card) => [card.token, card.default]);
  const withCards = async () => {
    const customer = await Customer.logIn('user', {}, 7);
    // Replaces the cards from the sign-in with the two of `user`, of which the first is the
    // default.
    await customer.addCreditCard('nonce-1');
    return customer;
  };

  // A nonce leads to the cards under `customer_user`, a method with a gateway to the list that is
  // the answer's `data`.
  it('come from either answer, depending on how one is added', async () => {
    const requests = platform({ 'POST payments/customers/payment_methods.json': accepted([stored]) });
    const customer = await withCards();
    expect(customer.creditCards.map(({ token }) => token)).toEqual(['card-1', 'card-2']);
    await customer.addCreditCard({ payment_gateway: 'adyen', payment_receiver: '7_merchant' });
    expect(customer.creditCards.map(({ token }) => token)).toEqual(['stored-1']);
    const sent = requests.length;
    // An empty receiver must throw at once, and the unchanged number of requests shows that
    // nothing was sent.
    expect(() => customer.addCreditCard({ payment_gateway: 'adyen', payment_receiver: '' })).toThrow(
      /payment_receiver/,
    );
    expect(requests).toHaveLength(sent);
  });

  it('show the new default at once, and the old one again when it did not come about', async () => {
    // The first answer is a refusal that arrives normally, the second a request that fails; both
    // must end in the old marks.
    for (const answer of [refused('No'), Promise.reject({ status: 500 })]) {
      platform({ [UPDATE]: answer });
      const customer = await withCards();
      // Not awaited yet, so the next check sees the marks while the request is still open.
      const change = customer.setDefaultCard('card-2');
      expect(defaults(customer)).toEqual([
        ['card-1', false],
        ['card-2', true],
      ]);
      // Reduces both cases to one value: a refusal resolves to itself, and a failed request gives
      // its reason through `catch`.
      await expect(change).rejects.toEqual(await Promise.resolve(answer).catch((failure: unknown) => failure));
      // The second card goes back to undefined, not to false.
      expect(defaults(customer)).toEqual([
        ['card-1', true],
        ['card-2', undefined],
      ]);
    }
  });

  it('pay for an order in the form of their kind', async () => {
    platform();
    const customer = await withCards();
    // Set directly, past `setAddress`, so `street` is still there and `generateCustomer` has to
    // rename it for the order.
    customer.default_address = { street: '12 Vine Street' };
    expect(() => customer.currentCardDetails()).toThrow('No Card Selected');
    // The id and phone number are known from sign-in; the card choice is what is missing.
    expect(() => Customer.generateCustomer(customer)).toThrow('Must include CreditCard info, UserId and PhoneNumber');

    const choose = (type: string, val: string) => Object.assign(customer.cardChoice, { type, val });
    choose('nonce', 'new-card');
    expect(Customer.generateCustomer(customer)).toMatchObject({
      id: 9,
      phone_number: '201',
      address: { street_address: '12 Vine Street' },
      payment_method: { nonce: 'new-card' },
    });
    // `new-card` is a nonce and matches no stored token, so there are no details to show, but no
    // error either.
    expect(customer.currentCardDetails()).toBeUndefined();
    choose('token', 'card-2');
    // The token of a stored card goes out under two names, together with its gateway.
    expect(Customer.generateCustomer(customer).payment_method).toEqual({
      payment_method: 'card-2',
      payment_method_token: 'card-2',
      payment_gateway: 'braintree',
    });
  });

  it('are not needed by business users, who are invoiced', () => {
    // The id in the token is the merchant's for the retailer (7) and the entity's own for the
    // distributor (8).
    const invoiced = (id: number) => ({ payment_method_token: `out_of_band_${id}`, payment_gateway: 'out_of_band' });
    const retailer = Customer.fromEntity({ phone: '201', merchant: { merchant: { id: 7 } } }, 'retailer');
    expect(retailer).toMatchObject({ phone_number: '201', entityType: 'retailer' });
    expect(Customer.generateCustomer(retailer).payment_method).toEqual(invoiced(7));
    expect(Customer.generateCustomer(Customer.fromEntity({ id: 8 }, 'distributor')).payment_method).toEqual(
      invoiced(8),
    );
  });
});

it('changes profile and store data with the answer, and only then', async () => {
  const requests = platform({ 'GET users/customer/merchant/7.json': refused('No') });
  const customer = new Customer();
  await customer.updateCustomer('name', 'Ann');
  // Making a customer sends nothing, so the update is the first request; apart from the identity
  // it holds just the changed field.
  expect(withoutIdentity(requests[0]!.data)).toEqual({ name: 'Ann' });
  expect(customer.name).toBe('Ann');
  await expect(customer.getMerchantRelatedInfo(7)).resolves.toBeNull();
  // The field starts as null, so undefined shows that it was assigned from an answer without data.
  expect(customer.storeCredits).toBeUndefined();

  // The same customer meets a new client here, so its next call has to use the one published now.
  platform({ 'POST users/customer.json': refused('Taken') });
  await expect(customer.updateCustomer('name', 'Bea')).rejects.toEqual(refused('Taken'));
  expect(customer.name).toBe('Ann');
});
