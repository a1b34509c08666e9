/*
 * Puts widget frames into a merchant's page and checks how the two divide the work of asking the
 * server. Requests are noted with the page that sent them, which tells whether a frame asked for
 * itself or had the page ask. Frames are added only once the merchant's page is ready. Refused
 * storage, aborted requests and a missing script show what a caller gets when something fails.
 */
import type { Page, Request } from 'playwright/test';
import { addWidgetFrame, callFrom, openMerchantPage, untilReady } from './merchant-page';
import { expect, test } from './store';

// Pages that a journey serves itself count as pages of the internet, and the sample store is on this machine.
test.use({ permissions: ['local-network-access'] });

/**
 * Describes only the globals that the journeys touch. The journey about cookies reads the
 * merchant's own window through it as well.
 */
interface WidgetFrameWindow {
  readonly VornNet: { getJSON(path: string, data?: object): Promise<unknown> };
  readonly qzGlobalConfig?: unknown;
  readonly ostrelWidget: {
    readonly utils: {
      syncSDKParams(): Promise<void>;
      hasCookies(): Promise<unknown>;
      readonly resource_storage: {
        fetchWebConfig(id: string): Promise<unknown>;
        injectScripts(scripts: readonly string[]): Promise<void>;
      };
    };
  };
}

const STORE = '4101';

/** The requests for answers of the server, with the page of the window that sent them. */
function watchRequests(page: Page): string[] {
  const seen: string[] = [];
  page.on('request', (request: Request) => {
    const { pathname } = new URL(request.url());
    // Splitting /api/v1/web_data/3101.json leaves web_data/3101.json as the second part. An
    // address without that prefix has no second part and is skipped.
    const [, path] = pathname.split('/api/v1/');
    // The statistics are left out because the journeys compare exact lists and counts. An entry
    // reads like "/widget_iframe.html web_data/3101.json".
    if (path && !path.startsWith('widget_stat')) seen.push(`${new URL(request.frame().url()).pathname} ${path}`);
  });
  return seen;
}

test('on another site, where the browser refuses storage to frames, widgets still get their answers', async ({
  page,
  platform,
}) => {
  await page.addInitScript(() => {
    // The script runs in the top page and in its frames alike, and only the frames are to be
    // refused.
    if (window === window.top) return;
    const refuse = () => {
      throw new DOMException('Access is denied for this document.', 'SecurityError');
    };
    // A getter that throws makes the mere reading of the property fail, before any method of the
    // storage is called.
    for (const name of ['localStorage', 'sessionStorage']) Object.defineProperty(window, name, { get: refuse });
  });
  const merchantAddress = 'http://127.0.0.1:9';
  // The list is changed in place, so the entry is taken off again at the end; pop counts on its
  // still being the last one.
  platform.platform.embeddingSites.push(merchantAddress);
  const elsewhere = { ...platform, merchantAddress };
  await openMerchantPage(page, elsewhere);
  await untilReady(page);
  const frame = await addWidgetFrame(page, elsewhere, 'widget');
  const answer = await frame.evaluate(() => {
    const { resource_storage } = (window as unknown as WidgetFrameWindow).ostrelWidget.utils;
    return resource_storage.fetchWebConfig('3101');
  });
  expect(answer).toMatchObject({ web_id: '3101' });
  platform.platform.embeddingSites.pop();
});

test('a frame with a client of its own speaks as the page, and asks it for what all frames share', async ({
  page,
  platform,
  consoleErrors,
}) => {
  await openMerchantPage(page, platform, `<script>window.qzGlobalConfig = { webId: '3101' };</script>`);
  await untilReady(page);
  const frame = await addWidgetFrame(page, platform, 'widget');
  const ask = (path: string) =>
    frame.evaluate(async (asked) => {
      const { VornNet } = window as unknown as WidgetFrameWindow;
      // The failure is returned as a value, so that the test can look at its status instead of
      // having evaluate throw.
      return VornNet.getJSON(asked).catch((reason: unknown) => ({ reason }));
    }, path);
  // The merchant's page set webId in its own window, and the frame has to hold the same settings
  // after this.
  await frame.evaluate(() => (window as unknown as WidgetFrameWindow).ostrelWidget.utils.syncSDKParams());
  expect(await frame.evaluate(() => (window as unknown as WidgetFrameWindow).qzGlobalConfig)).toEqual({
    webId: '3101',
  });

  // Watched only from here on, so that requests from loading the page and the frame don't count.
  const requests = watchRequests(page);
  for (let time = 0; time < 2; time++) expect(await ask('web_data/3101.json')).toMatchObject({ result: 0 });
  expect(await ask('users/location_data.json')).toMatchObject({ result: 0 });
  // The web data was asked for twice but fetched once, by the frame itself. The location was
  // fetched by the merchant's page on behalf of the frame.
  expect(requests).toEqual([
    '/widget_iframe.html web_data/3101.json',
    '/journeys/widget.html users/location_data.json',
  ]);

  // With each API request aborted, both ways have to report failure: status 0 means that no HTTP
  // answer came, whether the frame asked or the page did.
  await page.route('**/api/v1/**', (route) => route.abort());
  for (const path of [`merchants/${STORE}.json`, 'users/location_data.json']) {
    expect(await ask(path)).toMatchObject({ reason: { status: 0 } });
  }
  consoleErrors.length = 0;
});

test('two widgets that show the same store cost one request, also when the first one failed', async ({
  page,
  platform,
  consoleErrors,
}) => {
  await openMerchantPage(page, platform);
  await untilReady(page);
  const frames = [await addWidgetFrame(page, platform, 'first'), await addWidgetFrame(page, platform, 'second')];
  const requests = watchRequests(page);
  const askBoth = () => Promise.all(frames.map((frame) => callFrom(frame, 'SDK_getMerchant', STORE)));
  // Aborts one request only. The single call gets null from it, and the two frames then share a
  // second request, which makes 2 in all; a failure that was kept would give them null too.
  await page.route('**/merchants/**', (route) => route.abort(), { times: 1 });
  expect(await callFrom(frames[0]!, 'SDK_getMerchant', STORE)).toBeNull();
  expect(await askBoth()).toMatchObject([{ id: STORE }, { id: STORE }]);
  expect(requests).toHaveLength(2);
  consoleErrors.length = 0;
});

test("a script of a frame's page that can't be loaded is reported, and nobody waits for it", async ({
  page,
  platform,
  consoleErrors,
}) => {
  await openMerchantPage(page, platform);
  await untilReady(page);
  const frame = await addWidgetFrame(page, platform, 'widget');
  const outcome = await frame.evaluate(() => {
    const { resource_storage } = (window as unknown as WidgetFrameWindow).ostrelWidget.utils;
    // If the promise were fulfilled instead, the outcome would be undefined and the check below
    // would fail.
    return resource_storage.injectScripts(['/scripts/missing.js']).catch((failure: Error) => failure.message);
  });
  expect(outcome).toContain('missing.js could not be loaded');
  expect(consoleErrors).toContainEqual(expect.stringContaining('ostrel-widget: The script'));
  consoleErrors.length = 0;
});

test('the server hears whether the shopper keeps its cookies', async ({ page, platform }) => {
  await openMerchantPage(page, platform);
  await untilReady(page);
  const status = await page.evaluate(() => (window as unknown as WidgetFrameWindow).ostrelWidget.utils.hasCookies());
  expect(status).toMatchObject({ has_cookies: true });
});
