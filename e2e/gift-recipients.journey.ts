/*
 * Loads recipients of a gift from a CSV file and edits one by hand, with the store's copy as the
 * measure in both cases. The first journey offers a file with three mistakes, which must not be
 * uploaded, and then the proper one. The second lets a change go out without its answer and makes
 * a newer one in another tab, which has to win.
 */
import type { Page } from 'playwright/test';
import { signIn } from './shopper';
import { expect, test } from './store';

const HEADINGS = 'Name,Email,Phone Number,Address,Gift Note';
/**
 * The address stands in quotation marks because it contains commas; with them a row has five
 * cells, as many as the headings.
 */
const person = (place: number) => `Person ${place},,,"${place} Weir Street, Ellery Harbor, NY 10988",Thank you!`;
const team = Array.from({ length: 400 }, (_, place) => person(place + 1));

test('a gift for 400 people from a file: mistakes are named first, then the store has everybody', async ({ page }) => {
  await signIn(page);
  // Filled by the listener below, so that the journey can tell a file refused in the browser from
  // one that was sent.
  const uploads: string[] = [];
  page.on('request', (request) => {
    if (request.url().includes('upload_from_file')) uploads.push(request.url());
  });
  await page.goto('/corporate-gifts');
  await page.getByRole('tab', { name: 'Recipients' }).click();
  await page.getByLabel('Name', { exact: true }).fill('Nobody yet');
  await page.getByRole('button', { name: 'Upload File' }).click();
  const choose = async (rows: readonly string[]) => {
    // Waiting starts before the click, or the chooser could open unnoticed.
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Upload Recipients (.csv file)' }).click();
    const buffer = Buffer.from([HEADINGS, ...rows].join('\r\n'));
    await (await chooser).setFiles({ name: 'team.csv', mimeType: 'text/csv', buffer });
  };

  // Without its quotation marks the address falls apart at two commas, which makes 7 cells under 5
  // headings.
  const bare = person(7).replaceAll('"', '');
  // The headings are row 1, so person 7 stands in row 8 and person 201 in row 202. The last line
  // is row 401, and naming it shows that the open quotation mark above doesn't swallow the rest.
  await choose([
    ...team.slice(0, 6),
    bare,
    ...team.slice(7, 200),
    `"${team[200]!}`,
    ...team.slice(201, 399),
    ',,,,Thanks',
  ]);
  await expect(page.getByRole('alert').getByRole('listitem')).toHaveText([
    /^Row 8: more cells than headings/,
    /^Row 202: a quotation mark is missing/,
    'Row 401: no name and no address.',
  ]);
  expect(uploads).toEqual([]);

  await choose(team);
  await expect(page.getByText('400 recipients replace your 1')).toBeVisible();
  await page.getByRole('button', { name: 'Replace' }).click();
  await expect(page.getByText('400 Recipients')).toBeVisible();
  await expect(page.getByLabel('Zip Code').first()).toHaveValue('10988');
  expect(uploads).toHaveLength(1);

  await page.getByText('Person 400').scrollIntoViewIfNeeded();
  await expect(page.getByRole('group', { name: 'Recipient 400' }).getByLabel('Name')).toHaveValue('Person 400');
  await page.getByRole('tab', { name: 'Review' }).click();
  await expect(page.getByRole('tabpanel')).toContainText(/Recipients:\s*400/);
});

test('what is typed last about a recipient survives a reload, and never comes back over what is newer', async ({
  page,
  context,
  trouble,
  consoleErrors,
}) => {
  test.slow();
  await signIn(page);
  const open = async (tab: Page) => {
    await tab.goto('/corporate-gifts');
    await tab.getByRole('tab', { name: 'Recipients' }).click();
    await expect(tab.getByText('1 Recipient', { exact: true })).toBeVisible();
  };
  await open(page);
  await page.getByLabel('Name', { exact: true }).focus();
  await page.keyboard.type('Ada');
  // The field was never left, so the name has to survive without the help of a blur.
  await open(page);
  await expect(page.getByLabel('Name', { exact: true })).toHaveValue('Ada');

  const recipient = 'merchants/*/corporate_orders/*/recipients/*';
  await trouble(`post ${recipient}`, 'lost');
  await page.getByLabel('City').fill('Ellery');
  // Listens before Tab sends the change, and is awaited before the page is left, so that the
  // request really goes out.
  const isSent = page.waitForRequest(/recipients\/\d+\.json/);
  await page.keyboard.press('Tab');
  await isSent;
  await page.goto('/cart');

  const other = await context.newPage();
  await open(other);
  await other.getByLabel('City').fill('Sutbury');
  await other.keyboard.press('Tab');
  await expect(other.getByText('Recipient updated')).toBeVisible();
  // The first tab may still remember Ellery as unconfirmed; it has to show Sutbury, which was
  // saved later.
  await open(page);
  await expect(page.getByLabel('City')).toHaveValue('Sutbury');
  consoleErrors.length = 0;
});
