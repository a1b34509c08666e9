/*
 * Drives the customer manager against a faked server and checks the customer, the calls to
 * listeners and the requests sent. `serve` answers by path and can be called again midway to
 * change what the server says; `start` builds fresh services with a stubbed reload. The page
 * settings and the `ostrelWidget` global decide how the services behave, so tests about another
 * kind of page set them before `start`. Answers that a test holds back or cuts off show what
 * happens between a request and its result.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { pageExit } from '../../shared/leave-page';
import { ToastService } from '../toasts/toast.service';
import { CustomerModel } from '../models/customer';
import { openPage, recordRequests, refusal, type SentRequest, success } from '../testing';
import { CustomerManager } from './customer-manager';

type Answer = ReturnType<typeof success>;

const ann = { id: 1, name: 'Ann', email: 'ann@x.test' };
const card = { payment_method_token: 't1', payment_gateway: 'braintree', info: { card_type: 'Visa' } };

/**
 * Keyed by request path. Functions instead of finished answers let one path answer differently
 * from call to call, throw like a cut line, or stay pending until the test settles it.
 */
type Answers = Record<string, () => Answer | Promise<Answer>>;

/** A store with a consumer signed in, unless the changes say otherwise. */
const serve = (changes: Answers = {}) => {
  // The changes are spread last, so a test names just the paths that differ and keeps the other
  // defaults.
  const answers: Answers = {
    'users/customer/current.json': () => success({ id: 1 }),
    'users/customer/full_info.json': () => success({ customer_user: { customer_info: ann }, Token: 'gateway' }),
    'payments/customers/payment_methods.json': () => success([card]),
    'users/customer/merchant/9.json': () => success({ store_credits: 0, referral_coupon: 'R' }),
    'users/customer/merchant/9/store_credit/histories.json': () => success({ histories: [] }),
    ...changes,
  };
  // A path without an entry gets an empty success, not an error, so a test that needs a refusal
  // has to name its path.
  return recordRequests(({ path }: SentRequest) => answers[path]?.() ?? success({}));
};

/** The services of a newly loaded page. */
const start = () => {
  // Drops the services built before, so that a test which calls `start` in a loop doesn't inherit
  // the customer of the previous round.
  TestBed.resetTestingModule();
  const manager = TestBed.inject(CustomerManager);
  // Without the stub a reload would take the running test page away; so it is merely counted.
  const reload = vi.spyOn(pageExit, 'reload').mockReturnValue(undefined);
  const announced = vi.fn<(customer: CustomerModel, firstLoad: boolean, isInitialCall: boolean) => void>();
  return { manager, reload, announced };
};

beforeEach(() => {
  // Id and type together give the `9_merchant` that payment requests carry, and the id is part of
  // the credit paths in `serve`.
  openPage({ merchantId: 9, actualEntity: { id: 9, type: 'merchant' } });
});

it('loads the consumer with cards and credit, and tells everybody once', async () => {
  serve();
  const { manager, announced } = start();
  const early = vi.fn();
  const told = vi.fn();
  // With `once` the listener is gone after the first event, so it doesn't linger into later tests.
  window.addEventListener('Customer_customerChanged', told, { once: true });
  manager.onChange(announced);
  // The `true` asks for a call at once, even though nobody is known yet: it gets a customer
  // without an id, and both flags are true.
  manager.onChange(early, true);
  expect(announced).not.toHaveBeenCalled();
  expect(early).toHaveBeenCalledWith(expect.objectContaining({ id: undefined }), true, true);

  await manager.init();
  expect(announced).toHaveBeenCalledExactlyOnceWith(manager.getCustomer(), false, false);
  expect(told).toHaveBeenCalledOnce();
  // `current.json` gave just an id, so name and e-mail can only come from `full_info.json`, whose
  // `Token` becomes `client_token`. A credit of 0 stays 0 and isn't mistaken for an unknown one.
  expect(manager.getCustomer()).toMatchObject({ ...ann, client_token: 'gateway', storeCredits: 0, isReady: true });
  expect(manager.getCustomer().defaultPaymentMethod).toBeUndefined();
  expect(manager.getCustomer().creditCards?.[0]?.token).toBe('t1');

  // A listener that comes after the load is called at once without asking for it, marked as an
  // initial call but not as the first load.
  const late = vi.fn();
  manager.onChange(late);
  expect(late).toHaveBeenCalledExactlyOnceWith(manager.getCustomer(), false, true);
});

