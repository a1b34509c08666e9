import { openFully } from './shopper';
import { expect, test } from './store';

test('while the platform is down, the pages say so, lead on, and recover', async ({ page, consoleErrors }) => {
  await openFully(page, '/shop');
  const add = page.getByRole('button', { name: 'Add to Cart' }).first();
  await page.context().setOffline(true);
  await add.click();
  await expect(page.getByText("We can't reach the store right now.").first()).toBeVisible();
  await page.context().setOffline(false);
  await add.click();
  await expect(page.getByText('Total 1 item')).toBeVisible();

  const calls = '**/api/v1/**';
  await page.route(calls, (route) => route.abort());
  const answer = page.waitForEvent('requestfailed', (request) => request.url().includes('/products/search'));
  await page.goto('/content');
  await answer;
  await expect(page.getByRole('link', { name: 'Casa Velluro Rosso della Soglia' })).toBeVisible();

  await page.goto('/cart');
  await expect(page.getByText('We couldn’t load your cart. What you put in it is still there.')).toBeVisible();
  await page.unroute(calls);
  await expect(page.getByRole('main').getByText('Orrowby Estate Pinot Noir')).toBeVisible();
  consoleErrors.length = 0;
});

test('a bottle whose answer got lost on the way is in the cart, once', async ({ page, trouble, consoleErrors }) => {
  await openFully(page, '/shop');
  await trouble('post */update_carts', 'lost');
  const lost = page.waitForEvent('requestfailed', (request) => request.url().includes('/update_carts'));
  await page.getByRole('button', { name: 'Add to Cart' }).first().click();
  await lost;
  await page.reload();
  await expect(page.locator('[data-hook=qz-shopping-cart-counter]')).toHaveText('1');
  consoleErrors.length = 0;
});

test('whoever leaves the page before the platform has his bottle finds it in the cart all the same', async ({
  page,
  trouble,
  consoleErrors,
}) => {
  await openFully(page, '/shop');
  await trouble('post */update_carts', 'late', { seconds: 5 });
  const sent = page.waitForRequest(/update_carts/);
  await page.getByRole('button', { name: 'Add to Cart' }).first().click();
  await sent;
  await page.reload();
  await expect(page.locator('[data-hook=qz-shopping-cart-counter]')).toHaveText('1');
  consoleErrors.length = 0;
});
