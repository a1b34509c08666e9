import type { Page } from 'playwright/test';
import { expect, test } from './store';

const PASSWORD = 'corkscrew-21';

/** Goes on from control to control until the one of that name has the focus. */
async function tabTo(page: Page, name: RegExp): Promise<void> {
  for (let press = 0; press < 80; press++) {
    await page.keyboard.press('Tab');
    const focused = await page.evaluate(() => {
      const element = document.activeElement;
      return `${element?.getAttribute('aria-label') ?? ''} ${element?.textContent?.trim().replace(/\s+/g, ' ') ?? ''}`;
    });
    if (name.test(focused)) return;
  }
  throw new Error(`No control of the page is named ${name}`);
}

async function signIn(page: Page, email = 'nora@pellworth.example'): Promise<void> {
  await page.context().request.post('/login', { form: { email, password: PASSWORD } });
}

test.describe('with nothing but a keyboard, on a small phone', () => {
  test.use({ viewport: { width: 360, height: 740 } });

  test('a shopper gets from a bottle to the placed order', async ({ page }) => {
    test.slow();
    await signIn(page);
    await page.goto('/shop');
    await expect(page.getByRole('button', { name: 'Add to Cart' }).first()).toBeVisible();
    await tabTo(page, /^ ?Add to Cart/);
    await page.keyboard.press('Enter');
    await expect(page.getByRole('dialog', { name: 'Shopping Cart' })).toBeVisible();
    await tabTo(page, /Checkout/);
    await page.keyboard.press('Enter');

    await expect(page).toHaveURL(/\/checkout/);
    await expect(page.getByRole('heading', { name: 'Order Info' })).toBeVisible();
    await tabTo(page, /I'll pick it up/);
    await page.keyboard.press('Enter');
    // The focus goes where the checkout does.
    await expect(page.getByRole('button', { name: /^Available for pickup/ })).toBeFocused();
    const total = page.locator('[data-hook=price-descriptors-value-total_amount]');
    await expect(total).toBeVisible();
    const shown = await total.textContent();
    await tabTo(page, /^ ?Pay$/);
    await page.keyboard.press('Enter');

    await expect(page).toHaveURL(/\/order-confirmation\?order-id=\d+&order-context-type=products$/);
    await expect(page.getByRole('heading', { name: 'Thank you for your order' })).toBeVisible();
    await expect(page.getByText(shown!)).toBeVisible();
  });
});
