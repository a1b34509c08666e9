/*
 * Puts the shop's widget on merchant pages that get in its way: names already taken, built-ins
 * replaced, loading that never ends, a filtered body, a narrow screen, a dark theme. A test
 * prepares the page first, by an init script or by serving a document, and only then goes there.
 * Where a sale is checked, the wait for the update_carts response is set up before the click,
 * because an answer that came earlier would be missed. What the shopper then sees, or the state of
 * the page, is compared last.
 */
import { callFrom, merchantDocument, openMerchantPage, serve, untilReady, type WidgetWindow } from './merchant-page';
import { expect, test } from './store';

// Pages that a journey serves itself count as pages of the internet, and the sample store is on this machine.
test.use({ permissions: ['local-network-access'] });

test('an element whose id is a name of ours stands in nobody’s way', async ({ page, platform }) => {
  // A browser offers an element with an id as a property of window, so each of these names yields
  // an anchor before a script assigns it.
  const names = ['VornNet', 'qzGlobalConfig', 'ostrelWidgetMakeQzRequestFlags', 'ostrelWidgetInit'];
  await openMerchantPage(page, platform, names.map((name) => `<a id="${name}"></a>`).join(''));
  await untilReady(page);
  expect(await callFrom(page, 'SDK_doJSON', { method: 'GET', url: 'web_data/3101.json' })).toMatchObject({ result: 0 });
});

/** What widespread libraries did to lists and promises before the language had these functions. */
const oldLibrary = () => {
  // An init script runs in every frame. Only the outermost window is changed, so the frames inside
  // it keep their own built-ins.
  if (window !== top) return;
  // Works by length and index alone: 'ab' gives ['a', 'b'], but a Set, which has no length, gives
  // an empty list, and a mapping function is ignored.
  const toList = (items?: ArrayLike<unknown>) => Array.prototype.slice.call(items ?? []);
  Object.assign(Array, { from: toList });
  // It reads an event of the browser's, and falls over a name.
  const OwnEvent = function (event: Event) {
    // With new Event('change') the argument is a string, whose type is undefined, so startsWith
    // throws.
    if (event.type.startsWith('key')) toList();
  };
  const OwnPromise = class extends Promise<unknown> {};
  // Hides the inherited finally for promises made by this class only; those of async functions
  // stay native. Being writable, it can still be given a replacement by plain assignment.
  Object.defineProperty(OwnPromise.prototype, 'finally', { value: undefined, writable: true });
  Object.assign(OwnPromise, { allSettled: undefined });
  Object.assign(window, { Event: OwnEvent, Promise: OwnPromise });
  // Assignment keeps the built-in reduce out of for...in loops, but toJSON is new here and turns
  // up in such a loop over any array.
  Object.assign(Array.prototype, {
    reduce(this: unknown[]) {
      return this.length > 1 ? this : this[0];
    },
    // The result is a string, which JSON.stringify then quotes: { list: [1, 2] } becomes
    // {"list":"[1, 2]"}, so a receiver finds text where it expects a list.
    toJSON(this: unknown[]) {
      return `[${this.map((item) => JSON.stringify(item)).join(', ')}]`;
    },
  });
};

test('a page with an old library sells, and its library goes on as before', async ({ page, platform }) => {
  await page.addInitScript(oldLibrary);
  await page.goto(platform.merchantAddress);
  const riesling = page.getByRole('listitem').filter({ hasText: 'Kellnerthal' });
  await riesling.getByText('Riesling Trocken').click();
  const product = page.getByRole('dialog', { name: 'Product' });
  await expect(product.getByText('Pick-up', { exact: true })).toBeVisible();
  await product.getByRole('button', { name: 'Close', exact: true }).click();
  const sold = page.waitForResponse((response) => response.url().includes('update_carts'));
  await riesling.getByRole('button', { name: 'Add to cart' }).click();
  expect(await (await sold).json()).toMatchObject({ result: 0 });
  await page.reload();
  await expect(riesling).toContainText('1 Bottle');
  // The native reduce would throw without a function. Getting [1, 2] back shows that the page
  // still has its library's version.
  const answers = () => [[1, 2].reduce(undefined!), JSON.stringify({ list: [1, 2] }), Array.from('ab')];
  expect(await page.evaluate(answers)).toEqual([[1, 2], '{"list":"[1, 2]"}', ['a', 'b']]);
});

test('a page in test mode starts too, with the script in its head, and has the utilities of every window', async ({
  page,
  platform,
}) => {
  await page.addInitScript(() => Object.assign(window, { ostrelWidgetIsInTestMode: true }));
  await openMerchantPage(page, platform);
  await untilReady(page);
  const utilities = await page.evaluate(() => (window as unknown as WidgetWindow).ostrelWidget.utils);
  expect(utilities).toHaveProperty('syncSDKParams');
});

test('a page that has no configuration, but names a store, sells from that', async ({ page, platform }) => {
  // The container is made inside the listener, so ostrelWidget isn't touched before its event has
  // come. The store is named by the merchantId given to it.
  const content = `<script>
    addEventListener('QZ_ostrelWidgetReady', () => {
      const config = { merchantId: '4101', containerId: 'row-wine', enableInlineContainers: true };
      const place = document.body.appendChild(document.createElement('section'));
      new ostrelWidget.Containers(place, config).deploy();
    });
  </script>`;
  const address = `${platform.merchantAddress}/case`;
  await serve(page, address, merchantDocument(platform.address, content, 'ostrel-widget-bundle.min.js'));
  await page.goto(address);
  const sold = page.waitForResponse((response) => response.url().includes('update_carts'));
  await page.getByRole('button', { name: 'Add to cart' }).first().click();
  expect(await (await sold).json()).toMatchObject({ result: 0 });
});

