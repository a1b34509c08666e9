/*
 * Walks through the store picker on a merchant's page: give an address, choose a store, change it
 * from the bar, and choose again by way of the map. The bar and the list are two separate frames,
 * so a choice made in one has to show in the other and in the page's own link.
 */
import { expect, test } from './store';

test.use({ permissions: ['local-network-access'] });

test('on a merchant’s site one says where one is, and which store of the chain is one’s own', async ({
  page,
  platform,
}) => {
  await page.goto(`${platform.merchantAddress}/your-shop`);
  // A frame locator is looked up anew at each use, so both stay valid while the list is closed and
  // opened again.
  const frame = (name: string) => page.frameLocator(`#ostrel-multi-store-picker-${name}-iframe-container-frame`);
  const [bar, list] = [frame('current-store'), frame('list-stores')];
  await expect(bar.getByText('No store chosen')).toBeVisible();
  const stores = list.getByRole('group', { name: 'Store option' });
  await expect(stores).toHaveText([/Harbor Street/, /Mill Park/, /Orchard Hill/], { timeout: 20_000 });

  await list.getByRole('textbox', { name: 'Enter your address' }).fill('12 Weir');
  await list.getByRole('button', { name: /12 Weir Street/ }).click();
  // An array checks number and order as well: with the address known, Mill Park moves from second
  // place to first. The s flag lets the dot cross line breaks.
  await expect(stores).toHaveText([/Mill Park.*0.15 mi/s, /Harbor Street.* mi/s, /Orchard Hill.* mi/s]);
  await stores.first().getByRole('button', { name: 'Select Store' }).click();

  await expect(stores.first()).toBeHidden();
  await expect(bar.getByText('Pellworth Cellars Mill Park')).toBeVisible();
  await expect(page.getByRole('link', { name: 'See what Pellworth Cellars Mill Park has' })).toBeVisible();
  await bar.getByRole('button', { name: 'Change the store' }).click();
  await expect(stores.first()).toBeVisible();
  // Clicks near the left edge, where the backdrop is not covered by the list.
  await page.locator('#ostrel-multi-store-picker-list-stores-backdrop').click({ position: { x: 5, y: 200 } });

  await page.getByRole('button', { name: 'See them on a map' }).click();
  await list.getByRole('button', { name: 'List', exact: true }).click();
  await list.getByRole('button', { name: / mi .*Orchard Hill/ }).click();
  await list.getByRole('button', { name: 'Select Store' }).click();
  await expect(bar.getByText('Pellworth Cellars Orchard Hill')).toBeVisible();
});
