import { openFully, signIn } from './shopper';
import { expect, test } from './store';

test('a page that was open during a release still fills the cart, and loads itself anew with what was typed', async ({
  page,
  consoleErrors,
}) => {
  await signIn(page);
  await openFully(page, '/shop');
  const release = () => page.route('**/elements/*.js', (route) => route.fulfill({ status: 404, body: 'Not found' }));
  await release();
  const isSaved = page.waitForResponse(/update_carts/);
  await page.getByRole('button', { name: 'Add to Cart' }).first().click();
  await isSaved;
  await expect(page.locator('[data-hook=qz-shopping-cart-counter]')).toHaveText('1');
  await page.unrouteAll();

  await openFully(page, '/profile?section=my_details');
  const name = page.getByRole('textbox', { name: 'Name' });
  await name.fill('Nora A.');
  await release();
  await page.getByRole('button', { name: 'Shopping Cart' }).click();
  await expect(page.getByText('This shop has just been renewed.')).toBeVisible();
  await expect(page.getByText('check your connection')).toHaveCount(0);
  await page.unrouteAll();
  await page.getByRole('button', { name: 'Load Again' }).click();
  await expect(page.getByText('This shop has just been renewed.')).toBeHidden();
  await expect(name).toHaveValue('Nora A.');
  consoleErrors.length = 0;
});
