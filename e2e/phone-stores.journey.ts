/*
 * Journeys through an app that serves three stores: one picks a store by hand inside the phone
 * page, the other is led by push messages in the bare app. `tapMessage` calls the app's handler in
 * the page as the phone would. What is followed throughout is the current store, which changes
 * through the picker, a product found at another store, or a message that names one. The name, the
 * prices and the cart's heading tell which store the app is at.
 */
import type { Page } from 'playwright/test';
import { expect, test } from './store';

/** What the phone calls when somebody taps a message of the shop. */
const tapMessage = (page: Page, params: object) =>
  page.evaluate((given) => {
    // The message reaches the page as an argument of `evaluate`, since the function runs there and
    // can't see `params`. Its callback names the same handler that is called next.
    const actions = [{ title: 'Look', callback: 'push.openProduct', params: given }];
    (window as unknown as { push: Record<string, (message: object) => void> }).push['openProduct']!({ actions });
  }, params);

test('who opens an app of three stores picks his own, and buys at another one what he finds there', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1000, height: 800 });
  await page.goto('/phone/');
  await page.locator('select[name=app]').selectOption('Three stores');
  const app = page.frameLocator('iframe');
  // More than one visible button can match, and the first in the document is taken.
  const tap = (name: string | RegExp) => app.getByRole('button', { name }).filter({ visible: true }).first().click();

  // Without a store there is no way past the picker.
  await expect(app.getByText('Welcome To')).toBeVisible();
  await expect(app.getByRole('button', { name: 'Close' })).toHaveCount(0);
  await tap('Choose my store');
  await app.getByPlaceholder('e.g. 10007').fill('10988');
  await tap('Use this zip code');
  await tap('Pick up from the store');
  const stores = app.locator('qz-business-card');
  // A list asks for exactly these three cards in this order, so `nth(2)` below is surely Orchard
  // Hill.
  await expect(stores).toHaveText([/Mill Park/, /Harbor Street/, /Orchard Hill/]);
  await stores.nth(2).getByText('Shop this Store').click();
  await expect(app.locator('[data-hook="change-store"]')).toHaveText('Pellworth Cellars Orchard Hill');

  await app.locator('[data-hook="change-store"]').click();
  await tap('Search for a product');
  await app.getByRole('searchbox', { name: 'Search all stores' }).fill('pinot');
  // The search covers all stores, so the list is narrowed by its heading before the bottle is
  // clicked; the purchase then belongs to Mill Park, though Orchard Hill was picked.
  await app
    .locator('qz-horizontal-list')
    .filter({ has: app.getByRole('heading', { name: /Mill Park/ }) })
    .getByText('Verdaillan Brut Tradition')
    .click();
  await expect(app.locator('qz-product-screen')).toContainText('Verdaillan Brut Tradition');
  await tap(/add to cart/i);
  await tap(/^Cart, /);
  await expect(app.locator('qz-cart-page')).toContainText('Pellworth Cellars Mill Park (1 Item)');

  // Back leads home, and never into the picker.
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  // The first step went from the cart to the product, this one goes on to the home screen.
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(app.locator('[data-hook="change-store"]')).toHaveText('Pellworth Cellars Mill Park');

  await tap('Menu');
  await tap('Recipes');
  await tap('Harbor Spritz');
  // The cart held 1 item and must hold 2 afterwards, so the double click may add one bottle and
  // not two.
  await app.getByRole('button', { name: 'Add to cart: Bitter Quay Orange Aperitif' }).dblclick();
  await tap(/^Cart, /);
  await expect(app.locator('qz-cart-page')).toContainText('Pellworth Cellars Mill Park (2 Items)');
});

test('a message picks the store that it names, and who goes on at another one keeps his size', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 740 });
  // Has to come before the page is opened, as the app asks for its settings while it starts.
  await page.request.post('/api/v1/sample_phone/app.json', { data: { api_key: 'sample-store', app: 'stores' } });
  await page.goto('/store_mobile.html');
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  const product = page.locator('qz-product-page:visible');
  await expect(button('Choose my store')).toBeVisible();
  // No store is chosen yet; the `merchant_id` of the message takes the place of the picker.
  await tapMessage(page, { id: '6521', merchant_id: '4103' });
  await expect(product).toContainText('$25.00');

  // The menu would cover what the next message opens.
  await button('Menu').click();
  // Without a `merchant_id` the app stays at the store where it is.
  await tapMessage(page, { id: '6101' });
  await expect(product).toContainText('Pinot Noir');
  await expect(button('Close the menu')).toHaveCount(0);

  await tapMessage(page, { id: '6521' });
  // The size is chosen before the store is changed, so the step from $65.00 to $64.00 shows the
  // same size at another store's price.
  await product.getByRole('button').filter({ hasText: '2019 1.5 L' }).click();
  await expect(product).toContainText('$65.00');
  await product.getByRole('button', { name: 'Show All' }).click();
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /Harbor Street/ })
    .click();
  await expect(product).toContainText('$64.00');
  await product.getByRole('button', { name: 'Add To Cart' }).click();
  await button(/^Cart, /).click();
  // The `s` flag lets the dot match line breaks between the store's heading and the name of the
  // size.
  await expect(page.locator('qz-cart-page')).toContainText(/Harbor Street \(1 Item\).*Anniversary Magnum/s);
});
