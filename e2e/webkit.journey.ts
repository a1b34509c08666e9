import { writeFile } from 'node:fs/promises';
import { findWebKitDriver } from '../build/browser';
import { DAYS } from '../server/stores/store-record';
import { findStore } from '../server/stores/stores';
import { storeDay } from '../src/shared/store-time';
import { storeTest } from './store';
import { WebKitWindow } from './webkit';

/** The engine of every browser on an iPhone. */
const test = storeTest.extend<{ webkit: WebKitWindow }>({
  webkit: async ({}, use, testInfo) => {
    const window = await WebKitWindow.open();
    await use(window);
    if (testInfo.errors.length)
      await writeFile(testInfo.outputPath('webkit.png'), await window.picture()).catch(() => undefined);
    await window.close();
  },
});

const CARD = [
  ['Card number', '4242424242424242'],
  ['Expiration date', '0930'],
  ['Security code', '123'],
] as const;

test.skip(!findWebKitDriver(), 'WebKit is not installed');
test.slow();

test.describe('once the last time of today is gone', () => {
  const { business_hours: hours, timezone } = findStore('4101')!;
  const now = new Date(`${storeDay(new Date(), timezone)}T12:00:00Z`);
  const today = hours[DAYS[now.getUTCDay()]!]!;
  const { closing } = today;

  test.beforeAll(() => void Object.assign(today, { closing: today.opening }));
  test.afterAll(() => void Object.assign(today, { closing }));

  test('a new customer finds a bottle on an iPhone, and orders it for tomorrow', async ({ platform, webkit }) => {
    await webkit.goto(`${platform.address}/shop`);
    await webkit.type('Search for anything', 'pinot\n');
    await webkit.click('Add to Cart');
    await webkit.click('Checkout');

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
    await webkit.click('Pay$');
    await webkit.see("we've received your");
  });
});

test("a merchant's page sells on an iPhone", async ({ platform, webkit }) => {
  await webkit.goto(`${platform.merchantAddress}/lantern#/bar`);
  await webkit.click('Add to Cart');
  await webkit.find('Cart.*1');
  await webkit.goto(`${platform.address}/cart`);
  await webkit.see('Kellnerthal');
});
