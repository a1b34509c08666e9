/*
 * Journeys through the app's own page, store_mobile.html, at the size of a phone. The first three
 * go through `openApp`, which starts a browser of its own, loads the page from disk and points it
 * at the worker's platform; the others open the same page from the store's server. Between them
 * they check which screens are kept, what Back closes first, and how the app recovers when data or
 * code fails to arrive. Routes that block something have to be set before the step that would
 * fetch it.
 */
import { readFile } from 'node:fs/promises';
import { pathToFileURL } from 'node:url';
import { chromium, type Page } from 'playwright/test';
import type { CustomerManager } from '../src/core/customer/customer-manager';
import type { RunningPlatform } from '../server/app';
import playwrightConfig from './playwright.config';
import { tabTo } from './shopper';
import { expect, test } from './store';

/**
 * Names just what a journey reads of the bridge: the list of its calls, where 'exitApp' turns up
 * once the app asks to be closed.
 */
type AppWindow = Window & { ostrelNativeBridge: { calls: string[] } };

/** Opens the app's page from the phone's own files, as its web view does, which lets the page speak to the platform. */
async function openApp(
  { platform, address }: RunningPlatform,
  use: (page: Page) => Promise<void>,
  prepare?: (page: Page) => Promise<void>,
): Promise<void> {
  // The browser and its flags come from the shared configuration, so that this one differs by a
  // single flag.
  const { launchOptions } = playwrightConfig.use!;
  // Web security can only be switched off when a browser starts, so the `page` of the fixtures
  // won't do. The shared `args` are spread again because the new list replaces the old one.
  const webView = await chromium.launch({
    ...launchOptions,
    args: [...launchOptions!.args!, '--disable-web-security'],
  });
  try {
    const page = await webView.newPage({ viewport: { width: 360, height: 740 } });
    // The path counts from the working directory, so the journeys have to be started from the root
    // of the project.
    const bridge = await readFile('server/phone/native-bridge.js', 'utf8');
    // The route must stand before the page loads. It serves the real bridge with one more call at
    // its end, which tells the app where this worker's platform listens; `JSON.stringify` turns
    // the address into a quoted script literal.
    await page.route('**/native-bridge.js*', (route) =>
      route.fulfill({
        contentType: 'text/javascript',
        body: `${bridge};VornNet.setAPIHostByOrigin(${JSON.stringify(address)})`,
      }),
    );
    // Comes before `goto`, so that routes set here catch even the first requests of the app.
    await prepare?.(page);
    await page.goto(pathToFileURL(`${platform.settings.clientFolder}/store_mobile.html`).href);
    await use(page);
  } finally {
    // Closes the browser when a check fails too, else it would outlive its journey.
    await webView.close();
  }
}

/**
 * A desktop browser has no such button, so the event that the phone would send is dispatched by
 * hand.
 */
const pressBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));

