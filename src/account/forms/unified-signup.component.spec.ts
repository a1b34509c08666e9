/*
 * Runs the sign-up in a real browser against a server that gives prepared answers in turn, and
 * compares the states it was sent. The tests cover the way through several steps, a token that
 * sends itself, and a first step that fails. The order of the answers matters, since each sign-up
 * request uses one up.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { type Answer, openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { UnifiedSignupComponent } from './unified-signup.component';

/**
 * Must be one of the component's token fields, or its value would not be sent by itself.
 */
const TOKEN = 'signup_field_google_login_token';
const EMAIL = { id: 'signup_field_email', type: 'email', label: 'Email', required: true };
const BUTTON = { id: 'go_on', type: 'button', button_content: 'Go on' };
const step = (signup_elements: object[], signup_state = {}) => success({ signup_elements, signup_state });

/** A server that gives these answers in turn. Says which states it was sent. */
function answerInTurn(...answers: Answer[]) {
  openPage();
  // Once the answers run out, further sign-up requests are refused. Requests to other paths are
  // refused too, but still recorded.
  const requests = recordRequests(({ path }) =>
    path.endsWith('unified_signup.json') ? (answers.shift() ?? refusal('Too many requests')) : refusal('Nobody'),
  );
  const ofPath = (end: string) => requests.filter(({ path }) => path.endsWith(end));
  return {
    states: () => ofPath('/unified_signup.json').map(({ body }) => body!['signup_state']),
    lookedForCustomer: () => ofPath('customer/current.json').length > 0,
  };
}

it('sends each step once with its button, keeps it after a refusal, and tells the page who has signed in', async () => {
  const server = answerInTurn(
    step([EMAIL, { id: 'own', type: 'text', label: 'Own' }, BUTTON], { a: 1 }),
    refusal('This address is taken'),
    step([{ id: 'signup_field_stay', type: 'number', default_value: 3, label: 'Nights' }, BUTTON], {
      signup_field_stay: 5,
    }),
    step([{ id: 'end', type: 'text_block', text_block_value: 'Welcome!' }]),
  );
  show(UnifiedSignupComponent);
  const email = page.getByLabelText('Email');
  await userEvent.fill(email, 'ann@a.test');
  await userEvent.fill(page.getByLabelText('Own'), 'mine');
  const button = page.getByRole('button', { name: 'Go on' });
  // The second click comes while the first is being sent and must not cause a request of its own.
  await button.dblClick();
  await expect.element(page.getByRole('alert')).toHaveTextContent('This address is taken');
  await expect.element(email).toHaveValue('ann@a.test');

  await userEvent.fill(email, 'eve@a.test');
  await userEvent.keyboard('{Enter}');
  // The state's 5 wins over the default of 3, because the state is written into the group after it
  // is built.
  await expect.element(page.getByLabelText('Nights')).toHaveValue(5);
  await expect.element(page.getByLabelText('Nights')).toHaveFocus();
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
  // Neither a refusal nor a step with something to enter makes the component ask for the customer.
  expect(server.lookedForCustomer()).toBe(false);
  await button.click();
  await expect.element(page.getByText('Welcome!')).toBeVisible();
  // 'own' is missing because it lacks the prefix. The note a: 1 goes back with both attempts, then
  // disappears, since the next answer's state replaces the old one entirely.
  expect(server.states()).toEqual([
    {},
    { a: 1, signup_field_email: 'ann@a.test', go_on: 'triggered' },
    { a: 1, signup_field_email: 'eve@a.test', go_on: 'triggered' },
    { signup_field_stay: 5, go_on: 'triggered' },
  ]);
  // The last step has only text to read, which makes the component refresh the customer.
  expect(server.lookedForCustomer()).toBe(true);
});

it('goes on by itself once Google vouches for somebody, and sends that once though the server gives it back', async () => {
  const fields = [{ id: TOKEN, type: 'google_login_button', required: true }, { ...EMAIL, required: false }, BUTTON];
  const server = answerInTurn(step(fields), step(fields, { [TOKEN]: 'g' }), refusal('No'));
  show(UnifiedSignupComponent);
  const button = page.getByRole('button', { name: 'Go on' });
  // The required token is still missing, so this click shows the objection and sends nothing.
  await button.click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Please continue with Google first');

  const frame = page.getByTitle('Continue with Google').element() as HTMLIFrameElement;
  // Gives the message the frame's window as its source and the page's own origin, as if the frame
  // had posted it.
  const tell = (message: object) =>
    window.dispatchEvent(
      new MessageEvent('message', {
        data: { provider: 'google', ...message },
        source: frame.contentWindow,
        origin: window.location.origin,
      }),
    );
  tell({ key: 'socialAuthError', errorMsg: 'Google is asleep' });
  await expect.element(page.getByText('Google is asleep')).toBeVisible();
  tell({ key: 'socialAuthSuccess', token: 'g' });
  // No button was pressed, so no go_on is sent. The optional email goes along empty.
  await expect.poll(server.states).toEqual([{}, { signup_field_email: '', [TOKEN]: 'g' }]);
  await expect.element(page.getByText('Google is asleep')).not.toBeInTheDocument();

  await userEvent.fill(page.getByLabelText('Email'), 'ann@a.test');
  // Longer than the component's delay of 500 ms: had the typing sent the returned token again, a
  // third state would be here by now.
  await new Promise((over) => setTimeout(over, 700));
  expect(server.states()).toHaveLength(2);
  await button.click();
  await expect.poll(() => server.states()[2]).toMatchObject({ signup_field_email: 'ann@a.test', [TOKEN]: 'g' });
});

// The refused first request leaves no step to show, and the second attempt gets the next prepared
// answer.
it('can be begun again when the first step does not come', async () => {
  answerInTurn(refusal('We are closed'), step([EMAIL]));
  show(UnifiedSignupComponent);
  await expect.element(page.getByRole('alert')).toHaveTextContent('We are closed');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(page.getByLabelText('Email')).toBeVisible();
});
