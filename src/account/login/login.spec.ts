/*
 * Runs the login in a real browser page against a server that is played by `openServer`, from the
 * selector alone up to the whole login page and the phone app. A test opens a page, sets the
 * answers that matter to it, shows a component and then acts as a user would. It judges by what is
 * on the page, by the requests that were recorded and by the customer that `CustomerManager`
 * holds. `openPage` comes first in each test that shows something, since the configuration it gets
 * decides which views and buttons appear.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { GlobalConfig } from '../../core/configuration/global-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { type Answer, type SentRequest, openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { pageExit } from '../../shared/leave-page';
import { LoginFlow } from './login-flow';
import { LoginPageComponent } from './login-page.component';
import { LoginSelectorComponent } from './login-selector.component';

const ANN = { id: 7, name: 'Ann', email: 'ann@example.com' };

/**
 * The key is the end of a path. An answer gets the request, so it may depend on the body, and it
 * may be a promise that the test settles later.
 */
type Answers = Readonly<Record<string, (request: SentRequest) => Answer | Promise<Answer>>>;

/** A server that knows Ann. Paths are named by their end. */
const openServer = (answers: Answers = {}) =>
  recordRequests((request) => {
    // The first key that fits wins, and a test's answers come before the defaults below. Since
    // only the end is compared, `sign_in.json` would catch `openid_sign_in.json` as well.
    const name = Object.keys(answers).find((path) => request.path.endsWith(path));
    if (name) return answers[name]!(request);
    // No availability means that the address or number already has an account, so tests are led to
    // a login unless they answer otherwise.
    if (request.path.endsWith('sign_up_availability.json')) return success({ sign_up_availability: false });
    if (request.path.endsWith('full_info.json')) return success({ customer_user: { customer_info: ANN } });
    return success([]);
  });

/**
 * Exact names keep buttons with similar words apart, such as "Sign In" and "Sign in with Google".
 */
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
const fill = (label: string, text: string) => page.getByLabelText(label, { exact: true }).fill(text);
const sentTo = (requests: readonly SentRequest[], path: string) => requests.filter((sent) => sent.path.endsWith(path));

/** A request whose answer comes when the test gives it, which is never before somebody has asked. */
function heldAnswer() {
  // Set while a request is waiting for its answer, and undefined otherwise.
  let resolve: ((answer: Answer) => void) | undefined;
  return {
    ask: () => new Promise<Answer>((settle) => (resolve = settle)),
    answer: async (answer: Answer) => {
      await vi.waitFor(() => expect(resolve).toBeDefined(), { timeout: 10_000 });
      resolve!(answer);
      // Forgotten, so that a second `answer` waits for a second request. Otherwise it would settle
      // the first promise again, which does nothing, and the second request would hang.
      resolve = undefined;
    },
  };
}

let leave: ReturnType<typeof vi.spyOn>;
// Leaving is only recorded here: a real change of address would take the browser away from the
// running test.
beforeEach(() => {
  leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
});

it('makes a customer of who goes back while he is signed in', async () => {
  openPage({}, '/login');
  const signIn = heldAnswer();
  openServer({ 'sign_in.json': signIn.ask });
  show(LoginSelectorComponent);
  await press('Continue with Email');
  await expect.element(page.getByLabelText('Email')).toHaveFocus();
  await userEvent.keyboard('ann@example.com{Enter}');
  await expect.element(page.getByLabelText('Password')).toHaveFocus();
  await userEvent.keyboard('secret{Enter}');
  await expect.element(page.getByRole('button', { name: 'Sign In' })).toBeDisabled();
  await press('Go Back');
  await expect.element(page.getByRole('heading')).toHaveFocus();
  await expect.element(page.getByText('Still signing you in...')).toBeVisible();

  // The answer comes only after the password view has been left. The sign-in must therefore not
  // depend on the form that started it. The name is then read from the default answer of
  // `full_info.json`.
  await signIn.answer(success());
  await vi.waitFor(() => expect(TestBed.inject(CustomerManager).getCustomer().name).toBe('Ann'));
});

