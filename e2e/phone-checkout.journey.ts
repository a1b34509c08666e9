/*
 * Follows orders through the phone app's checkouts, the newer and the older one, and compares
 * three things: the total on the screen, the total in the confirmation and the requests that were
 * sent. Every test starts with openCarts, which puts one bottle from each of two stores into the
 * cart and returns a list of orders that grows as they are posted. The helpers below it wait for
 * the confirmation that belongs to the checkout in use. Two tests lose the answer to an order on
 * purpose, and still expect its confirmation.
 */
import type { Page } from 'playwright/test';
import type { AnalyticsManager, ReportedEvent } from '../src/core/analytics/analytics-manager';
import type { CartManager } from '../src/core/cart/cart-manager';
import type { Product, ProductRecord } from '../src/core/models/product';
import type { VornNetService } from '../src/core/rest/vorn-net.service';
import { signIn } from './shopper';
import { expect, test } from './store';

/**
 * The elements are optional because they appear once the app's scripts have run. After the wait in
 * openCarts they may be taken for granted.
 */
type Published = Window & {
  ostrelElements?: { analyticsManager: AnalyticsManager; cartManager: CartManager; vornNet: VornNetService };
};

test.use({ viewport: { width: 360, height: 740 } });

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

const totalOn = (page: Page) => page.locator('[data-hook=price-descriptors-value-total_amount]');

/** Opens the cart of an app with a bottle from each of two stores, and notes the orders that are sent. */
async function openCarts(page: Page, app: 'store' | 'older' | 'older-stores', phone = 'android') {
  await signIn(page);
  await page.context().request.post('/api/v1/sample_phone/app.json', { data: { api_key: 'sample-store', app } });
  await page.goto(`/store_mobile.html?lacks=review,push&phone=${phone}`);
  // The cart has to be ready before anything is added to it from outside.
  await page.waitForFunction(() => (window as Published).ostrelElements?.cartManager.isCartReady);
  await page.evaluate(async () => {
    const { cartManager, vornNet } = (window as Published).ostrelElements!;
    // One product is asked for at both stores. It comes with a list of merchants, and the first
    // option of each goes into the cart, which gives two bottles in two carts.
    const { products } = await vornNet.getJSON<{ products: ProductRecord[] }>('products/search.json', {
      merchant_ids: ['4101', '4102'],
      limit: 1,
      new_style: true,
    });
    for (const { product_options } of products[0]!.merchants!) {
      cartManager.increaseQuantity({ ...products[0], option: product_options![0] } as Product);
    }
  });
  // Listening starts before the checkout can be reached, so no order slips by. The caller gets
  // this same array and sees later orders in it.
  const orders: URLSearchParams[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('/transactions')) orders.push(new URLSearchParams(request.postData()!));
  });
  await button(page, /^Cart, /).click();
  await expect(button(page, /^Checkout/)).toHaveCount(2);
  return orders;
}

const expectOrdered = async (page: Page, total: string) => {
  await expect(page.getByRole('heading', { name: /we.ve received your/i })).toBeVisible({ timeout: 15_000 });
  await expect(page.getByText(total).first()).toBeVisible();
};

/** The older checkout has a confirmation of its own, which first tells what the order has earned. */
const expectOlderConfirmation = async (page: Page, total: string, store: string) => {
  await button(page, 'Done').click({ timeout: 15_000 });
  await expectOrdered(page, total);
  await expect(page.getByText('Your order will be fulfilled by')).toContainText(store);
};

test('the phone app delivers the tapped cart for what its checkout says, tip included', async ({ page }) => {
  const orders = await openCarts(page, 'store');
  // The wait is set up before the click that causes the request, and awaited after it.
  const terms = page.waitForRequest(/terms\/merchant\/4102\/terms/);
  await button(page, /^Checkout/)
    .nth(1)
    .click();
  await expect(page.getByText('Mill Park terms and conditions')).toBeVisible();
  await terms;
  await button(page, /Deliver it/).click();
  await button(page, /^Tip/).click();
  await button(page, /^12%/).click();
  await expect(totalOn(page)).toHaveText('$37.29');
  // Two clicks must send one order. The list at the end of the test shows it, as it has to hold a
  // single entry, from store 4102.
  await button(page, /^ ?Pay$/).dblclick();
  await expectOrdered(page, '$37.29');
  // The other cart is still there.
  await expect(button(page, /^Cart, /)).toContainText('1');
  expect(orders.map((order) => order.get('order[products][0][product][merchant_id]'))).toEqual(['4102']);
});

