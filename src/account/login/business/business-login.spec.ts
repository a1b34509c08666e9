/*
 * Tests how business customers sign up, have a store verified and sign in, by pressing and typing
 * in the shown components as a user would. Requests are recorded and answered by the test, which
 * then compares alerts, focus, field values and request bodies. The helpers share the page opened
 * before each test, with distributor 9, and the form data of one person; openSignUp and
 * fillAllButAddress bring a form to the point where a test begins. The last group runs LoginFlow
 * directly, with spies on what it may do next.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CartManager } from '../../../core/cart/cart-manager';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { CustomerModel } from '../../../core/models/customer';
import { type Answer, type SentRequest, openPage, recordRequests, refusal, show, success } from '../../../core/testing';
import { ElementActionsService } from '../../../kit/actions/element-actions.service';
import { sampleMaps } from '../../../kit/maps/testing/sample-maps';
import { pageExit } from '../../../shared/leave-page';
import { LoginFlow } from '../login-flow';
import { LoginPageComponent } from '../login-page.component';
import { LoginSelectorComponent } from '../login-selector.component';
import type { SignupParams } from './signup-params';
import { WholesaleSignupFormComponent } from './wholesale-signup-form.component';
import { WholesaleSignupComponent } from './wholesale-signup.component';
import { WholesaleVerificationComponent } from './wholesale-verification.component';

/**
 * Has markup in it, so that a test can tell advice that is rendered from advice that is printed
 * with its tags.
 */
const ADVICE = 'Please <b>call us</b>.';
const BAR = { id: 5, name: 'The Bar', address: { full_address: '3 Quay Row' } };

const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
/**
 * Exact, because "Password *" is also a part of "Confirm Password *".
 */
const fill = (label: string, text: string) => page.getByLabelText(label, { exact: true }).fill(text);
/**
 * Compares the end of the path, so tests need not spell out what stands before it. The list is
 * empty when nothing was sent, which is how tests prove that a request was held back.
 */
const bodies = (requests: readonly SentRequest[], path: string) =>
  requests.filter((sent) => sent.path.endsWith(path)).map(({ body }) => body);

// The distributor's id comes back as distributor_id 9 in the request bodies and in the paths that
// ask for availability. A test that needs another configuration opens the page again.
beforeEach(() => {
  localStorage.setItem('qz_currentEntityUserType', 'merchant_app_user');
  openPage(
    { portfolioMode: true, actualEntity: { id: 9, type: 'distributor' }, merchantId: 7, signupErrorMessage: ADVICE },
    '/login',
  );
});

/**
 * The phone number is typed with country code and punctuation; the form has to bring it down to
 * 9145550188. The email is left to the component's input and the terms to the caller, since
 * without them nothing is sent.
 */
async function fillForm(): Promise<void> {
  await fill('First Name *', 'Mona');
  await fill('Last Name *', 'Reed');
  await fill('Phone Number *', '+1 (914) 555-0188');
  await fill('Liquor License Number *', 'OP-17');
  await fill('Password *', 'corkscrew');
  await fill('Confirm Password *', 'corkscrew');
}

/**
 * Presses Create Account twice: first without the terms, to prove that nothing goes out, then with
 * them. Answers are found by the end of the path, and other paths get an empty success. They are
 * functions, so a test can change its answer between two requests.
 */
async function openSignUp(answers: Readonly<Record<string, () => Answer>>) {
  const requests = recordRequests(({ path }) => {
    const name = Object.keys(answers).find((end) => path.endsWith(end));
    return name ? answers[name]!() : success({});
  });
  show(WholesaleSignupComponent, { email: 'mona@bar.example', validationMethod: 'license_and_account_number' });
  await fillForm();
  await press('Create Account');
  // Waiting for the alert makes sure that the press has been dealt with before the requests are
  // counted.
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent(/^You need to agree to our terms of service to proceed$/);
  expect(bodies(requests, 'wholesale_sign_up.json')).toEqual([]);
  await page.getByRole('checkbox').click();
  await press('Create Account');
  return requests;
}

