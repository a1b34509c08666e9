/*
 * Drives the customer services through their public methods and the dialogs they open, in a real
 * browser, with the server's answers written into the tests. A test of `CustomerService` puts a
 * customer in place with `start`, acts, and compares what was sent, what listeners heard and what
 * the customer holds afterwards. The store credit tests build `StoreCredit` by hand, and the last
 * two tests replace the functions of the surrounding page instead of the server's answers.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { type Answer, type SentRequest, openPage, recordRequests, refusal, success } from '../../core/testing';
import { MessageService } from '../../kit/messages/message.service';
import { PaymentMethod } from '../../shared/payment-method';
import type { RemoteFunctions } from '../../shared/window';
import { CustomerStore } from '../../kit/window-classes/customer-store';
import { CustomerWidgetService } from './customer-of-host';
import { CustomerService } from './customer.service';
import { StoreCredit } from './store-credit';

const ann = { id: 1, name: 'Ann Lee', email: 'ann@x.test', phone_number: '+19145550111' };
/**
 * The ids matter: they end the paths that requests for an address go to, such as `address/3.json`
 * for this one.
 */
const home = { id: 3, street_address: '1 Harbor St', default: true, location: { coordinates: [-73, 41] } };
const work = { id: 4, street_address: '2 Mill Rd', location: { coordinates: [-73, 41] } };
/**
 * Without `exact`, a name would also match buttons that merely contain it.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });

/**
 * A path without an answer of its own succeeds with an empty object. The list returned goes on
 * filling as requests are made, so a test can read it at the end.
 */
const serve = (answers: Readonly<Record<string, (request: SentRequest) => Answer>> = {}) =>
  recordRequests((request) => answers[request.path]?.(request) ?? success({}));

/**
 * The record is copied, so that writing to the model's own fields cannot change `ann` for later
 * tests. `start({})` gives a customer who is not signed in.
 */
const start = (record: object = ann) => {
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ ...record }));
  return TestBed.inject(CustomerService);
};

/**
 * Keeps messages off the screen and records them. The mock returns an object with `close`, as
 * callers may expect a handle to the message.
 */
const errors = () => vi.spyOn(TestBed.inject(MessageService), 'Error').mockReturnValue({ close: vi.fn() });

beforeEach(() => openPage({ merchantId: 9, actualEntity: { id: 9, type: 'merchant' } }));

describe('signing in', () => {
  // `credits` holds the store credit seen at each call of the listener: first none yet, then 12 at
  // a merchant's store. A distributor's store gets the same answer from the server but must cause
  // no second call.
  it.each([
    ['merchant', [undefined, 12]],
    ['distributor', [undefined]],
  ])("is heard at once at a %s's store, and again only when there is credit", async (type, credits) => {
    serve({ 'users/customer/merchant/9.json': () => success({ store_credits: 12 }) });
    const customers = start({});
    customers.setMerchant({ id: 9, inventory_owner: { type } });
    const heard = vi.fn<(customer: CustomerModel) => void>();
    customers.onChange(heard);
    // Listening calls the listener at once with the present customer. That call is checked here
    // and then cleared, so that only the sign-in is counted below.
    expect(heard.mock.lastCall?.[0].isLoggedIn).toBe(false);
    heard.mockClear();
    const seen: unknown[] = [];
    // The values are copied at the time of each call. The mock itself keeps only references, and a
    // customer that is changed later would show 12 for both calls.
    heard.mockImplementation(({ id, storeCredits }) => void seen.push([id, storeCredits]));

    const customer = await customers.customerLoggedIn(ann, 'user');
    expect(customer).toBe(customers.getCustomer());
    // Awaited so that the credit has arrived before the calls are compared.
    await customers.getMerchantRelatedInfo(customers.getCurrentMerchant());
    expect(seen).toEqual(credits.map((credit) => [1, credit]));
    expect(customers.loggedIn()).toBe(true);
  });

  it('asks somebody without a name for it, once', async () => {
    const requests = serve({ 'users/customer.json': ({ body }) => success({ id: 1, name: body!['name'] }) });
    const customers = start({});
    const nobody = { ...ann, name: 'No Name' };
    // A sign-in of type `cookie` must not ask: nobody answers a dialog here, so the test would
    // hang on this line.
    await customers.customerLoggedIn(nobody, 'cookie');
    customers.updateCustomer(null);

    // Not awaited yet, because the promise settles only after the dialog has been answered.
    const signedIn = customers.customerLoggedIn(nobody, 'token');
    await button('Yes').click();
    const name = page.getByRole('textbox', { name: 'Name' });
    await name.fill('Ann');
    await button('Save').click();
    // A single word is refused and the dialog stays open. Typing on at the end of the field then
    // makes "Ann Lee" out of "Ann".
    await expect.element(page.getByText('Please Enter First and Last Name')).toBeVisible();
    await userEvent.keyboard('{End} Lee{Enter}');
    expect((await signedIn)?.name).toBe('Ann Lee');
    // One request in all: the refused entry was not sent.
    expect(requests.filter(({ path }) => path === 'users/customer.json')).toHaveLength(1);

    customers.updateCustomer(null);
    // The second sign-in by token goes through with the placeholder name, without a dialog, since
    // this customer has been asked before.
    expect((await customers.customerLoggedIn(nobody, 'token'))?.name).toBe('No Name');
  });
});

