import type { Page } from 'playwright/test';
import { signIn, tabTo } from './shopper';
import { expect, test } from './store';

const rows = (page: Page) => page.getByRole('row').filter({ has: page.getByRole('rowheader') });
const numbers = (page: Page) => page.locator('[data-hook=invoice-list-invoice-id]').allTextContents();

test('by key alone on a small phone: filtered, sorted, on the third page, and the same after a reload', async ({
  page,
}) => {
  await page.setViewportSize({ width: 360, height: 740 });
  await signIn(page, 'theo@lanternroom.example');
  await page.goto('/invoices?site=trade');
  await expect(rows(page)).toHaveCount(10);

  await tabTo(page, /^Filters/);
  await page.keyboard.press('Enter');
  const dialog = page.getByRole('dialog', { name: 'Filters' });
  await expect(dialog).toBeVisible();
  await dialog.getByRole('checkbox', { name: 'Open', exact: true }).focus();
  await page.keyboard.press('Space');
  await tabTo(page, /^\s*Apply Filters/);
  await page.keyboard.press('Enter');
  await expect(dialog).toBeHidden();
  await expect(page.getByRole('button', { name: 'Remove Open' })).toBeVisible();

  await tabTo(page, /^\s*Gross Total/);
  await page.keyboard.press('Enter');
  await expect(page.getByText('$1,250.00')).toBeVisible();
  await expect(rows(page).first()).toContainText('$1,250.00');
  for (const number of [2, 3]) {
    await tabTo(page, /^Next page/);
    await page.keyboard.press('Enter');
    await expect(page.getByRole('region', { name: `List of invoices, page ${number}` })).toBeFocused();
  }
  const shown = await numbers(page);
  expect(shown).toHaveLength(10);
  await page.reload();
  await expect(rows(page)).toHaveCount(10);
  expect(await numbers(page)).toEqual(shown);
});
