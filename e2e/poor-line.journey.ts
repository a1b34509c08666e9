/*
 * Journeys in which the line to the platform fails: it is cut with `setOffline`, blocked by
 * routes, or disturbed for single calls by `trouble`. They check that the pages say what is wrong,
 * keep what the shopper did and recover, mostly without a press or a reload. Waits for a request
 * are set up before the step that sends it, since it could otherwise be over before anybody
 * listens. The errors these failures leave in the console are cleared at the end.
 */
import type { Page } from 'playwright/test';
import { openFully, signIn } from './shopper';
import { expect, test } from './store';

test('while the platform is down, the pages say so, lead on, and recover', async ({ page, consoleErrors }) => {
  await openFully(page, '/shop');
  const add = page.getByRole('button', { name: 'Add to Cart' }).first();
  await page.context().setOffline(true);
  await add.click();
  await expect(page.getByText("We can't reach the store right now.").first()).toBeVisible();
  await page.context().setOffline(false);
  // The press made offline must not be caught up on later: together with this one the cart holds 1
  // item, not 2.
  await add.click();
  await expect(page.getByText('Total 1 item')).toBeVisible();

  const calls = '**/api/v1/**';
  await page.route(calls, (route) => route.abort());
  // Listening starts before `goto`, because the call can fail while the page is still loading.
  const answer = page.waitForEvent('requestfailed', (request) => request.url().includes('/products/search'));
  await page.goto('/content');
  await answer;
  // Looked for only after the search has failed, so the link has to be there without its answer.
  await expect(page.getByRole('link', { name: 'Casa Velluro Rosso della Soglia' })).toBeVisible();

  await page.goto('/cart');
  await expect(page.getByText('We couldn’t load your cart. What you put in it is still there.')).toBeVisible();
  // The page isn't loaded again, so the cart must fetch its contents by itself.
  await page.unroute(calls);
  await expect(page.getByRole('main').getByText('Orrowby Estate Pinot Noir')).toBeVisible();
  consoleErrors.length = 0;
});

test.describe('after a tunnel, which no event tells of, all is there again without a press', () => {
  // Blocked routes differ from `setOffline` in that the browser sends no event when they are
  // lifted, so the pages have to find out by trying. Both helpers need this same pattern, as
  // `unroute` takes away the routes set with it.
  const CALLS = /\/api\/v1\/|widget_iframe/;
  const loseLine = (page: Page) => page.route(CALLS, (route) => route.abort());
  const findLine = (page: Page) => page.unroute(CALLS);

  // Runs after a failed journey too; `void` keeps the assigned 0 from being returned.
  test.afterEach(({ consoleErrors }) => void (consoleErrors.length = 0));

  test('at the checkout of a customer, who is no stranger meanwhile', async ({ page }) => {
    await signIn(page);
    // This request shares its cookies with the page, so the bottle lands in the cart of the
    // customer just signed in.
    await page.context().request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
    await loseLine(page);
    await page.goto('/checkout');
    await expect(page.getByText("We can't reach the store right now.")).toBeVisible();
    // A customer who couldn't be asked for must not be taken for one who is signed out.
    await expect(page.getByText('Please login')).toBeHidden();
    await findLine(page);
    const pickUp = page.getByRole('button', { name: /I'll pick it up/ });
    await expect(pickUp).toBeVisible();

    await loseLine(page);
    await pickUp.click();
    await expect(page.getByText("We can't reach the store right now.")).toBeVisible();
    await findLine(page);
    await expect(page.getByText("We can't reach the store right now.")).toBeHidden();
    // The choice was pressed while the line was gone and isn't pressed again, so an enabled button
    // shows that it went through afterwards.
    await expect(page.getByRole('button', { name: 'Pay', exact: true })).toBeEnabled();
  });

  test('on a merchant’s page of another domain', async ({ page, platform, consoleErrors }) => {
    await loseLine(page);
    await page.goto(platform.merchantAddress.replace('localhost', '127.0.0.1'));
    // Waits until the start has failed for certain; with the line back any earlier, there would be
    // nothing to recover from.
    await expect.poll(() => consoleErrors.join()).toContain('did not start');
    await findLine(page);
    const add = page.getByRole('button', { name: /add .*to cart/i }).first();
    await expect(add).toBeVisible();

    await loseLine(page);
    await add.click();
    const product = page.getByRole('dialog', { name: 'Product' });
    await expect(product).toContainText('could not be loaded');
    await findLine(page);
    // The open dialog has to load its product by itself, without being closed and opened again.
    await expect(product.getByRole('button', { name: 'Add To Cart' })).toBeVisible();
  });

  test('in the phone app', async ({ page }) => {
    await page.goto('/store_mobile.html');
    await expect(page.locator('qz-home-screen')).toContainText('Orrowby Estate Pinot Noir');
    await loseLine(page);
    await page.getByRole('combobox').fill('pinot');
    await page.keyboard.press('Enter');
    await expect(page.getByRole('main').getByRole('alert')).toContainText("We can't reach the store right now.");
    await findLine(page);
    await expect(page.getByRole('main')).toContainText('Orrowby Estate Pinot Noir');
  });
});

test('a bottle whose answer got lost on the way is in the cart, once', async ({ page, trouble, consoleErrors }) => {
  await openFully(page, '/shop');
  await trouble('post */update_carts', 'lost');
  // The page is loaded again only after this failure, so the press has run its course by then.
  const lost = page.waitForEvent('requestfailed', (request) => request.url().includes('/update_carts'));
  await page.getByRole('button', { name: 'Add to Cart' }).first().click();
  await lost;
  await page.reload();
  // Reads 1 and neither 0 nor 2: the bottle arrived although its answer didn't, and no further try
  // added it twice.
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
  // Waits for the request to leave, not for its answer, so the reload falls into the five seconds
  // of delay.
  await sent;
  await page.reload();
  // The check has time for this, as an expectation waits up to 20 seconds and the answer is 5
  // late.
  await expect(page.locator('[data-hook=qz-shopping-cart-counter]')).toHaveText('1');
  consoleErrors.length = 0;
});