it('knows the customer although an answer got lost on the way', async () => {
  const cards = vi.fn(() => success([card]));
  // Only the first request fails; a second one falls through to the card. `methodsIfKnown` asks
  // again after one failure, which is enough here.
  cards.mockImplementationOnce(() => {
    throw new TypeError('The line is cut.');
  });
  serve({ 'payments/customers/payment_methods.json': cards });
  const { manager } = start();
  await manager.init();
  expect(manager.getCustomer()).toMatchObject({ id: 1, creditCards: [{ token: 't1' }] });
});

it('takes nobody for a stranger before the server has said that nobody is signed in', async () => {
  const current = vi.fn(() => success({ id: 1 }));
  const cut = () => {
    throw new TypeError('The line is cut.');
  };
  // Two cut lines in a row outlast `init`. Neither is a word from the server, so the customer
  // stays unknown instead of becoming a signed-out one.
  current.mockImplementationOnce(cut).mockImplementationOnce(cut);
  serve({ 'users/customer/current.json': current });
  const { manager, announced } = start();
  manager.onChange(announced);
  // Taken before the failures, this promise must neither reject nor settle with a stranger; it
  // waits for the later success.
  const known = manager.whenKnown();
  await manager.init();
  expect(manager.getCustomer().isReady).toBeFalsy();
  expect(announced).not.toHaveBeenCalled();

  // Coming back online makes the manager ask again, and by now both failures are used up.
  window.dispatchEvent(new Event('online'));
  expect(await known).toMatchObject({ ...ann, isReady: true });
  expect(announced).toHaveBeenCalledOnce();
});

it('knows and signs in the customer whose means of payment can’t be loaded', async () => {
  serve({ 'payments/customers/payment_methods.json': () => refusal('Try later') });
  const { manager } = start();
  await manager.init();
  // Undefined means that the cards are not known, which differs from an empty list. Neither the
  // page load nor the sign-in may fail because of it.
  const known = { ...ann, creditCards: undefined };
  expect(manager.getCustomer()).toMatchObject(known);
  expect(await manager.signIn('ann@x.test', 'secret', 9)).toMatchObject(known);
});

it('announces nobody when nobody is signed in, and the customer without credit when that is all there is', async () => {
  // A refusal is an answer, unlike a cut line, so here the customer is settled as signed out and
  // listeners are told.
  serve({ 'users/customer/current.json': () => refusal('Not signed in') });
  const { manager, announced } = start();
  manager.onChange(announced);
  await manager.init();
  expect(announced.mock.lastCall?.[0].isLoggedIn).toBe(false);

  // Serving anew brings back the default `current.json`, so the refresh finds the consumer. The
  // refused credit leaves `storeCredits` undefined but doesn't hold back the announcement.
  serve({ 'users/customer/merchant/9.json': () => refusal('No credit here') });
  await manager.refreshCustomer();
  expect(announced.mock.lastCall?.[0]).toMatchObject({ id: 1, storeCredits: undefined });
});

