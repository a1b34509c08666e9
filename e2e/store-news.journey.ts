/*
 * Follows what the store tells people and where that leads them: messages and a code for friends,
 * deals and the pages behind them, and links that ask the shop for an action. The first journey
 * signs in, while the other two go as visitors. The last one builds its own links and watches for
 * new tabs.
 */
import { signIn } from './shopper';
import { expect, test } from './store';

test('a customer follows a message to its bottles, and passes a code on to friends', async ({ page }) => {
  await signIn(page);
  await page.goto('/');
  await page.getByRole('link', { name: 'Messages for you' }).click();
  // The element's name holds a dot. Without the escape, CSS would read what follows it as a class.
  const messages = page.locator('qz-elements\\.qz-notifications');
  await page.getByRole('button', { name: 'Load More' }).click();
  await expect(messages.getByRole('heading')).toHaveCount(36);
  await messages.getByRole('button', { name: 'See them' }).click();
  await expect(page).toHaveURL(/\/shop\?group-id=904/);
  await expect(page.locator('[data-hook=qz-product-wrapper]').first()).toBeVisible();

  await page.getByRole('link', { name: 'Invite friends' }).click();
  await page.getByRole('button', { name: 'NORA-5' }).click();
  await expect(page.getByText('Copied referral message')).toBeVisible();
});

test('a visitor leafs through the deals to a bottle, and reads who sells it', async ({ page }) => {
  await page.goto('/deals');
  await page.getByRole('link', { name: 'Page 2' }).click();
  await page.getByRole('button', { name: 'See the bottle' }).first().click();
  // The dot asks for at least one character after the slash, so the list of products itself does
  // not pass.
  await expect(page).toHaveURL(/\/shop\/./);
  await page.getByRole('link', { name: 'About us' }).click();
  // One of eight posts is gone.
  await expect(page.getByRole('listitem').filter({ has: page.locator('img[loading=lazy]') })).toHaveCount(7);
  await page.getByRole('button', { name: 'Taste with us' }).click();
  await expect(page).toHaveURL(/\/events$/);
});

test('a link that asks for an action opens nothing outside the store, and asks only once', async ({ page }) => {
  const asking = (url: string) =>
    `/shop?performAction=${encodeURIComponent(JSON.stringify({ action: 'openURL', params: { url } }))}`;
  const opened: string[] = [];
  // Watching starts before the page is opened, since a tab could open while it loads.
  page.context().on('page', (other) => opened.push(other.url()));
  await page.goto(asking('https://elsewhere.test/'));
  await expect(page.locator('[data-hook=qz-product-wrapper]').first()).toBeVisible();
  // An empty query shows that the request was taken out of the address, so loading it again would
  // not ask a second time.
  expect([new URL(page.url()).search, opened]).toEqual(['', []]);
  await page.goto(asking('/events'));
  await expect(page).toHaveURL(/\/events$/);
});
