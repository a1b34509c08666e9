/*
 * Walks a shopper's way through prices, saved lists, reviews and bottle sizes in a real browser.
 * The helpers come first in a journey: one opens a site and posts the login form, the other goes
 * from the shop's shelves to a product by its link. Each journey then works through roles and
 * visible words, and checks the totals that the cart or the page shows. State such as the cart and
 * the lists is carried from page to page by the store, so the steps of a journey depend on the
 * order in which they stand.
 */
import type { Page } from 'playwright/test';
import type { RunningPlatform } from '../server/app';
import { expect, test } from './store';

/**
 * The request shares its cookies with the page's browser context, so the pages opened afterwards
 * are signed in without the form ever being filled in on screen.
 */
const signIn = async (page: Page, { platform }: RunningPlatform, email: string, site: string): Promise<void> => {
  await page.goto(`/?site=${site}`);
  await page.request.post('/login', { form: { email, password: platform.settings.samplePassword } });
};

/**
 * Several links may match the name, and the first is taken. The wait for the main heading keeps
 * later steps from acting on the shelves that are still showing.
 */
const openFromShop = async (page: Page, name: RegExp): Promise<void> => {
  await page.goto('/shop');
  await page.getByRole('link', { name }).first().click();
  await expect(page.getByRole('heading', { level: 1, name })).toBeVisible();
};

test('a bar orders a case more for a lower price, and compares the months', async ({ page, platform }) => {
  await page.setViewportSize({ width: 360, height: 740 });
  await signIn(page, platform, 'theo@lanternroom.example', 'trade');
  await openFromShop(page, /Straight Bourbon/);
  // Twelve bottles at $27.50.
  await expect(page.getByText('$330.00/Case')).toBeVisible();
  const rules = page.locator('qz-product-price-rules');
  // One case in the cart and two more to go puts the first lower price at three cases.
  await rules.getByRole('button', { name: 'Add 1 case' }).click();
  await expect(rules.getByText('Add 2 more cases for additional discount')).toBeVisible();
  const cases = rules.getByRole('spinbutton', { name: 'Quantity' });
  await expect(cases).toHaveValue('1');
  // Four cases are past the step at three, so the hint now counts towards the next one at five: 4
  // + 1.
  await cases.fill('4');
  await cases.press('Enter');
  await expect(rules.getByText('Add 1 more case for additional discount')).toBeVisible();
  await expect(page.getByText('In Cart: 4 Cases')).toBeVisible();
  await expect(rules).toContainText(/From 3 cases.*\$25\.90/);

  // Another month shows its own price for the same step of three cases: $26.60 before, $25.90 now,
  // $25.40 after.
  await rules.getByRole('button', { name: /^Last month/ }).click();
  await expect(rules).toContainText(/From 3 cases.*\$26\.60/);
  await rules.getByRole('button', { name: /^Next month/ }).click();
  await expect(rules).toContainText(/From 3 cases.*\$25\.40/);
  // Cases can't be added while the prices of a coming month are on show.
  await expect(rules.getByRole('button', { name: 'Add 1 case' })).toHaveAttribute('aria-disabled', 'true');

  await page.goto('/cart');
  await expect(page.getByRole('main')).toContainText('$25.90 each');
  // Four cases of twelve are 48 bottles, and 48 × $25.90 = $1,243.20.
  await expect(page.getByRole('main')).toContainText('$1,243.20');
});

test('a shopper begins a list with a bottle, finds it in the shop, and takes it off again', async ({
  page,
  platform,
}) => {
  await signIn(page, platform, 'sam@pellworth.example', 'store');
  await openFromShop(page, /House Red/);
  // A locator is looked up anew at each use, so this one also serves further down, after the page
  // has changed.
  const pin = page.getByRole('button', { name: 'Manage product list' });
  await pin.click();
  await page.getByRole('button', { name: 'Create a list' }).click();
  await page.getByRole('textbox', { name: 'Name of the list' }).fill('Rainy evenings');
  await page.keyboard.press('Enter');
  // The button offers removal at once, which shows that a new list begins with the bottle it was
  // made from.
  await expect(page.getByRole('button', { name: 'Remove from Rainy Evenings' })).toBeVisible();

  await page.goto('/shop');
  await page.getByText('Rainy Evenings').click();
  await expect(page.getByRole('heading', { level: 1, name: 'Rainy Evenings' })).toBeVisible();
  await page
    .getByRole('link', { name: /House Red/ })
    .first()
    .click();
  await pin.click();
  await page.getByRole('button', { name: 'Remove from Rainy Evenings' }).click();
  await expect(page.getByRole('button', { name: 'Add to Rainy Evenings' })).toBeVisible();
});

test('the first click on the stars leads to the reviews, which come with the shelves below', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 740 });
  await openFromShop(page, /Pinot Noir/);
  await page.getByRole('button', { name: 'Go to the reviews' }).click();
  await expect(page.getByRole('heading', { name: /Community Reviews/ })).toBeInViewport();
  // Being in view is not enough: the focus has to move too, so that keys and screen readers go on
  // from the reviews.
  await expect(page.getByRole('heading', { name: /Community Reviews/ })).toBeFocused();
  await expect(page.getByText('gone too soon')).toBeVisible();
  await page.getByRole('button', { name: 'Sparkling' }).click();
  await expect(page).toHaveURL(/basic-category=sparkling/);
});

test('a wine that another store carries is there in all its sizes', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 740 });
  await page.goto('/stores');
  await page.getByRole('link', { name: 'Salt Row Hillside Syrah' }).click();
  const sizes = page.getByRole('group', { name: 'Options' }).getByRole('button');
  // An array asks for exactly these three buttons in this order, which makes the last one the 1.5
  // L bottle.
  await expect(sizes).toHaveText([/750 mL/, /375 mL/, /1\.5 L/]);
  await sizes.last().click();
  await expect(page.getByRole('note', { name: /^Product price/ }).first()).toHaveText('$71.00');
  await page.getByRole('button', { name: 'Add To Cart' }).click();
  await expect(page.getByLabel(/^You have 1 item/)).toBeVisible();
  await page.goto('/cart');
  await expect(page.getByRole('main')).toContainText('1.5 L');
});
