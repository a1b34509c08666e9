/*
 * Drives the popup service with real dialogs and key presses in a browser; the server's answers,
 * the sign-in state of the last test and the console's warnings are replaced. Popup promises are
 * kept unawaited while the keys are pressed, since they settle only once the dialog closes. The
 * record test works on the browser's own storage, so its exact counts need a storage without
 * earlier times.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { Outcome } from '../../core/state/outcome';
import { openPage } from '../../core/testing';
import { PopupManagerService } from './popup-manager.service';

@Component({ selector: 'qz-news', template: '<h2>News</h2>', changeDetection: ChangeDetectionStrategy.OnPush })
class NewsComponent {}

it('asks for a confirmation that keys alone can give, refuse or dismiss', async () => {
  const popups = TestBed.inject(PopupManagerService);
  const ask = () => popups.openConfirmationPopup({ title: 'Delete?', body: 'Plain <b>', rawBody: '<i>Marked</i>' });

  const confirmed = ask();
  // The body's `<b>` is shown as typed, while the tags of `rawBody` become markup and leave only
  // "Marked". Waiting for the dialog matters, because its component is loaded on demand.
  await expect.element(page.getByRole('dialog', { name: 'Delete?' })).toHaveTextContent('Plain <b>Marked');
  // Focus begins on Cancel, so a single Tab is needed before Enter confirms.
  await userEvent.keyboard('{Tab}{Enter}');
  expect(await confirmed).toBe(true);

  // Catching at once turns the rejection into a value and leaves no moment in which it is
  // unhandled.
  const declined = ask().catch((reason: unknown) => reason);
  await expect.element(page.getByRole('button', { name: 'Cancel' })).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  expect(await declined).toBe('decline');

  // Wrapped in an object, a rejection with undefined can be told from a promise that resolved with
  // undefined.
  const dismissed = ask().catch((reason: unknown) => ({ reason }));
  await expect.element(page.getByRole('button', { name: 'Confirm' })).toBeVisible();
  await userEvent.keyboard('{Escape}');
  expect(await dismissed).toEqual({ reason: undefined });
});

it('opens a component as well as the function that loads it', async () => {
  const popups = TestBed.inject(PopupManagerService);
  for (const popup of [NewsComponent, () => Promise.resolve(NewsComponent)]) {
    const closed = popups.openPopup(popup).catch(() => 'closed');
    await expect.element(page.getByRole('dialog', { name: 'News' })).toBeVisible();
    await userEvent.keyboard('{Escape}');
    expect(await closed).toBe('closed');
  }
});

it('remembers when a popup was shown, and begins anew where nobody can read the record', async () => {
  const popups = TestBed.inject(PopupManagerService);
  await popups.setInvocationTime('sms_optin', 12);
  // The second call appends to the list under the same key and does not replace the first time.
  await popups.setInvocationTime('sms_optin', 12);
  const times = JSON.parse(localStorage.getItem('popupsInvocationTimes-v2')!) as Record<string, number[]>;
  expect(times).toEqual({ 'sms_optin-12': [expect.any(Number), expect.any(Number)] });
  expect(await popups.getApprovalTimes()).toEqual({});

  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  // One case for each way a record fails: text that doesn't parse, JSON that holds null, and an
  // entry that is no list. Each time the new record starts with a single time.
  for (const broken of ['broken', 'null', '{"custom-1":7}']) {
    localStorage.setItem('popupsApprovalTimes-v2', broken);
    await popups.setApprovalTime('custom', 1);
    expect(await popups.getApprovalTimes()).toEqual({ 'custom-1': [expect.any(Number)] });
  }
});

it('takes popups and preferences from the page, or else from the server, and does without when that fails', async () => {
  const asked: string[] = [];
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const popups = TestBed.inject(PopupManagerService);
  const vornNet = TestBed.inject(VornNetService);
  vi.spyOn(vornNet, 'getPopups').mockImplementation(() => (asked.push('popups'), Outcome.of([{ id: 1 }]) as never));
  vi.spyOn(vornNet.CustomerUser, 'getNotificationPreferences').mockImplementation(
    (store) => (asked.push(`preferences of ${store}`), new Outcome(Promise.reject('refused'))) as never,
  );
  openPage({ merchantId: 3 });

  // Even an empty list is a non-empty text, so it counts as given by the page and the server isn't
  // asked.
  expect(await popups.handlePopups('[]')).toBe('[]');
  expect(await popups.handleNotificationPreferences()).toBeUndefined();
  expect(asked).toEqual([]);

  expect(await popups.handlePopups()).toBe('[{"id":1}]');
  // Replaced only now, because the call above had to find nobody signed in. This time the server
  // is asked for store 3, and its refusal ends as undefined.
  vi.spyOn(TestBed.inject(CustomerManager), 'loggedIn', 'get').mockReturnValue(true);
  expect(await popups.handleNotificationPreferences()).toBeUndefined();
  expect(asked).toEqual(['popups', 'preferences of 3']);
});
