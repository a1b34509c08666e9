/*
 * Drives the login and registration screens in a browser, from key presses down to the bodies of
 * the requests. A simulated server knows one customer, and a test hands it other answers by path
 * where it needs a refusal, a delay or a lost line. The page settings are laid out before each
 * test; a test that needs another kind of page sets them again before it shows a component. What a
 * sign-in leaves behind is read from the injected CustomerManager and compared with what the
 * component emitted. The requests are kept in a list, so the tests can also prove that something
 * was not sent.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { type Answer, type SentRequest, openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { CustomerLoginComponent } from './customer-login.component';
import { CustomerLoginService } from './customer-login.service';
import { CustomerRegisterComponent } from './customer-register.component';
import { LoginService } from './login.service';
import { RegistrationHints } from './registration-hints';

/**
 * The one customer the server knows. Her address and the number 914 555 0111 count as taken;
 * others are free for a new account.
 */
const ANN = { id: 7, name: 'Ann Lee', email: 'ann@example.com' };

/**
 * Keys are the ends of paths. An answer may be a promise, by which a test keeps a request open for
 * as long as it likes.
 */
type Answers = Readonly<Record<string, (request: SentRequest) => Answer | Promise<Answer>>>;

/** A server that knows Ann. Paths are named by their end. */
const openServer = (answers: Answers = {}) =>
  recordRequests((request) => {
    // A test's own answers come before the built-in ones. Because only the end is compared, the
    // key 'sign_in.json' also catches 'users/sign_in.json' and 'openid_sign_in.json'.
    const name = Object.keys(answers).find((path) => request.path.endsWith(path));
    if (name) return answers[name]!(request);
    if (request.path.endsWith('sign_up_availability.json')) {
      // Looks through the values of the body whatever their keys, so one check serves both address
      // and number. The number must have its single blanks, as phoneIn writes it.
      const known = Object.values(request.body ?? {}).some((entry) =>
        [ANN.email, '914 555 0111'].includes(String(entry)),
      );
      // Available means that nobody has it yet, hence the negation: Ann's address gives false and
      // leads to the password, a new one gives true and leads to the registration.
      return success({ sign_up_availability: !known });
    }
    // The sign-in requests bring no name themselves, so the 'Ann Lee' that the tests expect comes
    // from this answer.
    if (request.path.endsWith('full_info.json')) return success({ customer_user: { customer_info: ANN } });
    return success([]);
  });

/**
 * Compares ends of paths as openServer does, so a count for 'sign_in.json' includes the longer
 * paths that end with it.
 */
const sentTo = (requests: readonly SentRequest[], path: string) => requests.filter((sent) => sent.path.endsWith(path));
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
const field = (label: string) => page.getByLabelText(label, { exact: true });
const customer = () => TestBed.inject(CustomerManager).getCustomer();

/**
 * Throws a TypeError, as fetch does when the network fails, so that no response of any status
 * exists.
 */
const noLine = () => {
  throw new TypeError('no line');
};

beforeEach(() => openPage({ merchantId: 9, actualEntity: { id: 9, type: 'merchant' }, isMobileApp: true }));

// Covers the whole way by keyboard: a bad address, a refused password, a second try, and the
// emptied form after the sign-out.
it('signs in by keyboard, once for two presses, and leaves nothing in its fields', async () => {
  // Taken from the front: the first request that is released gets the refusal, the second the
  // success.
  const answers = [refusal('Not correct'), success()];
  // Each sign-in request puts its release here and stays open until the test calls it.
  const held: (() => void)[] = [];
  const requests = openServer({
    'sign_in.json': () => new Promise((give) => held.push(() => give(answers.shift()!))),
  });
  /** No answer comes between the two, however busy the machine is. */
  const pressTwice = async () => {
    await userEvent.keyboard('{Enter}{Enter}');
    // While no request has arrived, shift gives undefined and calling it throws, which makes
    // waitFor try again. It therefore releases exactly one request, once there is one.
    await vi.waitFor(() => held.shift()!());
  };
  const onLogin = vi.fn();
  // Store 12 differs from the page's 9, so the bodies below show that the input wins over the
  // page.
  show(CustomerLoginComponent, { merchantId: 12, onLogin });
  await press('Continue with Email');
  await expect.element(field('Email *')).toHaveFocus();
  await userEvent.keyboard('ann{Enter}');
  await expect.element(page.getByText('Your email is required and must be a valid email.')).toBeVisible();
  await userEvent.keyboard('@example.com{Enter}');
  await expect.element(field('Password *')).toHaveFocus();
  await userEvent.keyboard('mistyped');
  await pressTwice();
  await expect.element(page.getByText('Not correct')).toBeVisible();
  await expect.element(field('Password *')).toHaveFocus();
  // Nothing is typed again: the refused password is still in its field, and so both bodies below
  // hold 'mistyped'.
  await pressTwice();
  await vi.waitFor(() => expect(onLogin).toHaveBeenCalledExactlyOnceWith(customer()));
  expect(customer().name).toBe('Ann Lee');
  // Four presses of Enter must have left two requests. The comparison of lists fails if there is a
  // third.
  expect(sentTo(requests, 'sign_in.json').map(({ body }) => body)).toMatchObject([
    { email: ANN.email, password: 'mistyped', merchant_id: 12 },
    { email: ANN.email, password: 'mistyped', merchant_id: 12 },
  ]);

  // The component is still on the page. Once the customer is signed out, the next person must not
  // find the address of the last one.
  TestBed.inject(CustomerManager).afterCustomerSignOut();
  await press('Continue with Email');
  await expect.element(field('Email *')).toHaveValue('');
});

