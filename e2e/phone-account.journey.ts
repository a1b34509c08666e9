import { signIn } from './shopper';
import { expect, test } from './store';

test.use({ viewport: { width: 360, height: 740 }, hasTouch: true });

test('in the phone app a customer adds, mends, chooses and removes addresses, and changes his name', async ({
  page,
  trouble,
  consoleErrors,
}) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const openFromMenu = async (entry: string) => {
    await button('side-menu-button').tap();
    await page.locator('qz-side-menu').getByRole('button', { name: entry }).tap();
  };
  await signIn(page, 'priya@pellworth.example');
  await page.goto('/store_mobile.html');

  await openFromMenu('Addresses');
  await button('Add New Address').tap();
  await page.getByLabel("Enter recipient's address").pressSequentially('90 Found');
  await page.getByText(/90 Foundry Street/).tap();
  await page.getByLabel('Title (Optional)').fill('Studio');
  await trouble('post users/customer/address', 'refused', { words: 'Not today' });
  await button('Save Address').tap();
  await expect(page.getByText('Not today')).toBeVisible();
  await expect(page.getByLabel('Title (Optional)')).toHaveValue('Studio');
  await button('Save Address').dblclick();
  await expect(page.locator('qz-home-screen')).toBeVisible();

  await openFromMenu('Addresses');
  await expect(page.getByRole('article')).toHaveCount(2);
  await expect(button('Selected Studio')).toBeVisible();
  await button('Edit Studio').tap();
  await page.getByLabel('APT/Suite (optional)').fill('4C');
  await button('Update Address').tap();
  await expect(page.getByRole('article', { name: 'Studio' })).toContainText('4C');
  await button('Select Home').tap();

  await openFromMenu('Profile');
  await page.locator('qz-profile-page').getByRole('button', { name: 'Addresses' }).tap();
  const studio = page.getByRole('article', { name: 'Studio' });
  await expect(page.getByRole('article', { name: 'Home' })).toContainText('Default for delivery');
  await studio.getByRole('button', { name: 'Set as default for delivery' }).tap();
  await expect(studio).toContainText('Default for delivery');
  await button('Delete Home').tap();
  await expect(page.getByRole('article')).toHaveCount(1);

  await button('Back to the menu').tap();
  await button('My Details').tap();
  await page.getByLabel('Name *').fill('Priya Vale');
  await button('Save Changes').tap();
  await expect(page.getByText('Changes updated')).toBeVisible();
  await button('Back to the menu').tap();
  await expect(page.getByText('Priya Vale').first()).toBeVisible();
  consoleErrors.length = 0;
});