it('says why a sign-in failed, also to who went back meanwhile, and forgets it in the next view', async () => {
  openPage({}, '/login');
  const signIn = heldAnswer();
  openServer({ 'sign_in.json': signIn.ask });
  show(LoginSelectorComponent);
  await press('Continue with Email');
  await fill('Email', 'ann@example.com');
  await press('Next');
  await fill('Password', 'wrong');
  await press('Sign In');
  await signIn.answer(refusal('Not correct'));
  await expect.element(page.getByRole('alert')).toHaveTextContent('Not correct');
  await expect.element(page.getByLabelText('Password')).toHaveAccessibleDescription('Not correct');

  // The password is still in its field after the refusal, so pressing the button is enough for a
  // second request. The user goes back before it is answered, and the words must still reach him.
  await press('Sign In');
  await press('Go Back');
  await signIn.answer(refusal('Still not correct'));
  await expect.element(page.getByRole('alert')).toHaveTextContent('Still not correct');
  await press('Continue with Phone');
  await expect.element(page.getByLabelText('Phone number')).toBeVisible();
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
});

it('sends one code at a time, and says that it was sent once the server has taken it', async () => {
  openPage({}, '/login');
  // Holds one resolver for each request for a code, so its length counts the requests and each can
  // be answered at a chosen moment.
  const codes: ((answer: Answer) => void)[] = [];
  const requests = openServer({
    'request_token.json': () => new Promise<Answer>((resolve) => codes.push(resolve)),
    'sign_in.json': () => refusal('Wrong code'),
  });
  show(LoginSelectorComponent);
  await press('Continue with Phone');
  await fill('Phone number', '(914) 555-0111');
  // The second click falls while the first request is still open and must not send another. The
  // greeting stays away until that request has been answered.
  await page.getByRole('button', { name: 'Next' }).dblClick();
  await vi.waitFor(() => expect(codes).toHaveLength(1));
  expect(page.getByText('Welcome back!').query()).toBeNull();
  codes[0]!(success());

  // The blanks are there on purpose: the form strips them all, so " 214 365 " reaches the server
  // as "214365", which the last line checks.
  await fill('Verification code', ' 214 365 ');
  await press('Login');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Wrong code');
  await page.getByRole('button', { name: 'Send a new code' }).dblClick();
  // Two in all: the first code and one more, although the button was clicked twice.
  await vi.waitFor(() => expect(codes).toHaveLength(2));
  codes[1]!(success());
  await expect.element(page.getByText("We've sent it again.")).toBeVisible();

  // The owner of a known number is asked for neither email nor name, so both are null in the first
  // request and in the repeated one.
  const known = { email: null, name: null, phone_number: '(914) 555-0111' };
  expect(sentTo(requests, 'request_token.json').map(({ body }) => body)).toEqual([
    expect.objectContaining(known),
    expect.objectContaining(known),
  ]);
  expect(sentTo(requests, 'sign_in.json')[0]?.body).toMatchObject({ token: '214365' });
});

it('knows the account of a number that is corrected among the details of a new one', async () => {
  openPage({}, '/login');
  // The only number with an account. The one ending in 0110 counts as new and leads to the
  // details; changing it to this one makes the form ask again, and the answer turns the sign-up
  // into a login.
  const own = '(914) 555-0111';
  const requests = openServer({
    'sign_up_availability.json': ({ body }) => success({ sign_up_availability: body!['phone_number'] !== own }),
  });
  show(LoginSelectorComponent);
  await press('Continue with Phone');
  await fill('Phone number', '(914) 555-0110');
  await press('Next');
  await fill('Full name', 'Ann');
  await fill('Email', 'ann@example.com');
  await fill('Phone number', own);
  await press('Sign In');
  await expect.element(page.getByText('Welcome back!')).toBeVisible();
  // Just the code for the login: the form must stop there and not also request one for a new
  // account.
  expect(sentTo(requests, 'request_token.json')).toHaveLength(1);
});

it('asks who is signed in when the answer to a code got lost, since a code works once', async () => {
  openPage({}, '/login');
  const requests = openServer({
    'sign_in.json': () => {
      // Thrown, not refused: the server may have accepted the code although its answer never
      // arrived. Sending it again could then fail, so the customer is looked up instead, and
      // `sign_in.json` is asked only once.
      throw new TypeError('no line');
    },
  });
  show(LoginSelectorComponent);
  await press('Continue with Phone');
  await fill('Phone number', '(914) 555-0111');
  await press('Next');
  await fill('Verification code', '214365');
  await press('Login');
  await vi.waitFor(() => expect(TestBed.inject(CustomerManager).getCustomer().name).toBe('Ann'));
  expect(sentTo(requests, 'sign_in.json')).toHaveLength(1);
});