it('makes one account, however often it is asked to, and signs its owner in', async () => {
  // The sign-up request itself is answered with an empty object, so the customer's details can
  // only come from `full_info.json`.
  const created = { customer_user: { customer_info: ann } };
  const requests = serve({ 'users/customer/full_info.json': () => success(created) });
  const customers = start({});
  const user = { ...ann, password: 'corkscrew', password_confirmation: 'corkscrew' };
  // One field that fails is enough. `toThrow` looks for part of the message, which goes on to name
  // `password_confirmation` too.
  await expect(customers.createUser({ ...user, password: '' }, 9)).rejects.toThrow(
    'Must include email, name, password',
  );
  // Both calls start before either has an answer, as with a double click. They must share one
  // request and give the very same customer object.
  const [first, second] = await Promise.all([customers.createUser(user, 9), customers.createUser(user, 9)]);
  expect(first).toBe(second);
  expect(customers.getCustomer()).toMatchObject(ann);
  const sent = requests.filter(({ path }) => path === 'users/customer/sign_up.json');
  // Matching against an array also compares its length, so this proves that a single sign-up was
  // sent.
  expect(sent.map(({ body }) => body)).toMatchObject([{ email: ann.email, password: 'corkscrew', merchant_id: 9 }]);
});

it('keeps the card that was chosen to pay with, for as long as it is stored', async () => {
  const card = (payment_method_token: string, last_4: string) =>
    new PaymentMethod({ payment_method_token, payment_gateway: 'braintree', info: { card_type: 'Visa', last_4 } });
  const customers = start({ ...ann, creditCards: [card('t1', '1111'), card('t2', '2222')] });
  const chosen = customers.openPaymentMethodSelectionModal();
  await page.getByRole('button', { name: /2222/ }).click();
  await button('Save').click();
  await chosen;
  expect(customers.cardChoice()).toEqual({ type: 'token', val: 't2', last_4: '2222' });
  // The cards are replaced on the customer directly, with no call to the service, and that alone
  // must drop the choice of `t2`.
  customers.getCustomer().creditCards = [card('t1', '1111')];
  expect(customers.cardChoice()).toBeUndefined();
});

