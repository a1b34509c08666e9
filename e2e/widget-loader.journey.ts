/*
 * Drives the shop's embeddable widget in a real browser: the script on a merchant's page, the
 * inner frame it opens, and the widget frames that reach the shop through both by messages. A
 * typical journey puts a page under an address with serve or openMerchantPage, waits in untilReady
 * for the inner frame, sends calls with callFrom and compares answers, requests or messages.
 * Scripts in the pages keep their notes in globals on window, which the journeys read back through
 * evaluate. Listeners and routes have to be set before the step they watch, and where nothing more
 * may follow, a pause comes before the last look.
 */
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright/test';
import type { RunningPlatform } from '../server/app';
import {
  addWidgetFrame,
  callFrom,
  merchantDocument,
  openMerchantPage,
  serve,
  untilReady,
  type WidgetWindow,
} from './merchant-page';
import { expect, test } from './store';

/**
 * Notes that the merchant's page keeps as globals on its window; the casts below give them types,
 * since the browser's own Window knows nothing of them. Steps stand in seen in the order they
 * came, and a call that fails stands in outcomes as an object with a reason.
 */
interface Noted {
  readonly seen: string[];
  readonly outcomes: unknown[];
  readonly messages: number;
}

// Pages that a journey serves itself count as pages of the internet, and the sample store is on this machine.
test.use({ permissions: ['local-network-access'] });

/** Long enough for whatever should not happen to happen. */
const SETTLING = 500;

/** Waits for what has to happen, and sees that nothing follows. */
async function expectOnly(look: () => unknown, expected: unknown): Promise<void> {
  // The poll passes as soon as the value fits once, so it cannot notice a repetition. If ['a'] is
  // expected and a second 'a' comes 300 ms later, the poll is content, but the look after the
  // pause finds ['a', 'a'] and fails.
  await expect.poll(look).toEqual(expected);
  await new Promise((resolve) => setTimeout(resolve, SETTLING));
  expect(await look()).toEqual(expected);
}

/**
 * The part of a noted request that the ping needs: data is JSON in a string, to be parsed before
 * its fields can be compared.
 */
interface PageRequest {
  readonly url: string;
  readonly data: string;
}

/**
 * Asks for one shop's data by a path relative to the API. The number in it comes back as web_id in
 * the answer, so change both together.
 */
const webData = { method: 'GET', url: 'web_data/3101.json' };

test("the merchant's own site sells what it writes about", async ({ page, platform }) => {
  const requests: string[] = [];
  // Notes which document sent the API request, not what it asked for. Set before goto, so that the
  // first requests count too; compared as a set below, because the inner frame may ask several
  // times, but no other frame may ask at all.
  page.on('request', (request) => {
    if (request.url().includes('/api/v1/')) requests.push(new URL(request.frame().url()).pathname);
  });
  await page.goto(platform.merchantAddress);
  // The wait starts before the click and is awaited after it: begun later, it could miss a quick
  // request.
  const sold = page.waitForRequest((request) => request.method() === 'POST' && request.url().includes('cart'));
  const riesling = page.getByRole('listitem').filter({ hasText: 'Kellnerthal' });
  await riesling.getByRole('button', { name: 'Add to cart' }).click();
  expect((await sold).postData()).toContain('6111');
  expect(new Set(requests)).toEqual(new Set(['/widget_iframe.html']));
  await expect(page.getByRole('heading', { name: 'Mussels for a cold evening' })).toBeVisible();
});

test('page and inner frame come up in order, and say so once', async ({ page, platform }) => {
  // The page's own script spies on three internal calls and on the init hook. The two ready steps
  // in the list below need no spy, as the merchant's page notes them in other journeys as well.
  const spies = `<script>
    window.ostrelWidgetInit = () => { seen.push('init hook'); ostrelWidget.init({ api_key: 'sample-store' }); };
    for (const name of ['loadedOnMainWindow', 'SDK_setAPIHost', 'initInner']) {
      ostrelWidget.utils.remote_function.onCall(name, () => seen.push(name));
    }
  </script>`;
  await openMerchantPage(page, platform, spies);
  await untilReady(page);
  const seen = () => page.evaluate(() => (window as unknown as Noted).seen);
  // The order is what is checked: the API key is given in the init hook, so that has to run before
  // initInner. A step that came twice would lengthen the list and fail expectOnly.
  const steps = ['loadedOnMainWindow', 'SDK_setAPIHost', 'init hook', 'initInner', 'ready event', 'ready callback'];
  await expectOnly(seen, steps);
});