it('keeps the credit of a customer who is asked for again until the store says something else, but not at another one', async () => {
  serve({ 'users/customer/merchant/9.json': () => success({ store_credits: 12.5 }) });
  const { manager } = start();
  await manager.init();
  // Keeping the resolver lets the test hold the credit request open and look at the customer in
  // between.
  let answer!: (value: Answer) => void;
  serve({ 'users/customer/merchant/9.json': () => new Promise<Answer>((resolve) => (answer = resolve)) });
  const again = manager.refreshCustomer();
  // Waits until the credit request has gone out; looking earlier would prove nothing about the
  // time while it is pending.
  await vi.waitFor(() => expect(answer).toBeDefined());
  expect(manager.getCustomer().storeCredits).toBe(12.5);
  answer(success({ store_credits: 2 }));
  await again;
  expect(manager.getCustomer().storeCredits).toBe(2);

  // The customer is the same, but credit belongs to a store: the 2 known at store 9 must not show
  // at store 10, even though store 10 refuses to tell its own.
  openPage({ merchantId: 10, actualEntity: { id: 10, type: 'merchant' } });
  serve({ 'users/customer/merchant/10.json': () => refusal('Try later') });
  await manager.refreshCustomer();
  expect(manager.getCustomer()).toMatchObject({ id: 1, storeCredits: undefined });
});

// Each row holds a label, the stored user type, the sign-in path and the sign-out call. No type
// means a consumer, and any type turns portfolio mode on below.
it.each([
  ['a consumer', undefined, 'users/customer/sign_in.json', 'POST users/customer/logout.json'],
  ['a store user', 'merchant_app_user', 'users/sign_in.json', 'POST users/sign_out.json'],
  ['a representative', 'distributor_user', 'distributor_users/sign_in.json', 'DELETE distributor_users/sign_out.json'],
] as const)('signs %s in and out by his own calls', async (_, type, signInPath, signOutCall) => {
  // The consumer's sign-in path is left to the empty default, because his details come from
  // `full_info.json`. In portfolio mode the sign-in answer itself is the record, so those two
  // paths must return Ann.
  const requests = serve({
    'users/sign_in.json': () => success(ann),
    'distributor_users/sign_in.json': () => success(ann),
  });
  openPage({ actualEntity: { id: 9, type: 'supplier' }, portfolioMode: Boolean(type) });
  const { manager, reload } = start();
  // The type picks the sign-in path, so it has to be stored before `signIn`.
  if (type) manager.storeUserType(type);

  const record = await manager.signIn('ann@x.test', 'secret', 9);
  // `signIn` only fetches the record; the page has no customer until `afterCustomerSignIn` takes
  // it over.
  expect(manager.loggedIn).toBe(false);
  await manager.afterCustomerSignIn(record);
  expect(manager.getCustomer()).toMatchObject(ann);
  expect(requests[0]?.path).toBe(signInPath);

  await manager.signOut();
  expect(requests.map(({ method, path }) => `${method} ${path}`)).toContain(signOutCall);
  // Whatever a business user sees was drawn for him.
  expect(reload).toHaveBeenCalledTimes(type ? 1 : 0);
  // A business user is still set here because the reload that would clear the page is stubbed,
  // while a consumer is removed in place.
  expect(manager.loggedIn).toBe(Boolean(type));
});

it.each(['/checkout?step=2', '/profile?section=store_credit'])('loads %s anew for another customer', async (path) => {
  // Changes the address without loading anything, so that the manager finds itself on this page.
  window.history.replaceState(null, '', path);
  localStorage.setItem('QZ_isGuestCustomerCheckout', 'true');
  const { manager, reload, announced } = start();
  manager.onChange(announced);
  await manager.afterCustomerSignIn(ann);
  expect(localStorage.getItem('QZ_isGuestCustomerCheckout')).toBeNull();
  manager.afterCustomerSignOut();
  // One reload for the sign-in and one for the sign-out. Listeners hear nothing, since the page is
  // built anew anyway.
  expect(reload).toHaveBeenCalledTimes(2);
  expect(announced).not.toHaveBeenCalled();
});

it("leaves a merchant's page as it is, where a browser may have forgotten the customer after a reload", async () => {
  window.ostrelWidget = { hostName: 'https://shop.test' };
  window.history.replaceState(null, '', '/checkout');
  serve({ 'users/customer/merchant/9.json': () => success({ store_credits: 12.5 }) });
  const { manager, reload } = start();
  await manager.afterCustomerSignIn(ann);
  expect(manager.loggedIn).toBe(true);
  // The credit is waited for, as it may arrive after the sign-in is taken over.
  await vi.waitFor(() => expect(manager.getCustomer().storeCredits).toBe(12.5));
  manager.afterCustomerSignOut();
  expect(reload).not.toHaveBeenCalled();
});