describe('addresses', () => {
  const path = 'users/customer/address/4.json';

  it('edits one without making it the default, also from the list for bills', async () => {
    const requests = serve({ [path]: () => success({ addresses: [home, work] }) });
    const customers = start({ ...ann, addresses: [home, work] });
    const change = { street_address: '3 Mill Rd', default: false };
    expect(await customers.changeDeliveryAddress(null, work, change)).toBe(true);
    // The copy has the same id but no `location`, and must still be edited under the path of
    // address 4.
    const { location: _, ...copy } = work;
    expect(await customers.changeBillingAddress(null, copy, { ...change, default: true })).toBe(true);
    expect(requests.map(({ path }) => path)).toEqual([path, path]);
    // The `default` flag never goes out under that name. For bills it becomes
    // `default_billing_address`, as checked next for the second request.
    for (const { body } of requests) expect(body).not.toHaveProperty('default');
    expect(requests[1]!.body).toMatchObject({ street_address: '3 Mill Rd', default_billing_address: true });
    // Address 3 was the default before, and neither edit may move that to address 4.
    expect(customers.getCustomer().default_address).toMatchObject({ id: 3 });
  });

  // The request fails as `fetch` does when the connection breaks, so the server may have stored
  // the address all the same. The customer's full details then show an address with the same
  // street, which counts as success: the result is `true`, and nothing is posted a second time.
  it('adds no second one for bills after a lost answer', async () => {
    const office = { id: 8, street_address: 'PO Box 12' };
    const requests = serve({
      'users/customer/billing_address.json': () => {
        throw new TypeError('Failed to fetch');
      },
      'users/customer/full_info.json': () =>
        success({ customer_user: { customer_info: { ...ann, billing_addresses: [office] } } }),
    });
    const customers = start();
    errors();
    const add = () => customers.addBillingAddress(null, { street_address: 'PO Box 12' }, { default: true });
    expect(await add()).toBe(true);
    expect(requests.filter(({ path }) => path.endsWith('billing_address.json'))).toHaveLength(1);
    expect(customers.getCustomer().billingAddresses).toMatchObject([office]);
  });

  it('sends nothing more to an address that was deleted', async () => {
    serve({ 'users/customer/address/3.json': () => success({ addresses: [work] }) });
    // The deleted address is the default for deliveries, while another one is used for bills. Only
    // the reference to the deleted one may go.
    const customers = start({ ...ann, addresses: [home, work], default_address: home, billing_address: work });
    await customers.removeDeliveryAddress(null, home);
    expect(customers.getCustomer().default_address).toBeUndefined();
    expect(customers.getCustomer().billing_address).toMatchObject({ id: 4 });
  });

  it('tells the screen what was refused, and changes nothing', async () => {
    const answers = { [path]: () => refusal('Gone'), 'users/customer/address.json': () => refusal('No city') };
    const requests = serve(answers);
    const customers = start({ ...ann, addresses: [home, work] });
    const said = errors();
    const heard = vi.fn();
    customers.onChange(heard);
    heard.mockClear();
    // Two equal additions at once share one request, and both callers learn that it failed.
    const add = () => customers.addDeliveryAddress(null, work, { default: true });
    expect(await Promise.all([add(), add()])).toEqual([false, false]);
    expect(requests).toHaveLength(1);
    // The elements are awaited in order, so the change is refused before the removal is tried. The
    // order of the messages below depends on it.
    expect([
      await customers.changeDeliveryAddress(null, work, { default: true }),
      await customers.removeDeliveryAddress(null, work),
    ]).toEqual([false, false]);
    // Three messages for four calls, as the shared addition speaks once. Adding and removing show
    // the server's own words, but a refused change shows a fixed text although the server said
    // "Gone".
    expect(said.mock.calls.flat()).toEqual(['No city', 'Failed to update the address', 'Gone']);
    expect(heard).not.toHaveBeenCalled();
  });
});

describe('editing the profile', () => {
  // The server answers with `ann` overlaid by what was sent, so the customer ends up holding the
  // saved value. A function is returned because the requests are made only later.
  const saved = () => {
    const requests = serve({ 'users/customer.json': ({ body }) => success({ ...ann, ...body }) });
    return () => requests.map(({ body }) => body);
  };

  it('takes an entry that can be meant, and closes only then', async () => {
    const sent = saved();
    const customers = start();
    // The entry is left as it was, so saving is refused. The promise is not awaited, since the
    // dialog is still open at this point.
    void customers.editProfileData('email');
    await button('Save').click();
    await expect.element(page.getByRole('alert')).toHaveTextContent('You cannot use the same e-mail address.');
    await button('Cancel').click();

    const edited = customers.editProfileData('phone_number');
    const field = page.getByRole('textbox', { name: 'Phone Number' });
    // The plus sign is not shown: "+19145550111" appears as digits only.
    await expect.element(field).toHaveValue('19145550111');
    await field.fill('914 555');
    await button('Save').click();
    await expect.element(page.getByRole('alert')).toHaveTextContent('Please Enter Valid Phone Number');
    // Separators and the leading 1 of an eleven-digit number are dropped, so 1-914.555 0222 is
    // sent as 9145550222. The six digits tried before were too few.
    await field.fill('1-914.555 0222');
    await button('Save').click();
    await edited;
    // One entry covers the whole test, so neither the unchanged e-mail address nor the short
    // number was sent.
    expect(sent()).toEqual([expect.objectContaining({ phone_number: '9145550222' })]);
    expect(customers.getCustomer().phone_number).toBe('9145550222');
  });

  // The cast supplies a type for `send`, through which the browser is told to take on another time
  // zone.
  const browser = cdp() as { send?(method: string, parameters: object): Promise<unknown> };
  const setZone = (timezoneId: string) => browser.send!('Emulation.setTimezoneOverride', { timezoneId });
  // The override belongs to the browser, not to a test, so without this step the last zone would
  // carry over into later tests.
  afterEach(() => setZone(''));

  // The two zones lie on either side of UTC, where a birthday treated as a moment slips by a day.
  // Midnight UTC on 31 March is still 30 March in New York, and midnight on 29 February in
  // Auckland is 28 February in UTC.
  it.each(['America/New_York', 'Pacific/Auckland'])('keeps a birthday on 29 February in %s', async (zone) => {
    await setZone(zone);
    const sent = saved();
    const customers = start({ ...ann, date_of_birth: '2001-03-31T00:00:00.000Z' });
    const edited = customers.editDateOfBirth();
    const choice = (name: string) => page.getByRole('combobox', { name });
    await expect.element(choice('Day')).toHaveValue('31');
    await choice('Month').selectOptions('February');
    // February 2001 has 28 days, so the chosen 31 falls back to 28. The year has to change to
    // 2000, a leap year, before 29 can be picked.
    await expect.element(choice('Day')).toHaveValue('28');
    await choice('Year').selectOptions('2000');
    await choice('Day').selectOptions('29');
    await button('Save').click();
    await edited;
    expect(sent()).toEqual([expect.objectContaining({ date_of_birth: '2000-02-29' })]);

    // Opened again, the dialog must read the saved date back as the same day.
    void customers.editDateOfBirth();
    await expect.element(choice('Day')).toHaveValue('29');
    await expect.element(choice('Month')).toHaveValue('2');
    // Picks the entry that stands for no year, which must be refused with a message while the
    // dialog stays open.
    await choice('Year').selectOptions('Year');
    await button('Save').click();
    await expect.element(page.getByText('Please choose a day, a month and a year')).toBeVisible();
    await button('Cancel').click();
  });
});

