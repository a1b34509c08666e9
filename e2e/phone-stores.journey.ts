import { expect, test } from './store';

test('who opens an app of three stores picks his own, and buys at another one what he finds there', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1000, height: 800 });
  await page.goto('/phone/');
  await page.locator('select[name=app]').selectOption('Three stores');
  const app = page.frameLocator('iframe');
  const tap = (name: string | RegExp) => app.getByRole('button', { name }).filter({ visible: true }).first().click();

  // Without a store there is no way past the picker.
  await expect(app.getByText('Welcome To')).toBeVisible();
  await expect(app.getByRole('button', { name: 'Close' })).toHaveCount(0);
  await tap('choose-a-store');
  await app.getByPlaceholder('e.g. 10007').fill('10988');
  await tap('use-zip-location');
  await tap('pickup');
  const stores = app.locator('qz-business-card');
  await expect(stores).toHaveText([/Mill Park/, /Harbor Street/, /Orchard Hill/]);
  await stores.nth(2).getByText('Shop this Store').click();
  await expect(app.locator('[data-hook="change-store"]')).toHaveText('Pellworth Cellars Orchard Hill');

  await app.locator('[data-hook="change-store"]').click();
  await tap('product-search');
  await app.getByRole('searchbox', { name: 'Search all stores' }).fill('pinot');
  await app
    .locator('qz-horizontal-list')
    .filter({ has: app.getByRole('heading', { name: /Mill Park/ }) })
    .getByText('Verdaillan Brut Tradition')
    .click();
  await expect(app.locator('qz-product-screen')).toContainText('Verdaillan Brut Tradition');
  await tap(/add to cart/i);
  await tap('cart-button');
  await expect(app.locator('qz-cart-page')).toContainText('Pellworth Cellars Mill Park (1 Item)');

  // Back leads home, and never into the picker.
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(app.locator('[data-hook="change-store"]')).toHaveText('Pellworth Cellars Mill Park');
});
