import { signIn } from './shopper';
import { expect, test } from './store';

test('an open account page never keeps the customer before, nor what he was typing there', async ({
  page,
  context,
}) => {
  await signIn(page);
  await page.goto('/profile?section=my_details');
  const name = page.getByRole('textbox', { name: 'Name' });
  await expect(name).toHaveValue('Nora Ashdown');
  await name.fill('Nora A.');

  const other = await context.newPage();
  await other.goto('/');
  await other.getByRole('button', { name: 'Customer Profile' }).click();
  await other.getByRole('button', { name: 'Logout' }).click();
  await expect(name).toBeHidden();
  await expect(page.getByText('Login / Create an Account')).toBeVisible();

  await signIn(other, 'sam@pellworth.example');
  await other.reload();
  await expect(name).toHaveValue('Sam');
  await expect(page.getByText('Logged in as Sam / sam@pellworth.example')).toBeVisible();
});

test('who buys for several bars has one of them in all windows', async ({ page, context }) => {
  await signIn(page, 'imani@northgate.example');
  await page.goto('/?site=trade');
  await page.goto('/cart');
  const identity = page.getByText(/ \/ Imani/);
  const before = await identity.textContent();
  const other = await context.newPage();
  await other.goto('/profile?section=switch_account');
  await other.getByRole('button', { name: 'select-store' }).last().click();
  await expect(identity).not.toHaveText(before!);
});

test('a bottle that was added on the phone stays when the laptop adds one', async ({ page, browser, baseURL }) => {
  await signIn(page);
  await page.goto('/shop');
  const add = page.getByRole('button', { name: 'Add to Cart' });
  await expect(add.first()).toBeVisible();

  const phone = await browser.newContext({ baseURL, storageState: await page.context().storageState() });
  const shop = await phone.newPage();
  await shop.goto('/shop');
  const isSaved = shop.waitForResponse(/update_carts/);
  await shop.getByRole('button', { name: 'Add to Cart' }).last().click();
  await isSaved;
  // Nothing tells the laptop, whose page stays in view.
  await page.waitForTimeout(5_500);
  await add.first().click();
  await expect(page.getByLabel('You have 2 items in your cart').first()).toBeVisible();
  await phone.close();
});