@Component({ selector: 'qz-one', template: '<h2>One</h2>', changeDetection: ChangeDetectionStrategy.OnPush })
class OneComponent {}

it('gives each page its own callback, also when one closes as the next opens', async () => {
  const customers = start();
  const done = vi.fn();
  const open = (name: string) =>
    customers.showModal(
      () => OneComponent,
      name,
      () => done(name),
    );
  await open('first');
  await open('dismissed');
  await userEvent.keyboard('{Escape}');
  // Closing takes a moment, so the test waits until one dialog is left before it goes on.
  await expect.poll(() => page.getByRole('dialog').elements()).toHaveLength(1);
  customers.hideActiveModal('first');
  await open('second');
  // This page was dismissed with Escape and is no longer known, so nothing happens. `hideModal`
  // then closes `second`, the latest. Had the dismissed page stayed in the list, its callback
  // would show up in the calls below.
  customers.hideActiveModal('dismissed');
  customers.hideModal();
  expect(done.mock.calls.flat()).toEqual(['first', 'second']);
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
});

it('deletes the account only with the server, says when the line is down, and learns what a lost answer said', async () => {
  // Both answers are variables read at each request, so the test can change what the server says
  // between attempts.
  let answer = () => refusal('You have pending orders');
  let session: () => Answer = () => success(ann);
  serve({ 'users/customer/merchant/9.json': () => answer(), 'users/customer/current.json': () => session() });
  const customers = start();
  const said = errors();
  // A refusal reaches the caller as the server's text, and no message is shown, as that is left to
  // the screen.
  await expect(customers.deleteCustomer(9)).rejects.toBe('You have pending orders');
  expect(said).not.toHaveBeenCalled();
  answer = () => {
    throw new TypeError('Failed to fetch');
  };
  // With the line down the outcome is unknown, so the session is asked for. It still gives `ann`,
  // so the account exists: the call fails, one message appears and the customer stays signed in.
  await expect(customers.deleteCustomer(9)).rejects.toBeDefined();
  expect(said).toHaveBeenCalledOnce();
  expect(customers.loggedIn()).toBe(true);
  // The deletion's answer is lost again, but now the session is gone as well. That counts as
  // deleted, so the call succeeds and the customer is signed out.
  session = () => refusal('Please sign in first.');
  await customers.deleteCustomer(9);
  expect(customers.loggedIn()).toBe(false);
});

