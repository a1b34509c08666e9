import type { Page } from 'playwright/test';
import { expect, test } from './store';

const CARD = '4242424242424242';

async function openCheckout(page: Page, site: string, email = 'sam@pellworth.example'): Promise<void> {
  const { request } = page.context();
  await request.post('/login', { form: { email, password: 'corkscrew-21' } });
  await request.get(`/?site=${site}`);
  await request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
  await page.goto('/checkout');
  await page.getByRole('button', { name: /I'll pick it up/ }).click();
}

/** Types a card into the processor's own fields, by key alone. */
async function typeCard(page: Page, number = CARD): Promise<void> {
  const field = page.frameLocator('iframe[title="Card number"]').getByRole('textbox');
  await field.focus();
  await page.keyboard.type(number);
  for (const text of ['0930', '123']) {
    await page.keyboard.press('Tab');
    await page.keyboard.type(text);
  }
}

test.describe('a new card, on a small phone', () => {
  test.use({ viewport: { width: 360, height: 740 } });

  for (const gateway of ['store']) {
    test(`is entered by keyboard, saved and paid with: ${gateway}`, async ({ page }) => {
      test.slow();
      await openCheckout(page, gateway);
      await page.locator('[data-hook=step-header-credit_card]').click();
      await page.getByRole('button', { name: 'Add new card' }).click();
      await expect(page.getByRole('button', { name: 'Save', exact: true })).toBeVisible();
      await typeCard(page);
      await page.keyboard.press('Tab');
      await page.keyboard.type('10987');
      await page.keyboard.press('Tab');
      await page.keyboard.type('Sam Reed');
      await page.keyboard.press('Enter');
      await expect(page.getByRole('button', { name: /^Payment: .*4242/ })).toBeVisible();
      await page.getByRole('button', { name: 'Pay', exact: true }).click();
      await expect(page.getByRole('heading', { name: 'Thank you for your order' })).toBeVisible();
    });
  }
});
