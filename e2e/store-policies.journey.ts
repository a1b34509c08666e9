/*
 * Looks up what the store promises about delivery, accessibility and ordering, first on the
 * website and then in the phone app's page. The second journey goes in and out of two policies to
 * see where Back leads.
 */
import { expect, test } from './store';

test('a shopper finds out where the store delivers and what else it promises', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('link', { name: 'Delivery and pick-up' }).click();
  await page.getByRole('button', { name: 'Zone 2' }).click();
  await expect(page.getByText('Per-mile delivery fee with base fee of 3')).toBeVisible();
  await page.getByRole('link', { name: 'Contact and policies' }).click();
  await page.getByRole('button', { name: 'Accessibility' }).click();
  await expect(page.getByText('Call (914) 555-0141')).toBeVisible();
});

test('the phone app leads from its menu to a policy, and back', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 740 });
  await page.goto('/store_mobile.html');
  const openAbout = async () => {
    await page.getByRole('button', { name: 'Menu', exact: true }).click();
    await page.getByRole('button', { name: 'About' }).click();
  };
  // A locator is looked up anew at each use, so this one serves on every policy.
  const back = page.getByRole('button', { name: 'Back', exact: true });
  await openAbout();
  await page.getByText('Fulfillment Policy').click();
  await expect(page.getByRole('button', { name: 'Zone 3' })).toBeVisible();
  await back.click();
  // No menu is opened here: Back from the first policy must lead to the list of policies, not out
  // of it.
  await page.getByRole('button', { name: 'Terms and Conditions' }).click();
  await expect(page.getByText('You must be 21 or older to order.')).toBeVisible();
  await back.click();
  await openAbout();
  await expect(page.getByRole('button', { name: 'Terms and Conditions' })).toBeVisible();
});
