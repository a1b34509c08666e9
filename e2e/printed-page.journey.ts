/*
 * Runs the page printed in the merchants' guide as a real page, and sells from it up to the paid
 * order, then tries the sample merchant's own page. The printed markup is cut out of the document,
 * pointed at the running platform and served under an address whose host differs from the
 * platform's. The first journey follows one cart through reloads, sign-in and payment, with the
 * counter as its measure. The second checks which clicks open a product over the page and which
 * lead away to the shop.
 */
import { readFile } from 'node:fs/promises';
import { serve } from './merchant-page';
import { signInWith } from './shopper';
import { expect, test } from './store';

// Pages that a journey serves itself count as pages of the internet, and the sample store is on this machine.
test.use({ permissions: ['local-network-access'] });

test('the page that merchants are shown sells on a domain of its own, whose visitors refuse the cookies of others', async ({
  page,
  platform,
}) => {
  const guide = await readFile('docs/merchants.md', 'utf8');
  // The s flag lets the dot cross line breaks, and the lazy match stops at the first closing
  // fence. The empty place before the comma skips the whole match, leaving the captured markup.
  const [, printed] = /```html\n(<!doctype html>.*?)```/s.exec(guide)!;
  const address = `${platform.merchantAddress.replace('localhost', '127.0.0.1')}/printed`;
  await serve(page, address, printed!.replaceAll('https://shop.example', platform.address));
  await page.goto(address);
  const count = page.locator('[data-hook=qz-shopping-cart-counter]');
  const cart = page.getByRole('dialog', { name: 'Shopping Cart' });
  // Opens the cart first, so it fits a page that has just been loaded, with the cart still closed.
  const checkOut = async () => {
    await page.getByRole('button', { name: 'Shopping Cart' }).click();
    await cart.getByRole('button', { name: 'Checkout' }).click();
  };
  // The wait has to begin before the click, or a quick answer would be missed. Reloading before
  // the answer could cut the saving short.
  const sold = page.waitForResponse((response) => response.url().includes('update_carts'));
  await page.getByRole('button', { name: 'Add to cart' }).click();
  await sold;
  await page.reload();
  await expect(page.locator('qz-elements\\.product')).toContainText('1 Bottle');

  // The second step counts on from what the server answered to the first one.
  await page.getByRole('button', { name: 'Shopping Cart' }).click();
  // At $21.00 a bottle, two come to $42.00 and three to $63.00. Checking each step before the next
  // click proves that the count moved by one.
  for (const bottles of ['2', '3']) {
    await cart.getByRole('button', { name: 'Increase quantity' }).click();
    await expect(count).toHaveText(bottles);
    await expect(cart.getByText(`$${Number(bottles) * 21}.00`).first()).toBeVisible();
  }
  await cart.getByRole('button', { name: 'Checkout' }).click();
  await signInWith(page.getByRole('dialog', { name: 'Profile' }));
  const inside = page.frameLocator('#ostrel-cart-iframe');
  await expect(inside.getByRole('button', { name: /I'll pick it up/ })).toBeVisible();

  // After the reload both the three bottles and the sign-in must still be known: the checkout goes
  // straight to the pickup choice, with no profile dialog between.
  await page.reload();
  await expect(count).toHaveText('3');
  await checkOut();
  await inside.getByRole('button', { name: /I'll pick it up/ }).click();
  await inside.getByRole('button', { name: 'Pay', exact: true }).click();
  await expect(inside.getByRole('heading', { name: /we've received your/i })).toBeVisible();
  await expect(count).toHaveText('0');
});

test("a merchant's page shows products over itself, from a card and where one has to choose a size, and searches in the shop", async ({
  page,
  platform,
}) => {
  const cardOf = (name: string) => page.getByRole('listitem').filter({ hasText: name });
  const product = page.getByRole('dialog', { name: 'Product' });
  await page.goto(platform.merchantAddress);
  await cardOf('Kellnerthal').getByRole('heading').click();
  await expect(product.getByRole('heading', { level: 1 })).toHaveText('Kellnerthal Riesling Trocken');
  await product.getByRole('button', { name: 'Close', exact: true }).click();
  // A wine with several sizes can't be added from its card, so the same button opens the product,
  // where the size is chosen.
  await cardOf('Whitlow Sound').getByRole('button', { name: 'Add to Cart' }).click();
  await expect(product.getByRole('heading', { level: 1 })).toHaveText('Whitlow Sound Sauvignon Blanc');
  await product.getByRole('button', { name: 'Close', exact: true }).click();
  // Both products were shown in a dialog, so the address must not have changed.
  await expect(page).toHaveURL(platform.merchantAddress);

  await page.getByLabel('Search for anything').fill('gin');
  // Enter is pressed once the search button is enabled, as the search may not yet take the words
  // before that.
  await expect(page.getByRole('button', { name: 'Search' })).toBeEnabled();
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(new RegExp(`^${platform.address}/shop`));
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
});