test('a widget in a frame asks the server through the page, and hears of refusals and failures', async ({
  page,
  platform,
  trouble,
  consoleErrors,
}) => {
  await openMerchantPage(page, platform);
  const frame = await addWidgetFrame(page, platform, 'widget');

  // The same request is sent three times while the server's behaviour changes: first a result,
  // then a refusal whose words arrive as a plain answer, then a failure that arrives as a reason
  // with its status. A widget has to be able to tell the last two apart.
  expect(await callFrom(frame, 'SDK_doJSON', webData)).toMatchObject({ result: 0, data: { web_id: '3101' } });
  await trouble('web_data/*', 'refused', { words: 'Not today.' });
  expect(await callFrom(frame, 'SDK_doJSON', webData)).toMatchObject({ description: 'Not today.' });
  await trouble('web_data/*', 'failed');
  expect(await callFrom(frame, 'SDK_doJSON', webData)).toMatchObject({ reason: { status: 502 } });
  // Empties the fixture's own array in place, so that the errors provoked here are gone for
  // everyone who holds it; a new array would leave them there.
  consoleErrors.length = 0;
});

test('a site that is not listed gets no answer from the inner frame, and no request leaves', async ({
  page,
  platform,
  consoleErrors,
}) => {
  const requests: string[] = [];
  // A page's request event covers its frames too, so a request by the inner frame would be noted
  // here. The void throws away the number that push returns.
  page.on('request', (request) => void (request.url().includes('/api/v1/') && requests.push(request.url())));
  // Without the header that would keep the frame away: the frame has to stand for itself.
  await page.route(/widget_iframe\.html/, async (route) => {
    // Passes on the real answer and overwrites one header. Playwright gives header names in lower
    // case, so the key has to be written that way to replace the one that came.
    const response = await route.fetch();
    const headers = { ...response.headers(), 'content-security-policy': '' };
    await route.fulfill({ response, headers });
  });
  // Neither the shop's origin nor the merchant's. The page listens before its iframe exists and
  // asks after the frame's load event with '*' as target, so the question does arrive, and silence
  // is the frame's own decision.
  const stranger = 'http://127.0.0.1:9/stranger';
  await serve(
    page,
    stranger,
    `<script>
      window.heard = [];
      addEventListener('message', ({ data }) => heard.push(data.type));
    </script>
    <iframe src="${platform.address}/widget_iframe.html"></iframe>
    <script>
      document.querySelector('iframe').onload = ({ target }) => {
        const data = { inner_data: ${JSON.stringify(webData)}, request_id: 'a' };
        target.contentWindow.postMessage({ type: 'ostrel:SDK_doJSON_request', data }, '*');
      };
    </script>`,
  );
  await page.goto(stranger);
  await expect.poll(() => consoleErrors).toEqual([expect.stringContaining('http://127.0.0.1:9 embeds this page')]);
  const heard = () => page.evaluate(() => (window as unknown as { heard: string[] }).heard);
  // The one message is the frame's own call on starting, which goes out before it knows who embeds
  // it. An answer to request 'a' would be a second entry.
  await expectOnly(heard, ['ostrel:innerIsReady_request']);
  expect(requests).toEqual([]);
  consoleErrors.length = 0;
});

test('a frame that was led to another site can neither add scripts nor ask the page', async ({ page, platform }) => {
  await serve(page, `${platform.merchantAddress}/case?ostrel-office`, merchantDocument(platform.address));
  await page.goto(`${platform.merchantAddress}/case?ostrel-office`);
  await untilReady(page);
  const foreign = 'http://127.0.0.1:9/foreign';
  await serve(
    page,
    foreign,
    `<script>
      window.heard = [];
      addEventListener('message', ({ data }) => heard.push(data.type));
      const post = (type, data) => parent.postMessage({ type: 'ostrel:' + type, data }, '*');
      post('addScript', { src: '${platform.address}/evil.js' });
      post('getLocation_request', { request_id: 'a' });
      post('SDK_getParams_request', { request_id: 'b' });
    </script>`,
  );
  // A Frame object stays the same when its document changes, so after goto it still names the
  // iframe in the merchant's page, now with foreign content. The page thus gets messages from a
  // window that it once opened for the shop.
  const inner = await (await page.$('#ostrel-widget-iframe'))!.contentFrame();
  await inner!.goto(foreign);
  await page.waitForTimeout(SETTLING);
  // Two of the three messages carry a request_id and would be answered if the page obeyed, so an
  // empty list means that both were ignored. The third would show as a script element, which is
  // looked for next.
  expect(await inner!.evaluate(() => (window as unknown as { heard: string[] }).heard)).toEqual([]);
  expect(await page.locator('script[src*="evil"]').count()).toBe(0);
});