it('announces a representative together with the store that he acts for', async () => {
  localStorage.setItem('qz_currentEntityUserType', 'distributor_user');
  openPage({ portfolioMode: true, actualEntity: { id: 9, type: 'distributor' } }, '/login');
  openServer({ 'associations/merchants.json': () => success([{ id: 5, name: 'The Bar' }]) });
  // Records each announcement. A single entry with both names proves that the customer wasn't
  // announced first without his store and then again with it.
  const announced: unknown[] = [];
  TestBed.inject(CustomerManager).onChange(({ name, merchant }) => announced.push([name, merchant?.name]));
  // The sign-in itself is a resolved promise, so that only the steps after it are tested.
  await TestBed.inject(LoginFlow).signIn(ANN.email, () => Promise.resolve(ANN));
  expect(announced).toEqual([['Ann', 'The Bar']]);
});

describe('a new address', () => {
  // Goes as far as the view that follows a free address. The availability is true here, against
  // the default, and `behavior` decides which view comes next.
  const signUp = async (behavior: GlobalConfig['behaviorConfig']) => {
    openPage({ behaviorConfig: behavior }, '/login');
    const requests = openServer({
      'sign_up_availability.json': () => success({ sign_up_availability: true }),
      'sign_up.json': () => refusal('Choose a longer password'),
    });
    show(LoginSelectorComponent);
    await press('Continue with Email');
    await fill('Email', 'new@example.com');
    await press('Next');
    return requests;
  };

  it('makes an account, whose captcha is asked anew after a refusal while the fields keep their text', async () => {
    // Passes the captcha as soon as it is rendered. The `reset` beside it does nothing, so no
    // second token comes after the refusal.
    const render = vi.fn((_place: string, options: { callback: (token: string) => void }) =>
      options.callback('passed'),
    );
    window.turnstile = { render: render as never, reset: vi.fn() };
    document.head.append(Object.assign(document.createElement('meta'), { id: 'cf-turnstile-script' }));
    const requests = await signUp({ enable_signup_captcha: true });
    await fill('Full Name *', 'New One');
    await fill('Password *', 'short');
    // Only the repeated password is missing at this point.
    await expect.element(page.getByRole('button', { name: 'Create Account' })).toBeDisabled();
    await fill('Confirm Password *', 'short');
    await press('Create Account');
    await expect.element(page.getByRole('alert')).toHaveTextContent('Choose a longer password');
    await expect.element(page.getByLabelText('Full Name *')).toHaveValue('New One');
    // Disabled again because the captcha has no new token, although all the fields are still
    // filled in.
    await expect.element(page.getByRole('button', { name: 'Create Account' })).toBeDisabled();
    expect(sentTo(requests, 'sign_up.json')[0]?.body).toMatchObject({
      email: 'new@example.com',
      name: 'New One',
      qz_captcha_token: 'passed',
    });
  });

  it('leads to a phone number where the store wants one', async () => {
    await signUp({ should_force_phone_sign_up: true });
    // The address typed in the email view has been carried over into the phone form and needn't be
    // typed again.
    await expect.element(page.getByLabelText('Email')).toHaveValue('new@example.com');
    await expect.element(page.getByLabelText('Phone number')).toBeVisible();
  });
});

