/*
 * Presses cart buttons and leaves the page before the store has answered, then checks that the
 * cart ends up as the shopper meant it. The journeys hold requests back or slow them down, move to
 * another page meanwhile, and poll the cart manager in the window until it has settled. Where a
 * reload follows, the count has to hold on a page that starts from nothing.
 */
import type { Page } from 'playwright/test';
import type { CartManager } from '../src/core/cart/cart-manager';
import { signIn } from './shopper';
import { expect, test } from './store';

/**
 * Gives -1 while there is no manager, the cart isn't ready or an update is running. No journey
 * expects -1, so a poll for 0 can't pass on a cart that simply hasn't loaded yet.
 */
const piecesIn = (page: Page) =>
  page.evaluate(() => {
    const { cartManager } = (window as Window & { ostrelElements?: { cartManager: CartManager } }).ostrelElements ?? {};
    return cartManager?.isCartReady && !cartManager.isCartUpdating ? cartManager.totalNumberOfItemsInCart() : -1;
  });

// A row names only what differs from a visitor with an empty cart at /shop. The bar starts with 2
// pieces, so its journey waits for 3.
for (const { who, email, site = '/', address = '/shop', shelf = 'main', before = 0 } of [
  { who: 'a visitor' },
  { who: 'a customer', email: 'nora@pellworth.example' },
  { who: 'a bar', email: 'theo@lanternroom.example', site: '/?site=trade', before: 2 },
  {
    who: 'a customer with the phone app',
    email: 'nora@pellworth.example',
    address: '/store_mobile.html',
    shelf: 'body',
  },
  // The other wines there have sizes to choose from.
  { who: 'a reader of a merchant’s page', address: 'merchant', shelf: 'li:has-text("Kellnerthal")' },
]) {
  test(`${who} finds a bottle in the cart that was pressed before the page knew the cart, and left at once`, async ({
    page,
    platform,
  }) => {
    if (email) await signIn(page, email);
    if (site !== '/') await page.goto(site);
    const elsewhere = platform.merchantAddress.replace('localhost', '127.0.0.1');
    const open = () => page.goto(address === 'merchant' ? elsewhere : address);
    let isKnown = false;
    // Until isKnown is set, the handler neither continues nor answers, so the request hangs and
    // the press falls in the time when the page can't know its cart.
    await page.route('**/open_carts*', (route) => (isKnown ? route.continue() : undefined));
    await open();
    await page.locator(shelf).getByRole('button', { name: 'Add to Cart' }).first().click();
    // Has to come before the second opening, or that page's request would hang as well.
    isKnown = true;
    await open();
    await expect.poll(() => piecesIn(page)).toBe(before + 1);
    await page.reload();
    await expect.poll(() => piecesIn(page)).toBe(before + 1);
  });
}

test('what is taken out of the cart stays out, though it was put in on the page before a moment ago', async ({
  page,
  trouble,
}) => {
  await page.goto('/shop');
  await expect.poll(() => piecesIn(page)).toBe(0);
  // Set only after the cart has loaded, so that the delay falls on the press and what follows it.
  await trouble('*', 'late', { seconds: 0.8, times: 100 });
  await page.locator('main').getByRole('button', { name: 'Add to Cart' }).first().click();
  await page.goto('/cart');
  await page.getByRole('button', { name: 'Delete item from the cart' }).click();
  await expect(page.getByText('You have no items in cart')).toBeVisible();
  await expect.poll(() => piecesIn(page)).toBe(0);
  await page.reload();
  await expect.poll(() => piecesIn(page)).toBe(0);
});

test('a bar sends a case to storage and saves a gin for later, and leaves the page with each press', async ({
  page,
  trouble,
}) => {
  await signIn(page, 'theo@lanternroom.example');
  await page.goto('/?site=trade');
  const gin = (heading: string) => page.getByRole('region', { name: heading }).getByText('Old Vicar London Dry');
  const press = async (name: string) => {
    await page.goto('/cart');
    await trouble('*/carts/*', 'late', { seconds: 0.8, times: 5 });
    await page.getByRole('button', { name }).first().click();
    await page.goto('/shop');
    // As piecesIn gives -1 during an update, a count above 0 also means that the cart has settled.
    await expect.poll(() => piecesIn(page)).toBeGreaterThan(0);
    await page.goto('/cart');
  };
  await press('Send to storage');
  await expect(gin('Put in storage')).toBeVisible();
  await press('Save for later');
  // Shows that the cart has been drawn. Without this wait, the next check would pass on a page
  // that is still empty.
  await expect(page.getByText('Casa Velluro Prosecco')).toBeVisible();
  await expect(page.getByText('Old Vicar London Dry')).toBeHidden();
});
