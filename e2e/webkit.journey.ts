/*
 * Buys wine in WebKit, on the shop's own pages and on merchants' pages that embed it. Each test
 * gets a window of its own from the fixture, and all are skipped where no driver is found. Two of
 * them change what the platform works with: one shortens the store's opening hours in memory and
 * puts them back, the other starts a small web server and adds its address to the sites that may
 * embed the shop.
 */
import { writeFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import { findWebKitDriver } from '../build/browser';
import type { RunningPlatform } from '../server/app';
import { listen } from '../server/listen';
import { DAYS } from '../server/stores/store-record';
import { findStore } from '../server/stores/stores';
import { storeDay } from '../src/shared/store-time';
import { EXPIRY } from './shopper';
import { expect, storeTest } from './store';
import { WebKitWindow } from './webkit';

/** The engine of every browser on an iPhone. */
const test = storeTest.extend<{ webkit: WebKitWindow }>({
  // Playwright reads the names of the needed fixtures from this pattern, so it has to be there
  // even when empty.
  webkit: async ({}, use, testInfo) => {
    const window = await WebKitWindow.open();
    await use(window);
    // The test is over once use returns, and its errors are known. The picture has to come before
    // the window closes, and failing to take it must not hide the real error.
    if (testInfo.errors.length)
      await writeFile(testInfo.outputPath('webkit.png'), await window.picture()).catch(() => undefined);
    await window.close();
  },
});

/**
 * Each label is both the title of the frame that holds the field and the name of the field inside
 * it.
 */
const CARD = [
  ['Card number', '4242424242424242'],
  ['Expiration date', EXPIRY],
  ['Security code', '123'],
] as const;

test.skip(!findWebKitDriver(), 'WebKit is not installed');
test.slow();

test.describe('once the last time of today is gone', () => {
  const { business_hours: hours, timezone } = findStore('4101')!;
  // Noon UTC on the store's own calendar day, so that getUTCDay gives the store's weekday on any
  // machine. At 01:00 UTC on a Tuesday, a store five hours behind still gets Monday.
  const now = new Date(`${storeDay(new Date(), timezone)}T12:00:00Z`);
  // getUTCDay counts from 0 for Sunday, so DAYS has to begin with that day.
  const today = hours[DAYS[now.getUTCDay()]!]!;
  // Read while the tests are being collected, before beforeAll overwrites it; afterAll needs the
  // old value.
  const { closing } = today;

  // A day that closes when it opens has no time left for a pick-up, at whatever hour the test
  // runs.
  test.beforeAll(() => void Object.assign(today, { closing: today.opening }));
  test.afterAll(() => void Object.assign(today, { closing }));

  test('a new customer finds a bottle on an iPhone, and orders it for tomorrow', async ({ platform, webkit }) => {
    // Its table is laid out for a desk.
    await webkit.goto(`${platform.address}/pages/winter-list`);
    const tableWidth = () => webkit.run<number>("return document.querySelector('.qz-wide-table table')?.offsetWidth");
    await expect.poll(tableWidth).toBeLessThan(1400);
    await webkit.goto(`${platform.address}/shop`);
    // The line break stands for Enter; no other step sends the search.
    await webkit.type('Search for anything', 'pinot\n');
    await webkit.click('Add to Cart');
    await webkit.click('Checkout');

    // This address has no account yet, so a name and a password typed twice are asked for. In the
    // winery's test below, a known address needs its password alone.
    await webkit.click('Continue with Email');
    await webkit.type('Email', 'ida@moor.example');
    await webkit.click('Next');
    await webkit.type('Full Name', 'Ida Moor');
    await webkit.type('Password', 'corkscrew-22');
    await webkit.type('Confirm Password', 'corkscrew-22');
    await webkit.click('Create Account');

    await webkit.click("I'll pick it up");
    await webkit.see('Available for pickup Tomorrow');
    await webkit.click('Add your phone number');
    await webkit.type('Phone number', '9145550172');
    await webkit.click('Add payment method');
    for (const [field, text] of CARD) await webkit.inFrame(`[title="${field}"]`, () => webkit.type(field, text));
    await webkit.type('Zip', '10987');
    await webkit.type('Name', 'Ida Moor');
    await webkit.click('Save');
    await webkit.see('**** 4242');
    // Names are patterns matched from their start, and the dollar sign ends this one, so "Payment"
    // wouldn't fit.
    await webkit.click('Pay$');
    await webkit.see("we've received your");
  });
});

test('on an iPhone, Back finds what was searched for', async ({ platform, webkit }) => {
  const field = "document.querySelector('[type=search]')";
  // What cares for the way back comes last, with what notes a press.
  const hears =
    "document.dispatchEvent(new Event('pointerdown')); return document.querySelector('[qz-pointed]') !== null";
  // The whole round trip is repeated, because a page that the browser didn't keep can't be checked
  // by going back again.
  await expect(async () => {
    await webkit.goto(`${platform.address}/shop?qz-query=pinot`);
    await expect.poll(() => webkit.run(hears)).toBe(true);
    // A mark on the living document. A page loaded anew wouldn't have it, so finding it later
    // proves that the old page itself came back.
    await webkit.run(`${field}.title = 'kept'`);
    await webkit.goto(`${platform.address}/about`);
    await webkit.run('history.back()');
    await webkit.find('Sort');
    // While it still loads something, the browser doesn't keep a page.
    expect(await webkit.run(`return ${field}.title`)).toBe('kept');
  }).toPass();
  // Safari empties fields a moment after it has shown the page.
  await webkit.run('return new Promise((done) => setTimeout(done))');
  expect(await webkit.run(`return ${field}.value`)).toBe('pinot');
});

test("a merchant's page sells on an iPhone", async ({ platform, webkit }) => {
  await webkit.goto(`${platform.merchantAddress}/lantern#/bar`);
  await webkit.click('Add to Cart');
  await webkit.find('Cart.*1');
  // A page that is made smaller goes on beside the open cart.
  await webkit.run("document.body.style.zoom = 0.7; document.querySelector('#ostrel-cart-button').click()");
  const layers = "return ['.opened', 'dialog:modal'].map((layer) => document.querySelector(layer) !== null)";
  // The cart is open, but not as a modal dialog, which would block the page around it.
  expect(await webkit.run(layers)).toEqual([true, false]);
  await webkit.goto(`${platform.address}/cart`);
  await webkit.see('Kellnerthal');
});

/** A winery with a page for each of its wines, and one to pay, which sells as merchants are shown. */
async function openWinery({ platform, address: shop }: RunningPlatform) {
  const page = (name: string) => `<!doctype html>
    <title>A wine of ours</title>
    <script async src="${shop}/ostrel-widget-bundle.min.js" data-web-id="3101"></script>
    <qz-elements.cart-icon></qz-elements.cart-icon>
    ${
      name === 'checkout'
        ? '<qz-elements.checkout merchant-id="4101"></qz-elements.checkout>'
        : `<qz-elements.product merchant-id="4101" product-id="${name}"></qz-elements.product>`
    }`;
  // The path without its slash chooses the page: /6111 shows product 6111, and /checkout the page
  // to pay.
  const server = createServer(({ url }, response) => response.end(page(url!.slice(1))));
  // Port 0 lets the system choose a free one, so the address is known, and can be added to the
  // embedding sites, only after this.
  const { address, close } = await listen(server, 0, { ...platform.settings, host: '127.0.0.1' });
  platform.embeddingSites.push(address);
  return { address, close };
}

test('wines from two pages of a winery are one purchase, though the browser keeps no cookie for the shop', async ({
  platform,
  webkit,
}) => {
  const winery = await openWinery(platform);
  const inCart = (act: () => Promise<unknown>) => webkit.inFrame('#ostrel-cart-iframe', act);
  const signIn = async () => {
    await webkit.click('Continue with Email');
    await webkit.type('Email', 'nora@pellworth.example');
    await webkit.click('Next');
    await webkit.type('Password', 'corkscrew-21');
    await webkit.click('Sign In');
  };
  await webkit.goto(`${winery.address}/6111`);
  await webkit.click('Add to Cart');
  await webkit.see('1 Bottle');
  // Else the page would hand over what has no answer yet.
  const isSaving = () => webkit.run('return ostrelElements.cartManager.isCartUpdating');
  await expect.poll(isSaving).toBe(false);
  await webkit.goto(`${winery.address}/6133`);
  await webkit.click('Add to Cart');
  await webkit.click('Checkout');
  // The sign-in is used in the page itself, while pick-up and payment below happen inside the
  // cart's frame.
  await signIn();
  await inCart(async () => {
    await webkit.click("I'll pick it up");
    await webkit.see('Kellnerthal');
    await webkit.see('Ximorra');
    await webkit.click('Pay$');
    await webkit.see("we've received your");
  });

  // What is bought stays gone, whatever the page has kept.
  await webkit.goto(`${winery.address}/6111`);
  await webkit.click('Add to Cart');
  // Had the cart kept the bottles already paid for, it would count more than one.
  await webkit.see('1 Bottle');
  await expect.poll(isSaving).toBe(false);

  // The winery's own page to pay knows him until he leaves it.
  await webkit.goto(`${winery.address}/checkout`);
  await signIn();
  await webkit.click("I'll pick it up");
  await webkit.click('Pay$');
  await webkit.see("we've received your");
  await expect.poll(() => webkit.run('return ostrelElements.cartManager.totalNumberOfItemsInCart()')).toBe(0);
  // With him it forgets his cart, and leads back to both.
  await webkit.goto(`${winery.address}/6111`);
  await webkit.goto(`${winery.address}/checkout`);
  await webkit.see('Please add products to your cart');
  await signIn();
  await webkit.see('Shop Now');
  await winery.close();
});
