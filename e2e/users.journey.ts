/*
 * Walks through the user administration of a business and of a distributor, once as somebody who
 * may change users and once as somebody who may not. The steps build on each other: a user is
 * invited, promoted and deleted before the administrator tries to demote himself, and the same
 * invitation is then repeated by a buyer. Refusals are checked by their message and by what stays
 * on the screen.
 */
import type { Page } from 'playwright/test';
import { signIn, tabTo } from './shopper';
import { expect, test } from './store';

/**
 * Counts only rows that hold a row header, which leaves out a row made of column headings alone.
 */
const rows = (page: Page) => page.getByRole('row').filter({ has: page.getByRole('rowheader') });

/**
 * Uses the keyboard throughout and doesn't wait for an outcome, so that a caller can expect either
 * the new user's page or a refusal in the dialog.
 */
async function invite(page: Page, name: string, email: string): Promise<void> {
  await tabTo(page, /^Add User/);
  await page.keyboard.press('Enter');
  const dialog = page.getByRole('dialog', { name: 'Create New User' });
  await dialog.getByRole('textbox', { name: 'Name' }).focus();
  await page.keyboard.type(name);
  await page.keyboard.press('Tab');
  await page.keyboard.type(email);
  // Two presses lead from the email to the role. Another control between them would receive the
  // word "Buyer" instead.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await page.keyboard.type('Buyer');
  await page.keyboard.press('Enter');
  await tabTo(page, /^\s*Update/);
  await page.keyboard.press('Enter');
}

test('an administrator finds, invites, promotes and deletes users, and stays one himself; a buyer only looks', async ({
  page,
}) => {
  await page.setViewportSize({ width: 360, height: 740 });
  await signIn(page, 'theo@lanternroom.example');
  await page.goto('/profile?site=trade&section=users');
  await expect(rows(page)).toHaveCount(10);
  await page.getByRole('searchbox', { name: 'Search by Email' }).fill('kit@');
  await expect(rows(page)).toHaveCount(1);
  await expect(rows(page)).toContainText('Payer');

  await invite(page, 'Lou Fenn', 'lou@lanternroom.example');
  await expect(page.getByRole('heading', { name: /Users \/ Lou Fenn/i })).toBeVisible();
  await page.getByRole('combobox', { name: 'Role' }).selectOption('Manager');
  await page.getByRole('button', { name: 'Update' }).click();
  await expect(page.getByText('Changes updated')).toBeVisible();
  await page.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  // This number is not that of the rows: ten were listed at the start, and twelve users are
  // expected here.
  await expect(page.getByRole('heading', { name: 'Users (12)' })).toBeVisible();

  await page.getByRole('link', { name: 'Theo Brandt', exact: true }).click();
  await page.getByRole('combobox', { name: 'Role' }).selectOption('Buyer');
  await page.getByRole('button', { name: 'Update' }).click();
  await expect(page.getByRole('alert')).toContainText('Your business needs an administrator.');

  await signIn(page, 'ines@lanternroom.example');
  await page.goto('/profile?section=users');
  await invite(page, 'Lou Fenn', 'lou@lanternroom.example');
  const dialog = page.getByRole('dialog', { name: 'Create New User' });
  await expect(dialog.getByRole('alert')).toHaveText('Only an administrator of your business may change its users.');
  // A refusal keeps the dialog open with what was typed.
  await expect(dialog.getByRole('textbox', { name: 'Name' })).toHaveValue('Lou Fenn');

  // This user buys for another bar.
  await page.goto('/profile?section=user&item_id=9220');
  await expect(page.getByText('There is no such user in your business.')).toBeVisible();
});

test('an address shows one user alone, whom only administrators change', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 740 });
  const title = page.locator('[data-hook=profile-title]');
  const rename = async () => {
    await page.getByLabel('Name *').fill('Lou Fenn');
    await page.getByRole('button', { name: 'Save Changes' }).click();
  };
  await signIn(page, 'theo@lanternroom.example');
  await page.goto('/profile?site=trade&section=users&single-user=9202');
  await rename();
  await expect(title).toHaveText(/users\/Lou Fenn/);
  // After a reload the name can only come from what was saved, not from the form.
  await page.reload();
  await expect(page.getByLabel('Name *')).toHaveValue('Lou Fenn');

  // Requests of the context share its cookies, so this signs the page out as well.
  await page.context().request.post('/logout');
  await signIn(page, 'imani@northgate.example');
  await page.goto('/profile?section=users&single-user=9302');
  await rename();
  await expect(page.getByText('Only an administrator of the distributor may change its users.')).toBeVisible();
  // The field holds "Lou Fenn" by now, but the title keeps the saved name.
  await expect(title).toHaveText(/users\/Vera Holm/);
  await page.goto('/profile?section=users&single-user=9202');
  await expect(page.getByRole('alert')).toContainText('There is no such user at your distributor.');
});
