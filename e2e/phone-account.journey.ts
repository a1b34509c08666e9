import { signIn } from './shopper';
import { expect, test } from './store';

test.use({ viewport: { width: 360, height: 740 }, hasTouch: true });

test('in the phone app a customer adds, mends, chooses and removes addresses, and changes his name', async ({
  page,
  trouble,
  consoleErrors,
}) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const deliverTo = page.getByRole('button', { name: /^Deliver to/ });
  await signIn(page);
  // Its configuration still wants the older checkout.
  await page.request.post('/api/v1/sample_phone/app.json', { data: { api_key: 'sample-store', app: 'older' } });
  await page.goto('/store_mobile.html');
  await page
    .getByRole('button', { name: /add .*to cart/i })
    .first()
    .tap();
  await expect(button('cart-button')).toContainText('1');
  await button('cart-button').tap();
  await button('Checkout').tap();

  await deliverTo.tap();
  await button('Add New Address').tap();
  await page.getByLabel("Enter recipient's address").pressSequentially('12 Weir');
  await page.getByText(/12 Weir Street/).tap();
  await page.getByLabel('Title (Optional)').fill('Studio');
  await trouble('post users/customer/address', 'refused', { words: 'Not today' });
  await button('Save Address').tap();
  await expect(page.getByText('Not today')).toBeVisible();
  await expect(page.getByLabel('Title (Optional)')).toHaveValue('Studio');
  await button('Save Address').dblclick();
  await expect(deliverTo).toContainText('12 Weir Street');

  await deliverTo.tap();
  await expect(page.getByRole('article')).toHaveCount(5);
  await button('Edit Studio').tap();
  await page.getByLabel('APT/Suite (optional)').fill('4C');
  await button('Update Address').tap();
  await expect(page.getByRole('article', { name: 'Studio' })).toContainText('4C');
  await expect(button('Edit Studio')).toBeFocused();
  await button('Select Work').tap();
  await expect(deliverTo).toContainText('90 Foundry Street');

  await button('side-menu-button').tap();
  await page.locator('qz-side-menu').getByRole('button', { name: 'Profile', exact: true }).tap();
  await page.locator('qz-profile-page').getByRole('button', { name: 'Addresses' }).tap();
  const studio = page.getByRole('article', { name: 'Studio' });
  await studio.getByRole('button', { name: 'Set as default for delivery' }).tap();
  await expect(studio).toContainText('Default for delivery');
  await button('Delete Work').tap();
  await expect(page.getByRole('article')).toHaveCount(4);

  await button('Back to the menu').tap();
  await button('My Details').tap();
  await page.getByLabel('Name *').fill('Nora Vale');
  await button('Save Changes').tap();
  await expect(page.getByText('Changes updated')).toBeVisible();
  await button('Back to the menu').tap();
  await expect(page.getByText('Nora Vale').last()).toBeVisible();
  consoleErrors.length = 0;
});
