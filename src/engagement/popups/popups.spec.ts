/*
 * Drives the popup manager, the sign-up dialog and the preview in a browser page, with recorded
 * requests in place of a server. `place` puts a manager on the page with a list of popups, `ask`
 * requests one by its key through a window event, and the locators tell which dialog is open. What
 * was shown or approved is read back from two localStorage entries, whose names are made of a
 * popup's key and id. Open dialogs are closed after each test, or the next test's locators would
 * find them.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import type { PopupRecord } from '../../core/rest/answers';
import { type SentRequest, openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { latestBirthday } from '../../kit/age/of-age';
import { PopupManagerService } from '../../kit/dialogs/popup-manager.service';
import { pageExit } from '../../shared/leave-page';
import { laterDay } from '../../shared/store-time';
import { watchShopper } from './interruption';
import { PopupManagerComponent } from './popup-manager.component';
import { PreviewPopupComponent } from './preview-popup.component';

/**
 * With no delay it is due as soon as a manager is placed. Its key and id make the name `custom-1`
 * that the tests look for in the storage.
 */
const NEWS: PopupRecord = {
  key: 'custom',
  id: 1,
  cooldown_days: 30,
  timeout_in_seconds: 0,
  rendered_html_template: '<h2>Hello</h2>',
};
const SIGN_UP: PopupRecord = { key: 'sms_optin', id: 2, cooldown_days: 30 };
const AGE: PopupRecord = { key: 'age_verification', id: 3, cooldown_days: 30 };

let requests: SentRequest[];
/**
 * A test may replace this after the recorder is installed: the recorder's callback looks the
 * variable up at each request, so the change still counts.
 */
let answerSignUp: () => ReturnType<typeof success>;

beforeEach(() => {
  answerSignUp = () => success();
  requests = recordRequests(({ path }) => (path.endsWith('prospective_customer.json') ? answerSignUp() : success({})));
  openPage();
});
afterEach(() => TestBed.inject(DialogOpener).closeAll());

/**
 * The popups go in as JSON text. The handle comes back only after the manager has settled, and its
 * `remove` takes the manager off the page again.
 */
const place = async (...popups: PopupRecord[]) => {
  const manager = show(PopupManagerComponent, { popups: JSON.stringify(popups) });
  await manager.settled();
  return manager;
};
const ask = (key: string) => window.dispatchEvent(new CustomEvent('openPopup', { detail: { key } }));
const message = page.getByRole('dialog', { name: /^A message from/ });
const question = page.getByRole('dialog', { name: 'Age verification pop up' });
/**
 * Looked up at each call, because every row of the table below adds a section of its own.
 */
const around = () => document.querySelector('section')!;
/**
 * Only the event is made, and it bubbles so that listeners further up hear it. The value and the
 * focus stay as the markup left them.
 */
const type = () =>
  around()
    .querySelector('input')!
    .dispatchEvent(new Event('input', { bubbles: true }));
/** Long enough for whatever opens at once: a popup that anybody may see comes up meanwhile. */
const settle = async () => {
  ask('age_verification');
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect.element(question).not.toBeInTheDocument();
};

it('opens the first popup that is due, once for the page and once for the visitor', async () => {
  // Popup 9 was shown just now, well within its 30 days of cooldown, so the manager has to pass
  // over it and take popup 1.
  localStorage.setItem('popupsInvocationTimes-v2', JSON.stringify({ 'custom-9': [Date.now()] }));
  const first = await place({ ...NEWS, id: 9 }, NEWS, AGE);
  // A page may place two, or put one elsewhere.
  await place({ ...NEWS, id: 9 }, NEWS, AGE);
  // Popups 9 and 1 have the same text. Which of them was opened is proved only by the count for
  // `custom-1` at the end.
  await expect.element(message).toHaveTextContent('Hello');
  await page.getByRole('button', { name: 'Ok' }).click();
  await expect.element(message).not.toBeInTheDocument();
  first.remove();
  await place(NEWS, AGE);
  await settle();
  const { 'custom-1': shown } = JSON.parse(localStorage.getItem('popupsInvocationTimes-v2')!) as Record<
    string,
    number[]
  >;
  // Three managers were given this popup, yet it has one entry: neither the second on the page nor
  // the one placed later showed it again.
  expect(shown).toHaveLength(1);
});

