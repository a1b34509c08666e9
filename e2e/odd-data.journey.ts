import type { Page } from 'playwright/test';
import { laterDay, storeDay } from '../src/shared/store-time';
import { cartCount, signIn } from './shopper';
import { expect, test } from './store';

/** Her default card has expired, her default address lies far away, and a till has sold a bottle of her cart. */
const GRETA = 'greta@pellworth.example';

/** The first such weekday, Sunday being 0, that is far enough ahead to be planned by hand. */
const laterWeekday = (weekday: number): string => {
  const soon = laterDay(storeDay(new Date()), 14);
  return laterDay(soon, (7 + weekday - new Date(`${soon}T12:00:00Z`).getUTCDay()) % 7);
};

const card = (page: Page, name: string) => page.getByRole('group', { name: `Open Product Page of ${name}` });

test('whatever a store has can be bought, also where the usual size has run out or has no price', async ({ page }) => {
  for (const [name, price, count] of [
    ['Tresk & Daughters Field Blend', '$45.00', '1'],
    ['Cerro Lumbral Old Vine Malbec', '$14.50', '2'],
  ] as const) {
    await page.goto(`/shop?qz-query=${encodeURIComponent(name)}`);
    await card(page, name).getByRole('button', { name: 'Add to Cart' }).click();
    await expect(page.locator('.qz-product-price-discount')).toContainText(price);
    // On a fast line the page's own form is there first, and leads to the cart.
    await page.getByRole('button', { name: 'Add to Cart' }).first().click();
    await expect(cartCount(page)).toHaveText(count);
  }
  await page.goto('/shop?qz-query=Barrel%20Room%20Gin');
  await expect(
    card(page, 'Kestrel & Co. Barrel Room Gin').getByRole('button', { name: 'Out of Stock' }),
  ).toBeDisabled();
  await page.goto('/cart');
  await expect(page.getByText('Subtotal').first()).toBeVisible();
  await expect(page.getByText('$59.50').first()).toBeVisible();
});

test('an order goes without what has sold out, with the card that is good, on a day on which the door is open', async ({
  page,
}) => {
  await signIn(page, GRETA);
  await page.goto('/checkout');
  await page.getByText("I'll pick it up from").first().click();
  await expect(page.getByText('Mastercard **** 4444')).toBeVisible();
  await page.locator('[data-hook=checkout-button]').click();
  await expect(page.getByRole('heading', { name: /we've received your/i })).toBeVisible();

  // Orchard Hill is closed on Mondays, and its van rests on Tuesdays.
  await page.goto('/?store=4103');
  await page.request.post('/cart', { form: { product_id: '6101', option_id: '610113' } });
  await page.goto('/checkout');
  await page.getByText("I'll pick it up from").first().click();
  await page.getByRole('button', { name: 'Or choose a future date' }).click();
  await page.getByLabel('Date').fill(laterWeekday(1));
  await expect(page.getByText('We’re closed on Mondays')).toBeVisible();
  await page.getByLabel('Date').fill(laterWeekday(2));
  await expect(page.getByText(/Available for pickup/)).toBeVisible();
});