test('an app with the older checkout charges what its form says after every change, and once though the answer is lost', async ({
  page,
  trouble,
  consoleErrors,
}) => {
  const orders = await openCarts(page, 'older');
  await button(page, /^Checkout/)
    .nth(1)
    .click();
  // The app begins anew whenever the phone had no network.
  await page.getByLabel("It's a gift").check();
  await page.getByLabel('Recipients Name').pressSequentially('Ines');
  // A reload drops whatever lives in memory alone. The name Ines has to be there again once the
  // gift box is ticked.
  await page.reload();
  await button(page, /^Cart, /).click();
  const terms = page.waitForRequest(/terms\/merchant\/4102\/terms/);
  await button(page, /^Checkout/)
    .nth(1)
    .click();
  await terms;
  await expect(page.getByText('By placing my order I agree to the terms and conditions')).toBeVisible();
  await page.getByLabel("It's a gift").check();
  await expect(page.getByLabel('Recipients Name')).toHaveValue('Ines');
  await page.keyboard.press('Escape');

  const total = totalOn(page);
  await button(page, /Delivery$/).click();
  await button(page, 'Pay $4.50 delivery fee').click();
  await button(page, /^12%/).click();
  await expect(total).toHaveText('$37.29');
  // Changing to pickup takes the 12% tip back: the order below is sent with a tip of 0. The promo
  // code and the credit then bring the total to $20.01.
  await button(page, /Pickup$/).click();
  await page.getByLabel('Promo Code').fill('WELCOME5');
  await button(page, 'Apply').click();
  await page.getByLabel('Use Cellar Credit').check();
  await expect(total).toHaveText('$20.01');
  // The order arrives, but the app gets no answer. It has to find out by itself that the order was
  // placed, as neither the double click nor the silence may send another.
  await trouble('post transactions', 'lost');
  await button(page, 'Place Order').dblclick();
  await expectOlderConfirmation(page, '$20.01', 'Mill Park');
  expect(orders).toHaveLength(1);
  expect(Object.fromEntries(orders[0]!)).toMatchObject({
    'order[products][0][product][merchant_id]': '4102',
    'order[offer_type]': 'pick_up',
    'order[tip]': '0',
    'customer[payment_method][payment_method_token]': 'card-701',
  });

  // Nothing of this order goes on into the next, which begins at home.
  await button(page, /^Back$/).click();
  await expect(button(page, /^Back$/)).toHaveCount(0);
  await button(page, /^Cart, /).click();
  await button(page, /^Checkout/).click();
  await expect(page.getByLabel('Promo Code')).toHaveValue('');
  await button(page, /Delivery$/).click();
  // The next order starts from 15%, not from the 12% or the zero tip of the one before.
  await expect(button(page, /^15%/)).toHaveAttribute('aria-pressed', 'true');
  await expect(button(page, 'Place Order')).toBeEnabled();
  // Read only after the button is enabled, when the total has settled. The confirmation must name
  // this very amount, whatever it is.
  const delivered = (await total.textContent())!;
  await button(page, 'Place Order').click();
  await expectOlderConfirmation(page, delivered, 'Harbor Street');
  await expect(page.getByText('27 Lighthouse Lane')).toBeVisible();
  await button(page, 'Track Your Order').click();
  await expect(page.getByRole('dialog')).toContainText('in transit', { ignoreCase: true });
  consoleErrors.length = 0;
});

test('the line goes while one pays: the app begins anew, and says what became of the order', async ({
  page,
  trouble,
  consoleErrors,
}) => {
  await openCarts(page, 'store');
  await button(page, /^Checkout/)
    .first()
    .click();
  await button(page, /pick it up/).click();
  await trouble('post transactions', 'lost');
  // The line is cut only after the response to the order has been seen, so the order itself is not
  // what gets lost.
  const isSent = page.waitForResponse(/transactions$/);
  await button(page, /^ ?Pay$/).click();
  await isSent;
  // The expression is evaluated in the page as a string, and whatever it returns is dropped.
  const setOffline = (isOffline: boolean) =>
    page.evaluate(`ostrelNativeBridge.phone.setOffline(${isOffline})`).then(() => undefined);
  await setOffline(true);
  await expect(page.getByText('You are offline')).toBeVisible();
  // The app as it was runs on until the new one comes, and finds the order meanwhile.
  await trouble('get merchants/*/order_history', 'late', { seconds: 1 });
  const isFound = page.waitForRequest(/order_history\/\d+/);
  // The new page is held back until the old app has asked for the order. This fixes the order of
  // two things that would otherwise race: the old app's find and the new app's start.
  await page.route('**/store_mobile.html*', async (route) => {
    await isFound;
    await route.continue();
  });
  // Coming back online makes the app load itself again, so the wait for that load has to begin
  // first.
  const isNew = page.waitForEvent('load');
  await setOffline(false);
  await isNew;
  await expectOrdered(page, '$30.35');
  consoleErrors.length = 0;
});

test('an order goes to another store of the app with its goods, and is placed there for what Apple Pay has asked', async ({
  page,
}) => {
  // This script runs at every load of a page. Setting the store only where none is kept lets the
  // one chosen later survive a reload.
  await page.addInitScript(() => (localStorage['current_merchant'] ??= '4102'));
  const orders = await openCarts(page, 'older-stores', 'ios');
  await button(page, /^Checkout/)
    .first()
    .click();
  // The handle points to an array that stays in the page and fills up there. Reading it after the
  // change of store gives the events reported until then.
  const reports = await page.evaluateHandle(() => {
    const events: ReportedEvent[] = [];
    (window as Published).ostrelElements!.analyticsManager.trackEvent = (event) => void events.push(event);
    return events;
  });
  await button(page, 'Change to pick up').click();
  await button(page, /^Change$/).click();
  await page.getByRole('dialog').getByText('Shop this Store').first().click();
  await expect(page.getByText('Shopping From Pellworth Cellars Harbor Street')).toBeVisible();
  const reported = { category: 'switchMerchant', action: 'switch merchant', label: '4101' };
  expect(await reports.jsonValue()).toContainEqual(reported);
  await button(page, /Pickup$/).click();
  // About double the $30.35 that one bottle costs at pickup in the test above, which fits an order
  // that holds both.
  await expect(totalOn(page)).toHaveText('$60.69');
  await button(page, /^Payment/).click();
  await button(page, 'Pay with ApplePay').click();
  await button(page, 'Save').click();
  await button(page, 'Place Order').click();
  // The sheet of Apple Pay, the checkout and the confirmation must agree on the amount.
  await expect(page.getByRole('dialog')).toContainText('Total $60.69');
  await button(page, 'Pay now').click();
  await expectOlderConfirmation(page, '$60.69', 'Harbor Street');
  expect(orders.map((order) => order.get('order[products][0][product][merchant_id]'))).toEqual(['4101']);
});
