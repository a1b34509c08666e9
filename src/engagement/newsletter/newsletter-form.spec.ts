/*
 * Fills in the newsletter form as a visitor would and compares what is posted. The answers to
 * posts wait in a queue that a test can replace before it sends anything, while other requests get
 * an empty store. So the fetch for the button's colour never uses up an answer meant for a
 * subscription.
 */
import { beforeEach, expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { type Answer, type SentRequest, openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { latestBirthday } from '../../kit/age/of-age';
import { laterDay } from '../../shared/store-time';
import { NewsletterFormComponent } from './newsletter-form.component';

let requests: SentRequest[];
let answers: Answer[];

beforeEach(() => {
  // One success by default; a test that posts more often must queue more.
  answers = [success()];
  requests = recordRequests(({ method }) => (method === 'POST' ? answers.shift()! : success({ merchant: {} })));
  openPage({ availableTopics: [{ name: 'New wines' }, { name: 'Tastings' }] });
});

const subscribe = page.getByRole('button', { name: 'Subscribe' });
/**
 * Only the posts count, in the order in which they were sent.
 */
const sent = () => requests.filter(({ method }) => method === 'POST').map(({ body }) => body);

it('signs up for the topics in the order of ticking, says what failed, and then that it worked', async () => {
  answers = [refusal('We know this address'), success()];
  show(NewsletterFormComponent);
  await expect.element(subscribe).toBeDisabled();
  await page.getByLabelText('Email').fill('ann@wines.test');
  // Topics start ticked. Clearing them and ticking in reverse shows that the order of ticking is
  // what is sent.
  await page.getByRole('button', { name: 'Clear all' }).click();
  await page.getByLabelText('Tastings').click();
  await page.getByLabelText('New wines').click();
  await page.getByLabelText('First Name').click();
  // Enter within a field has to submit the form just as the button does.
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('alert')).toHaveTextContent('We know this address');
  await subscribe.click();
  await expect.element(page.getByText('Thank you for signing up!')).toBeVisible();
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
  // After a success the form is finished, though its fields are still valid.
  await expect.element(subscribe).toBeDisabled();
  const request = { email: 'ann@wines.test', name: ' ', tags_array: ['website_newsletter', 'Tastings', 'New wines'] };
  // The same request twice: the refusal left all entries in place for the second try.
  expect(sent()).toMatchObject([request, request]);
});

it('sends texts only to a number of somebody who is 21 today', async () => {
  show(NewsletterFormComponent);
  await page.getByLabelText('Email').fill('ann@wines.test');
  await page.getByLabelText(/via text/).click();
  const born = page.getByLabelText('Date Of Birth');
  // One day after the latest allowed birthday, so this person turns 21 only tomorrow.
  await born.fill(laterDay(latestBirthday(), 1));
  await subscribe.click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('You must be over 21');
  // Exactly 21 today is enough, so the check goes on to the phone, which is still empty.
  await born.fill(latestBirthday());
  await subscribe.click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Please enter a valid American phone number');
  // Both objections were raised before anything was posted.
  expect(sent()).toEqual([]);
  await page.getByLabelText('Please enter your phone').fill('9145550114');
  await subscribe.click();
  await expect.element(page.getByText('Thank you for signing up!')).toBeVisible();
  // Untouched topics go out in the order of the page, with the wish for texts behind them.
  expect(sent()).toMatchObject([
    { phone: '9145550114', tags_array: ['website_newsletter', 'New wines', 'Tastings', 'request_sms_optin'] },
  ]);
});

it('speaks for a supplier, in the colour or the class that the page names', async () => {
  openPage({ actualEntity: { id: 7, type: 'supplier' } });
  const { give } = show(NewsletterFormComponent, { titleColor: 'rgb(1, 2, 3)' });
  const title = page.getByRole('heading', { name: 'Stay connected! Subscribe for exclusive updates' });
  await expect.element(title).toHaveStyle({ color: 'rgb(1, 2, 3)' });
  // Changes the input of the form already shown, so the title has to turn from a colour to a
  // class.
  give({ titleColor: 'qz-primary-alt-color' });
  await expect.element(title).toHaveClass('qz-primary-alt-color');
});