test('the screens of the phone app share one cart, and are found again as they were left', async ({ platform }) => {
  await openApp(platform, async (page) => {
    const cartButton = page.getByRole('button', { name: /^Cart, / });
    const home = page.locator('qz-home-screen');
    // This handle is compared later, to tell the same element from a new one that looks alike.
    const homeElement = await home.elementHandle();
    await page
      .getByRole('button', { name: /add .*to cart/i })
      .first()
      .click();
    await expect(cartButton).toContainText('1');

    // The 500 must be found again after the cart has covered this screen.
    await home.evaluate((element) => (element.scrollTop = 500));
    await cartButton.click();
    await expect(page.locator('qz-cart-page')).toContainText('Orrowby Estate Pinot Noir');
    await expect(home).toBeHidden();

    // The kept screen rests while the cart changes, and is right when it comes back.
    const changes = await home.evaluateHandle((element) => {
      const seen: MutationRecord[] = [];
      new MutationObserver((records) => seen.push(...records)).observe(element, {
        childList: true,
        subtree: true,
        characterData: true,
        attributes: true,
      });
      return seen;
    });
    await page
      .getByRole('button', { name: /increase|add one|more/i })
      .first()
      .click();
    await expect(cartButton).toContainText('2');
    // Read while the cart still covers the home screen: one changed text or attribute below it
    // would already make this more than 0.
    expect(await changes.evaluate((seen) => seen.length)).toBe(0);

    // The back button belongs to what lies on top.
    await page.evaluate(`void ostrelElements.modalInitiator.openConfirmationModal({ title: 'Clear your cart?' })`);
    await expect(page.getByRole('dialog')).toBeVisible();
    // The first press may close the dialog only; the cart beneath must still be there for the
    // second press.
    await pressBack(page);
    await expect(page.getByRole('dialog')).toBeHidden();
    await expect(page.locator('qz-cart-page')).toBeVisible();

    await pressBack(page);
    await expect(home).toBeVisible();
    // Comparing by identity proves that the screen was kept and not built again.
    expect(await home.evaluate((element, before) => element === before, homeElement)).toBe(true);
    await expect.poll(() => home.evaluate((element) => element.scrollTop)).toBe(500);
    await home.evaluate((element) => (element.scrollTop = 0));
    await expect(home).toContainText('You have 2 items added to the cart');
    // Nothing lies above the home screen now, so Back asks first, and the bridge is called after
    // the Yes.
    await pressBack(page);
    await page.getByRole('button', { name: 'Yes' }).click();
    await expect
      .poll(() => page.evaluate(() => (window as unknown as AppWindow).ostrelNativeBridge.calls))
      .toContain('exitApp');
  });
});

test("the browser's Back brings a product's screen with its product, and a sign-out drops what was kept", async ({
  platform,
}) => {
  await openApp(platform, async (page) => {
    await page.getByText('Orrowby Estate Pinot Noir').click();
    const product = page.locator('qz-product-screen');
    await expect(product).toContainText('Orrowby Estate Pinot Noir');
    await page.getByRole('button', { name: /^Cart, / }).click();
    await expect(product).toBeHidden();
    // This goes through the browser's history and not through the 'backbutton' event, so the
    // product has to come back by that way too.
    await page.goBack();
    await expect(product).toContainText('Orrowby Estate Pinot Noir');

    // The function is put into the page as its source text, so it can use its `manager` argument
    // but no variable from around it.
    const customers = (change: (manager: CustomerManager) => unknown) =>
      page.evaluate(`(${change})(ostrelElements.customerManager)`);
    await customers((manager) => manager.afterCustomerSignIn({ id: 71, first_name: 'Nora' }));
    // A sign-in leaves the open screen alone; only the sign-out below has to clear it away.
    await expect(product).toBeVisible();
    await customers((manager) => manager.afterCustomerSignOut());
    await expect(page.locator('qz-home-screen')).toBeVisible();
    // A count of 0 asks that the screen is gone from the page, where a hidden one would still be
    // counted.
    await expect(product).toHaveCount(0);
  });
});

test('an app that cannot reach the platform says so, and begins once it can', async ({ platform }) => {
  await openApp(
    platform,
    async (page) => {
      await expect(page.getByRole('alert')).toContainText('We are having some issues.');
      // Nothing is pressed after this, so the app has to try again by itself.
      await page.unroute('**/app_data/**');
      await expect(page.locator('qz-home-screen')).toContainText('Orrowby Estate Pinot Noir');
      await expect(page.getByRole('alert')).toHaveCount(0);
    },
    async (page) => void (await page.route('**/app_data/**', (route) => route.abort())),
  );
});