it('finds the form as it was on the way back from the stores, but for the terms', async () => {
  const requests = await openSignUp({ 'wholesale_sign_up.json': () => success({ merchants: [BAR] }) });
  await expect.element(page.getByRole('heading', { name: 'The Bar' })).toBeVisible();
  await press('Back');
  // The button that was pressed is gone with the list of stores, so the focus has to land in the
  // form.
  await expect.element(page.getByLabelText('First Name *')).toHaveFocus();
  await expect.element(page.getByLabelText('Phone Number *')).toHaveValue('9145550188');
  await expect.element(page.getByLabelText('Liquor License Number *')).toHaveValue('OP-17');
  await expect.element(page.getByLabelText('Confirm Password *')).toHaveValue('corkscrew');
  await expect.element(page.getByRole('checkbox')).not.toBeChecked();
  // The password is back in the form, yet neither storage may hold it.
  expect(JSON.stringify([localStorage, sessionStorage])).not.toContain('corkscrew');
  // Matching a whole array fixes its length too: one request, from the second press. The account
  // number was left empty and goes out as such.
  expect(bodies(requests, 'wholesale_sign_up.json')).toMatchObject([
    { email: 'mona@bar.example', phone_number: '9145550188', external_account_id: '', distributor_id: 9 },
  ]);
});

it('makes a new store for whom none was found, and then forgets the password', async () => {
  // The answer function reads this variable at each request, so the first try is refused and the
  // second, after the change below, succeeds.
  let answer: Answer = refusal('The line is busy');
  const requests = await openSignUp({
    'wholesale_sign_up.json': () => success({ merchants: [] }),
    'take_ownership_over_merchant.json': () => answer,
  });
  await press('create a new one');
  await expect.element(page.getByRole('alert')).toHaveTextContent(/^The line is busy$/);
  answer = success('Please sign in');
  await press('create a new one');
  await expect.element(page.getByText('Please sign in')).toHaveFocus();
  expect(page.getByText('Account is not listed?').query()).toBeNull();
  // Skips the refused request and looks at the second, which still has to carry the password: it
  // is forgotten after the success, not after the failure.
  const [, sent] = bodies(requests, 'take_ownership_over_merchant.json');
  expect(sent).toMatchObject({ first_name: 'Mona', password: 'corkscrew', listPossibleMerchants: null });
  // No store was chosen, so the id is undefined and must not show up in the body.
  expect(sent).not.toHaveProperty('merchant_id');
  await press('Back');
  await expect.element(page.getByLabelText('Password *', { exact: true })).toHaveValue('');
});

// The advice follows the first refusal alone. Where the account or the store is already there, the
// server's own words have to stand by themselves.
it.each([
  ['We don’t know this license', 'We don’t know this license Please call us.'],
  ['For Mona an account already exists', 'For Mona an account already exists'],
  ['The Bar has already signed up', 'The Bar has already signed up'],
])('answers "%s" with the advice of the store where it helps', async (refused, shown) => {
  await openSignUp({ 'wholesale_sign_up.json': () => refusal(refused) });
  await expect.element(page.getByRole('alert')).toHaveTextContent(shown);
  // toHaveTextContent is content with a part of the text, so it serves to wait. Only this
  // comparison of the whole, with white space collapsed, proves that no advice was added.
  expect(page.getByRole('alert').element().textContent.trim().replace(/\s+/g, ' ')).toBe(shown);
});

it('sends the address that was chosen, or what is typed where no map can be asked', async () => {
  const { geocode, predict } = sampleMaps('12 Quay Row, Ellery, NY 10987');
  recordRequests(() => success({}));
  const paramsChanged = vi.fn();
  show(WholesaleSignupFormComponent, { showAddressInput: true, paramsChanged });
  const address = page.getByLabelText('Enter store address');
  // The address in the params that the form reported last, or undefined before its first report.
  const told = () => (paramsChanged.mock.lastCall?.[0] as SignupParams | undefined)?.address;
  await address.fill('12');
  await page.getByRole('option').click();
  await vi.waitFor(() => expect(told()).toBe('12 Quay Row, Ellery, NY 10987, USA'));
  // Changing the text after a choice makes the choice void, so the form reports no address until
  // there is a new one.
  await userEvent.keyboard('{Backspace}{Tab}');
  await vi.waitFor(() => expect(told()).toBe(''));

  // From here both the suggestions and the lookup are refused. Nothing can be chosen then, so the
  // typed text has to be taken as it stands.
  predict.mockImplementation((_, done) => done(null, 'REQUEST_DENIED'));
  geocode.mockImplementation((_, done) => done(null, 'REQUEST_DENIED'));
  await address.fill('7 New Street');
  await expect.element(page.getByText('Address suggestions are not available')).toBeVisible();
  await userEvent.keyboard('{Tab}');
  await vi.waitFor(() => expect(told()).toBe('7 New Street'));
});

