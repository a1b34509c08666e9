/*
 * Tests the cart at two levels. The first test calls the cart manager that the page publishes on
 * its window, in two tabs of one session, while the answers to cart updates are delayed, reversed
 * or cut off; it then compares what both tabs hold. The others work through the visible page, from
 * a card to the panel, the cart page and back, and on a merchant's site up to the checkout frame.
 * The helpers for the first test run their code inside the page, so plain data passes in and out.
 */
import type { Page } from 'playwright/test';
import type { CartManager } from '../src/core/cart/cart-manager';
import type { Product, ProductRecord } from '../src/core/models/product';
import type { VornNetService } from '../src/core/rest/vorn-net.service';
import { signInWith } from './shopper';
import { expect, test } from './store';

type Published = Window & { ostrelElements?: { cartManager: CartManager; vornNet: VornNetService } };
type Contents = Record<string, string[]>;

/**
 * The manager appears on the window some time after loading, so the wait covers both its absence
 * and its unfinished start.
 */
const openShop = async (page: Page): Promise<void> => {
  await page.goto('/');
  await page.waitForFunction(() => (window as Published).ostrelElements?.cartManager.isCartReady);
};

/**
 * The service answers with a stream to subscribe to, which can't leave the page; a promise of its
 * first answer can.
 */
const productsOnSale = (page: Page): Promise<ProductRecord[]> =>
  page.evaluate(async () => {
    const merchant_ids = window.qzGlobalConfig!.merchantIds;
    const found = (window as Published).ostrelElements!.vornNet.getJSON<{ products: ProductRecord[] }>(
      'products/search.json',
      { merchant_ids, limit: 5, new_style: true },
    );
    return new Promise<ProductRecord[]>((resolve) => found.subscribe(({ products }) => resolve(products)));
  });

/** One more of a product from one of its stores, as a click on its card would do it. */
const addOne = (page: Page, product: ProductRecord, store = 0): Promise<void> =>
  page.evaluate(
    ([record, place]) => {
      // The store is a place in the product's own list, not an id, and its first option is the one
      // added.
      const option = record.merchants![place]!.product_options![0];
      // Nothing waits for the store's answer here, so several calls can be under way at once.
      (window as Published).ostrelElements!.cartManager.increaseQuantity({ ...record, option } as Product);
    },
    [product, store] as const,
  );

const shownIn = (page: Page): Promise<Contents> =>
  page.evaluate(() =>
    Object.fromEntries(
      Object.entries((window as Published).ostrelElements!.cartManager.cartContent).map(([key, { products }]) => [
        key,
        products.map(({ name, quantity }) => `${quantity} ${name}`),
      ]),
    ),
  );

test('two tabs and two stores show the same carts, through late, reversed and missing answers', async ({
  page,
  context,
  consoleErrors,
}) => {
  const other = await context.newPage();
  await openShop(page);
  await openShop(other);
  const [first, second, third] = (await productsOnSale(page)) as [ProductRecord, ProductRecord, ProductRecord];
  // Both ids come from the first product. The expected carts hold if the second product's second
  // store is the same as there, and the third's first store is here.
  const [here, there] = first.merchants!.map(({ merchant_id }) => String(merchant_id)) as [string, string];
  const bothShow = async (contents: Contents) => {
    for (const tab of [page, other]) await expect.poll(() => shownIn(tab), { intervals: [100] }).toEqual(contents);
  };

  // The store gets its requests without delay, but their answers are held for 600, 300 and 0 ms,
  // so the last can arrive first. Once the list is empty, shift gives undefined and later answers
  // aren't held.
  const delays = [600, 300, 0];
  await page.route('**/update_carts*', async (route) => {
    const response = await route.fetch();
    await new Promise((resolve) => setTimeout(resolve, delays.shift()));
    await route.fulfill({ response });
  });
  await addOne(page, first);
  await addOne(page, second, 1);
  await addOne(page, first);
  await bothShow({ [here]: [`2 ${first.name}`], [there]: [`1 ${second.name}`] });

  // At the same time, as two windows side by side can.
  await Promise.all([addOne(page, first), addOne(other, third)]);
  const full = { [here]: [`3 ${first.name}`, `1 ${third.name}`], [there]: [`1 ${second.name}`] };
  await bothShow(full);

  // Answers still held are let through before the abort takes over.
  await page.unrouteAll({ behavior: 'wait' });
  await page.route('**/update_carts*', (route) => route.abort());
  // The failed addition must be taken back in this tab and not show in the other.
  await addOne(page, second);
  await expect(page.getByText("We can't reach the store right now.")).toBeVisible();
  await bothShow(full);
  consoleErrors.length = 0;

  await page.reload();
  await page.waitForFunction(() => (window as Published).ostrelElements?.cartManager.isCartReady);
  await bothShow(full);
});

