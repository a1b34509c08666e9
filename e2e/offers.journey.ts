/*
 * Walks a buyer through the question of which store a product comes from, with refusals provoked
 * on the way. One walk starts at a place the product cannot be shipped to and goes through a
 * refused search to a sale. The others count the searches a marketplace makes and move on to the
 * nearest store in a list. The two locators at the top find the offers and the sentence that names
 * the chosen store.
 */
import type { Page } from 'playwright/test';
import { expect, test } from './store';

test.use({ viewport: { width: 360, height: 640 } });

/**
 * The escaped dot belongs to the element's name; without the backslashes the selector would look
 * for a class on a qz-elements element.
 */
const offers = (page: Page) => page.locator('qz-elements\\.product-offers-wrapper');
const fulfilledBy = (page: Page, name: string) => page.getByText(new RegExp(`fulfilled by\\s+${name}`));

test('what the own store lacks is bought from the one that has it', async ({ page, trouble, consoleErrors }) => {
  // Set before the page is opened, so the first requests for a location already meet the refusal.
  await trouble('get users/location_data', 'refused', { times: 3 });
  await page.goto('/stores');
  await page.getByRole('link', { name: 'Salt Row Hillside Syrah' }).click();
  await expect(page.getByRole('heading', { name: 'Salt Row Hillside Syrah' })).toBeInViewport();
  // A click on a locator fails when several elements match, so what is typed has to narrow the
  // list to one option.
  await offers(page).getByRole('combobox').fill('8 far');
  await page.getByRole('option').click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('not available to be shipped to your address')).toBeVisible();
  await page.getByLabel('Email address').fill('ann@sample.test');
  await page.getByRole('button', { name: 'Notify Me' }).click();
  await expect(page.getByText("Thanks, we'll let you know")).toBeVisible();

  // No number of times is given here: the press of Try again below is expected to get through.
  await trouble('get merchants/preferred_merchants', 'refused', { words: 'We are counting bottles.' });
  await offers(page).getByRole('combobox').fill('27 light');
  await page.getByRole('option').click();
  await expect(page.getByText('We are counting bottles.')).toBeVisible();
  await expect(page.getByText('not available to be shipped')).toBeHidden();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(fulfilledBy(page, 'Pellworth Cellars Orchard Hill')).toBeVisible();
  await page.getByRole('button', { name: 'Add To Cart' }).click();
  await expect(page.getByLabel(/^You have 1 item/)).toBeVisible();
  await page.goto('/cart');
  await expect(page.getByRole('link', { name: 'Salt Row Hillside Syrah' }).first()).toBeVisible();
  consoleErrors.length = 0;
});

test('a marketplace offers a wine from the stores around a place, and looks for them once', async ({ page }) => {
  const searches: string[] = [];
  // Listens before the page opens. In the address %5B is an encoded bracket, so this counts the
  // searches that carry a product_id list and passes over other calls to preferred_merchants.
  page.on('request', (request) => {
    if (/preferred_merchants.*product_id%5B/.test(request.url())) searches.push(request.url());
  });
  await page.goto('/shop?site=marketplace');
  const dialog = page.getByRole('dialog', { name: 'Recipient Location' });
  await dialog.getByRole('combobox').fill('27 light');
  await page.getByRole('option').click();
  await dialog.getByRole('button', { name: 'Apply' }).click();
  await page
    .getByRole('link', { name: /^Orrowby Estate Pinot Noir/ })
    .first()
    .click();
  await expect(fulfilledBy(page, 'Pellworth Cellars Harbor Street')).toBeVisible();
  expect(searches).toHaveLength(1);

  await page.getByRole('radio', { name: 'Brackwater Ferry Landing' }).click();
  await expect(fulfilledBy(page, 'Brackwater Ferry Landing')).toBeVisible();
  // The first bottle makes no additional cart, so nobody warns of one.
  await page.getByRole('button', { name: 'Add To Cart', exact: true }).click();
  // The cart opens a moment later, and lies over the page until it is closed.
  const cart = page.getByRole('dialog', { name: 'Shopping Cart' });
  await expect(cart).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(cart).toBeHidden();
  await expect(page.getByRole('heading', { name: 'Active Carts' })).toBeVisible();
  await expect(page.getByRole('radio').first()).toHaveAccessibleName('Brackwater Ferry Landing');
  await page.getByRole('button', { name: 'Show more', exact: true }).click();
  await expect(page.getByRole('radio')).toHaveCount(12);
  // Choosing another store, filling the cart and showing twelve stores cost one more search
  // together. This check does not wait, so it stands after those that do.
  expect(searches).toHaveLength(2);
});

test('a page leads on to the nearest store that has the product too', async ({ page }) => {
  await page.goto('/product/orrowby-estate-pinot-noir/6101');
  await page.getByRole('button', { name: 'Show All' }).click();
  const nearest = page
    .getByRole('dialog')
    .getByRole('button', { name: /^Pellworth/ })
    .first();
  await expect(nearest).toHaveText(/Mill Park.*1\.17 mi.*12 left/);
  await nearest.click();
  await expect(page.getByText('Shopping at Mill Park')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Orrowby Estate Pinot Noir' })).toBeVisible();
});
