/*
 * Two journeys through the /phone/ page, which shows the phone app in a frame and has its own
 * buttons around it to close and open the app, go back and send push messages. Steps on the outer
 * page go through `press`, while `customerOf` asks the app inside the frame whom it holds as
 * signed in. Both journeys lean on what outlives a closed app, so the order of closing, opening
 * and checking matters.
 */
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
    // Only the matching piece of the address is kept, such as merchants/4101.json; for other
    // requests `exec` gives null, and the empty array leaves `call` undefined.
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
  // Until the app is ready this yields false or undefined, so the poll goes on.
  await expect.poll(() => customerOf(page)).toBe('nora@pellworth.example');
  await page.frame({ url: /store_mobile/ })!.evaluate('ostrelElements.customerManager.signOut()');
  await press(page, 'Close the app');
  await press(page, 'Open the app');
  // The word 'nobody' comes only from an app that is ready and has no email, so an app still
  // starting can't pass for a signed-out one.
  await expect.poll(() => customerOf(page)).toBe('nobody');
});

test('a tapped push message shows its product: in an open app, in a closed one, and at another store', async ({
  page,
}) => {
  const product = page.frameLocator('iframe').locator('qz-product-screen');
  await page.goto('/phone/');
  await page.getByRole('combobox', { name: 'App' }).selectOption('stores');
  // Another app forgets the store of the one before.
  await expect(page.frameLocator('iframe').getByRole('button', { name: 'Choose my store' })).toBeVisible();
  // Written straight into the storage, the store needs no walk through the picker.
  await page.evaluate(() => localStorage.setItem('current_merchant', '4101'));
  await press(page, 'Close the app');
  await press(page, 'Send it');
  await press(page, 'Pinot Noir is back');
  await expect(product).toContainText('Orrowby Estate Pinot Noir');
  await expect(product).toContainText('$28.00');

  await page.getByRole('combobox', { name: 'Message' }).selectOption('Riesling at Mill Park');
  await press(page, 'Send it');
  await press(page, 'Riesling at Mill Park');
  await expect(product).toContainText('Kellnerthal Riesling Trocken');
  await expect(product).toContainText('$20.50');
  await press(page, 'Back');
  await expect(page.frameLocator('iframe').locator('qz-home-screen')).toBeVisible();
  // The second message moved the app from store 4101 to 4102, and the choice must be stored as
  // well as shown.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('current_merchant'))).toBe('4102');
});