test('a screen whose code got lost opens at another try, and takes the keyboard along', async ({
  page,
  consoleErrors,
}) => {
  await page.goto('/store_mobile.html');
  const menuButton = page.getByRole('button', { name: 'Menu', exact: true });
  const menu = page.getByRole('navigation', { name: 'Menu', exact: true });
  await menuButton.focus();
  await page.keyboard.press('Enter');
  await expect(menu).toBeFocused();
  // The covered screen is out of reach.
  await menu.getByRole('button').last().focus();
  // From the last button of the menu, Tab would step onto the screen beneath if that could take
  // the focus. Escape must still reach the menu afterwards and hand the focus back to the button
  // that opened it.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Escape');
  await expect(menuButton).toBeFocused();

  await page.keyboard.press('Enter');
  await expect(menu.getByRole('button', { name: 'Recipes' })).toBeVisible();
  const scripts = '**/scripts/**';
  // Blocked only now that the app and its menu are running, so that what gets lost is the code
  // still to be fetched for the recipes.
  await page.route(scripts, (route) => route.abort());
  await tabTo(page, /^ Recipes/);
  await page.keyboard.press('Enter');
  const main = page.getByRole('main');
  await expect(main.getByRole('alert')).toContainText('Please check your connection');
  await page.unroute(scripts);
  await main.getByRole('button', { name: 'Try again' }).click();
  // The alert and its button go away with the successful try, so the focus must land on the new
  // screen.
  await expect(main.locator('qz-recipes-screen')).toBeFocused();
  // The blocked scripts leave errors in the console on purpose, so the list is emptied at the end.
  consoleErrors.length = 0;
});

test('a search whose suggestions got lost finds all the same, and has them at another try', async ({
  page,
  trouble,
  consoleErrors,
}) => {
  const preview = 'get products/search_preview';
  // Two failures are lined up, as 'pinot' is typed twice below, before and after the search; the
  // late answer behind them is for 'Try again'.
  await trouble(preview, 'failed', { times: 2 });
  await trouble(preview, 'late', { seconds: 1 });
  await page.goto('/store_mobile.html');
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const field = page.getByRole('combobox');
  await page.getByRole('banner').getByRole('button', { name: 'Search' }).click();
  await page.getByRole('dialog').getByRole('combobox').fill('pinot');
  await expect(page.getByRole('alert')).toContainText('try again');
  // The search itself is another call, so it has to work while the suggestions are missing.
  await page.keyboard.press('Enter');
  await expect(page.getByRole('main')).toContainText('Orrowby Estate Pinot Noir');

  await button('Back').click();
  await field.fill('pinot');
  await button('Try again').click();
  await page.getByRole('link', { name: 'Pinot Noir search result' }).click();
  await expect(page.locator('qz-product-screen')).toContainText('Orrowby Estate Pinot Noir');
  consoleErrors.length = 0;
});

test.describe('on an iPhone with a notch', () => {
  test.use({ viewport: { width: 390, height: 844 } });
  const insets = { top: 59, bottom: 34 };

  test('what one buys with lies clear of the clock and of the home line', async ({ page }) => {
    const browser = await page.context().newCDPSession(page);
    // Playwright's viewport knows no safe areas, so they are set through Chromium's own protocol,
    // and before the page is laid out.
    await browser.send('Emulation.setSafeAreaInsetsOverride', { insets });
    await page.goto('/store_mobile.html?phone=ios&lacks=push');
    // The whole button must be in view and between the insets: its top at 59 or lower on the
    // screen, its bottom at 844 - 34 = 810 at most. It is pressed only then, which brings up the
    // next one.
    const pressClear = async (name: string | RegExp) => {
      const button = page.getByRole('button', { name }).first();
      await expect(button).toBeInViewport({ ratio: 1 });
      const { y, height } = (await button.boundingBox())!;
      expect(y).toBeGreaterThanOrEqual(insets.top);
      expect(y + height).toBeLessThanOrEqual(844 - insets.bottom);
      await button.click();
    };
    // The order is a path: each 'Close' shuts what the name before it opened, and the checkout is
    // reached through the cart that was just filled.
    for (const name of ['Search', 'Close', 'Filters', 'Close', /^Add .*to cart/i, /^Cart, /, 'Checkout']) {
      await pressClear(name);
    }
    await expect(page.getByRole('heading', { name: 'Login' })).toBeVisible();
  });
});
