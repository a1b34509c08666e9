/*
 * Checks what a shopper sees on going back to a page the browser kept in memory: the earlier list
 * in its earlier state, but the account menu of whoever is signed in by then. The first test marks
 * the document and looks for the mark after each return; the second signs out on another page and
 * goes back with the network cut. In both, the presence of aria-expanded on the account button
 * tells signed in from signed out.
 */
import config from './playwright.config';
import { openFully, signIn } from './shopper';
import { expect, test } from './store';

// Browsers keep a page that one leaves, and show it again at once. The test runner switches that off.
const launchOptions = { ...config.use?.launchOptions, ignoreDefaultArgs: ['--disable-back-forward-cache'] };
test.use({ launchOptions, viewport: { width: 390, height: 800 } });

test('the way back is instant, to the list as it was, for whoever is signed in now', async ({ page, context }) => {
  await signIn(page);
  await page.goto('/shop?qz-query=red');
  // A page that is brought back does not load.
  const goBack = () => page.goBack({ waitUntil: 'commit' });
  const isKept = () => page.evaluate(() => document.documentElement.dataset['kept']);
  // The mark lives in this document alone, so a page loaded afresh would lack it.
  await page.evaluate(() => (document.documentElement.dataset['kept'] = 'yes'));
  // It has a menu for those who are signed in.
  const account = page.getByRole('button', { name: 'Customer Profile' });
  await expect(account).toHaveAttribute('aria-expanded');
  const filters = page.getByRole('dialog', { name: 'Filters' });

  await page.getByRole('button', { name: 'Filters' }).click();
  await filters.getByText('Price: Low to High').click();
  await expect(page).toHaveURL(/order=price/);
  // This request shares the browser's cookies but tells the open page nothing, so the kept page
  // has to find out for itself that the session ended.
  await context.request.post('/api/v1/users/customer/logout.json', { data: { api_key: 'sample-store' } });
  await goBack();

  expect(await isKept()).toBe('yes');
  await expect(filters).toBeHidden();
  await expect(account).not.toHaveAttribute('aria-expanded');
  await page.getByRole('button', { name: 'Filters' }).click();
  await expect(filters.getByLabel('Price: Low to High')).not.toBeChecked();
  await page.keyboard.press('Escape');

  const search = page.getByRole('combobox', { name: 'Search for anything' });
  await search.fill('bourbon');
  await search.press('Enter');
  await expect(page).toHaveURL(/bourbon/);
  await goBack();
  expect(await isKept()).toBe('yes');
  await expect(search).toHaveValue('red');
});

test('who has signed out is gone from the pages before, also without a line', async ({
  page,
  context,
  consoleErrors,
}) => {
  await signIn(page);
  await openFully(page, '/shop');
  const account = page.getByRole('button', { name: 'Customer Profile' });
  await expect(account).toHaveAttribute('aria-expanded');
  await page.goto('/about');
  await account.click();
  await page.getByRole('button', { name: 'Logout' }).click();
  await expect(account).not.toHaveAttribute('aria-expanded');

  await context.setOffline(true);
  await page.goBack({ waitUntil: 'commit' });
  await expect(page).toHaveURL(/shop/);
  await expect(account).toBeVisible();
  await expect(account).not.toHaveAttribute('aria-expanded');
  // Emptying the array in place drops what being offline has logged from the fixture's own list.
  consoleErrors.length = 0;
});