describe('a failed sign-out', () => {
  // Just the sign-out is refused. What `current.json` then says about the session decides whether
  // the customer stays.
  const failed = { 'users/customer/logout.json': () => refusal('Try later') };

  it('keeps the customer while the session lives, and says so', async () => {
    const noAnswer = () => Promise.reject(new Error('offline'));
    // The session is confirmed, unanswered, or met by a 502. Only the first proves that it lives,
    // but in doubt the customer is kept too, with one message.
    for (const current of [() => success(ann), noAnswer, () => new Response('', { status: 502 })]) {
      serve({ ...failed, 'users/customer/current.json': current });
      const { manager } = start();
      const toast = vi.spyOn(TestBed.inject(ToastService), 'error').mockReturnValue({ close: vi.fn() });
      await manager.afterCustomerSignIn(ann);
      await manager.signOut();
      expect(manager.loggedIn).toBe(true);
      expect(toast).toHaveBeenCalledOnce();
      toast.mockRestore();
    }
  });

  it('counts as done when the session had ended before', async () => {
    // The server itself says that nobody is signed in, so the refused sign-out has nothing left to
    // end.
    serve({ ...failed, 'users/customer/current.json': () => refusal('Not signed in') });
    const { manager } = start();
    await manager.afterCustomerSignIn(ann);
    await manager.signOut();
    expect(manager.loggedIn).toBe(false);
  });
});

describe('several answers under way', () => {
  it('lets a sign-out win over a load that began before it', async () => {
    let answer!: (value: Answer) => void;
    serve({ 'users/customer/current.json': () => new Promise<Answer>((resolve) => (answer = resolve)) });
    const { manager, announced } = start();
    const load = manager.refreshCustomer();
    // The load must really be under way before the sign-out, or there would be no late answer to
    // ignore.
    await vi.waitFor(() => expect(answer).toBeDefined());
    manager.afterCustomerSignOut();
    // Added after the sign-out so that its announcement isn't counted; any call would come from
    // the outdated answer.
    manager.onChange(announced);
    answer(success({ id: 1 }));
    await load;
    expect(manager.loggedIn).toBe(false);
    expect(announced).not.toHaveBeenCalled();
  });
});

