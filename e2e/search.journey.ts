/*
 * Searches from the home page by keyboard, under failing and late answers, and by touch on a
 * phone. Two small lookups for the field and its suggestions serve all the journeys. The first
 * also has axe-core examine the open suggestions. Others hold back or refuse requests to see that
 * the newest words win and that nothing typed is lost.
 */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { AxeResults } from 'axe-core';
import type { Page } from 'playwright/test';
import { expect, test } from './store';

/**
 * The source is read as text, because it has to be evaluated inside the page and not in this
 * process.
 */
const axe = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

const field = (page: Page) => page.getByRole('combobox', { name: 'Search for anything' });
const suggestions = (page: Page) => page.getByRole('dialog', { name: 'Suggestions' });

test('a shopper finds a bottle by keyboard alone', async ({ page }) => {
  await page.goto('/');
  await field(page).focus();
  await page.keyboard.type('thimblerigg', { delay: 20 });
  await expect(suggestions(page).getByRole('link', { name: 'Thimblerigg Coastal Gin search result' })).toBeVisible();
  await expect(field(page)).toHaveAttribute('aria-expanded', 'true');
  await expect(page.getByRole('link', { name: 'Thimblerigg Sloe search result' })).toHaveAccessibleDescription(
    '$34.00 750 mL Bottle',
  );

  await page.evaluate(axe);
  const { violations } = await page.evaluate(() =>
    (window as unknown as { axe: { run(part: string): Promise<AxeResults> } }).axe.run('.search-box-wrapper'),
  );
  // A row speaks its name first; price and size follow as its description.
  const faults = violations.filter(({ id }) => id !== 'label-content-name-mismatch');
  // Each fault becomes its rule and the markup concerned, so that a failing comparison against the
  // empty list says what is wrong and where.
  expect(faults.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join(' | ')}`)).toEqual([]);

  // The first arrow goes from the field to the row for the brand, the second to the product below
  // it, which Enter opens.
  await page.keyboard.press('ArrowDown');
  await expect(page.getByRole('link', { name: 'Search for Thimblerigg brand' })).toBeFocused();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/\/shop\/product\/thimblerigg-coastal-gin/);
});

test('a late answer does not replace the latest one, and a failing search still leads to the results', async ({
  page,
  trouble,
}) => {
  await page.goto('/');
  await trouble('products/search_preview', 'late', { seconds: 3 });
  // The pattern names the word, so this waits for the delayed answer to wine and not for the quick
  // one to tonic.
  const late = page.waitForResponse(/search_preview.*wine/);
  await field(page).fill('wine');
  await expect(page.locator('.qz-search-preloader')).toBeVisible();
  await field(page).fill('tonic');
  await expect(suggestions(page).getByRole('link', { name: /Tonic/ }).first()).toBeVisible();
  const rows = await suggestions(page).innerText();
  await late;
  // Compared once and without retrying, after the late answer has arrived: the rows must be those
  // that tonic had brought.
  expect(await suggestions(page).innerText()).toBe(rows);

  await trouble('products/search_preview', 'refused');
  const failed = page.waitForResponse(/search_preview.*red/);
  await field(page).fill('red');
  await failed;
  // Enter has to lead to the results although the suggestions for this word were refused.
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/shop?qz-query=red');
  await expect(field(page)).toHaveValue('red');
});

test.describe('on a phone', () => {
  test.use({ viewport: { width: 360, height: 740 }, hasTouch: true, isMobile: true });

  test('categories and results are a tap away', async ({ page }) => {
    await page.goto('/');
    await field(page).tap();
    await page.keyboard.type('beer &');
    await suggestions(page).getByRole('link', { name: 'Beer & Cider category' }).tap();
    // The ampersand is part of the category's name. Unless encoded as %26 it would end the value
    // and begin another parameter.
    await expect(page).toHaveURL('/shop?basic-category=Beer%20%26%20Cider');

    await field(page).tap();
    await page.keyboard.type('red');
    await expect(suggestions(page)).toBeVisible();
    // A content width equal to the 360 pixels of the screen means that the open suggestions cause
    // no sideways scrolling.
    expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(360);
    await page.locator('#mobile-search-button').tap();
    await expect(page).toHaveURL('/shop?qz-query=red');
  });

  test('what is typed before the search has loaded is not lost', async ({ page }) => {
    let arrive = () => undefined as void;
    // The promise runs its function at once, so arrive already releases the script when the route
    // is set up.
    const line = new Promise<void>((arrived) => (arrive = arrived));
    await page.route(/search-box\.component.*\.js$/, async (route) => {
      await line;
      await route.continue();
    });
    // Goes on as soon as the page begins to arrive. Waiting for it to finish loading could mean
    // waiting for the script held back above.
    await page.goto('/', { waitUntil: 'commit' });
    await page.getByLabel('Search for anything').tap();
    await page.keyboard.type('gi');
    arrive();
    await expect(suggestions(page)).toBeVisible();
    await expect(field(page)).toBeFocused();
    await page.keyboard.type('n');
    // Two letters were typed before the script came and one after it. All three in order show that
    // neither the text nor the place of the caret was lost.
    await expect(field(page)).toHaveValue('gin');
  });
});