test('calls made before the inner frame is up are answered once, without a storm of messages', async ({
  page,
  platform,
}) => {
  // These calls run while the page is still being read, before the inner frame can answer; ask
  // puts each outcome on the page's list.
  const early = `<script>
    ask('SDK_doJSON', ${JSON.stringify(webData)});
    ask('SDK_getApiHost');
    ask('SDK_getParams');
  </script>`;
  await openMerchantPage(page, platform, early);
  await untilReady(page);
  await page.waitForFunction(() => (window as unknown as Noted).outcomes.length === 3);
  // The wait above ends at the third outcome. The pause gives a second answer to the same call
  // time to arrive, which would make the length 4.
  await page.waitForTimeout(SETTLING);
  const noted = await page.evaluate(() => {
    const { outcomes, messages } = window as unknown as Noted;
    return { outcomes, messages };
  });
  expect(noted.outcomes).toHaveLength(3);
  expect(noted.outcomes).toContainEqual(expect.objectContaining({ result: 0 }));
  expect(noted.outcomes).toContainEqual(expect.objectContaining({ api_key: 'sample-store' }));
  // Leaves room for the start, three questions and three answers, but not for calls that are sent
  // again and again until the frame is up.
  expect(noted.messages).toBeLessThan(20);
});

test('loader and bundle on one page serve their frames once, from one inner frame', async ({ page, platform }) => {
  // Puts both kinds of script into one document, where each could open an inner frame and answer
  // the widgets by itself.
  const bundle = `<script src="${platform.address}/ostrel-widget-bundle.js"></script>
    <script src="${platform.address}/ostrel-widget.min.js"></script>`;
  await openMerchantPage(page, platform, bundle);
  await untilReady(page);
  const frame = await addWidgetFrame(page, platform, 'widget');
  const requests: string[] = [];
  // Listens only after the page is ready, so that loads of the start do not count. One call that
  // led to two requests would mean that two copies had served the same frame.
  page.on('request', (request) => void (request.url().includes('/web_data/') && requests.push(request.url())));
  expect(await callFrom(frame, 'SDK_doJSON', webData)).toMatchObject({ result: 0 });
  await page.waitForTimeout(SETTLING);
  expect(requests).toHaveLength(1);
  expect(await page.locator('iframe[id^=ostrel]').count()).toBe(1);
  expect(await page.evaluate(() => (window as unknown as Noted).seen)).toEqual(['ready event', 'ready callback']);
});

/** Has both hosts serve these scripts as a build with settings of its own makes them. */
async function serveScripts(page: Page, hosts: readonly string[], files: readonly string[], settings: object) {
  const folder = await mkdtemp(join(tmpdir(), 'widget-host-'));
  // Loaded when first called, so journeys that do not need a build of their own do not load it;
  // later calls get the same module.
  const { buildWidgetHost } = await import('../build/widget-host');
  await buildWidgetHost(folder, { settings });
  for (const file of files) {
    const script = await readFile(join(folder, file), 'utf8');
    // The star lets the address match with a query behind it as well. Each host gets the same
    // text, which is held in memory, so the folder can go once the loop is done.
    for (const host of hosts) await serve(page, `${host}/${file}*`, script, 'text/javascript');
  }
  await rm(folder, { recursive: true });
}

/** Another name of the host on which the shop lies. */
const secondHost = ({ address }: RunningPlatform) => address.replace('localhost', '127.0.0.1');

for (const file of ['ostrel-widget.min.js', 'ostrel-widget-bundle.js']) {
  test(`a word in the page's address moves ${file} to another host`, async ({ page, platform }) => {
    const second = secondHost(platform);
    const hosts = { 'ostrel-production': '', 'ostrel-staging': second, 'ostrel-local': '' };
    await serveScripts(page, [platform.address, second], [file], { widgetHosts: hosts });
    // The word stands behind another parameter and in other letters than the key 'ostrel-staging',
    // so it has to be found anywhere in the address and whatever its case.
    const address = `${platform.merchantAddress}/case?x=1&OSTREL-Staging`;
    await serve(page, address, merchantDocument(platform.address, '', file));
    await page.goto(address);
    await untilReady(page);
    const frames = page.locator('iframe');
    // The document names the script on the first host. After the move there may be one iframe,
    // from the second host, and the first script's tag must be gone, or both hosts would be at
    // work in one page.
    await expect(frames).toHaveCount(1);
    await expect(frames).toHaveAttribute('src', new RegExp(`^${second}/widget_iframe`));
    await expect(page.locator(`script[src="${platform.address}/${file}"]`)).toHaveCount(0);
  });
}

