/*
 * Fills in the back-in-stock form against recorded requests and checks who is written to and what
 * the shopper is told. Each test starts with open, which sets up the answers and the message spy
 * before it shows the component, and names the channels whose requests are to fail.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { recordRequests, refusal, show, success } from '../../core/testing';
import { ProductOffersAvailabilityNotificationComponent } from './product-offers-availability-notification.component';

const email = page.getByRole('textbox', { name: 'Email address' });
const phone = page.getByRole('textbox', { name: 'Phone number' });
const notify = page.getByRole('button', { name: 'Notify Me' });
const thanks = page.getByText("Thanks, we'll let you know once it becomes available.");

const open = (refused: readonly string[] = []) => {
  // The action name in the body is the channel, so one channel can fail while the other gets
  // through.
  const requests = recordRequests(({ body }) =>
    refused.includes(String(body?.['event_action_name'])) ? refusal('No') : success(),
  );
  const message = vi.spyOn(TestBed.inject(ElementActionsService), 'showMessage').mockReturnValue(undefined);
  show(ProductOffersAvailabilityNotificationComponent, {
    addressObj: { full_address: '1 Harbor Street' },
    productId: 7,
    productQuery: [{ vintage: 2016 }],
    merchant: { merchant_id: 412 },
  });
  return { requests, message };
};

it('asks for word by every channel that was given, and is content with one', async () => {
  const { requests } = open(['sms']);
  await expect.element(notify).toBeDisabled();
  await email.fill('ann@');
  // Half an address is invalid in its field and counts as empty, so there is still no contact.
  await expect.element(notify).toBeDisabled();
  await email.fill('ann@sample.test');
  await phone.fill('212-555-2368');
  await notify.click();
  await expect.element(thanks).toBeVisible();
  // The number has ten digits and no plus, so +1 is put before it as typed. The text message is
  // refused, yet the e-mail is enough for the thanks.
  expect(requests.map(({ body }) => [body?.['event_action_name'], body?.['receiver_channel_identifier']])).toEqual([
    ['sms', '+1212-555-2368'],
    ['email', 'ann@sample.test'],
  ]);
  // The store is given without an id, so its merchant_id names the sender.
  expect(requests[0]!.body).toMatchObject({
    sender_entity_id: 412,
    event_context: { address: { full_address: '1 Harbor Street' }, product_id: 7, product_query: [{ vintage: 2016 }] },
  });
});

it('names a wrong number, and lets the shopper try again after a failure', async () => {
  const { requests, message } = open(['sms', 'email']);
  await phone.fill('12');
  await notify.click();
  await vi.waitFor(() => expect(message).toHaveBeenCalledWith('Error', 'Please enter a valid phone nubmer'));
  // '12' becomes '+112', which is no valid number, and no contact remains to send to.
  expect(requests).toEqual([]);

  await email.fill('ann@sample.test');
  await notify.click();
  await vi.waitFor(() => expect(message).toHaveBeenLastCalledWith('Error', 'Oops something went wrong'));
  // The wrong number is still in its field but is dropped, so only the e-mail is sent.
  expect(requests).toHaveLength(1);
  await expect.element(notify).toBeEnabled();
});

it('writes to nobody whose address was replaced by half a one', async () => {
  const { requests } = open();
  await email.fill('ann@sample.test');
  await email.fill('bob');
  // The invalid text empties the stored address, so the earlier valid one can't be used.
  await expect.element(notify).toBeDisabled();
  await phone.fill('1 212 555 2368');
  await notify.click();
  await expect.element(thanks).toBeVisible();
  // Eleven digits that begin with 1 already have the country, so only the plus is added.
  expect(requests.map(({ body }) => body?.['receiver_channel_identifier'])).toEqual(['+1 212 555 2368']);
});
