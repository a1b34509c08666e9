import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CustomerModel } from '../../core/models/customer';
import { type Answer, openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { settings } from '../../shared/settings';
import { formAddress, missingKeys, shapedFor } from './billing-address';
import { expiryParts, formatCardNumber, formatExpiry, formatWhileTyping } from './local-card';
import { NewCreditCardFormComponent } from './new-credit-card-form.component';

// The bridge hangs on `window`, which all tests here share, so one left behind would still be
// there for the Stripe test.
afterEach(() => delete window.ostrelNativeBridge);

/**
 * Written with the keys of a stored address and without a country, which is why the Adyen row
 * below expects "ZZ" for it, while an entirely empty address keeps an empty country.
 */
const HOME = { street_address: '12 Weir Street', apt: '4', city: 'Sutbury', state: 'NY', zipcode: '10988' };

// The last gateway is named after a property that plain objects inherit. A bare lookup by name
// would find `Object` there, whereas the address is expected back under the form's own keys.
it.each([
  ['adyen', {}, { postalCode: '', country: '' }],
  [
    'adyen',
    HOME,
    {
      street: '12 Weir Street',
      houseNumberOrName: '4',
      city: 'Sutbury',
      stateOrProvince: 'NY',
      postalCode: '10988',
      country: 'ZZ',
    },
  ],
  ['braintree', { zipcode: '10988' }, { postalCode: '10988' }],
  [
    'braintree',
    { ...HOME, country_code: 'US' },
    {
      streetAddress: '12 Weir Street',
      extendedAddress: '4',
      locality: 'Sutbury',
      region: 'NY',
      postalCode: '10988',
      countryCodeAlpha2: 'US',
    },
  ],
  ['constructor', {}, { streetAddress: '', apt: '', city: '', state: '', postalCode: '', countryCode: '' }],
])('shapes the billing address for %s', (gateway, initial, shaped) => {
  expect(shapedFor(gateway, formAddress(initial))).toEqual(shaped);
});

// The apartment is absent too but is not reported, because it is optional.
it('misses every required field of an address in its order', () => {
  expect(missingKeys(formAddress({ city: 'Sutbury', street_address: '12' }))).toEqual([
    'streetAddress',
    'state',
    'postalCode',
  ]);
});

it('writes cards as they are printed', () => {
  // The second number begins with 37, so it is split into 3782, 822463 and 10005. The last two
  // inputs are unfinished numbers, which are grouped as far as they go and get no trailing space.
  expect(['4242424242424242', '378282246310005', '3782 8', '42424'].map(formatCardNumber)).toEqual([
    '4242 4242 4242 4242',
    '3782 822463 10005',
    '3782 8',
    '4242 4',
  ]);
  expect(['12', '1230', '12/30', '12/305'].map(formatExpiry)).toEqual(['12/', '12/30', '12/30', '12/30']);
  // A lone "1" has to wait, since 10, 11 or 12 may follow. In "13" the first two digits exceed 12,
  // so the month is "1" and the 3 already belongs to the year.
  expect(['1', '13', '130', '10'].map(formatExpiry)).toEqual(['1', '01/3', '01/30', '10/']);
  expect(['12/30', '12/2030', '12/', '13/30'].map(expiryParts)).toEqual([
    { month: '12', year: '2030' },
    { month: '12', year: '2030' },
    undefined,
    undefined,
  ]);
});

it('takes the month and year of a card however somebody types them', async () => {
  const field = document.body.appendChild(document.createElement('input'));
  onTestFinished(() => field.remove());
  // The formatter rewrites only after events whose `inputType` begins with "insert", so the keys
  // have to come from real typing.
  field.oninput = (event) => void formatWhileTyping(field, event, formatExpiry);
  for (const [keys, text] of [
    ['09/30', '09/30'],
    ['0930', '09/30'],
    ['930', '09/30'],
    ['9/30', '09/30'],
    ['1/30', '01/30'],
    ['1-30', '01/30'],
    ['09/2030', '09/30'],
    ['12', '12/'],
  ] as const) {
    // Setting the value from a script fires no input event, so each round starts empty without
    // passing through the formatter.
    field.value = '';
    // Each key is formatted before the next one arrives. For "09/2030" the field shows "09/" after
    // two keys and absorbs the typed slash, then shows "09/20", and the next 3 makes "203", whose
    // century is dropped to give "09/3".
    await userEvent.type(field, keys);
    expect(field.value).toBe(text);
  }
  // Pasted.
  for (const text of ['09/2030', 'Exp. 09/30']) expect(formatExpiry(text)).toBe('09/30');
  // Typing 1 over the selected month leaves "1/30", which must stay as it is until the second
  // digit. Padded at once to "01/30" with the caret after the 0, the next 0 would give "001/30"
  // and end as "00/13".
  for (const month of ['10', '05']) {
    field.value = '09/30';
    field.focus();
    field.setSelectionRange(0, 2);
    await userEvent.keyboard(month);
    expect(field.value).toBe(`${month}/30`);
  }
});

/** The phone app encrypts the card by its own plugin. */
function openAppForm(
  encrypt: (card: object) => object,
  store: () => Answer = () => success([]),
  requireBillingAddress = false,
) {
  openPage({ isMobileApp: true, paymentsConfig: { paymentGateway: 'adyen', requireBillingAddress } });
  const encryptCardFields = vi.fn((card: object, done: (answer: unknown) => void) => done(encrypt(card)));
  window.ostrelNativeBridge = { cardEncryption: { encryptCardFields } };
  // The GET delivers the session parameters for opening the form, and every other method counts as
  // storing the card. `store` is called anew for each such request.
  const requests = recordRequests(({ method }) =>
    method === 'GET' ? success({ adyen_session_params: { environment: 'test', public_key: 'key' } }) : store(),
  );
  const newPaymentMethodAdded = vi.fn();
  const customer = new CustomerModel({ id: 7 });
  show(NewCreditCardFormComponent, { customer, merchant: { id: 412 }, newPaymentMethodAdded });
  return { requests, encryptCardFields, newPaymentMethodAdded };
}

async function fillIn(): Promise<void> {
  await expect.element(page.getByRole('button', { name: 'Save' })).toBeVisible();
  await page.getByLabelText('Card number').fill('4242424242424242');
  await page.getByLabelText(/^Exp/).fill('1230');
  await page.getByLabelText('Security code').fill('123');
  await page.getByLabelText('Zip Code').fill('10988');
  await page.getByLabelText('Name on card').fill('Zoë Reed');
  await page.getByRole('button', { name: 'Save' }).click();
}

it('stores a card of the phone app as its plugin encrypted it, and sends nothing that was typed', async () => {
  const { requests, encryptCardFields, newPaymentMethodAdded } = openAppForm(() => ({ encryptedCardNumber: 'secret' }));
  await fillIn();
  // Emitting comes last, after encrypting and storing, so once it has happened the POST is certain
  // to be among the requests.
  await vi.waitFor(() => expect(newPaymentMethodAdded).toHaveBeenCalledOnce());
  // The typed "1230" reaches the plugin as separate parts, with the year written out in four
  // digits.
  expect(encryptCardFields.mock.calls[0]![0]).toMatchObject({
    expirationMonth: '12',
    expirationYear: '2030',
    cvc: '123',
  });
  const { body } = requests.find(({ method }) => method === 'POST')!;
  // The merchant has no `node_type`, so the receiver falls back to the kind "merchant" after its
  // id.
  expect(body).toMatchObject({ payment_gateway: 'adyen', payment_receiver: '412_merchant' });
  // For Adyen the nonce travels as JSON text and has to be parsed first. The comparison is exact,
  // so any further defined field in it would fail the test.
  expect(JSON.parse(String(body!['payment_method_nonce']))).toEqual({
    encryptedCardNumber: 'secret',
    type: 'scheme',
    billingAddress: { postalCode: '10988' },
    holderName: 'Zoë Reed',
  });
  // Four digits are enough to catch the number both with and without its spaces.
  expect(JSON.stringify(requests)).not.toContain('4242');
});

it('says what the plugin or the server has against a card, and keeps what was typed', async () => {
  let answer: object = { error: 'The card number is not valid.' };
  openAppForm(
    () => answer,
    () => refusal('The bank declined this card.'),
  );
  await fillIn();
  await expect.element(page.getByRole('alert')).toHaveTextContent('The card number is not valid.');
  answer = { encryptedCardNumber: 'secret' };
  // Saving again without retyping works because a failure puts the form back to ready, and the
  // local card is emptied only after storing succeeds.
  await page.getByRole('button', { name: 'Save' }).click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('The bank declined this card.');
  await expect.element(page.getByLabelText('Card number')).toHaveValue('4242 4242 4242 4242');
});

it('gives Stripe the zip code, also where a whole billing address is asked for', async () => {
  const { stripeScript } = settings;
  // `settings` is one shared object, so the real script address is put back even if the test
  // fails.
  onTestFinished(() => void Object.assign(settings, { stripeScript }));
  Object.assign(settings, { stripeScript: 'data:text/javascript,//' });
  // `on` calls its listener at once, whatever the event, as no real frame will ever report that it
  // is ready.
  const element = { mount: vi.fn(), on: (_: string, ready: () => void) => ready(), focus: vi.fn(), destroy: vi.fn() };
  // Stripe reports a refused card in the resolved value instead of rejecting, so the form has to
  // look for `error` itself.
  const createPaymentMethod = vi.fn(async () => ({ error: { message: 'Declined' } }));
  window.Stripe = () => ({ elements: () => ({ create: () => element }), createPaymentMethod });
  openPage({ paymentsConfig: { paymentGateway: 'stripe', requireBillingAddress: true } });
  recordRequests(() => success({ stripe_publishable_key: 'key' }));
  show(NewCreditCardFormComponent, { customer: new CustomerModel({ id: 7 }), merchant: { id: 412 }, address: HOME });
  await page.getByLabelText('Name on card').fill('Zoë Reed');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Declined');
  // The zip code comes out of the whole address, since nobody types one here. Street, city and
  // state must be absent, or the comparison below fails.
  const billing_details = { name: 'Zoë Reed', address: { postal_code: '10988' } };
  expect(createPaymentMethod).toHaveBeenCalledWith({ type: 'card', card: element, billing_details });
});

it('names what is missing, and says where no card can be added', async () => {
  // The `undefined` keeps the default answer for storing, so that the billing address can be
  // required.
  openAppForm(() => ({}), undefined, true);
  await page.getByLabelText('State*').fill('NY');
  await page.getByRole('button', { name: 'Save' }).click();
  // The order is that of `findFaults`: the card's own fields, the name, then the address. State is
  // filled in and therefore missing from the list.
  const words =
    'The following fields are invalid: Number, ExpirationDate, Cvv, CardholderName, StreetAddress, City, PostalCode';
  await expect.element(page.getByRole('alert')).toHaveTextContent(words);
  for (const label of ['Card number', 'Name on card', 'City*']) {
    await expect.element(page.getByLabelText(label)).toHaveAccessibleDescription(words);
  }
  await expect.element(page.getByLabelText('State*')).toHaveAccessibleDescription('');
  // With fields of our own, the focus goes to the first input marked invalid, although Save was
  // clicked last.
  await expect.element(page.getByLabelText('Card number')).toHaveFocus();

  openPage({ paymentsConfig: { paymentGateway: 'test' } });
  show(NewCreditCardFormComponent, { customer: new CustomerModel({ id: 7 }), merchant: { id: 412 } });
  await expect.element(page.getByText("Cards can't be added here.")).toBeVisible();
});
