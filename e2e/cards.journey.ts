import type { Page } from 'playwright/test';
import { expect, test } from './store';

const CARD = '4242424242424242';

test.use({ actionTimeout: 15_000 });

async function openCheckout(page: Page, site: string, email = 'sam@pellworth.example'): Promise<void> {
  const { request } = page.context();
  await request.post('/login', { form: { email, password: 'corkscrew-21' } });
  await request.get(`/?site=${site}`);
  await request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
  await page.goto('/checkout');
  await page.getByRole('button', { name: /I'll pick it up/ }).click();
}

const NAME_AND_ADDRESS = ['Sam Reed', '12 Weir Street', '', 'Sutbury', 'NY', '10988'];

async function openForm(page: Page): Promise<void> {
  await page.locator('[data-hook=step-header-credit_card]').click();
  await page.getByRole('button', { name: 'Add new card' }).click();
  await expect(page.getByRole('button', { name: 'Save', exact: true })).toBeVisible();
}

/** Everything of the store's that ever holds the digits: requests, messages, lines of the console, storage. */
async function watchFor(page: Page, digits: string): Promise<() => Promise<string[]>> {
  const found: string[] = [];
  const look = (place: string, text: string) => {
    const encoded = [digits, digits.replace(/(.{4})(?=.)/g, '$1 ')];
    if (encoded.some((form) => text.includes(form))) found.push(place);
  };
  page.on('request', (request) => {
    const { hostname, pathname } = new URL(request.url());
    if (hostname === 'localhost') look(pathname, decodeURIComponent(request.url()) + (request.postData() ?? ''));
  });
  page.on('console', (message) => look('console', message.text()));
  await page.exposeFunction('lookAtMessage', (text: string) => look('message', text));
  await page.addInitScript(() => {
    if (location.hostname !== 'localhost') return;
    window.addEventListener('message', ({ data }) => Reflect.get(window, 'lookAtMessage')(JSON.stringify(data)));
  });
  return async () => {
    look('storage', await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }])));
    return found;
  };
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

  const SITES = [
    ['store', 'Braintree'],
    ['guests', 'Adyen, with a billing address'],
    ['stripe', 'Stripe'],
  ] as const;
  for (const [site, processor] of SITES) {
    test(`is entered by keyboard, saved and paid with: ${processor}`, async ({ page }) => {
      const leaks = await watchFor(page, CARD);
      await openCheckout(page, site);
      await openForm(page);
      await typeCard(page);
      for (const text of site === 'guests' ? NAME_AND_ADDRESS : ['10987', 'Sam Reed']) {
        await page.keyboard.press('Tab');
        await page.keyboard.type(text);
      }
      await page.keyboard.press('Enter');
      await page.keyboard.press('Enter');
      await expect(page.getByRole('button', { name: /^Payment: .*4242/ })).toBeVisible();
      await page.getByRole('button', { name: 'Pay', exact: true }).click();
      await expect(page.getByRole('heading', { name: 'Thank you for your order' })).toBeVisible();
      expect(await leaks()).toEqual([]);
    });
  }
});

test.describe('a wallet', () => {
  const total = (page: Page) => page.locator('[data-hook=price-descriptors-value-total_amount]');

  for (const [site, processor] of [
    ['wallets', 'Braintree'],
    ['guests', 'Adyen'],
  ] as const) {
    for (const wallet of ['Google Pay', 'Apple Pay']) {
      test(`pays once and exactly the total shown: ${wallet} through ${processor}`, async ({ page, baseURL }) => {
        await openCheckout(page, site);
        await page.locator('[data-hook=step-header-credit_card]').click();
        await page.getByRole('button', { name: `Pay with ${wallet}`, exact: true }).click();
        await expect(total(page)).toBeVisible();
        const shown = (await total(page).textContent())!;
        const opened = page.waitForEvent('popup');
        await page.locator('[data-hook=checkout-button]').click();
        const popup = await opened;
        await expect(popup.getByText(shown)).toBeVisible();
        await popup.getByRole('button', { name: `Buy with ${wallet}` }).click();
        await expect(popup.getByText(`Pay ${shown} to`)).toBeVisible();
        await popup.screenshot({ path: `/tmp/wallet-${processor}-${wallet[0]}.png` });
        await popup.getByRole('button', { name: 'Pay now' }).click();
        await expect(page.getByRole('heading', { name: 'Thank you for your order' })).toBeVisible();
        // What the processor's library would have charged by itself.
        expect(await (await fetch(`${baseURL}/outside/session-payments`)).json()).toEqual([]);
      });
    }
  }
});

test('a guest types a card, changes a quantity, and pays once with that card', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 740 });
  await page.goto('/?site=guests');
  await page.evaluate(() => localStorage.setItem('QZ_isGuestCustomerCheckout', 'true'));
  await page.context().request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
  await page.goto('/checkout');
  await page.getByLabel('Email Address').fill('ines@pellworth.example');
  await page.getByLabel('Phone Number').fill('(914) 555-0199');
  await page.getByRole('button', { name: /I'll pick it up/ }).click();
  await page.getByRole('button', { name: 'Enter Credit Card details' }).click();
  await typeCard(page);
  for (const text of NAME_AND_ADDRESS) {
    await page.keyboard.press('Tab');
    await page.keyboard.type(text);
  }
  const total = page.locator('[data-hook=price-descriptors-value-total_amount]');
  await expect(total).toHaveText('$30.35');
  await page.getByRole('button', { name: /^(Increase|Add one)/ }).click();
  await expect(total).toHaveText('$60.69');
  await page.screenshot({ path: '/tmp/guest.png', fullPage: true });
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Thank you for your order' })).toBeVisible();
  await expect(page.getByText('$60.69')).toBeVisible();
});
