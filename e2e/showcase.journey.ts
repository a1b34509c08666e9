/*
 * Goes from a maker's product to the stores near an address that sell it online, and on to one
 * store's own page for it.
 */
import { expect, test } from './store';

test('a maker’s page leads to the stores that sell a bottle online', async ({ page }) => {
  await page.goto('/stores');
  await page.getByRole('link', { name: 'Who has something from Thimblerigg?' }).click();
  await page.getByRole('link', { name: 'Buy Thimblerigg Coastal Gin online' }).click();
  await page.getByRole('combobox', { name: 'Address' }).fill('27 light');
  await page.getByRole('option').click();
  await page.getByRole('button', { name: 'Show More Stores' }).click();
  const stores = page.getByRole('region', { name: 'Offered stores list' });
  await expect(stores.getByRole('link', { name: 'The Quay Cellar' })).toBeVisible();
  // Checked after a store of the longer list is visible, so the absence means something.
  await expect(stores.getByRole('link', { name: 'Free Bottles' })).toHaveCount(0);
  await expect(stores.getByRole('link', { name: 'Brackwater' })).toHaveCount(1);
  // The store opens in a new window, so listening starts before the click.
  const opened = page.waitForEvent('popup');
  await stores.getByRole('link', { name: 'Pellworth Cellars Harbor Street' }).click();
  await expect((await opened).getByRole('heading', { name: 'Thimblerigg Coastal Gin' })).toBeVisible();
});
