import type { Page } from 'playwright/test';
import { signIn } from './shopper';
import { expect, test } from './store';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

/** What the app says of its customer, once it knows. */
const customerOf = (page: Page) =>
  page
    .frame({ url: /store_mobile/ })
    ?.evaluate<unknown>(
      `(({ isReady, email }) => isReady && (email ?? 'nobody'))(ostrelElements.customerManager.getCustomer())`,
    )
    // It may just be starting.
    .catch(() => undefined);

test('a closed app remembers who is signed in, and nobody after a sign-out; it asks for everything once', async ({
  page,
}) => {
  const asked: string[] = [];
  page.on('request', (request) => {
    const [call] = /app_data|merchants\/\d+\.json|customer\/current|open_carts/.exec(request.url()) ?? [];
    if (call) asked.push(call);
  });
  await signIn(page);
  await page.goto('/phone/');
  await expect.poll(() => customerOf(page)).toBe('nora@pellworth.example');
  await expect(page.frameLocator('iframe').locator('qz-home-screen')).toContainText('Orrowby Estate Pinot Noir');
  await expect
    .poll(() => asked.toSorted())
    .toEqual(['app_data', 'customer/current', 'merchants/4101.json', 'open_carts']);

  await press(page, 'Close the app');
  await press(page, 'Open the app');
  await expect.poll(() => customerOf(page)).toBe('nora@pellworth.example');
  await page.frame({ url: /store_mobile/ })!.evaluate('ostrelElements.customerManager.signOut()');
  await press(page, 'Close the app');
  await press(page, 'Open the app');
  await expect.poll(() => customerOf(page)).toBe('nobody');
});