it('does not open at once what is meant for later than a page can wait', async () => {
  // 30 days are 2,592,000,000 ms, more than the 2,147,483,647 that a browser timer can hold. A
  // timer set with such a delay would fire at once.
  await place({ ...NEWS, timeout_in_seconds: 30 * 24 * 3600 }, AGE);
  await settle();
  await expect.element(message).not.toBeInTheDocument();
});

it('passes over the offer of texts for who gets them already', async () => {
  // With `sms` among the channels the first popup is passed over, and the next in the list opens
  // in its place.
  const notificationPreferences = '{"promotional_channels":["sms"]}';
  show(PopupManagerComponent, { popups: JSON.stringify([SIGN_UP, NEWS]), notificationPreferences });
  await expect.element(message).toBeVisible();
});

it('waits for the next page when somebody types, and shows what a page asks for all the same', async () => {
  // The field lies outside the manager, and nothing is typed: the focus alone has to hold the
  // popup back.
  const field = document.body.appendChild(document.createElement('textarea'));
  field.focus();
  await place(NEWS, AGE);
  await settle();
  // The age question has been open by now, so the check is for the custom popup alone.
  expect(localStorage.getItem('popupsInvocationTimes-v2')).not.toContain('custom');
  ask('custom');
  await expect.element(message).toBeVisible();
  field.remove();
});

it('stays away when another tab has shown it meanwhile', async () => {
  const times = vi.spyOn(TestBed.inject(PopupManagerService), 'getInvocationTimes');
  // The first reading says that nothing was shown, the later ones that the popup was shown just
  // now. The manager finds it due at first and has to notice the change on its second look.
  times.mockResolvedValueOnce({}).mockResolvedValue({ 'custom-1': [Date.now()] });
  await place(NEWS, AGE);
  // Without this wait the check below could pass before the manager has looked a second time.
  await expect.poll(() => times.mock.calls.length).toBe(2);
  await settle();
  expect(localStorage.getItem('popupsInvocationTimes-v2')).not.toContain('custom');
});

// The last entry of a row tells whether the shopper counts as busy. Where it is left out, the
// default `true` applies.
it.each([
  ['a field with the focus', '<input autofocus>', () => around().querySelector('input')!.focus()],
  ['a form that is half filled', '<input value="Ann">', type],
  ['a field that is empty again', '<input>', type, false],
  ['a filter that was ticked', '<input type="checkbox">', type, false],
  ['an open dialog', '<dialog>Sizes</dialog>', () => around().querySelector('dialog')!.show()],
  [
    'a dialog that is kept for later',
    '<p aria-modal="true" style="visibility: hidden">Sizes</p>',
    () => undefined,
    false,
  ],
  ['a checkout', '<qz-elements.checkout></qz-elements.checkout>', () => undefined],
])('would interrupt: %s', (_what, markup, happen, isBusy = true) => {
  // Started before the markup exists, so that it can hear the focus and the input that follow.
  const shopper = watchShopper();
  const place = document.body.appendChild(document.createElement('section'));
  place.innerHTML = markup;
  happen();
  expect(shopper.isBusy()).toBe(isBusy);
  shopper.end();
  place.remove();
});

it('asks for the age again whoever did not say yes, and nobody who did', async () => {
  const answer = async (name: string) => {
    const { remove } = await place(AGE);
    const button = page.getByRole(name === 'No' ? 'link' : 'button', { name });
    await expect.element(question).toBeVisible();
    // Keeps the link from leading the test page away, while the popup's own click handlers still
    // run.
    button.element().addEventListener('click', (event) => event.preventDefault());
    await button.click();
    await expect.element(question).not.toBeInTheDocument();
    remove();
    return JSON.parse(localStorage.getItem('popupsApprovalTimes-v2') ?? '{}') as unknown;
  };
  expect(await answer('No')).toEqual({});
  // New services forget what they held in the first round, as after a page load, while
  // localStorage stays. The question was shown a moment ago, but without a yes it has to come up
  // again.
  TestBed.resetTestingModule();
  expect(await answer('Yes')).toEqual({ 'age_verification-3': [expect.any(Number)] });
});