it('signs in with a code, and goes back to the number that was typed', async () => {
  const requests = openServer();
  const onLogin = vi.fn();
  show(CustomerLoginComponent, { onLogin });
  await press('Continue with Phone');
  // Ten digits, but wrongly grouped: after 914 the pattern wants three digits in a row and meets a
  // 5 and a blank.
  await field('Phone Number').fill('9145 550 111');
  await press('Next');
  await expect.element(page.getByText('Should be xxx xxx xxxx')).toBeVisible();
  // phoneIn turns each run of other characters into one blank and trims the ends, which gives 914
  // 555 0111. That is the number the server knows, so the login goes on to the code.
  await field('Phone Number').fill('(914) 555 - 0111 ');
  // The second click must not ask for another code; the count of two at the end depends on it.
  await page.getByRole('button', { name: 'Next' }).dblClick();
  await expect.element(page.getByText('XXX-XXX-0111')).toBeVisible();
  await press('Wrong phone number?');
  await expect.element(field('Phone Number')).toHaveValue('914 555 0111');
  await press('Next');
  // The blank is dropped on the way: the body below holds 214365.
  await field('Verification code').fill('214 365');
  await press('Login');
  await vi.waitFor(() => expect(onLogin).toHaveBeenCalledOnce());
  // One code for the double click and one for the return to the number.
  expect(sentTo(requests, 'request_token.json')).toHaveLength(2);
  expect(sentTo(requests, 'sign_in.json')[0]?.body).toMatchObject({ phone_number: '914 555 0111', token: '214365' });
});

// The server would call this address free, so a question about it would lead to the registration.
// The full list of paths at the end proves that it is not asked.
it('asks business users for their password at once, and makes no accounts for them', async () => {
  openPage({ portfolioMode: true, actualEntity: { id: 9, type: 'distributor' } });
  const requests = openServer({ 'users/sign_in.json': () => refusal('Not correct') });
  show(CustomerLoginComponent);
  await expect.element(page.getByRole('button', { name: 'Continue with Email' })).toBeVisible();
  // A single button means that neither the phone login nor the registration is offered.
  expect(page.getByRole('button').elements()).toHaveLength(1);
  await press('Continue with Email');
  await field('Email *').fill('theo@example.com');
  await press('Next');
  await field('Password *').fill('corkscrew');
  await press('Login');
  await expect.element(page.getByText('Not correct')).toBeVisible();
  expect(requests.map(({ path }) => path)).toEqual(['users/sign_in.json']);
});

it('signs in through the logins that the phone has, and says why one did not work', async () => {
  type Callback = (answer: unknown) => void;
  // One entry for each tap on the button: first a failure with its reason, then a success that has
  // a serverAuthCode but no accessToken.
  const answers = [
    (_: Callback, failure: Callback) => failure('no such account'),
    (success: Callback) => success({ serverAuthCode: 'code' }),
  ];
  // Must be there before the component is shown, because the component reads the phone's logins
  // once, when it is made.
  window.ostrelNativeBridge = {
    googleLogin: {
      disconnect: (success) => success('gone'),
      login: (_, success, failure) => answers.shift()!(success, failure),
    },
  };
  const requests = openServer();
  const onLogin = vi.fn();
  show(CustomerLoginComponent, { isPhone: true, allowAppleLogin: true, onLogin });
  await press('Sign in with Google');
  await expect.element(page.getByText("We couldn't connect with Google, because: no such account")).toBeVisible();
  // The bridge has only the Google login. Apple stays hidden although allowAppleLogin is set,
  // since both conditions must hold.
  expect(page.getByRole('button', { name: /Facebook|apple/ }).elements()).toEqual([]);
  await press('Sign in with Google');
  await vi.waitFor(() => expect(onLogin).toHaveBeenCalledExactlyOnceWith(customer()));
  // The serverAuthCode has taken the place of the absent accessToken and travels as access_token.
  expect(sentTo(requests, 'openid_sign_in.json')[0]?.body).toMatchObject({ provider: 'google', access_token: 'code' });
});