describe('store credit', () => {
  const store = (minimum_store_credit_amount?: number, more = {}) => ({ id: 1, minimum_store_credit_amount, ...more });

  // Progress is the credit's share of the minimum, so 4 of 16 gives 25, and it stops at 100 even
  // for 50 of 10. Credit equal to the minimum is enough, and a minimum of zero or none counts as
  // reached.
  it.each([
    { credit: 10, minimum: 10, missing: 0, usable: true, progress: 100 },
    { credit: 0, minimum: 10, missing: 10, usable: false, progress: 0 },
    { credit: 4, minimum: 16, missing: 12, usable: false, progress: 25 },
    { credit: 5, minimum: 0, missing: 0, usable: true, progress: 100 },
    { credit: 5, minimum: undefined, missing: 0, usable: true, progress: 100 },
    { credit: 50, minimum: 10, missing: 0, usable: true, progress: 100 },
  ])('$credit with a minimum of $minimum', ({ credit, minimum, missing, usable, progress }) => {
    const credits = new StoreCredit(() => ({ storeCredits: credit }));
    expect(credits.missingStoreCredits(store(minimum))).toBe(missing);
    expect(credits.shouldUseStoreCredit(store(minimum))).toBe(usable);
    expect(credits.getStoreCreditProgress(store(minimum))).toBe(progress);
    // Where the customer decides, credit stays unused until it is switched on. Even then the
    // minimum holds: 4 of 16 remains unusable.
    const ownChoice = store(minimum, { user_defined_store_credit: true });
    expect(credits.shouldUseStoreCredit(ownChoice)).toBe(false);
    credits.setStoreCredit(true);
    expect(credits.shouldUseStoreCredit(ownChoice)).toBe(usable);
  });

  it('counts in money or in points', () => {
    const credits = new StoreCredit(() => ({ storeCredits: 12.9 }));
    const inPoints = { store_credit_points_mode: true };
    expect(credits.getStoreCreditFormatted(store())).toBe('$12.90');
    // Points are cut down to whole ones, 12.9 to 12 and not 13, while money keeps its cents. The
    // second argument leaves out the word.
    expect(credits.getStoreCreditFormatted(inPoints)).toBe('12 Points');
    expect(credits.getStoreCreditFormatted(inPoints, true)).toBe('12');
  });
});

it('leaves changes to the page around a frame, and says why one failed', async () => {
  const call = vi.fn<(name: string, data?: unknown) => Promise<unknown>>(() => Promise.resolve());
  window.ostrelWidget = { utils: { remote_function: { call, register: vi.fn() } } };
  const customers = TestBed.inject(CustomerWidgetService);
  const heard = vi.fn();
  customers.onChange(heard);
  customers.updateCustomer({ ...ann, storeCredits: 7 });
  // The first call still holds an empty object after the update, so the customer was replaced and
  // not changed in place.
  expect(heard.mock.calls).toEqual([[{}], [{ ...ann, storeCredits: 7 }]]);
  expect(customers.getStoreCredits()).toBe(7);

  expect(await customers.changeDeliveryAddress(null, work, { default: false })).toBe(true);
  const data = { address: work, isDefault: { default: false } };
  // Only the function's name and its data are compared; further arguments are left open.
  expect(call.mock.lastCall?.slice(0, 2)).toEqual(['Cart_editDeliveryAddress', data]);
  const said = errors();
  // The page around may reject with a plain object instead of an `Error`; its `description` is
  // what the customer gets to read.
  call.mockRejectedValueOnce({ description: 'Nobody delivers there' });
  expect(await customers.addDeliveryAddress(null, work)).toBe(false);
  expect(said).toHaveBeenCalledWith('Nobody delivers there');
  customers.updateCustomer();
  expect([customers.loggedIn(), customers.getProfileImage()]).toEqual([false, undefined]);
});

it("follows another window's customer from the first change that it tells of", () => {
  const register = vi.fn<RemoteFunctions['register']>();
  window.ostrelWidget = { utils: { remote_function: { call: () => Promise.resolve(), register } } };
  const store = TestBed.inject(CustomerStore);
  const heard = vi.fn();
  store.onCustomerChange(heard);
  // Unlike `onChange` above, listening here brings no call at once, since nothing is known yet.
  expect([store.getCustomer(), heard.mock.calls]).toEqual([undefined, []]);
  // Takes the function that the store registered, so that the test can call it as the other window
  // would.
  const [[name, tell]] = register.mock.calls as unknown as [[string, (customer: object | null) => void]];
  expect(name).toBe('Customer_CustomerChanged');
  tell(ann);
  tell(null);
  expect(heard.mock.calls).toEqual([[ann], [null]]);
  // `null` means that the other window reported nobody signed in, as opposed to `undefined` before
  // any report.
  expect(store.getCustomer()).toBeNull();
});