/** Gives what is sent from then on. */
async function fillAllButAddress() {
  // Recording starts before the form is shown, so the list also has whatever it sends early on.
  const requests = recordRequests(() => success('Please sign in'));
  show(WholesaleSignupFormComponent, {
    showAddressInput: true,
    email: 'mona@bar.example',
    validationMethod: 'license',
  });
  await fillForm();
  await page.getByRole('checkbox').click();
  return requests;
}

it('sends the address that was typed without a choice, but none that nobody knows', async () => {
  sampleMaps('12 Quay Row, Ellery, NY 10987');
  const requests = await fillAllButAddress();
  // The sample maps don't know this zip code. The single body expected at the end proves that this
  // try sent nothing.
  await page.getByLabelText('Enter store address').fill('99999');
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('alert')).toHaveTextContent('We could not find this zip code.');
  await page.getByLabelText('Enter store address').fill('12');
  // Waits for the suggestion, so that Enter is pressed while one is on offer but not taken. The
  // form still has to send the full address for "12".
  await expect.element(page.getByRole('option')).toBeVisible();
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByText('Please sign in')).toBeVisible();
  expect(bodies(requests, 'wholesale_sign_up.json')).toMatchObject([{ address: '12 Quay Row, Ellery, NY 10987, USA' }]);
});

it('goes on with a suggestion that is taken after the typed address could not be looked up', async () => {
  const { geocode } = sampleMaps('12 Quay Row, Ellery, NY 10987');
  const requests = await fillAllButAddress();
  // Fails one lookup only; the next one gets the sample's answer again.
  geocode.mockImplementationOnce((_, done) => done(null, 'ERROR'));
  await page.getByLabelText('Enter store address').fill('12');
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Please try again');
  // The text is still "12", so a click has to be enough to offer the suggestion again.
  await page.getByLabelText('Enter store address').click();
  await page.getByRole('option').click();
  await press('Create Account');
  await expect.element(page.getByText('Please sign in')).toBeVisible();
  expect(bodies(requests, 'wholesale_sign_up.json')).toMatchObject([{ address: '12 Quay Row, Ellery, NY 10987, USA' }]);
});

it('verifies a store by what the distributor asks for', async () => {
  const requests = recordRequests(() => success('You can order now'));
  const shown = show(WholesaleVerificationComponent, { validationMethod: 'license' });
  // Without a digit the licence does not fit the field's pattern, so Next must not send it.
  await fill('Liquor License Number *', 'OP-');
  await press('Next');
  // Lets the component finish its work first; an empty list would prove little right after the
  // press.
  await shown.settled();
  expect(requests).toEqual([]);
  await expect.element(page.getByText(/not linked/)).toBeVisible();
  await fill('Liquor License Number *', 'OP-17');
  await press('Next');
  await expect.element(page.getByText('You can order now')).toBeVisible();
  await expect.element(page.getByText(/not linked/)).not.toBeInTheDocument();
  // With no method named, neither number is asked for, and Next has to work without any field.
  shown.give({ validationMethod: '' });
  await expect.element(page.getByLabelText('Liquor License Number *')).not.toBeInTheDocument();
  await press('Next');
  // "OP-17" goes out as "17". The second request has an empty licence, because its field was gone
  // by then. Polling is needed as the last press is not awaited any further.
  await expect
    .poll(() => bodies(requests, 'wholesale_link_creation.json'))
    .toMatchObject([
      { license_number: '17', external_account_id: '', distributor_id: 9 },
      { license_number: '', external_account_id: '', distributor_id: 9 },
    ]);
});

it('tells a representative without an account whom to ask, and asks anew as what one comes', async () => {
  // True says that the email is still free to sign up with, so there is no account to ask a
  // password for.
  recordRequests(() => success({ sign_up_availability: true }));
  show(LoginSelectorComponent);
  await press("I'm a Sales Rep");
  await fill('Email', 'new@rep.example');
  await press('Next');
  await expect.element(page.getByText(/^You don’t have a Sales rep account yet/)).toBeVisible();
  await expect.element(page.getByRole('heading', { name: 'Login / Signup as a sales rep' })).toHaveFocus();
  // Going back has to clear the first choice, or the heading would still speak of a sales rep.
  await press('Go Back');
  await press("I'm a Customer");
  await expect.element(page.getByRole('heading', { name: 'Login / Signup as a customer' })).toBeVisible();
});

