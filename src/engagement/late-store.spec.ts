/*
 * Shows each element on a page that does not know its store yet, and names the store only
 * afterwards. Before that no request may go out; after it the element has to find its content
 * without being shown again. One table holds the answers for all cases, and each case brings the
 * words that prove its content arrived.
 */
import { beforeEach, expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { STORE, openPage, recordRequests, show, success } from '../core/testing';
import { FulfillmentPolicyComponent, InfoPageComponent } from '../locations';
import { ConsumerPageComponent } from './consumer-page/consumer-page.component';
import { DealsComponent } from './deals/deals.component';
import { GiftCardsComponent } from './gift-cards/gift-cards.component';
import { NotificationsComponent } from './notifications/notifications.component';
import { ReferralPageComponent } from './referral/referral-page.component';

/**
 * The keys must match the requested paths exactly, with or without the slash in front. The answer
 * for the store itself serves two cases, the missing pick-up and the phone number.
 */
const ANSWERS: Readonly<Record<string, unknown>> = {
  'gifts/gift_cards/list.json': { gift_cards: [], enabled: true },
  [`/merchants/${STORE}/promotions/relevant_promotions.json`]: { promotion_count: 0, promotions: [] },
  [`users/customer/merchant/${STORE}/messages.json`]: { messages: [] },
  [`merchants/${STORE}.json`]: { merchant: { pickup: false, phone_number: '9145550141' } },
  [`merchants/${STORE}/pages/7.json`]: { html_container: { html_content: 'Since 1984' } },
};

beforeEach(() => {
  // Takes away any store, so that each case starts without one.
  window.qzGlobalConfig = {};
});

/** A merchant's page learns it from the server, and by then the code of its elements may be there. */
it.each([
  ['gift cards', GiftCardsComponent, {}, 'There are no available gift cards'],
  ['deals', DealsComponent, {}, 'There are no deals available right now.'],
  ['messages', NotificationsComponent, {}, 'No Notifications'],
  ['delivery and pick-up', FulfillmentPolicyComponent, {}, 'This store does not offer pickup.'],
  ['how to reach it', InfoPageComponent, {}, '(914) 555 - 0141'],
  ['a written page', ConsumerPageComponent, { pageId: 7 }, 'Since 1984'],
  ['an invitation', ReferralPageComponent, {}, 'Bring friends'],
])('waits until the page knows its store: %s', async (_what, component, inputs, words) => {
  const requests = recordRequests(({ path }) => success(ANSWERS[path]));
  const { settled } = show<unknown>(component, inputs);
  // Gives the element time to send something too early; without it the next check would prove
  // little.
  await settled();
  expect(requests).toEqual([]);
  // The title of the invitation comes from here, not from an answer.
  openPage({ currentMerchant: { id: STORE, referral_program: { title: 'Bring friends' } } });
  await expect.element(page.getByText(words)).toBeVisible();
});
