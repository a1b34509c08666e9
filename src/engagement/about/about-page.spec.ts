/*
 * Shows the about page in a browser against a recorded network and checks its policies and its
 * contact links. Before each test the page is opened for the same store, and requests are answered
 * from `answers`, which the tests fill before they show the component. An entry stays there for
 * the tests that follow. A test that needs another store calls `openPage` again with a changed
 * copy.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { settings } from '../../shared/settings';
import { AboutPageComponent } from './about-page.component';

const ASSETS = 'https://assets.sample.test';
/**
 * The ampersand shows whether the name is encoded in mail links, and the ten digits come back as
 * (914) 555 - 0141.
 */
const STORE = { id: 4, name: 'Pier & Sons', phone_number: '9145550141', display_email: 'pier@sample.test' };

/** The store's answers by the end of their path; a text is a document. */
const answers: Record<string, object | string> = {};
let requests: ReturnType<typeof recordRequests>;

beforeEach(() => {
  Object.assign(settings, { assetHost: ASSETS, feedbackMail: 'app@sample.test' });
  openPage({ currentMerchant: STORE });
  requests = recordRequests(({ path }) => {
    // The first entry whose key ends the path wins, so `privacy_policy` answers the call for the
    // terms and `privacy.html` the document itself.
    const answer = Object.entries(answers).find(([end]) => path.endsWith(end))?.[1];
    // An empty text counts as no answer too, because it is falsy.
    if (!answer) return refusal('Nothing here');
    return typeof answer === 'string' ? new Response(answer) : success(answer);
  });
});

const row = (name: string) => page.getByRole('button', { name });

it('fills the store into a document, as text, and leaves what it can not tell', async () => {
  // `name` and `phone_number` are fields of the store, `fax` is not, and `constructor` is one that
  // any object inherits. The last two have to stay as they were written.
  answers['accessibility.html'] =
    '<p>{{name}}, {{ phone_number }}, {{ fax }}, {{ constructor }}</p><a href="{{ website }}">Site</a><img src="x" onerror="alert(1)">';
  openPage({ currentMerchant: { ...STORE, name: '<b>Pier</b>', website: 'javascript:alert(1)' } });
  const { element } = show(AboutPageComponent);
  await row('Accessibility').click();
  await expect.element(page.getByText('<b>Pier</b>, 9145550141, {{ fax }}, {{ constructor }}')).toBeVisible();
  // Neither the handler written in the document nor the script address that came in through
  // `website` may reach the page.
  expect(element.querySelector('[onerror], [href^=javascript]')).toBeNull();
  expect(page.getByRole('heading').elements()).toEqual([]);
});

it.each([
  [`${ASSETS}/privacy.html`, 'We keep nothing.', undefined],
  // Begins like an address of our own documents.
  [`${ASSETS}.evil.test/privacy.html`, undefined, 'Go to Privacy Policy'],
])('shows a policy of the own documents, and leads to those elsewhere: %s', async (url, text, button) => {
  answers['privacy_policy'] = { url, custom_section: '<b>In short:</b>' };
  answers['privacy.html'] = '<p>We keep nothing.</p>';
  const openURLCallback = vi.fn();
  const requestedPolicy = 'privacy-policy';
  // `requestedPolicy` opens the policy at once, so no row is clicked here.
  show(AboutPageComponent, { requestedPolicy, openURLCallback });
  await expect.element(page.getByText('In short:')).toBeVisible();
  if (text) await expect.element(page.getByText(text)).toBeVisible();
  if (button) await row(button).click();
  expect(openURLCallback.mock.calls).toEqual(button ? [[{ url }]] : []);
  // The own document is fetched once and shown in place; the one elsewhere is not fetched at all,
  // its address goes to the callback.
  expect(requests.filter(({ path }) => path.endsWith('privacy.html'))).toHaveLength(text ? 1 : 0);
});

it('says that a policy could not be loaded, and keeps the list', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  // Without a `url` the reading fails before any document is fetched.
  answers['terms_and_conditions'] = { custom_section: 'No address' };
  show(AboutPageComponent);
  await row('Terms and Conditions').click();
  await expect.element(page.getByText('This page could not be loaded. Please try again.')).toBeVisible();
  await expect.element(row('Terms and Conditions')).toBeVisible();
});

it('begins mails that describe the phone, and calls only a store with a number', async () => {
  const { element } = show(AboutPageComponent, { appVersion: '7.1', deviceInfo: { model: 'Sample 5' } });
  await expect.element(page.getByText('7.1')).toBeVisible();
  // Reads the links anew at each call, since they change with the store.
  const links = () => Array.from(element.querySelectorAll<HTMLAnchorElement>('a[href*=":"]'), ({ href }) => href);
  const rest =
    '?subject=Pier%20%26%20Sons&body=%0A%0A---%3E%20Do%20Not%20Delete%3A%0APier%20%26%20Sons%20v.7.1%2C%0AModel%3A%20Sample%205%2C%20Platform%3A%20%2C%20Version%3A%20%2C%20Manufacturer%3A%20%0A%3C---';
  expect(links().filter((link) => !link.startsWith('http'))).toEqual([
    'tel:(914) 555 - 0141',
    `mailto:pier%40sample.test${rest}`,
    `mailto:app%40sample.test${rest}`,
  ]);
  // The component stays on the page while the store changes, so the missing phone link has to be
  // polled for.
  openPage({ currentMerchant: { ...STORE, phone_number: null } });
  await expect.poll(() => links().some((link) => link.startsWith('tel:'))).toBe(false);
});