test('beside a picture that never comes, a bottle stays in the cart of a browser that keeps no cookie', async ({
  page,
  platform,
}) => {
  const { address, merchantAddress } = platform;
  const content = `<!doctype html>
    <link rel="icon" href="data:,">
    <script async src="${address}/ostrel-widget-bundle.min.js" data-web-id="3101"></script>
    <qz-elements.product merchant-id="4101" product-id="6111"></qz-elements.product>
    <img src="/tracker.gif" alt="">`;
  await serve(page, `${merchantAddress}/case`, content);
  // A handler that neither answers nor aborts leaves the request open, so the page's load event
  // never fires. That is why both visits wait for 'commit' only; the default wait would run into
  // its timeout.
  await page.route('**/tracker.gif', () => undefined);
  await page.goto(`${merchantAddress}/case`, { waitUntil: 'commit' });
  const sold = page.waitForResponse((response) => response.url().includes('update_carts'));
  await page.getByRole('button', { name: 'Add to cart' }).click();
  await (await sold).finished();
  // The answer has arrived by now, but the page may still be working on it. Leaving earlier could
  // lose the bottle.
  await expect.poll(() => page.evaluate('ostrelElements.cartManager.isCartUpdating')).toBe(false);
  // Whatever shows the bottle on the next visit can't rest on a cookie from this one.
  await page.context().clearCookies();
  await page.goto(`${merchantAddress}/case`, { waitUntil: 'commit' });
  await expect(page.getByRole('group', { name: /^Kellnerthal/ })).toContainText('1 Bottle');
});

test('a page whose body is filtered gets no wider, and has its cart in the window', async ({ page, platform }) => {
  // A filter on the body makes it the box that fixed descendants are placed in. Something fixed to
  // the bottom would then sit at the end of the 3000px text and not at the edge of the window.
  const content = `<style>body { filter: grayscale(1) } p { height: 3000px }</style>
    <script async src="${platform.address}/ostrel-widget-bundle.min.js" data-web-id="3101"></script>
    <qz-elements.cart-icon></qz-elements.cart-icon>
    <qz-elements.product merchant-id="4101" product-id="6111"></qz-elements.product><p>Long</p>`;
  await openMerchantPage(page, platform, content);
  await page.getByRole('button', { name: 'Add to cart' }).click();
  const checkout = page.getByRole('dialog', { name: 'Shopping Cart' }).getByRole('button', { name: 'Checkout' });
  await expect(checkout).toBeInViewport();
  await page.keyboard.press('Escape');
  await expect(checkout).toBeHidden();
  await expect(page.locator('#ostrel-container').first()).toBeAttached();
  // Zero or less means no sideways scrolling. A scrollbar that takes up room makes it negative, as
  // in 1265 - 1280 = -15.
  expect(await page.evaluate(() => document.documentElement.scrollWidth - innerWidth)).toBeLessThanOrEqual(0);
});

test.describe('on a phone', () => {
  test.use({ viewport: { width: 360, height: 740 }, hasTouch: true, isMobile: true });

  test('a page that is too wide for it goes on beside a dialog of ours', async ({ page, platform }) => {
    const content = `<meta name="viewport" content="width=device-width, initial-scale=1">
      <script async src="${platform.address}/ostrel-widget-bundle.min.js" data-web-id="3101"></script>
      <qz-elements.cart-icon></qz-elements.cart-icon><p style="width: 700px; height: 3000px">Wide</p>
      <button style="position: fixed; top: 0; left: 0; z-index: 2147483647" onclick="this.remove()">Accept</button>`;
    await openMerchantPage(page, platform, content);
    await page.getByRole('button', { name: 'Cart' }).click();
    await expect(page.getByRole('dialog', { name: 'Shopping Cart' })).toBeVisible();
    // Playwright clicks only what would receive the pointer itself. A modal dialog would make the
    // rest of the page inert, and this click would time out.
    await page.getByText('Accept').click();
  });
});

test('a dark theme over a style kit takes no words away', async ({ page, platform }) => {
  const [ink, accent] = ['rgb(242, 238, 230)', 'rgb(122, 31, 61)'];
  await page.goto(`${platform.merchantAddress}/long-table`);
  const price = page.getByText('$21.00');
  await expect(price).toHaveCSS('color', ink);
  // The panel over it is light.
  await page.getByText('Kellnerthal Riesling Trocken').first().click();
  const product = page.getByRole('dialog', { name: 'Product' });
  await expect(product.getByText('Pick-up', { exact: true })).toHaveCSS('color', 'rgb(29, 29, 36)');
  await product.getByRole('button', { name: 'Close', exact: true }).click();
  const sold = page.waitForResponse((response) => response.url().includes('update_carts'));
  await page.getByRole('button', { name: 'Add to Cart' }).nth(1).click();
  // The cart is opened on another page next, so the bottle has to be saved before this one is
  // left.
  await sold;

  await page.goto(`${platform.merchantAddress}/long-table?see=cart`);
  const checkout = page.getByRole('button', { name: 'Checkout' });
  // The colour is compared while the pointer rests on the button, so it is the hover style that
  // has to keep the accent.
  await checkout.hover();
  await expect(checkout).toHaveCSS('background-color', accent);
  await expect(page.locator('main [qz-element]').getByRole('heading').first()).toHaveCSS('color', ink);
  await expect(price.first()).toHaveCSS('color', ink);
});
