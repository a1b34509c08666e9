import { beforeEach, expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { type Answer, type SentRequest, openPage, recordRequests, refusal, show, success } from '../../../core/testing';
import { LoginSelectorComponent } from '../login-selector.component';
import { WholesaleSignupComponent } from './wholesale-signup.component';
import { WholesaleVerificationComponent } from './wholesale-verification.component';

const ADVICE = 'Please <b>call us</b>.';
const BAR = { id: 5, name: 'The Bar', address: { full_address: '3 Quay Row' } };

const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
const fill = (label: string, text: string) => page.getByLabelText(label, { exact: true }).fill(text);
const bodies = (requests: readonly SentRequest[], path: string) =>
  requests.filter((sent) => sent.path.endsWith(path)).map(({ body }) => body);

beforeEach(() => {
  localStorage.setItem('qz_currentEntityUserType', 'merchant_app_user');
  openPage(
    { portfolioMode: true, actualEntity: { id: 9, type: 'distributor' }, merchantId: 7, signupErrorMessage: ADVICE },
    '/login',
  );
});

async function fillForm(): Promise<void> {
  await fill('First Name *', 'Mona');
  await fill('Last Name *', 'Reed');
  await fill('Phone Number *', '+1 (914) 555-0188');
  await fill('Liquor License Number *', 'OP-17');
  await fill('Password *', 'corkscrew');
  await fill('Confirm Password *', 'corkscrew');
}

async function openSignUp(answers: Readonly<Record<string, () => Answer>>) {
  const requests = recordRequests(({ path }) => {
    const name = Object.keys(answers).find((end) => path.endsWith(end));
    return name ? answers[name]!() : success({});
  });
  show(WholesaleSignupComponent, { email: 'mona@bar.example', validationMethod: 'license_and_account_number' });
  await fillForm();
  await press('Create Account');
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
  await expect.element(page.getByLabelText('First Name *')).toHaveFocus();
  await expect.element(page.getByLabelText('Phone Number *')).toHaveValue('9145550188');
  await expect.element(page.getByLabelText('Liquor License Number *')).toHaveValue('OP-17');
  await expect.element(page.getByLabelText('Confirm Password *')).toHaveValue('corkscrew');
  await expect.element(page.getByRole('checkbox')).not.toBeChecked();
  expect(JSON.stringify([localStorage, sessionStorage])).not.toContain('corkscrew');
  expect(bodies(requests, 'wholesale_sign_up.json')).toMatchObject([
    { email: 'mona@bar.example', phone_number: '9145550188', external_account_id: '', distributor_id: 9 },
  ]);
});

it('makes a new store for whom none was found, and then forgets the password', async () => {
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
  const [, sent] = bodies(requests, 'take_ownership_over_merchant.json');
  expect(sent).toMatchObject({ first_name: 'Mona', password: 'corkscrew', listPossibleMerchants: null });
  expect(sent).not.toHaveProperty('merchant_id');
  await press('Back');
  await expect.element(page.getByLabelText('Password *', { exact: true })).toHaveValue('');
});

it.each([
  ['We don’t know this license', 'We don’t know this license Please call us.'],
  ['For Mona an account already exists', 'For Mona an account already exists'],
  ['The Bar has already signed up', 'The Bar has already signed up'],
])('answers "%s" with the advice of the store where it helps', async (refused, shown) => {
  await openSignUp({ 'wholesale_sign_up.json': () => refusal(refused) });
  await expect.element(page.getByRole('alert')).toHaveTextContent(shown);
  expect(page.getByRole('alert').element().textContent.trim().replace(/\s+/g, ' ')).toBe(shown);
});

it('verifies a store by what the distributor asks for', async () => {
  const requests = recordRequests(() => success('You can order now'));
  const shown = show(WholesaleVerificationComponent, { validationMethod: 'license' });
  await fill('Liquor License Number *', 'OP-17');
  await press('Next');
  await shown.settled();
  expect(requests).toEqual([]);
  await fill('Liquor License Number *', '17');
  await press('Next');
  await expect.element(page.getByText('You can order now')).toBeVisible();
  shown.give({ validationMethod: '' });
  await expect.element(page.getByLabelText('Liquor License Number *')).not.toBeInTheDocument();
  await press('Next');
  await expect
    .poll(() => bodies(requests, 'wholesale_link_creation.json'))
    .toMatchObject([
      { license_number: '17', external_account_id: '', distributor_id: 9 },
      { license_number: '', external_account_id: '', distributor_id: 9 },
    ]);
});

it('tells a representative without an account whom to ask, and asks anew as what one comes', async () => {
  recordRequests(() => success({ sign_up_availability: true }));
  show(LoginSelectorComponent);
  await press("I'm a Sales Rep");
  await fill('Email', 'new@rep.example');
  await press('Next');
  await expect.element(page.getByText(/^You don’t have a Sales rep account yet/)).toBeVisible();
  await expect.element(page.getByRole('heading', { name: 'Login / Signup as a sales rep' })).toHaveFocus();
  await press('Go Back');
  await press("I'm a Customer");
  await expect.element(page.getByRole('heading', { name: 'Login / Signup as a customer' })).toBeVisible();
});
