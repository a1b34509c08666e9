/*
 * Takes a shopper into a club, and a member through changing, ending and resuming a subscription,
 * with one answer of the store getting lost in each journey. What the page says is then checked
 * against another place: the first journey counts the subscription in the order history and opens
 * the club's checkout again, the second looks at the switch on the subscription's card.
 */
import type { Page } from 'playwright/test';
import { signIn } from './shopper';
import { expect, test } from './store';

const total = (page: Page) => page.locator('[data-hook=price-descriptors-value-total_amount]');

test('a shopper joins a club, once, and it costs what the checkout says', async ({ page, trouble, consoleErrors }) => {
  test.slow();
  await signIn(page);
  await page.goto('/');
  await page.getByRole('link', { name: 'Clubs', exact: true }).click();
  await page.getByRole('link', { name: 'Four for the Table' }).click();
  await page.getByRole('button', { name: 'Subscribe Now' }).click();

  await page.getByRole('button', { name: /Deliver it/ }).click();
  await page.getByRole('button', { name: /^Subscription period/ }).click();
  await page.getByRole('button', { name: 'Until canceled', exact: true }).click();
  await page.getByRole('button', { name: '6 Monthly cycles' }).click();
  await page.getByRole('button', { name: /^Selected plan/ }).click();
  await page.getByRole('button', { name: 'Only reds' }).click();
  // Checked after the period and the plan are chosen, since the same amount has to stand on the
  // confirmation.
  await expect(total(page)).toHaveText('$87.91');

  await trouble('post wine_clubs/*/1503', 'lost');
  // Two clicks and a lost answer are both reasons for a page to send an order twice; the single
  // entry in the history below shows that one subscription came of it.
  await page.getByRole('button', { name: 'Pay', exact: true }).dblclick();
  await expect(page.getByRole('heading', { name: /we've received your subscription order/i })).toBeVisible();
  await expect(page.getByText('$87.91')).toBeVisible();
  await page.getByRole('link', { name: 'Open Order History' }).click();
  await expect(page.getByText('Four for the Table')).toHaveCount(1);

  await page.goto('/checkout/?wine-club-id=1503');
  await expect(page.getByText('You are already subscribed to Four for the Table')).toBeVisible();
  consoleErrors.length = 0;
});

test('a member changes his subscription, ends it and comes back', async ({ page, trouble, consoleErrors }) => {
  await signIn(page);
  await page.goto('/profile');
  await page.getByRole('button', { name: 'My Subscriptions' }).click();
  await page.getByRole('link', { name: 'Edit The Cider Press' }).click();
  await page.getByLabel('Order Type').selectOption('Delivery');
  await page.getByLabel('Delivery Address').selectOption('90 Foundry Street, Ellery Harbor, NY 10988');
  await page.getByRole('button', { name: 'Save Changes' }).click();
  // The message is waited for before the list is opened, so that leaving does not overtake the
  // save.
  await expect(page.getByText('Updated subscription successfully!')).toBeVisible();

  await page.getByRole('link', { name: 'My Subscriptions' }).click();
  // A locator searches anew at every use, so it still finds the card after the list has been
  // redrawn.
  const card = page.getByRole('article').filter({ hasText: 'The Cider Press' });
  await expect(card).toContainText('$44.02');
  await expect(card).toContainText('Delivery to 90 Foundry Street');

  // It is done although nobody says so: the list tells what holds.
  await trouble('delete payments/customers/subscriptions/*', 'lost');
  await card.getByRole('switch').click();
  await page.getByRole('button', { name: 'Yes, deactivate' }).click();
  await expect(card.getByRole('switch')).not.toBeChecked();
  await card.getByRole('switch').click();
  await page.getByRole('button', { name: 'Yes, activate' }).click();
  await expect(card.getByRole('switch')).toBeChecked();
  consoleErrors.length = 0;
});
