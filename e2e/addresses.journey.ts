import { expect, test } from './store';

test.use({ viewport: { width: 360, height: 640 }, hasTouch: true });

test('a marketplace asks where one shops, by key alone, and says where nobody delivers', async ({ page }) => {
  const dialog = page.getByRole('dialog', { name: 'Recipient Location' });
  await page.goto('/?site=marketplace');
  await expect(dialog.getByRole('combobox')).toBeFocused();
  await page.keyboard.type('27 light');
  await expect(page.getByRole('option', { name: /^27 Lighthouse Lane/ })).toBeVisible();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(dialog.getByRole('combobox')).toHaveValue(/10987/);
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: /10987/ }).press('Enter');

  await dialog.getByRole('combobox').fill('44 salt');
  // The list lies over the dialog, and over what the dialog covers.
  await page.getByRole('option').tap();
  await dialog.getByRole('button', { name: 'Apply' }).tap();
  await expect(dialog.getByText(/^No store delivers to 44 Salt Flat Road/)).toBeVisible();
  await dialog.getByRole('button', { name: 'Cancel' }).tap();
  await expect(dialog).toBeHidden();
});

test('without a map an address is typed in full', async ({ page, consoleErrors }) => {
  await page.route('**/outside/maps.js*', (route) => route.abort());
  await page.goto('/?site=marketplace');
  const dialog = page.getByRole('dialog', { name: 'Recipient Location' });
  await dialog.getByRole('combobox').fill('27 Lighthouse Lane');
  await expect(page.getByText('Please type the whole address.')).toBeVisible();
  await page.keyboard.press('Enter');
  await expect(dialog.getByText(/with its zip code/)).toBeVisible();
  await dialog.getByRole('combobox').fill('27 Lighthouse Lane, Ellery Harbor, NY 10987');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: /10987/ })).toBeVisible();
  consoleErrors.length = 0;
});
