/*
 * Runs the message service and the popups in a browser page, reading what is shown and pressing
 * buttons by their names. The cases go from short messages by kind, through an error that pushes a
 * form down and questions answered on the page or by a mocked phone, to notifications whose
 * buttons trigger an action. A question stays pending until a press or key settles it, so its
 * promise is awaited only afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { MessageService } from './message.service';
import { PopupService } from './popup.service';

/**
 * Exact, because names otherwise match by part and without regard to case, and "No" would also fit
 * a longer name.
 */
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();

it('shows messages by the names of their kinds, one at a time, and nothing else that has such a name', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const reported = vi.spyOn(TestBed.inject(AnalyticsManager), 'trackException');
  const messages = TestBed.inject(MessageService);
  messages.say('Success', 'Saved');
  await expect.element(page.getByText('Saved')).toBeVisible();
  messages.say('error', 'ann@example.com is unknown. See terms.html');
  await expect.element(page.getByText('See terms.html')).toBeVisible();
  await expect.element(page.getByText('Saved')).not.toBeInTheDocument();
  expect(JSON.stringify(reported.mock.calls)).not.toContain('ann@');

  // The first two are methods of the service and the third is on every object, but kinds are
  // looked up in a Map, so each is logged as unknown and none is called.
  for (const name of ['initWith', 'clear', 'constructor']) messages.say(name, 'No');
  expect(log).toHaveBeenCalledTimes(3);
  // Blank text returns before the kind is looked up, so no dialog opens and the earlier error is
  // not cleared.
  for (const kind of ['info', 'success']) void messages.say(kind, ' ');
  expect(page.getByRole('dialog').elements()).toEqual([]);
  await expect.element(page.getByText('See terms.html')).toBeVisible();
});

it('makes room below an error that stays, as long as it does', async () => {
  const form = document.body.appendChild(document.createElement('form'));
  form.id = 'payment-content';
  TestBed.inject(MessageService).PersistedError('No such card', 'payment-content');
  await vi.waitFor(() => expect(parseInt(form.style.paddingTop)).toBeGreaterThan(20));
  await press('Close message');
  await vi.waitFor(() => expect(form.style.paddingTop).toBe(''));
});

it('asks, by itself or through the phone', async () => {
  const messages = TestBed.inject(MessageService);
  const answers: unknown[] = [];
  for (const answer of ['Yes', 'No', 'Later']) {
    // With an empty list the dialog offers Yes and No itself; a button of one's own answers with
    // what its onTap returns.
    const buttons = answer === 'Later' ? [{ text: 'Later', onTap: () => 'later' }] : [];
    const asked = messages.Confirm('<b>Sure?</b>', 'Order', buttons);
    await expect.element(page.getByRole('dialog', { name: 'Order' })).toHaveTextContent('<b>Sure?</b>');
    await press(answer);
    answers.push(await asked);
  }
  const dismissed = messages.pushNotificationPermission('Shall we write?', 'News');
  await expect.element(page.getByRole('dialog', { name: 'News' })).toBeVisible();
  await userEvent.keyboard('{Escape}');
  expect([...answers, await dismissed]).toEqual([true, false, 'later', false]);

  const phone = { Alert: vi.fn(), Info: vi.fn(), Confirm: vi.fn(() => Promise.resolve(true)) };
  messages.initWith(phone);
  // The promise of the phone's Confirm comes back through say, so awaiting it gives the phone's
  // answer.
  expect(await messages.say('confirm', 'Sure?')).toBe(true);
});

it('lets a notification do what the pressed button names, where somebody can do it', async () => {
  const popups = TestBed.inject(PopupService);
  const closed = vi.spyOn(TestBed.inject(AnalyticsManager), 'trackEvent');
  const perform = vi.fn();
  const news = {
    title: 'Sale',
    body: 'Today',
    actions: [{ title: '<i>Look</i>', callback: 'push.openProduct', params: { id: 3 } }],
  };
  const followed = popups.WebNotification(news, perform);
  await press('<i>Look</i>');
  await followed;
  // The callback 'push.openProduct' arrives without its prefix.
  expect(perform).toHaveBeenCalledExactlyOnceWith('openProduct', { id: 3 }, 'Notifications');
  expect(closed).not.toHaveBeenCalled();

  const shown = popups.WebNotification(news);
  await expect.element(page.getByRole('dialog', { name: 'Sale' })).toBeVisible();
  // Without a function to perform it, the action gets no button, and only Close remains.
  expect(page.getByRole('dialog').getByRole('button').elements()).toHaveLength(1);
  await press('Close');
  await shown;
  expect(closed).toHaveBeenCalledOnce();
});
