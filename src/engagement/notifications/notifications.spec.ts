/*
 * Draws the notifications page against prepared server answers and checks what a customer sees,
 * then checks the wording of elapsed times. Where a test needs several answers, they wait in an
 * array and each request takes the next one, so their order is the order of the page's requests.
 * The tests about offers replace `pageExit.leave`, so that the target address can be read from the
 * call instead of being followed.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import type { MerchantMessage } from '../../core/rest/answers';
import { STORE, openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { pageExit } from '../../shared/leave-page';
import { NotificationsComponent } from './notifications.component';
import { TimeAgoPipe } from './time-ago.pipe';

/**
 * The number gives both the title and the second of the start date, so a higher number is a newer
 * message. It has to stay below 60 to make a valid time.
 */
const message = (number: number, fields: MerchantMessage = {}): MerchantMessage => ({
  title: `News ${number}`,
  start_date: `2026-01-01T00:00:${String(number).padStart(2, '0')}Z`,
  active: false,
  ...fields,
});
const answer = (messages: readonly MerchantMessage[]) => success({ messages });
const titles = () =>
  page
    .getByRole('heading')
    .elements()
    .map((title) => title.textContent);

it('keeps the list and the focus while more is loaded, and offers no more at the end', async () => {
  openPage();
  // Message 3 is the only active one; the other thirty count as old.
  const all = Array.from({ length: 31 }, (_, index) => message(index, { active: index === 3 }));
  // A page of 30, a failure, then the one message left over. A further request would find the
  // array empty.
  const answers = [answer(all.slice(0, 30)), refusal('No line'), answer(all.slice(30))];
  const requests = recordRequests(() => answers.shift()!);
  show(NotificationsComponent);
  const more = page.getByRole('button', { name: 'Load More' });
  await more.click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('No line');
  // The active message stands before the heading of the old ones, which run from the newest down.
  expect(titles().slice(0, 3)).toEqual(['News 3', 'Old Notifications', 'News 29']);
  await more.click();
  // The button goes away after the last page, so the focus has to land on the message that was
  // just loaded.
  await expect.element(page.getByRole('heading', { name: 'News 30' })).toHaveFocus();
  await expect.element(more).not.toBeInTheDocument();
  expect(titles().slice(0, 3)).toEqual(['News 3', 'Old Notifications', 'News 30']);
  // The failed load does not move the offset: the second and the third request both skip 30, so no
  // message is lost or loaded twice.
  expect(requests.map(({ path, query }) => [path, ...query.filter(([key]) => key === 'skip').flat()])).toEqual(
    ['0', '30', '30'].map((skip) => [`users/customer/merchant/${STORE}/messages.json`, 'skip', skip]),
  );
});

it('tells a failure from an empty list', async () => {
  openPage();
  const answers = [refusal('No line'), answer([])];
  recordRequests(() => answers.shift()!);
  show(NotificationsComponent);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(page.getByText('No Notifications')).toBeVisible();
});

it('leads visitors to the login, and shows whoever has signed in his own', async () => {
  openPage();
  const answers = [refusal('Please sign in first.'), answer([message(1)])];
  recordRequests(() => answers.shift()!);
  const customers = TestBed.inject(CustomerManager);
  customers.updateCustomer(Object.assign(new CustomerModel(), { isReady: true }));
  show(NotificationsComponent);
  await expect.element(page.getByRole('link', { name: 'Log in' })).toHaveAttribute('href', '/login');
  // Nothing is pressed here: the change of customer alone has to bring the second request, which
  // takes the second answer.
  customers.updateCustomer(Object.assign(new CustomerModel({ id: 5 }), { isReady: true }));
  await expect.element(page.getByRole('heading', { name: 'News 1' })).toBeVisible();
});

it('leads to the store with what a current message offers', async () => {
  openPage({ storeFrontUrl: 'https://wines.test/shop?performAction=old' });
  const leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  const offer = (callback: string) => [{ title: `Open by ${callback}`, callback, params: { id: 5 } }];
  // Only the first message gets a button. The second names a callback that leads nowhere, and the
  // third is not active.
  const messages = [
    message(1, { active: true, actions: offer('App.openProduct') }),
    message(2, { active: true, actions: offer('nothing') }),
    message(3, { actions: offer('App.openEvent') }),
  ];
  recordRequests(() => answer(messages));
  show(NotificationsComponent);
  await page.getByRole('button', { name: 'Open by App.openProduct' }).click();
  const { searchParams, host } = new URL(String(leave.mock.lastCall![0]));
  // The store's address already carries `performAction=old`; the new action must take its place,
  // not stand beside it.
  expect([host, ...searchParams]).toEqual([
    'wines.test',
    ['performAction', '{"action":"openProduct","params":{"id":5}}'],
  ]);
  expect(page.getByRole('button').elements()).toHaveLength(1);
});

it('names the page itself on a merchant’s site, which may have a panel for it', async () => {
  openPage({ storeFrontUrl: 'https://wines.test' });
  const leave = vi.spyOn(pageExit, 'leave').mockReturnValue('here');
  const actions = [{ title: 'Save a seat', callback: 'App.openURL', params: { url: '/events' } }];
  recordRequests(() => answer([message(1, { active: true, actions })]));
  window.ostrelWidgetLoaderConfig!.storeOrigin = 'https://wines.test';
  show(NotificationsComponent);
  await page.getByRole('button', { name: 'Save a seat' }).click();
  expect(String(leave.mock.lastCall![0])).toBe('https://wines.test/events');
});

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
// The largest unit that fits is chosen before rounding. So 59.5 minutes are still minutes and
// round to 60, 240 hours are 10 days or 1.43 weeks and give "a week", and 364 days fall short of a
// year and give 12 months.
it.each([
  [45_000, 'moments ago'],
  [-HOUR, 'moments ago'],
  [1.5 * MINUTE, '2 minutes ago'],
  [59.5 * MINUTE, '60 minutes ago'],
  [HOUR, 'an hour ago'],
  [36 * HOUR, '2 days ago'],
  [240 * HOUR, 'a week ago'],
  [364 * 24 * HOUR, '12 months ago'],
])('reads %i ms as "%s"', (elapsed, text) => {
  // Only `Date` stands still, so the test and the pipe read the same now and the borderline cases
  // come out exact.
  vi.useFakeTimers({ now: Date.parse('2026-06-01T12:00:00Z'), toFake: ['Date'] });
  expect(new TimeAgoPipe().transform(new Date(Date.now() - elapsed).toISOString())).toBe(text);
  vi.useRealTimers();
});