describe('together with the older screens', () => {
  // Stands in for the older screens: `register` keeps the handlers by name, and `hear` calls the
  // one for customer changes as those screens would.
  const connect = async () => {
    const served = new Map<string, (data: never) => unknown>();
    const register = vi.fn((name: string, handler: (data: never) => unknown) => void served.set(name, handler));
    window.ostrelWidget = { utils: { remote_function: { call: () => Promise.resolve(), register } } };
    const parts = start();
    await parts.manager.init();
    // A second `init` must not register the handler again, which the count below checks.
    await parts.manager.init();
    expect(register).toHaveBeenCalledOnce();
    const hear = (record?: object | null) => served.get('Customer_CustomerChanged')!(record as never);
    return { ...parts, hear };
  };

  it('takes over another customer, but does not answer to the one it knows', async () => {
    serve();
    const { manager, announced, hear } = await connect();
    // The older record's own `id` of 77 is not what counts: `customer_id` 1 matches the known
    // customer, so hearing it changes nothing.
    const older = { vornNetCustomer: true, id: 77, customer_id: 1, rawEntity: {}, name: 'Ann', email: 'ann@x.test' };
    manager.onChange(announced);
    // `onChange` has just called the listener for the known customer, and that call must not
    // count.
    announced.mockClear();

    hear(older);
    expect(announced).not.toHaveBeenCalled();
    hear({ ...older, customer_id: 2, creditCards: [{ token: 'c', last_4: '1111' }] });
    // Customer 2 is known by now, so the repetition is not announced, although it lacks the cards.
    hear({ ...older, customer_id: 2 });
    expect(announced).toHaveBeenCalledOnce();
    await expect.poll(() => manager.getCustomer().creditCards?.[0]?.formattedNumber()).toBe('**** **** **** 1111');
    // Null and an empty record both mean nobody. The second adds nothing, so the total is two:
    // customer 2, then nobody.
    hear(null);
    hear({});
    expect(announced).toHaveBeenCalledTimes(2);
    expect(manager.loggedIn).toBe(false);
  });

  it('keeps the store of a representative, of which they know nothing', async () => {
    const merchant = { id: 30, name: 'Corner Wines' };
    openPage({ actualEntity: { id: 9, type: 'distributor' }, portfolioMode: true });
    // The stored type makes the manager load him from `distributor_users.json`, so it must be
    // there before `connect` runs `init`.
    localStorage.setItem('qz_currentEntityUserType', 'distributor_user');
    serve({
      'distributor_users.json': () => success(ann),
      'distributor_users/associations/merchants.json': () => success([merchant]),
    });
    const { manager, announced, hear } = await connect();
    expect(manager.getCustomer().merchant).toMatchObject(merchant);
    expect(JSON.parse(localStorage.getItem('qz_actingAsEntity')!)).toMatchObject({ id: 30, user_id: 1 });
    manager.onChange(announced);
    announced.mockClear();
    // The record describes the same person without a store. Taking it over would lose the
    // merchant, so it must be passed by.
    hear({ vornNetCustomer: true, rawEntity: ann });
    expect(announced).not.toHaveBeenCalled();
  });
});

describe('in the phone app', () => {
  const connectShell = () => {
    const shell = {
      updateAppCustomer: vi.fn(),
      sequenceAppPostLogout: vi.fn(),
      appSpinner: { start: vi.fn(), stop: vi.fn() },
    };
    // The shell and the `isMobileApp` setting are both in place before `start` builds the
    // services.
    window.ostrelWidget = { appServices: shell };
    openPage({ actualEntity: { id: 9, type: 'merchant' }, isMobileApp: true });
    return shell;
  };

  it('hands a customer over once his credit has been asked for, also when it is 0 or unknown', async () => {
    for (const credit of [() => success({ store_credits: 0 }), () => refusal('No credit here')]) {
      const shell = connectShell();
      serve({ 'users/customer/merchant/9.json': credit });
      const { manager } = start();
      // This customer's credit has not been asked for, so the app doesn't get him yet.
      manager.updateCustomer(new CustomerModel({ id: 2 }));
      expect(shell.updateAppCustomer).not.toHaveBeenCalled();

      // The spinner starts once the server has accepted the sign-in and runs on past this call;
      // the hand-over of the customer stops it.
      const record = await manager.signIn('ann@x.test', 'secret', 9);
      expect(shell.appSpinner.start).toHaveBeenCalledOnce();
      await manager.afterCustomerSignIn(record);
      expect(shell.updateAppCustomer).toHaveBeenCalledExactlyOnceWith(manager.getCustomer());
      expect(shell.appSpinner.stop).toHaveBeenCalledOnce();

      manager.afterCustomerSignOut();
      // An empty object tells the app that nobody is signed in.
      expect(shell.updateAppCustomer).toHaveBeenLastCalledWith({});
      expect(shell.sequenceAppPostLogout).toHaveBeenCalledOnce();
    }
  });

  it('stops the spinner when the details of the new customer do not arrive', async () => {
    const shell = connectShell();
    // The sign-in succeeds and starts the spinner, then the details are refused. No customer will
    // follow to end it, so the failing load stops it and passes the refusal on.
    serve({ 'users/customer/full_info.json': () => refusal('Try later') });
    const { manager } = start();
    await expect(manager.signIn('ann@x.test', 'secret', 9)).rejects.toBe('Try later');
    expect(shell.appSpinner.stop).toHaveBeenCalledOnce();
  });
});