/**
 * Fields without a value are left alone, so a second call can change the birthday and keep the
 * rest.
 */
const enter = async (values: { email?: string; phone?: string; born: string }) => {
  if (values.email) await page.getByLabelText('Email').fill(values.email);
  if (values.phone) await page.getByLabelText('Phone').fill(values.phone);
  await page.getByLabelText('Date of birth').fill(values.born);
  await page.getByRole('button', { name: 'Get Discounts' }).click();
};

it('signs up once, and gives back what could not be sent', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  // One refusal, then one success: the order decides that the form comes back once and the thanks
  // follow.
  const answers = [refusal('This number is taken'), success()];
  answerSignUp = () => answers.shift()!;
  // A delay of 60 seconds keeps the popup from opening by itself before the events ask for it.
  await place({ ...SIGN_UP, timeout_in_seconds: 60 });
  ask('sms_optin');
  ask('sms_optin');
  await enter({ email: 'ann@wines54.io', phone: '(914) 555-0114', born: '1990-06-15' });
  await expect.element(page.getByText('This number is taken')).toBeVisible();
  await expect.element(page.getByLabelText('Email')).toHaveValue('ann@wines54.io');
  // Nothing is typed again, so the second request can equal the first only if the form came back
  // filled.
  await page.getByRole('button', { name: 'Get Discounts' }).click();
  await expect.element(page.getByRole('dialog', { name: 'You have successfully registered!' })).toBeVisible();
  await page.getByRole('button', { name: 'Got it' }).click();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  const sent = requests.filter(({ method }) => method === 'POST');
  const entered = { email: 'ann@wines54.io', email_notifications: true, phone: '(914) 555-0114' };
  const request = {
    path: 'merchants/412/prospective_customer.json',
    body: { ...entered, date_of_birth: '1990-06-15' },
  };
  // An array has to match in length too: exactly two requests were sent, though the popup was
  // asked for twice at the start.
  expect(sent).toMatchObject([request, request]);
  expect(localStorage.getItem('popupsApprovalTimes-v2')).toContain('sms_optin-2');
});

it('sends away who is a day too young, and nobody for a slip', async () => {
  const leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  await place({ ...SIGN_UP, timeout_in_seconds: 60 });
  ask('sms_optin');
  // The year 199 would be old enough by far, but it counts as a slip: nobody is sent away and
  // nothing is sent.
  await enter({ email: 'ann@wines.test', phone: '9145550114', born: '0199-06-15' });
  expect(leave).not.toHaveBeenCalled();
  // One day after the latest birthday that is allowed, the closest case that has to be refused.
  await enter({ born: laterDay(latestBirthday(), 1) });
  expect(leave).toHaveBeenCalledWith('/under-age-drinking');
  await expect.element(page.getByLabelText('Email')).toHaveValue('ann@wines.test');
  expect(requests.filter(({ method }) => method === 'POST')).toEqual([]);
});

it('previews every kind of popup, whose buttons then do nothing', async () => {
  const { give } = show(PreviewPopupComponent, { previewPopup: NEWS });
  await page.getByRole('button', { name: 'Ok' }).click();
  await expect.element(page.getByRole('heading', { name: 'Hello' })).toBeVisible();
  give({ previewPopup: AGE });
  await page.getByRole('button', { name: 'Yes' }).click();
  give({ previewPopup: SIGN_UP });
  await enter({ email: 'ann@wines.test', phone: '9145550114', born: '1990-06-15' });
  // Escape would close a dialog. Here the form has to stay with what was typed.
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByLabelText('Email')).toHaveValue('ann@wines.test');
  expect(requests.filter(({ method }) => method === 'POST')).toEqual([]);
  expect(localStorage.getItem('popupsInvocationTimes-v2')).toBeNull();
});