describe('the login page', () => {
  it.each([
    { isMobileApp: false, level: 1 },
    { isMobileApp: true, level: 2 },
  ])(
    'has a title of level $level, since a screen of the app has its own: $isMobileApp',
    async ({ isMobileApp, level }) => {
      openPage({ isMobileApp }, '/login');
      openServer();
      show(LoginPageComponent);
      TestBed.inject(CustomerManager).updateCustomer(new CustomerModel());
      await expect.element(page.getByRole('heading', { level, name: 'Login / Create an Account' })).toBeVisible();
    },
  );

  it('hands over each customer once, and nobody after it has left', async () => {
    openPage({ isMobileApp: true }, '/login');
    openServer();
    const customers = TestBed.inject(CustomerManager);
    // This customer is there before the page is shown and must be handed over all the same, which
    // makes the first call.
    customers.updateCustomer(new CustomerModel(ANN));
    const onLoginCallback = vi.fn();
    const shown = show(LoginPageComponent, { onLoginCallback });
    await vi.waitFor(() => expect(onLoginCallback).toHaveBeenCalledTimes(1));
    // Repeats the same customer and must not count. The next one has another id and does, so the
    // total is two and not three.
    customers.updateCustomer();
    customers.updateCustomer(new CustomerModel({ ...ANN, id: 8 }));
    expect(onLoginCallback).toHaveBeenCalledTimes(2);
    shown.remove();
    customers.updateCustomer(new CustomerModel(ANN));
    expect(onLoginCallback).toHaveBeenCalledTimes(2);
    expect(leave).not.toHaveBeenCalled();
  });

  // `link` is the answer to whether the distributor knows the store, and `left` how often the page
  // is left. A refusal keeps the user at the verification, while a 502 tells nothing about the
  // link and lets him through. A representative of the distributor is let through without the
  // question.
  it.each([
    { who: 'of a linked store', type: 'merchant_app_user', link: success({}), left: 1 },
    { who: 'of a store that the distributor does not know', type: 'merchant_app_user', link: refusal('No'), left: 0 },
    {
      who: 'of a store whose link nobody can tell',
      type: 'merchant_app_user',
      link: new Response('', { status: 502 }),
      left: 1,
    },
    { who: 'who represents the distributor', type: 'distributor_user', link: refusal('No'), left: 1 },
  ])('leads a user $who back: $left', async ({ type, link, left }) => {
    localStorage.setItem('qz_currentEntityUserType', type);
    openPage({ portfolioMode: true, actualEntity: { id: 9, type: 'distributor' } }, '/login');
    const requests = openServer({ 'entities/distributors/9.json': () => link });
    const shown = show(LoginPageComponent);
    TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ ...ANN, merchant: { id: 5 } }));
    const questions = () => sentTo(requests, 'entities/distributors/9.json');
    // The verification asks once more.
    await vi.waitFor(() => expect(questions().length > 0).toBe(type === 'merchant_app_user'));
    await shown.settled();
    await vi.waitFor(() => expect(leave).toHaveBeenCalledTimes(left));
    // The opposite of leaving: with `left` 0 the verification is shown once, with 1 it is absent.
    await vi.waitFor(() => expect(page.getByText('Account Verification').elements()).toHaveLength(1 - left));
  });
});

describe('in the phone app', () => {
  // Plays the app around the page. The bridge always has a Google and an Apple login, so what
  // differs between phones comes from `platform` alone.
  const openPhone = (platform: string) => {
    openPage({ isMobileApp: true, appBundleId: 'example.app' }, '/login');
    const googleLogin = {
      disconnect: (success: (answer: unknown) => void) => success('gone'),
      login: vi.fn((_: object, success: (answer: unknown) => void) => success({ serverAuthCode: 'code' })),
    };
    const appleLogin = { signIn: (_: object, success: (answer: unknown) => void) => success({ identityToken: 'id' }) };
    window.ostrelNativeBridge = { googleLogin, appleLogin };
    window.ostrelWidget = { appServices: { isAppPlatform: (name: string) => name === platform } };
    return { googleLogin, requests: openServer({ 'openid_sign_in.json': () => refusal('We don’t know you') }) };
  };

  it('signs in through the logins of the phone, and says when the server refuses', async () => {
    const { requests } = openPhone('iOS');
    show(LoginSelectorComponent);
    await press('Sign in with Google');
    await expect.element(page.getByRole('alert')).toHaveTextContent('We don’t know you');
    expect(page.getByTitle(/Continue with/).query()).toBeNull();
    await press('Sign in with Apple');
    await vi.waitFor(() =>
      expect(sentTo(requests, 'openid_sign_in.json').map(({ body }) => body)).toMatchObject([
        { provider: 'google', access_token: 'code', bundle_id: 'example.app' },
        { provider: 'apple', identityToken: 'id', bundle_id: 'example.app' },
      ]),
    );
  });

  it('stays as it was when somebody closes the phone’s login, and has no Apple button on other phones', async () => {
    const { googleLogin, requests } = openPhone('Android');
    // A closed login may never call back. Nothing may wait for it: the email view still opens, and
    // no request has been sent.
    googleLogin.login.mockImplementation(() => undefined);
    show(LoginSelectorComponent);
    await press('Sign in with Google');
    await vi.waitFor(() => expect(googleLogin.login).toHaveBeenCalled());
    await press('Continue with Email');
    await expect.element(page.getByLabelText('Email')).toHaveFocus();
    expect(page.getByRole('button', { name: 'Sign in with Apple' }).query()).toBeNull();
    expect(requests).toEqual([]);
  });
});