// The role decides the path of both requests and the key that wraps the credentials. An offer to
// send the confirmation again is expected for customers alone.
it.each([
  {
    as: "I'm a Customer",
    asked: 'distributors/9/merchant_app_user/sign_up_availability.json',
    signedIn: 'users/sign_in.json',
    body: { user: { email: 'ann@bar.example', password: 'corkscrew' } },
    resends: 1,
  },
  {
    as: "I'm a Sales Rep",
    asked: 'distributors/9/distributor_user/sign_up_availability.json',
    signedIn: 'distributor_users/sign_in.json',
    body: { distributor_user: { email: 'ann@bar.example', password: 'corkscrew' } },
    resends: 0,
  },
])('signs in who says $as', async ({ as, asked, signedIn, body, resends }) => {
  // Availability is false, so the account exists and the password is asked for. The sign-in itself
  // is then refused, to bring up the alert.
  const requests = recordRequests(({ path }) =>
    path.endsWith('sign_in.json') ? refusal('Confirm your address') : success({ sign_up_availability: false }),
  );
  show(LoginSelectorComponent);
  await press(as);
  await fill('Email', 'ann@bar.example');
  await press('Next');
  await fill('Password', 'corkscrew');
  await press('Sign In');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Confirm your address');
  expect(page.getByRole('button', { name: /Resend it/ }).elements()).toHaveLength(resends);
  // Fixes number and order: first the question about the email, then the sign-in.
  expect(requests.map(({ path }) => path)).toEqual([expect.stringMatching(asked), expect.stringMatching(signedIn)]);
  expect(requests[1]!.body).toMatchObject(body);
});

describe('whoever has signed in for a store', () => {
  // Signs in for BAR, on the web or in the phone app. The link is the answer about distributor 9:
  // a refusal means that it does not know the store. Gives the spies and the customer as he stands
  // afterwards.
  const signIn = async (isMobileApp: boolean, link: Answer) => {
    openPage({ portfolioMode: true, isMobileApp, actualEntity: { id: 9, type: 'distributor' } }, '/login');
    recordRequests(({ path }) => (path.endsWith('entities/distributors/9.json') ? link : success([])));
    // The spies return nothing and do nothing. A real reload would take the running test page
    // away.
    const seen = {
      reload: vi.spyOn(pageExit, 'reload').mockReturnValue(undefined),
      action: vi.spyOn(TestBed.inject(ElementActionsService), 'performAction').mockReturnValue(undefined as never),
      cart: vi.spyOn(TestBed.inject(CartManager), 'loadFromRemote').mockReturnValue(undefined as never),
    };
    const user = { merchant_app_user: { id: 3, name: 'Ann', merchant: { merchant: BAR } } };
    // The flow gets a function that already has the user, so no password or form is involved.
    await TestBed.inject(LoginFlow).signIn('', () => Promise.resolve(user));
    return { ...seen, customer: TestBed.inject(CustomerManager).getCustomer() };
  };

  it('starts the page anew when the distributor does not know it, to verify it there', async () => {
    const { reload, customer } = await signIn(false, refusal('No'));
    expect(reload).toHaveBeenCalledTimes(1);
    // On the web the customer does not count as logged in while the distributor does not know his
    // store.
    expect(customer.isLoggedIn).toBe(false);
  });

  it("is asked for his numbers on a merchant's page, which is not loaded anew", async () => {
    // Marks the page as a merchant's own. Here the verification has to appear in place, whereas
    // the test before expects a reload.
    window.ostrelWidget = { hostName: 'https://shop.test' };
    recordRequests(() => success({}));
    show(LoginPageComponent);
    TestBed.inject(CustomerManager).updateCustomer(new CustomerModel());
    await press("I'm a Customer");
    await expect.element(page.getByLabelText('Email', { exact: true })).toBeVisible();
    // The login page shown above stays in place meanwhile, so it is the one that has to move on to
    // the verification.
    const { reload } = await signIn(false, refusal('No'));
    await expect.element(page.getByText('Account Verification')).toBeVisible();
    expect(reload).not.toHaveBeenCalled();
  });

  it('goes home in the phone app then', async () => {
    const { reload, action, cart, customer } = await signIn(true, refusal('No'));
    expect(action).toHaveBeenCalledWith('goToState', { state: 'core.views' });
    // Neither a reload nor a cart: without a link to the distributor there is none to load. The
    // customer himself is kept, as his name shows.
    expect([reload, cart].map(({ mock }) => mock.calls)).toEqual([[], []]);
    expect(customer.name).toBe('Ann');
  });

  it('finds its cart in the phone app', async () => {
    const { action, cart, customer } = await signIn(true, success({}));
    // The cart is asked for by the id of the store, 5, not by that of the user, 3.
    expect(cart).toHaveBeenCalledWith(BAR.id, true);
    expect(action).not.toHaveBeenCalled();
    expect(customer.merchant?.name).toBe('The Bar');
  });
});