it('keeps what the answer to changed details lacks', async () => {
  // The answer names only id and name. E-mail, credit, addresses and cards are missing from it and
  // must survive the merge.
  serve({ 'users/customer.json': () => success({ id: 1, name: 'Anna' }) });
  const { manager } = start();
  await manager.init();
  manager.getCustomer().setAddresses([{ id: 3 }]);
  await manager.updateDetails({ name: 'Anna' });
  expect(manager.getCustomer()).toMatchObject({
    name: 'Anna',
    email: ann.email,
    storeCredits: 0,
    addresses: [{ id: 3 }],
  });
  expect(manager.getCustomer().hasPaymentMethods).toBe(true);
});

it('forgets what a customer has taken back', async () => {
  const known = { ...ann, date_of_birth: '1988-04-12', sms_marketing: true };
  // Null and false in an answer are statements, unlike a missing field: both clear what was known,
  // while the e-mail, which isn't mentioned, stays.
  serve({
    'users/customer/full_info.json': () => success({ customer_user: { customer_info: known } }),
    'users/customer.json': () => success({ id: 1, date_of_birth: null, sms_marketing: false }),
  });
  const { manager } = start();
  await manager.init();
  expect(manager.getCustomer()).toMatchObject({ date_of_birth: '1988-04-12', sms_marketing: true });
  await manager.updateDetails({ date_of_birth: null });
  const { date_of_birth, sms_marketing, email } = manager.getCustomer();
  expect([date_of_birth, sms_marketing, email]).toEqual([undefined, undefined, ann.email]);
});

it('announces the address book after each change of it', async () => {
  // Each answer carries the whole address book, which replaces the known one: 3 and 4 after the
  // addition, only 4 after the deletion.
  const requests = serve({
    'users/customer/address.json': () => success({ addresses: [{ id: 3 }, { id: 4 }], new_address: { id: 4 } }),
    'users/customer/address/3.json': () => success({ addresses: [{ id: 4 }] }),
  });
  const { manager, announced } = start();
  manager.onChange(announced);
  expect(await manager.addAddress({ city: 'Reno' })).toMatchObject({ new_address: { id: 4 } });
  expect(manager.getCustomer().addresses).toHaveLength(2);
  await manager.deleteAddress({ id: 3 });
  expect(announced.mock.lastCall?.[0].addresses).toEqual([{ id: 4 }]);
  expect(requests.at(-1)?.method).toBe('DELETE');
});

it('lists the means of payment again after a change', async () => {
  const requests = serve();
  const { manager } = start();
  const [method] = await manager.listPaymentMethods();
  expect(await manager.setDefaultPaymentMethod(method!)).toHaveLength(1);
  await manager.addPaymentMethod({ paymentGateway: 'adyen', paymentMethodNonce: 'n' });
  // No receiver was given, so the store of the page is filled in. The last request is still the
  // one that adds, so no separate listing came after it.
  expect(requests.at(-1)?.body).toMatchObject({ payment_receiver: '9_merchant', payment_method_nonce: 'n' });
  expect(requests[0]?.query).toContainEqual(['payment_receiver', '9_merchant']);
});

it('drops only the listeners of screens, and lets none of them stop the others', () => {
  const { manager, announced } = start();
  const service = vi.fn();
  const stopped = vi.fn();
  // Registered first, so the others are reached only if its error is caught for each listener.
  manager.onChange(() => {
    throw new Error('broken screen');
  });
  manager.onChange(announced);
  // The third argument marks a listener that outlives `clearOnChangeCallbacks`, which is meant for
  // those of screens.
  manager.onChange(service, false, true);
  // `onChange` returns the function that removes the listener, called here before anything is
  // announced.
  manager.onChange(stopped)();
  manager.updateCustomer();
  manager.clearOnChangeCallbacks();
  manager.updateCustomer();
  // The first update reaches both listeners, the second only the service: one call against two.
  expect(announced).toHaveBeenCalledOnce();
  expect(service).toHaveBeenCalledTimes(2);
  expect(stopped).not.toHaveBeenCalled();
});
