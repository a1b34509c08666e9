/*
 * Follows shoppers whose sign-ins, carts and favourites are open in more than one place, and
 * checks what each place shows after a change in another. Pages of one context share cookies and
 * storage like windows of one browser, while a context of its own plays a second device. signIn
 * acts on one page, but its session holds for the whole context. Several checks look at a page
 * that was not touched since, so it must have noticed the change by itself.
 */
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
  // Typed but not saved. This text must not survive the change of customer, which is why the field
  // is read again at the end.
  await name.fill('Nora A.');

  const other = await context.newPage();
  await other.goto('/');
  await other.getByRole('button', { name: 'Customer Profile' }).click();
  await other.getByRole('button', { name: 'Logout' }).click();
  // Nothing was done in this window: it has to learn of the logout from the other one and put the
  // account away.
  await expect(name).toBeHidden();
  await expect(page.getByText('Login / Create an Account')).toBeVisible();

  await signIn(other, 'sam@pellworth.example');
  await other.reload();
  // 'Nora A.' here would mean that the earlier customer's typing had been kept for Sam.
  await expect(name).toHaveValue('Sam');
  await expect(page.getByText('Logged in as Sam / sam@pellworth.example')).toBeVisible();
});

test('a private account in one window and a bar’s in the other leave each other alone', async ({ page, context }) => {
  // Two sign-ins in one context that do not replace each other: the trade site greets Theo below,
  // while the profile page belongs to Nora.
  await signIn(page, 'theo@lanternroom.example');
  await signIn(page);
  await page.goto('/profile?section=my_details');
  const name = page.getByRole('textbox', { name: 'Name' });
  await name.fill('Nora A.');

  const bar = await context.newPage();
  await bar.goto('/?site=trade');
  await expect(bar.getByText('Hi, Theo Brandt')).toBeVisible();
  // Counted from after the first load, so any number above 0 is a reload that the page began
  // itself.
  let loads = 0;
  bar.on('load', () => loads++);
  await page.bringToFront();
  await bar.bringToFront();
  // Each would answer the other at once.
  await bar.waitForTimeout(3_000);
  expect(loads).toBe(0);
  // The unsaved text would be lost in a reload, so it shows that this window was left alone too.
  await expect(name).toHaveValue('Nora A.');
});

test('a shopper whose bar is signed in as well pays with his own card, and the bar orders its own cart', async ({
  page,
}) => {
  await signIn(page, 'theo@lanternroom.example');
  await signIn(page);
  // Goes through the context's request object, which shares the cookies of the page, so the item
  // lands in this shopper's cart without a visit to the shop.
  await page.context().request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
  await page.goto('/checkout');
  await page.getByRole('button', { name: /I'll pick it up/ }).click();
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  await expect(page.getByText('Visa - **** 4242')).toBeVisible();

  // The site chosen here holds for the next address too: /checkout carries no parameter, yet now
  // offers the bar's order instead of the card payment.
  await page.goto('/?site=trade');
  await page.goto('/checkout');
  await page.getByRole('button', { name: 'Place Order' }).click();
  await expect(page.getByRole('heading', { name: /we've received your purchase order/i })).toBeVisible();
});

test('after Back, a page from the browser’s files has the hearts of today, and nothing of who has left', async ({
  page,
}) => {
  await signIn(page);
  await page.goto('/shop');
  // The button's name changes from 'Add to Favorites' to 'Remove from favorites' when pressed; the
  // pattern ignores case and fits both, so the locator keeps finding the same heart.
  const heart = page.getByRole('button', { name: /favorites/i }).first();
  const isBought = page.getByText('Buy again');
  await expect(isBought).not.toHaveCount(0);
  const isSaved = page.waitForResponse(/product_list/);
  await heart.click();
  // Leaving the page before the answer is in could break off the saving.
  await isSaved;
  await page.goto('/about');
  await page.goBack();
  await expect(heart).toHaveAccessibleName('Remove from favorites');
  await expect(isBought).not.toHaveCount(0);

  await page.goto('/about');
  await page.getByRole('button', { name: 'Customer Profile' }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  // Waits until the logout has taken effect; going back sooner could still show the page to a
  // customer who is signed in.
  await expect(page.getByRole('button', { name: 'Customer Profile' })).not.toHaveAttribute('aria-expanded');
  await page.goBack();
  await expect(heart).toHaveAccessibleName('Add to Favorites');
  await expect(isBought).toHaveCount(0);
});

test('who buys for several bars has one of them in all windows', async ({ page, context }) => {
  await signIn(page, 'imani@northgate.example');
  await page.goto('/?site=trade');
  await page.goto('/cart');
  const identity = page.getByText(/ \/ Imani/);
  // Remembers the text instead of naming a bar, so the check is merely that it changes once
  // another store is chosen in the second window.
  const before = await identity.textContent();
  const other = await context.newPage();
  await other.goto('/profile?section=switch_account');
  await other.getByRole('button', { name: 'Select this Store' }).last().click();
  await expect(identity).not.toHaveText(before!);
});

test('a bottle that was added on the phone stays when the laptop adds one', async ({ page, browser, baseURL }) => {
  await signIn(page);
  await page.goto('/shop');
  const add = page.getByRole('button', { name: 'Add to Cart' });
  await expect(add.first()).toBeVisible();

  // Copies cookies and storage once, so the phone is signed in as the same customer, but nothing
  // that happens later passes between the two browsers except through the server.
  const phone = await browser.newContext({ baseURL, storageState: await page.context().storageState() });
  const shop = await phone.newPage();
  await shop.goto('/shop');
  const isSaved = shop.waitForResponse(/update_carts/);
  await shop.getByRole('button', { name: 'Add to Cart' }).last().click();
  await isSaved;
  // Nothing tells the laptop, whose page stays in view.
  await page.waitForTimeout(5_500);
  await add.first().click();
  // One from the phone and one from the laptop. A laptop that saved its own outdated cart over the
  // server's would show 1.
  await expect(page.getByLabel('You have 2 items in your cart').first()).toBeVisible();
  await phone.close();
});
