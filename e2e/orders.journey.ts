/*
 * Follows orders from the history back into the cart. One test buys first and looks the purchase
 * up by the number in the address of its confirmation page; the others find old orders by number
 * or name. Cart, order and history have to belong to the same customer, so signing in comes first
 * in each test.
 */
import { signIn } from './shopper';
import { expect, test } from './store';

test('what was just bought stands in the history, and one click brings the same back', async ({
  page,
  trouble,
  consoleErrors,
}) => {
  test.slow();
  // The pack below is posted through the browser context, which shares its cookies with the page;
  // after signing in, it lands in this customer's cart.
  await signIn(page);
  // The larger pack of the two.
  await page.context().request.post('/cart', { form: { product_id: '6301', option_id: '630121' } });
  await page.goto('/checkout');
  await page.getByRole('button', { name: /I'll pick it up/ }).click();
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  await expect(page).toHaveURL(/\/order-confirmation/);
  // Read once the address has changed; the history and the order's heading are then held against
  // it.
  const id = new URL(page.url()).searchParams.get('order-id')!;

  // The first answer does not come, and is asked for again.
  await trouble('get */order_history', 'cut');
  await page.getByRole('link', { name: 'Your orders' }).click();
  const newest = page.getByRole('article').first();
  await expect(newest).toContainText(`Order Number #${id}`);
  await newest.getByRole('link', { name: 'View Order' }).click();
  await expect(page.getByRole('heading', { name: `Order #${id}` })).toBeVisible();
  await expect(page.getByText('Order Placed')).toBeVisible();
  await expect(page.getByText('24 pack 12 oz bottle')).toBeVisible();

  await page.getByRole('button', { name: 'Add To Cart', exact: true }).click();
  await expect(page.getByText('Added to cart')).toBeVisible();
  await page.goto('/cart');
  await expect(page.getByText('24 pack 12 oz bottle')).toBeVisible();
  consoleErrors.length = 0;
});

test.describe('on a small phone in another time zone', () => {
  // The hours expected below are the store's. A page that converted them to the browser's zone
  // would show others.
  test.use({ viewport: { width: 360, height: 740 }, timezoneId: 'America/Los_Angeles' });

  test('a shopper finds an old order by its number, with the hours of the store', async ({ page }) => {
    await signIn(page);
    await page.goto('/profile?section=order_history');
    // The first four characters of 2e90ac15 are enough, and have to match this one order alone.
    await page.getByRole('searchbox', { name: 'Search orders by number' }).fill('2e90');
    await expect(page.getByRole('article')).toHaveCount(1);
    await page.getByRole('link', { name: 'Order Number #2e90ac15' }).click();
    await expect(page.getByText('between 03:00 pm - 04:00 pm')).toBeVisible();
  });

  test('a bar has the same goods stored again', async ({ page }) => {
    await signIn(page, 'theo@lanternroom.example');
    await page.goto('/profile?section=order_history&site=trade');
    const stored = page.getByRole('article', { name: 'Order 8a93e5c0' });
    await expect(stored).toContainText('Bill And Store Purchase');
    await stored.getByRole('link', { name: 'View Order' }).click();
    await expect(page.getByText('Net 30')).toBeVisible();
    await page.getByRole('button', { name: 'Add To Cart', exact: true }).click();
    await expect(page.getByText('Added to cart')).toBeVisible();
    await page.goto('/cart');
    await expect(page.getByRole('heading', { name: 'Put in storage' })).toBeVisible();
  });
});