test('a merchant’s page sells from a second host of the shop, whose settings name the first', async ({
  page,
  platform,
}) => {
  const second = secondHost(platform);
  const hosts = { 'ostrel-production': platform.address };
  // The page and the inner frame each run a script of their own, so both have to come from the
  // build whose settings name the first host.
  const files = ['ostrel-widget-bundle.min.js', 'scripts/widget_iframe_bundle.js'];
  await serveScripts(page, [second], files, { apiHosts: hosts, widgetHosts: hosts });
  const content = `<script src="${second}/ostrel-widget-bundle.min.js" data-web-id="3101"></script>
    <qz-elements.product merchant-id="4101" product-id="6111"></qz-elements.product>`;
  await serve(page, `${platform.merchantAddress}/case`, content);
  await page.goto(`${platform.merchantAddress}/case`);
  const sold = page.waitForResponse((response) => response.url().includes('update_carts'));
  await page.getByRole('button', { name: 'Add to cart' }).click();
  // The settings say platform.address, the script tag says the second host, and the sale must go
  // to the second: where the script was loaded from counts for more than what was built into it.
  expect(new URL((await sold).url()).origin).toBe(second);
});

test('beside the older client, a page of another domain sells, and both get their answers', async ({
  page,
  platform,
}) => {
  // The shop answers only its own pages, as platforms do.
  const site = platform.merchantAddress.replace('localhost', 'merchant.localhost');
  // Changes the list of the running server, so it has to come before the page is opened, whose
  // frame would otherwise be turned away.
  platform.platform.embeddingSites.push(site);
  const content = `<script src="${platform.address}/scripts/ostrel-widget-header.min.js"></script>
    <script src="${platform.address}/ostrel-widget-bundle.min.js" data-web-id="3101"></script>
    <script>const answer = VornNet.getJSON('web_data/3101.json').then(({ result }) => result);</script>
    <qz-elements.product merchant-id="4101" product-id="6111"></qz-elements.product>`;
  await serve(page, `${site}/case`, content);
  await page.goto(`${site}/case`);
  const sold = page.waitForResponse((response) => response.url().includes('update_carts'));
  await page.getByRole('button', { name: 'Add to cart' }).click();
  expect(await (await sold).json()).toMatchObject({ result: 0 });
  // Given as a string because a top-level const of a classic script is no property of window:
  // window.answer would be undefined. Evaluate waits for the promise and returns its value.
  expect(await page.evaluate('answer')).toBe(0);
});

test('a page opened from a local file calls itself', async ({ page, platform }) => {
  const folder = await mkdtemp(join(tmpdir(), 'phone-app-'));
  await writeFile(
    join(folder, 'app.html'),
    `<script src="${platform.address}/scripts/ostrel-widget-header.min.js"></script>`,
  );
  // A page from a file has no web origin like the others here, yet a call from the page to itself
  // must still reach the function registered there, with or without the third argument: 2 gives 4,
  // and 4 gives 8.
  await page.goto(`file://${folder}/app.html`);
  const answers = await page.evaluate(async () => {
    const remote = (window as unknown as WidgetWindow).ostrelWidget.utils.remote_function;
    remote.register('App_double', (number) => Number(number) * 2, true);
    return [await remote.call('App_double', 2), await remote.call('App_double', 4, true)];
  });
  await rm(folder, { recursive: true });
  expect(answers).toEqual([4, 8]);
});

