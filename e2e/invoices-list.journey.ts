/*
 * Works through the list of invoices as a user does: filtering, sorting and paging by key, and
 * choosing rows for export and print. The first journey compares the third page before and after a
 * reload. The second gathers three invoices under changing filters, reads the exported file line
 * by line, and catches the print by replacing window.print before any page loads.
 */
import type { Page } from 'playwright/test';
import { signIn, tabTo } from './shopper';
import { expect, test } from './store';

/**
 * Only rows with a row header count, which leaves out a row that has nothing but column headings.
 */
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
  // Each round waits for the focus on the new page's region, so the next search by Tab starts
  // there and not on a list about to be replaced.
  for (const number of [2, 3]) {
    await tabTo(page, /^Next page/);
    await page.keyboard.press('Enter');
    await expect(page.getByRole('region', { name: `List of invoices, page ${number}` })).toBeFocused();
  }
  const shown = await numbers(page);
  // Ten on the third page, at ten a page, takes at least 30 invoices that pass the filter.
  expect(shown).toHaveLength(10);
  await page.reload();
  await expect.poll(() => numbers(page)).toEqual(shown);
});

/**
 * The edge is the computed border style of one element, which tells whether the styles had arrived
 * when the page was printed.
 */
interface Printed {
  readonly text: string;
  readonly edge: string;
}

test('what was chosen under two filters is exported and printed, however late the answer comes', async ({
  page,
  trouble,
}) => {
  await page.addInitScript(() => {
    // Called in the page that is printed, which is not the one that the user sees.
    window.print = () => {
      const counts = document.querySelector('.qz-counts');
      const edge = counts ? getComputedStyle(counts).borderBottomStyle : '';
      Object.assign(window.top!, { printed: { text: document.body.innerText, edge } });
      // The replacement opens no dialog, so the event that a browser sends after printing is sent
      // by hand.
      window.dispatchEvent(new Event('afterprint'));
    };
  });
  await signIn(page, 'theo@lanternroom.example');
  await page.goto('/invoices?site=trade&Type=Credit');
  await page.getByRole('checkbox', { name: 'Select #INV-38' }).check();
  // INV-38 was chosen under this filter. It has to stay chosen while the filter goes and two
  // searches follow that look for other invoices.
  await page.getByRole('button', { name: 'Remove Credit' }).click();
  await page.getByRole('searchbox').last().fill('INV-36');
  await page.getByRole('checkbox', { name: 'Select #INV-36' }).check();
  await page.getByRole('searchbox').last().fill('INV-37');
  await page.getByRole('checkbox', { name: 'Select #INV-37' }).check();

  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Export' }).click();
  const file = await (await download).createReadStream();
  const lines = Buffer.concat(await file.toArray())
    .toString('utf8')
    .split('\r\n');
  // One line of headings and three invoices. A line break at the end of the file would add a
  // fifth, empty line.
  expect(lines).toHaveLength(4);
  // The apostrophe keeps a spreadsheet from calculating a text that begins with an equals sign.
  // The negative amounts in the next check go without one, so they remain numbers.
  expect(lines.find((line) => line.startsWith('INV-36'))).toContain(`"'=1+1"`);
  expect(lines.find((line) => line.startsWith('INV-38'))).toMatch(/,-12\.50,-12\.50$/);

  const address = page.url();
  // Printing has to wait for this answer, so the limit of 20 seconds below must stay well above
  // these 6.
  await trouble('get *payments/invoices/sent', 'late', { seconds: 6 });
  await page.getByRole('button', { name: 'Print' }).click();
  const printed = await page.waitForFunction(() => (window as { printed?: Printed }).printed, null, {
    timeout: 20_000,
  });
  const { text, edge } = (await printed.jsonValue())!;
  expect(text.match(/#INV-3\d/g)).toHaveLength(3);
  expect(edge).toBe('solid');
  expect(page.url()).toBe(address);
  await expect(page.locator('iframe[aria-hidden]')).toHaveCount(0);
});
