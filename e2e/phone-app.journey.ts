/*
 * Proves that the shop's elements work on a page opened from files, as in a phone app, and not
 * from a server. The test writes such a page into a temporary folder, with scripts and styles
 * taken from the built client, opens it in a browser of its own, then adds a product to the cart
 * and searches. Only the calls to the platform go over the network.
 */
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { chromium } from 'playwright/test';
import { settingsFrom } from '../server/settings';
import playwrightConfig from './playwright.config';
import { expect, test } from './store';

const ELEMENTS = ['runtime', 'polyfills', 'polyfill-webcomp', 'main'].map((name) => `widget_elements/${name}`);

/** The app's page, opened from the phone's own files, with what the app's shell does before the first screen. */
function appPage(clientFolder: string, platform: string): string {
  // The tags keep the order of the list, and plain scripts run in that order, so runtime comes
  // before the parts that follow it.
  const client = pathToFileURL(clientFolder).href;
  const scripts = [...ELEMENTS, 'ostrel-widget-header.min']
    .map((script) => `<script src="${client}/scripts/${script}.js"></script>`)
    .join('');
  // The host is set before the first request, and the configuration is in place before the ready
  // event is sent. JSON.stringify turns the address into a quoted literal. The four backslashes
  // become two in the page and one in the selector, where it keeps the dot from starting a class
  // name.
  return `<!doctype html>
    <link rel="stylesheet" href="${client}/ostrel-elements-styles.css">${scripts}
    <body id="mobile_client">
      <qz-elements.search-box merchant-id="4101"></qz-elements.search-box>
      <qz-elements.cart-icon></qz-elements.cart-icon>
      <qz-elements.mobile-app-search-page></qz-elements.mobile-app-search-page>
      <script>
        addEventListener('load', async () => {
          VornNet.setAPIHostByOrigin(${JSON.stringify(platform)});
          VornNet.init({ api_key: 'sample-store' });
          ostrelWidgetLoaderConfig = { currentMerchantId: '4101', apiKey: 'sample-store' };
          const { data } = await VornNet._doJSON('GET', 'app_data/example.pellworth.store.json');
          qzRawGlobalConfig = { ...data, merchant_configs: data.app_configs, isMobileApp: true };
          ostrelElements.initializeConfigManger.initializeIfPossible();
          dispatchEvent(new Event('QZ_ostrelWidgetReady'));
          document.querySelector('qz-elements\\\\.mobile-app-search-page').queryParams = { merchant_id: '4101' };
        });
      </script>`;
}

test('the elements live on a page of the phone app, opened from its own files', async ({ platform }) => {
  const folder = await mkdtemp(join(tmpdir(), 'phone-app-'));
  const file = join(folder, 'store_mobile.html');
  await writeFile(file, appPage(settingsFrom(process.env).clientFolder, platform.address));
  const { launchOptions } = playwrightConfig.use!;
  // A phone's web view lets the app's own page speak to the platform, which a browser refuses to local files.
  const webView = await chromium.launch({
    ...launchOptions,
    args: [...launchOptions!.args!, '--disable-web-security'],
  });
  // Neither the browser nor the folder belongs to a fixture, so both have to be cleared away here
  // even when a check fails.
  try {
    const page = await webView.newPage({ viewport: { width: 360, height: 740 } });
    await page.goto(pathToFileURL(file).href);
    const add = page.getByRole('button', { name: /add .*to cart/i }).first();
    await add.click();
    await expect(page.locator('[data-hook="qz-shopping-cart-counter"]')).toHaveText('1');
    await page.getByRole('combobox', { name: 'Search for anything' }).first().fill('pinot');
    await expect(page.getByText('Orrowby Estate Pinot Noir').first()).toBeVisible();
  } finally {
    await webView.close();
    await rm(folder, { recursive: true });
  }
});