test("requests leave from the page only where the merchant wants it, and only for the shop's server", async ({
  page,
  platform,
}) => {
  const performer = `<script>
    window.performed = [];
    window.ostrelWidgetPerformAjaxCall = (request) => (performed.push(request), Promise.resolve({ result: 0 }));
  </script>`;
  await openMerchantPage(page, platform, performer);
  const frame = await addWidgetFrame(page, platform, 'widget');
  // A request in the form of jQuery's settings. The code in success must not reach the merchant's
  // function, which the last comparison checks by leaving that field out.
  const request = {
    type: 'GET',
    url: `${platform.address}/api/v1/web_data/3101.json`,
    dataType: 'json',
    xhrFields: { withCredentials: true },
    success: 'alert(1)',
  };
  const refusal = { reason: expect.objectContaining({ statusText: 'refused' }) };
  // Having the function on the page is not enough: until the merchant also sets the switch below,
  // a widget's request is refused. The page's own ping goes through the function all the same and
  // is the single entry.
  expect(await callFrom(frame, 'SDK_performAjaxCall', request)).toEqual(refusal);

  const [ping, ...others] = await page.evaluate(() => (window as unknown as { performed: PageRequest[] }).performed);
  expect(ping).toMatchObject({ type: 'POST', url: `${platform.merchantAddress}/api/v1/widget_stat.json` });
  expect(JSON.parse(ping!.data)).toMatchObject({ _type: 'WidgetPingStat', page_load_ms: expect.any(Number) });
  expect(others).toEqual([]);

  // Clears the ping from the notes and sets the switch on a page that is long ready; the next call
  // succeeds, so the switch is read at the time of the call.
  await page.evaluate(() => Object.assign(window, { performed: [], ostrelWidgetUseMainWindowForXHR: true }));
  expect(await callFrom(frame, 'SDK_performAjaxCall', request)).toEqual({ result: 0 });
  // Each case changes one field of a request that has just been accepted, so a refusal can be due
  // to that field alone.
  for (const hostile of [
    { dataType: 'script' },
    { dataType: 'jsonp' },
    { url: `${platform.merchantAddress}/account` },
    { url: 'javascript:alert(1)' },
  ]) {
    expect(await callFrom(frame, 'SDK_performAjaxCall', { ...request, ...hostile })).toEqual(refusal);
  }
  // Another host is let through for an API path, but without the customer's credentials:
  // withCredentials goes in as true and comes out as false.
  await callFrom(frame, 'SDK_performAjaxCall', { ...request, url: 'http://127.0.0.1:9/api/v1/x' });
  const performed = await page.evaluate(() => (window as unknown as { performed: object[] }).performed);
  // Takes success out and keeps the rest. The underscore tells the linter that the variable is
  // unused on purpose.
  const { success: _dropped, ...known } = request;
  // Six calls were made since the notes were cleared and two are here, so the four refused ones
  // never came to the merchant's function.
  expect(performed).toEqual([
    { ...known, jsonp: false },
    { ...known, jsonp: false, url: 'http://127.0.0.1:9/api/v1/x', xhrFields: { withCredentials: false } },
  ]);
});

test('a widget that is sent elsewhere leaves no step in the history', async ({ page, platform }) => {
  await openMerchantPage(page, platform);
  const frame = await addWidgetFrame(page, platform, 'widget');
  // Taken after the first widget's frame has loaded, so that only the second frame's move can
  // change the number.
  const before = await page.evaluate(() => history.length);
  const target = `${platform.address}/journeys/widget.html?next=1`;
  await serve(page, target, '<title>Next</title>');
  await page.evaluate((address) => {
    const { ostrelWidget } = window as unknown as WidgetWindow;
    const moved = ostrelWidget.Iframe('moved');
    // The frame starts at the address with #first and is at once sent to the one without. A plain
    // change of an iframe's address can add a step to the history, and the shopper's Back button
    // would then move the widget instead of the page.
    moved.inject(document.body, `${address}#first`, true);
    moved.updateUrl(address);
  }, target);
  await expect.poll(() => page.frames().map((one) => one.url())).toContain(target);
  expect(await page.evaluate(() => history.length)).toBe(before);
  expect(frame.url()).not.toBe(target);
});

test('a change of the customer reaches the page and the other frames once, slow pictures or not', async ({
  page,
  platform,
}) => {
  // A handler that neither answers nor aborts leaves the request open, so the second frame's load
  // event does not come. The change of customer has to reach that frame regardless.
  await page.route('**/slow.png', () => undefined);
  await openMerchantPage(page, platform);
  await untilReady(page);
  const places = [
    page,
    await addWidgetFrame(page, platform, 'first'),
    await addWidgetFrame(page, platform, 'second', '<img src="slow.png" alt="">'),
  ] as const;
  for (const place of places) {
    // The listener and window share one array, so what is pushed later can be read from outside.
    // Page and Frame both have evaluate, which lets the loop treat them alike.
    await place.evaluate(() => {
      const heard: unknown[] = [];
      Object.assign(window, { heard });
      const remote = (window as unknown as WidgetWindow).ostrelWidget.utils.remote_function;
      remote.register('Customer_CustomerChanged', (customer) => void heard.push(customer));
    });
  }
  await callFrom(places[1], 'Customer_CustomerChanged', { id: '7' });
  const heard = () =>
    Promise.all(places.map((place) => place.evaluate(() => (window as unknown as { heard: unknown[] }).heard)));
  // The frame that tells it hears it as well: its other scripts may know nothing of the change.
  await expectOnly(heard, [[{ id: '7' }], [{ id: '7' }], [{ id: '7' }]]);
});

