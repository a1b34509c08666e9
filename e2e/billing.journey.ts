/*
 * Covers what a trade customer does with invoices, scheduled payments and AutoPay in the payments
 * part of the profile. A hook signs the customer in before each test, and the tests then open
 * their section directly by address. Two helpers carry the shared steps: one finds the rows of
 * data in a table, the other answers the question in an open dialog. The later tests put the page
 * at odds with the store, by a refused or lost answer or by a second tab, and check that both
 * agree in the end.
 */
import type { Page } from 'playwright/test';
import { signIn } from './shopper';
import { expect, test } from './store';

const PAYMENTS = '/profile?site=trade&section=payments&sub_section=payments%20';
const AUTO_PAY = '/profile?site=trade&section=payments&sub_section=auto_pay';

/**
 * A row with nothing but column headings has no rowheader, so it doesn't count.
 */
const rows = (page: Page) => page.getByRole('row').filter({ has: page.getByRole('rowheader') });
/**
 * Exact names keep 'Yes' from also matching a longer answer such as 'Yes, unschedule'.
 */
const answer = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).click();

test.beforeEach(({ page }) => signIn(page, 'theo@lanternroom.example'));

test('a bar opens an invoice from its list, sees what was paid of it, and goes on to pay the rest', async ({
  page,
}) => {
  await page.goto('/profile?site=trade&section=payments&sub_section=invoices&query=INV-2');
  await page.getByRole('link', { name: '#INV-2', exact: false }).first().click();
  await expect(page.getByRole('heading', { name: 'Invoice #INV-2' })).toBeVisible();
  const amounts = page.getByRole('heading', { name: 'Remaining Amount' }).locator('..');
  await expect(amounts).toContainText('$140.50');
  await expect(page.getByText('Payment of $100.00 succeeded')).toBeVisible();
  await page.getByRole('link', { name: 'Pay', exact: true }).click();
  await expect(page.getByText('Pay $140.50 towards the invoice - INV-2')).toBeVisible();
});

test('a scheduled payment is called off once the store lets it, also when the answer gets lost', async ({
  page,
  trouble,
  consoleErrors,
}) => {
  await page.setViewportSize({ width: 360, height: 740 });
  await page.goto(`${PAYMENTS}&page=2`);
  await expect(rows(page)).toHaveCount(1);
  await page.getByRole('link', { name: '#P-7080' }).click();
  await expect(page.getByText('Amount Due: 45')).toBeVisible();
  await page.goBack();

  await page.getByRole('button', { name: 'Filters' }).click();
  const filters = page.getByRole('dialog', { name: 'Filters' });
  await filters.getByRole('checkbox', { name: 'Scheduled', exact: true }).check();
  await filters.getByRole('button', { name: 'Apply Filters' }).click();
  await expect(rows(page)).toHaveCount(4);

  await trouble('post *cancel_scheduled_charge', 'refused', { words: 'The bank has it already' });
  await rows(page).last().getByRole('button', { name: 'Unschedule Payment' }).click();
  await answer(page, 'Yes, unschedule');
  await expect(page.getByText('The bank has it already')).toBeVisible();
  await expect(rows(page)).toHaveCount(4);

  // This time the row has to go although no answer arrives: 4 rows become 3.
  await trouble('post *cancel_scheduled_charge', 'lost');
  await rows(page).last().getByRole('button', { name: 'Unschedule Payment' }).click();
  await answer(page, 'Yes, unschedule');
  await expect(rows(page)).toHaveCount(3);
  consoleErrors.length = 0;

  await page.getByRole('checkbox', { name: 'Select all' }).check();
  // The wait starts before the click, so a quick download isn't missed.
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Export' }).click();
  const file = Buffer.concat(await (await (await download).createReadStream()).toArray()).toString('utf8');
  // The first line is skipped as the heading; a line break at the very end would add an empty
  // entry and fail the comparison.
  expect(
    file
      .split('\r\n')
      .slice(1)
      .map((line) => line.split(',')[0]),
  ).toEqual(['P-7100', 'P-7099', 'P-7098']);
});

test('AutoPay takes no limit that is none, and a switch that is out of date does what was confirmed', async ({
  page,
  context,
}) => {
  await page.goto(AUTO_PAY);
  const limit = page.getByRole('textbox', { name: 'AutoPay invoices up to' });
  const save = page.getByRole('button', { name: 'Save' });
  for (const text of ['abc', '0', '-500']) {
    await limit.fill(text);
    await limit.blur();
    await expect(save).toBeDisabled();
  }
  await limit.fill('250');
  await save.click();
  await answer(page, 'Update');
  await expect(page.getByText('Settings updated')).toBeVisible();

  // The second tab shares the session and loads while AutoPay is still on. It switches off first,
  // which leaves the first tab out of date; there a blind flip would switch AutoPay on again, and
  // the reload would show it.
  const other = await context.newPage();
  await other.goto(AUTO_PAY);
  const toggle = (where: Page) => where.getByRole('switch', { name: 'AutoPay Invoices' });
  await expect(other.getByRole('textbox', { name: 'AutoPay invoices up to' })).toHaveValue('$250.00');
  for (const one of [other, page]) {
    await toggle(one).click();
    await answer(one, 'Yes');
    await expect(toggle(one)).not.toBeChecked();
  }
  await page.reload();
  await expect(toggle(page)).not.toBeChecked();
});