describe('without an answer', () => {
  // Goes as far as the press on Login and hands back the spy. LoginService asks whether the
  // platform is down only when the shell offers systemIsDown, so it is set before the login.
  const ask = async (answers: Answers) => {
    const systemIsDown = vi.fn();
    window.ostrelWidget = { appServices: { systemIsDown } };
    openServer(answers);
    show(CustomerLoginComponent);
    await press('Continue with Email');
    await field('Email *').fill(ANN.email);
    await press('Next');
    await field('Password *').fill('corkscrew');
    await press('Login');
    return systemIsDown;
  };

  it('says so, and works again', async () => {
    // Fails for the first request only; later ones succeed.
    const lost = vi.fn<() => Answer>(() => success()).mockImplementationOnce(noLine);
    // A refusal from current.json is still an answer. It shows that the platform is up, so the
    // customer gets a message and the shell is not told.
    const systemIsDown = await ask({ 'sign_in.json': lost, 'current.json': () => refusal('Nobody is signed in') });
    await expect.element(page.getByText(/We can't reach the store right now/)).toBeVisible();
    // The fields have kept their values, so one more press is enough.
    await press('Login');
    await vi.waitFor(() => expect(customer().name).toBe('Ann Lee'));
    expect(systemIsDown).not.toHaveBeenCalled();
  });

  it('leaves the app to its shell when the platform answers nothing at all', async () => {
    // Makes a new Response for each request, because the body of one can be read only once.
    const broken = () => new Response('', { status: 502 });
    // Both the sign-in and the question after it get a 502, and only the two together count as an
    // outage.
    const systemIsDown = await ask({ 'sign_in.json': broken, 'current.json': broken });
    await vi.waitFor(() => expect(systemIsDown).toHaveBeenCalledOnce());
  });
});

describe('the registration', () => {
  it('begins with the address that has no account, until the session ends', async () => {
    const requests = openServer({ 'sign_up.json': () => refusal('Choose a longer password') });
    const onGoToRegister = vi.fn();
    const login = show(CustomerLoginComponent, { onGoToRegister });
    await press('Continue with Email');
    await field('Email *').fill('new@example.com');
    await press('Next');
    await vi.waitFor(() => expect(onGoToRegister).toHaveBeenCalledOnce());
    // Both components have a field called 'Email *', so the first goes before the second is shown.
    login.remove();

    const registration = show(CustomerRegisterComponent);
    await expect.element(page.getByRole('heading')).toHaveTextContent(/find an account for new@example.com\. Let/);
    await expect.element(field('Email *')).toHaveValue('new@example.com');
    // One word is not taken as a full name; 'New One' below is.
    await field('Full Name *').fill('New');
    await field('Password *').fill('secret-1');
    await field('Password Confirmation *').fill('secret-2');
    await press('Sign Up');
    await expect.element(page.getByText('Invalid input format')).toBeVisible();
    await expect.element(page.getByText('The passwords should match')).toBeVisible();
    await field('Full Name *').fill('New One');
    // The confirmation already holds secret-2, so changing this field alone makes them match.
    await field('Password *').fill('secret-2');
    await press('Sign Up');
    await expect.element(page.getByText('Choose a longer password')).toBeVisible();
    await expect.element(field('Password *')).toHaveValue('secret-2');
    // The press with invalid fields has sent nothing; the one request is the refused one.
    expect(sentTo(requests, 'sign_up.json')).toHaveLength(1);
    registration.remove();

    // Once the hints are gone, a new registration has no referrer and starts with the plain
    // sentence and an empty address.
    await TestBed.inject(RegistrationHints).forget();
    show(CustomerRegisterComponent);
    await expect.element(page.getByText('Sign up for an account below.')).toBeVisible();
    await expect.element(field('Email *')).toHaveValue('');
  });

  it('shows the store that a person makes the account, with a new challenge for each try', async () => {
    openPage({ merchantId: 9, isMobileApp: true, behaviorConfig: { enable_signup_captcha: true } });
    const passes: (() => void)[] = [];
    // Stands in for the widget: it keeps a function by which the test passes the challenge. The
    // number is read at the time of the call, so with one widget drawn the token is 'person 1'.
    const render = (_: string, { callback }: { callback: (token: string) => void }) =>
      void passes.push(() => callback(`person ${passes.length}`));
    // This reset brings no new token, so after a failure the button has to stay disabled.
    window.turnstile = { render: render as never, reset: vi.fn() };
    document.head.append(Object.assign(document.createElement('meta'), { id: 'cf-turnstile-script' }));
    const requests = openServer({ 'sign_up.json': () => refusal('Choose a longer password') });
    show(CustomerRegisterComponent);
    // The two spreads give four pairs of label and text, filled in this order.
    for (const [label, text] of [
      ...[
        ['Full Name *', 'New One'],
        ['Email *', 'new@example.com'],
      ],
      ...[
        ['Password *', 'secret-1'],
        ['Password Confirmation *', 'secret-1'],
      ],
    ])
      await field(label!).fill(text!);
    const signUp = page.getByRole('button', { name: 'Sign Up' });
    // All fields are filled, so only the open challenge can hold the button back.
    await expect.element(signUp).toBeDisabled();
    passes[0]!();
    await signUp.click();
    await expect.element(page.getByText('Choose a longer password')).toBeVisible();
    // The refusal has used up the token, and the form waits for another one.
    await expect.element(signUp).toBeDisabled();
    expect(sentTo(requests, 'sign_up.json')[0]?.body).toMatchObject({ qz_captcha_token: 'person 1' });
  });

  it('makes an account with the code that comes to an unknown number', async () => {
    const requests = openServer();
    // Left before the component is made, because its constructor reads the hints. The referrer
    // 'phone_login' chooses the way by code.
    await TestBed.inject(RegistrationHints).leave('phone_login', { phoneNumber: '914 555 0179' });
    const onRegister = vi.fn();
    show(CustomerRegisterComponent, { onRegister });
    await expect.element(field('Mobile Number *')).toHaveValue('914 555 0179');
    await field('Full Name *').fill('Ann Lee');
    await field('Email *').fill(ANN.email);
    await press('Send me a verification code');
    await page.getByRole('button', { name: 'Resend' }).click();
    await expect.element(page.getByText('We have sent you another sms')).toBeVisible();
    await field('Verification code').fill('214365');
    await press('Verify');
    await vi.waitFor(() => expect(onRegister).toHaveBeenCalledExactlyOnceWith(customer()));
    // The first code and the resent one.
    expect(sentTo(requests, 'request_token.json')).toHaveLength(2);
  });
});

it('takes back whom the cookies know, and says nothing when they know nobody', async () => {
  // Each cookieLogin uses up one: the first finds Ann, the second is refused.
  const answers = [success(), refusal('Nobody is signed in')];
  openServer({ 'current.json': () => answers.shift()! });
  const login = TestBed.inject(LoginService);
  expect((await login.cookieLogin())?.name).toBe('Ann Lee');
  // The reason reaches the caller as it is, and the next line checks that no message shows it.
  await expect(login.cookieLogin()).rejects.toBe('Nobody is signed in');
  expect(page.getByText('Nobody is signed in').query()).toBeNull();
});

it('asks in a dialog for a customer, and gives nobody when it is cancelled', async () => {
  openServer();
  const logins = TestBed.inject(CustomerLoginService);
  // Both outcomes are handled at once, before the button is pressed, so the rejection never goes
  // unhandled.
  const cancelled = logins.initiateLogin(9).then(
    () => 'somebody',
    () => 'nobody',
  );
  await press('Cancel');
  expect(await cancelled).toBe('nobody');

  const asked = logins.initiateLogin(9);
  // Goes to the registration and back first, to show that the same dialog still ends with a
  // customer.
  await page.getByRole('button', { name: 'Sign Up' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  await press('Continue with Email');
  await field('Email *').fill(ANN.email);
  await press('Next');
  await field('Password *').fill('corkscrew');
  await press('Login');
  expect((await asked).name).toBe('Ann Lee');
  // The class that marks an open dialog begins with 'customer-login' and must be gone after both
  // outcomes.
  expect(document.body.className).not.toContain('customer-login');
});