test('a page that loads the script late and refuses storage keeps its look, and can buy', async ({
  page,
  platform,
}) => {
  // Runs before any script of the page and in each of its frames, so the inner frame is refused as
  // well. Merely reading window.localStorage throws here, as it does in a browser that blocks
  // storage.
  await page.addInitScript(() => {
    const refuse = () => {
      throw new DOMException('Access is denied for this document.', 'SecurityError');
    };
    for (const name of ['localStorage', 'sessionStorage']) Object.defineProperty(window, name, { get: refuse });
  });
  await serve(
    page,
    `${platform.merchantAddress}/case`,
    `<!doctype html><link rel="icon" href="data:,">
    <style>body { display: grid; gap: 3rem } .animated { color: red }</style>
    <body><h1 class="animated">Hello</h1><p>Nothing here may move.</p></body>`,
  );
  await page.goto(`${platform.merchantAddress}/case`);
  // Body is a grid with wide gaps, where an added element in the flow would shift the text, and
  // .animated is a name that a foreign style sheet could touch. Either would change the picture,
  // which is compared byte by byte.
  const before = await page.screenshot();
  await page.evaluate(() => {
    // This page was not made by merchantDocument, so its notes and the callback are laid out by
    // hand before the script arrives.
    Object.assign(window, {
      seen: [],
      ostrelWidgetReady: () => (window as unknown as Noted).seen.push('ready callback'),
    });
  });
  for (let copy = 0; copy < 2; copy++) await page.addScriptTag({ url: `${platform.address}/ostrel-widget.js` });
  await untilReady(page);
  expect(await callFrom(page, 'SDK_doJSON', webData)).toMatchObject({ result: 0 });
  expect((await page.screenshot()).equals(before)).toBe(true);
  expect(await page.locator('iframe').count()).toBe(1);
});

test('a blocked inner frame is reported once, nobody waits for it, and it may still come', async ({
  page,
  platform,
  consoleErrors,
}) => {
  await page.route(/widget_iframe/, (route) => route.abort());
  const early = `<script>
    ostrelWidget.init({ api_key: 'sample-store' }).catch(() => seen.push('gave up'));
    ask('SDK_doJSON', ${JSON.stringify(webData)});
  </script>`;
  await openMerchantPage(page, platform, early);
  await expect
    .poll(() => page.evaluate(() => (window as unknown as Noted).outcomes))
    .toEqual([{ reason: expect.objectContaining({ status: 0 }) }]);
  // Asked after the frame was given up, this call must fail like the early one instead of waiting
  // for a frame that is not there.
  expect(await callFrom(page, 'SDK_getApiHost')).toMatchObject({ reason: { status: 0 } });
  expect(consoleErrors.filter((text) => text.includes('ostrel-widget'))).toEqual([
    expect.stringContaining(`The frame of ${platform.address} did not start`),
  ]);
  consoleErrors.length = 0;
  // Nothing reloads the page here, so readiness can come only from the script's own further
  // attempts. What has failed stays failed: 'gave up' remains first in the list, and the ready
  // steps follow once.
  await page.unroute(/widget_iframe/);
  await untilReady(page);
  expect(await page.evaluate(() => (window as unknown as Noted).seen)).toEqual([
    'gave up',
    'ready event',
    'ready callback',
  ]);
});

test('a page that can send nothing itself is counted once, through the inner frame', async ({ page, platform }) => {
  // Emptied in place, because the server writes to this same array; pings of earlier page loads
  // would otherwise be counted.
  platform.platform.statistics.length = 0;
  // The JSON in the meta element comes back as the ping's metadata, which ties the counted ping to
  // this page.
  const about = `<meta name="ostrel-object" content='{"product_id":"6211"}'>`;
  await openMerchantPage(page, platform, about);
  await untilReady(page);
  const pings = () => platform.platform.statistics.filter((entry) => entry['_type'] === 'WidgetPingStat');
  await expectOnly(pings, [expect.objectContaining({ metadata: { product_id: '6211' } })]);
});
