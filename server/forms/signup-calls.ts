import type * as Answers from '../../src/core/rest/answers';
import { isOfAge } from '../../src/kit/age/of-age';
import type { Account } from '../accounts/accounts';
import { createAccount, findConsumer } from '../accounts/consumer-session-calls';
import { sendCode, useCode } from '../accounts/one-time-codes';
import { signIn } from '../accounts/sign-in';
import { personBehind } from '../accounts/social-sign-in';
import { perVisit } from '../per-visit';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { recordOf, textOf, type RequestData } from '../rest/request-data';

interface Answer {
  readonly signup_elements: readonly Answers.FormField[];
  readonly signup_state: RequestData;
}

/** Addresses that their owners have proved. What a visitor sends back proves nothing. */
const proved = perVisit(() => new Set<string>());
/** Tokens of Google that have told all they could. */
const seen = perVisit(() => new Set<string>());

const words = (text: string): Answers.FormField => ({ id: 'words', type: 'text block', text_block_value: text });
const next: Answers.FormField = {
  id: 'signup_next',
  type: 'button',
  button_type: 'submit',
  button_content: 'Continue',
};

const GOOGLE = 'signup_field_google_login_token';

const askEmail = (text = 'We ask three short questions.', token?: string): Answer => ({
  signup_elements: [
    words(`<h2>Join us</h2><p>${text}</p>`),
    { id: GOOGLE, type: 'google_login_button' },
    { id: 'signup_field_email', type: 'email', label: 'Email', required: true, customer_populate_attr: 'email' },
    next,
  ],
  signup_state: { step: 'email', ...(token && { [GOOGLE]: token }) },
});

const askCode = (email: string): Answer => ({
  signup_elements: [
    words('<h2>Is it you?</h2><p>We sent you a code. In this sample store it is always 214365.</p>'),
    { id: 'signup_field_email', type: 'email', label: 'Email', required: true },
    { id: 'signup_field_code', type: 'text', label: 'Code', required: true },
    next,
  ],
  signup_state: { step: 'code', signup_field_email: email },
});

const askPerson = (email: string, name?: string): Answer => ({
  signup_elements: [
    words('<h2>Who are you?</h2>'),
    { id: 'signup_field_name', type: 'text', label: 'Name', required: true, customer_populate_attr: 'name' },
    { id: 'signup_field_born', type: 'date', label: 'Date of birth', required: true, is_date_of_birth: true },
    next,
  ],
  signup_state: { step: 'person', signup_field_email: email, ...(name && { signup_field_name: name }) },
});

const checkEmail = (call: ApiCall, email: string): Answer => {
  if (findConsumer(call, email)) {
    refuse('There is an account with these details already. Please sign in.', ResultCode.invalidParameter);
  }
  sendCode(call, email);
  return askCode(email);
};

const welcome = (call: ApiCall, account: Account): Answer => {
  signIn(call.session, account);
  return { signup_elements: [words('<h2>Welcome!</h2><p>Your account is ready.</p>')], signup_state: {} };
};

/** The provider tells who somebody is only once, and not always his address. */
const takeGoogle = (call: ApiCall, token: string): Answer => {
  const { name, email } = personBehind({ provider: 'google_jwt', token });
  seen(call.session).add(token);
  if (!email) return askEmail('Google didn’t tell us your address.', token);
  const account = findConsumer(call, email);
  if (account) return welcome(call, account);
  proved(call.session).add(email);
  return askPerson(email, name);
};

const STEPS: Readonly<Record<string, (call: ApiCall, state: RequestData, email: string) => Answer>> = {
  email: (call, state, email) => {
    const token = textOf(state[GOOGLE]);
    return token && !seen(call.session).has(token) ? takeGoogle(call, token) : checkEmail(call, email);
  },
  code: (call, state, email) => {
    useCode(call, email, state['signup_field_code']);
    proved(call.session).add(email);
    return askPerson(email);
  },
  person: (call, state, email) => {
    const born = textOf(state['signup_field_born']);
    if (!proved(call.session).has(email)) refuse('Please begin again.', ResultCode.authenticationError);
    if (!isOfAge(born)) refuse('You must be 21 or older to buy from us.', ResultCode.invalidParameter);
    const name = textOf(state['signup_field_name']);
    return welcome(call, createAccount(call, { email, name, date_of_birth: born }));
  },
};

/** Signing up in steps that the platform chooses. */
export const signupCalls = (api: ApiRoutes): void => {
  api.post<Answers.UnifiedSignup>('merchants/:merchantId/unified_signup', (call) => {
    const state = recordOf(call.data['signup_state']);
    const step = textOf(state['step']);
    if (!Object.hasOwn(STEPS, step)) return askEmail();
    return STEPS[step]!(call, state, textOf(state['signup_field_email']).trim());
  });
};
