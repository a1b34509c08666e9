/*
 * Pays invoices in part, with a credit, and on account, and reads the outcome from the list
 * afterwards. Each journey starts from the open invoices of the same bar; the total on the payment
 * page is checked before sending, and the list is opened afresh after it. The second journey loses
 * the answer to a payment to show that it isn't made twice.
 */
import type { Locator, Page } from 'playwright/test';
import { signIn } from './shopper';
import { expect, test } from './store';

const total = (page: Page) => page.locator('[data-hook=price-descriptors-value-total_amount]');
const payments = (page: Page) => page.locator('.billing-payment');

async function openInvoices(page: Page): Promise<void> {
  await signIn(page, 'theo@lanternroom.example');
  await page.goto('/invoices?site=trade&Status=Open');
  await expect(page.getByRole('heading', { name: 'Your invoices' })).toBeVisible();
}

/** The row of that invoice, among all that fit on one page. */
async function invoice(page: Page, id: string): Promise<Locator> {
  const sizes = page.getByRole('button', { name: 'Results per page' });
  // The size is changed only if it isn't 100 yet, so calling this again for another invoice leaves
  // the list and its checked boxes alone.
  if ((await sizes.textContent()) !== '100') {
    await sizes.click();
    await page.getByRole('menuitemradio', { name: '100' }).click();
  }
  // Exact, because #INV-1 is also the beginning of #INV-10.
  return page.getByRole('row').filter({ has: page.getByText(`#${id}`, { exact: true }) });
}

test('a bar pays one invoice in part and another with a credit, on a small phone', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 740 });
  await openInvoices(page);
  for (const id of ['INV-1', 'INV-5', 'INV-10']) await (await invoice(page, id)).getByRole('checkbox').check();
  await page.getByRole('button', { name: 'Pay (3)' }).click();
  await expect(total(page)).toHaveText('$485.75');
  // Paying 40 lowers the total from 485.75 to 425.75, so INV-1 stood at 100 and 60 stay open,
  // which the list has to show later. With 415.75 for INV-10, INV-5 must be a credit of 30: 40 -
  // 30 + 415.75 = 425.75.
  await page.getByRole('textbox', { name: 'Amount to pay for #INV-1', exact: true }).fill('40');
  await expect(total(page)).toHaveText('$425.75');
  await expect(page.getByText('Partially pay $40.00 towards the invoice - INV-1', { exact: true })).toBeVisible();
  await expect(page.getByText('Pay $415.75 towards the invoice - INV-10')).toBeVisible();
  await page.getByRole('button', { name: 'Pay Invoice' }).click();

  await expect(page.getByRole('heading', { name: /we've received your payment/i })).toBeVisible();
  await expect(page.getByText('$425.75')).toBeVisible();
  await page.goto('/invoices');
  // The pattern takes the amount and the status in either order, so it doesn't depend on the order
  // of the columns.
  await expect(await invoice(page, 'INV-1')).toContainText(/\$60\.00.*partially paid|partially paid.*\$60\.00/i);
  await expect(await invoice(page, 'INV-10')).toContainText('Paid');
});

test('a payment on account whose answer gets lost is made once', async ({ page, trouble, consoleErrors }) => {
  await openInvoices(page);
  await page.getByRole('link', { name: 'onto your account' }).click();
  await page.getByRole('textbox', { name: 'Amount to pay' }).fill('1,250.50');
  await expect(total(page)).toHaveText('$1,250.50');
  // The page hears nothing back from this request and still has to reach the confirmation. The
  // counts of 1 below, in the list and in the balance, prove that it didn't pay again on the way.
  await trouble('post payments/merchants/charges/on_account_payment', 'lost');
  await page.getByRole('button', { name: 'Place Payment' }).click();
  await expect(page.getByRole('heading', { name: /we've received your payment/i })).toBeVisible();
  await page.goto('/invoices');
  await expect(payments(page).filter({ hasText: '$1,250.50' })).toHaveCount(1);
  await page.goto('/profile?site=trade&section=payments&sub_section=balance');
  await expect(page.getByText('Payment of $1,250.50 on account')).toHaveCount(1);
  consoleErrors.length = 0;
});