test('a shopper fills the cart from a card, changes it in the panel and finds it again', async ({ page }) => {
  test.slow();
  await page.goto('/shop');
  const icon = page.getByRole('button', { name: 'Shopping Cart' });
  const panel = page.getByRole('dialog', { name: 'Shopping Cart' });
  const count = page.locator('[data-hook=qz-shopping-cart-counter]');
  const card = page.getByRole('button', { name: 'Add to Cart' }).first();
  await card.click();
  await expect(count).toHaveText('1');
  await expect(panel).toBeVisible();

  const line = panel.getByRole('listitem');
  const subtotal = panel.getByLabel(/^Estimated subtotal is/);
  // For example, '$24.50' becomes 24.5, and the doubled price is expected as '$49.00'. The price
  // must have no thousands comma, which Number can't read.
  const price = Number((await subtotal.textContent())!.replace('$', ''));
  await line.getByRole('button', { name: 'Increase quantity' }).click();
  await expect(line.getByLabel(/^Total price is/)).toHaveText(`$${(2 * price).toFixed(2)}`);
  await expect(subtotal).toHaveText(`$${(2 * price).toFixed(2)}`);
  await expect(count).toHaveText('2');

  // The focus stays in the panel, and Escape gives it back.
  for (let press = 0; press < 20; press++) await page.keyboard.press('Tab');
  await expect(panel.locator(':focus')).toHaveCount(1);
  await page.keyboard.press('Escape');
  await expect(panel).toBeHidden();
  // Focus goes back to the card from which the panel was opened.
  await expect(page.locator('qz-product-item:focus-within')).toHaveCount(1);

  await page.reload();
  await expect(count).toHaveText('2');
  await expect(panel).toBeHidden();
  await icon.click();
  await panel.getByRole('button', { name: 'View Cart' }).click();
  await expect(page).toHaveURL(/\/cart\?cart-id=/);
  await expect(page.getByRole('heading', { name: 'CART', exact: true })).toBeVisible();
  await page.getByRole('listitem').getByRole('button', { name: 'Delete item from the cart' }).click();
  await expect(page.getByText('You have no items in cart')).toBeVisible();
  await page.getByRole('link', { name: 'Shop: Navigate to the main search page' }).click();
  await expect(page).toHaveURL(/\/shop/);
  await expect(count).toHaveText('0');
});

test('a reader of a merchant’s own site buys and pays there', async ({ page, platform }) => {
  await page.goto(platform.merchantAddress);
  const panel = page.getByRole('dialog', { name: 'Shopping Cart' });
  // The cards come alive in any order, and those with several sizes lead to their page instead.
  const riesling = page.getByRole('listitem').filter({ hasText: 'Kellnerthal' });
  await riesling.getByRole('button', { name: 'Add to Cart' }).click();
  await expect(panel.getByRole('listitem')).toBeVisible();
  await panel.getByRole('button', { name: 'Checkout' }).click();
  // Checkout asks for a sign-in first; the frame with the order comes after it.
  await signInWith(page.getByRole('dialog', { name: 'Profile' }));
  const inside = page.frameLocator('#ostrel-cart-iframe');
  await expect(inside.getByText('Kellnerthal')).toBeVisible();
});
