/*
 * Follows what a shopper sees once an order is placed: a delivery tracked until it arrives, and a
 * confirmation whose details cannot be fetched at first. One journey moves the page's clock, the
 * other blocks and frees a request.
 */
import { signIn } from './shopper';
import { expect, test } from './store';

test('a shopper follows his delivery from the confirmation until it has arrived', async ({ page }) => {
  test.slow();
  await signIn(page);
  await page.context().request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
  // Installed before the checkout opens, so that the timers of the page run on the clock that the
  // loop below moves.
  await page.clock.install();
  await page.goto('/checkout');
  await page.getByRole('button', { name: /Deliver it/ }).click();
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  await page.getByRole('button', { name: 'Track Your Order' }).click();
  const tracking = page.getByRole('dialog', { name: 'Delivery tracking' });
  await expect(tracking.getByRole('heading', { name: /IN TRANSIT$/ })).toBeVisible();
  await expect(tracking.getByRole('button', { name: 'The delivery address' })).toBeVisible();
  const minutes = tracking.getByText(/^\d+ Min$/);
  // The text is checked before each jump, so no stage is skipped: 45, 22, 9 and 2 minutes, 30
  // seconds of page time apart, and the arrival after the fourth jump.
  for (const left of ['45', '22', '9', '2']) {
    await expect(minutes).toHaveText(`${left} Min`);
    await page.clock.fastForward(30_000);
  }
  await expect(tracking.getByRole('heading', { name: /DELIVERED!$/ })).toBeVisible();
  await tracking.getByRole('button', { name: 'Close' }).click();
  await expect(tracking).toBeHidden();
});

test('whoever can’t see what he ordered learns that nothing is lost, and sees it once the line is back', async ({
  page,
  consoleErrors,
}) => {
  await signIn(page);
  await page.context().request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
  await page.goto('/checkout');
  await page.getByRole('button', { name: /I'll pick it up/ }).click();
  const order = '**/order_history/*';
  // Set before Pay and limited to the history, so the order goes out and only reading it back
  // fails.
  await page.route(order, (route) => route.abort());
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  await expect(page.getByText('there is no need to order again')).toBeVisible();
  // Nothing is clicked or reloaded after this, so the page has to ask again by itself.
  await page.unroute(order);
  await expect(page.getByRole('heading', { name: /we've received your pick up order/i })).toBeVisible();
  consoleErrors.length = 0;
});
