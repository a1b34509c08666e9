/*
 * Starts the inner frame on a recording client and questions it as another window would, through
 * `page.ask`. A test sets `answer` to what the server gives, then compares the reply with
 * `sent()`, the requests that really left. Together the tests fix how failures are told, which
 * answers are kept, which hosts may be asked, and when requests travel through the merchant's page
 * instead. The preload test calls its function directly and steers it through the namespace.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { sdkNamespace } from '../namespace';
import { accepted, recordingClient, refused, type SentRequest } from '../rest-client/testing/recording-client';
import { preloadWidgetAssetsIfNeeded } from './preload';
import { startInnerFrame } from './start';
import { otherWindows, type OtherWindows } from './testing/other-windows';

let page: OtherWindows;
let answer: (request: SentRequest) => unknown;
let started: ReturnType<typeof recordingClient>;
/**
 * Each entry is the method and the path, such as `GET web_data/7.json`.
 */
const sent = () => started.requests.map(({ call }) => call);

beforeEach(() => {
  window.ostrelWidget = undefined;
  page = otherWindows();
  answer = () => accepted();
  // The wrapper reads `answer` at each request, so the server can change its mind in the middle of
  // a test.
  started = recordingClient((request) => answer(request));
  startInnerFrame(started.client);
});

afterEach(() => {
  // A leftover mark would go on listing its sites as permitted hosts in the tests that follow.
  document.querySelectorAll('meta[name^=ostrel]').forEach((element) => element.remove());
});

/**
 * A request that broke off, unlike `refused`, which resolves with an envelope that says no.
 */
const fail = () => Promise.reject({ status: 500 });

// The two calls wrap the store differently, one in an object and one in a list, yet both must hand
// out the bare store.
it.each([
  ['SDK_getMerchant', accepted({ merchant: { id: 5 } })],
  ['SDK_getSlimMerchant', accepted([{ id: 5 }])],
])('%s asks once for each store, and again after a refusal or a failure', async (name, success) => {
  answer = fail;
  // Null tells a failure and undefined a refusal. Neither is kept, so the next question goes to
  // the server again.
  expect(await page.ask(name, 5)).toBeNull();
  answer = () => refused('No such store');
  expect(await page.ask(name, 5)).toBeUndefined();
  answer = () => success;
  // The number and the text must share one key, and the second question must join the request that
  // is still under way.
  expect(await Promise.all([page.ask(name, 5), page.ask(name, '5')])).toEqual([{ id: 5 }, { id: 5 }]);
  expect(await page.ask(name, 5)).toEqual({ id: 5 });
  // One failed, one refused and one successful request; the three successful replies share the
  // last.
  expect(sent()).toHaveLength(3);
  // Every plain object inherits a property of this name. A lookup that found it would take it for
  // a kept answer and send no fourth request.
  await page.ask(name, 'constructor');
  expect(sent()).toHaveLength(4);
});

it("gives a store's policies, with null for a missing one, and asks no second time", async () => {
  // The greedy pattern cuts everything up to the last slash, so each reply names the file that was
  // asked for.
  answer = ({ call }) => (call.includes('privacy') ? fail() : accepted({ url: call.replace(/.*\//, '') }));
  const policies = {
    returnAndRefundPolicy: 'return_and_refund_policy.json',
    privacyPolicy: null,
    termsAndConditions: 'terms_and_conditions.json',
  };
  expect(await page.ask('SDK_getMerchantPolicies', 5)).toEqual(policies);
  // The null is kept along with the rest: the privacy policy that failed is not asked for again,
  // and the count stays at three.
  expect(await page.ask('SDK_getMerchantPolicies', 5)).toEqual(policies);
  expect(sent()).toHaveLength(3);
});

it('passes on what the server says, and tells failures as such', async () => {
  const call = { method: 'POST', url: 'x.json', data: { a: 1 } };
  answer = () => refused('Not today');
  expect(await page.ask('SDK_doJSON', call)).toEqual(refused('Not today'));
  answer = fail;
  // These three calls pass the failure on as a rejection, with its status.
  await expect(page.ask('SDK_doJSON', call)).rejects.toEqual({ status: 500 });
  await expect(page.ask('SDK_do', { ...call, type: 'json' })).rejects.toEqual({ status: 500 });
  await expect(page.ask('SDK_locationData')).rejects.toEqual({ status: 500 });
  // These three tell a failure by null, and callers in other windows rely on it: `hasCookies`
  // throws on a null first status, and `postAPI` hands the null on.
  expect(await page.ask('SDK_cookieCheck', 'init')).toBeNull();
  expect(await page.ask('SDK_preferredMerchants', [5])).toBeNull();
  expect(await page.ask('postAPIResource', call)).toBeNull();
});

it('shares answers by key and texts by address between all frames, but never what is personal', async () => {
  const api = (url: string, cache_key = url) => page.ask('retrieveSourceContent', { api: { url, cache_key } });
  answer = fail;
  expect(await api('web_data/7.json')).toBeNull();
  answer = () => refused('No such site', 5);
  // Both replies come from one request, although the server refused. The failure before it was not
  // kept, which makes two requests for this path in the end.
  expect(await Promise.all([api('web_data/7.json'), api('web_data/7.json')])).toEqual(
    Array(2).fill(refused('No such site', 5)),
  );
  // Sends nothing, because the refusal is kept under its key. This is why `fetchAPI` changes the
  // key when it asks again after a refusal.
  await api('web_data/7.json');
  await api('cart/customer/7/list.json');
  await api('cart/customer/7/list.json');
  // Somebody else may be signed in by the second time.
  const content = 'merchants/5/web_categories.json';
  // Two questions at once and one later make three, but only two requests: this answer is shared
  // while it is on its way and not kept afterwards.
  await Promise.all([api(content), api(content)]);
  await api(content);
  expect(sent()).toEqual([
    ...Array<string>(2).fill('GET web_data/7.json'),
    ...Array<string>(2).fill('GET cart/customer/7/list.json'),
    ...Array<string>(2).fill(`GET ${content}`),
  ]);

  started.requests.length = 0;
  answer = () => 'text';
  const complaint = vi.spyOn(console, 'error').mockReturnValue(undefined);
  // Names both sources on purpose: the script is the one that gets fetched, and `x` is never asked
  // for.
  const text = (script: string) => page.ask('retrieveSourceContent', { script, api: { url: 'x', cache_key: 'x' } });
  expect(await text('scripts/a.js')).toBe('text');
  // The relative and the full address mean the same file, so the kept text serves both and only
  // one request is recorded.
  expect(await text(`${location.origin}/scripts/a.js`)).toBe('text');
  // A script from another host is answered with null, without a request being sent.
  expect(await text('https://elsewhere.example/a.js')).toBeNull();
  expect(await page.ask('retrieveSourceContent', {})).toBeUndefined();
  expect(started.requests).toEqual([
    expect.objectContaining({
      description: expect.objectContaining({ dataType: 'html', xhrFields: { withCredentials: false } }),
    }),
  ]);
  expect(complaint).toHaveBeenCalledOnce();
  complaint.mockRestore();
});

it('asks only hosts of the platform and listed sites that answer requests, whatever the page names', async () => {
  const mark = document.head.appendChild(document.createElement('meta'));
  mark.name = 'ostrel-embedding-sites';
  // Both sites are listed, but only the first is also marked as answering requests, and that mark
  // decides whether it may become the client's host.
  mark.content = 'https://shop.example https://blog.example';
  mark.dataset['servingApi'] = 'https://shop.example';
  const { client } = started;
  const own = client.getAPIHost();
  const hostAfter = async (parameters: object) => {
    await page.ask('SDK_setAPIHost', { currentUrl: 'https://blog.example/', ...parameters });
    return client.getAPIHost();
  };
  expect(await hostAfter({ useOrigin: true, origin: 'https://shop.example' })).toBe('https://shop.example');
  // Has to undo the host set just before, not merely leave it: a named site that doesn't qualify
  // puts the client back on its own host.
  expect(await hostAfter({ useOrigin: true, origin: 'https://blog.example' })).toBe(own);
  expect(await hostAfter({ useOrigin: false, origin: 'https://shop.example' })).toBe(own);
  expect(await hostAfter({ useOrigin: true })).toBe(own);
});

it("takes over the page's identity, and sends through the page when told to", async () => {
  const { client } = started;
  const guid = client.getGUID();
  expect(await page.ask('SDK_getParams')).toMatchObject({ api_guid: guid, use_main_window_for_xhr: undefined });
  await page.ask('SDK_setAPIHost', { currentUrl: 'https://blog.example/', clientOrigin: 'blog' });
  // Leaves out the client origin, which must survive from the call before: what a later message
  // doesn't mention stays as it was.
  await page.ask('SDK_setAPIHost', { currentUrl: 'https://blog.example/', guid: 'abc', useMainWindowForXHR: true });
  expect(await page.ask('SDK_getParams')).toMatchObject({
    api_guid: 'abc',
    client_origin: 'blog',
    use_main_window_for_xhr: true,
  });
  page.calls.length = 0;
  // The frame's own client no longer sends this. It travels to the page as `SDK_performAjaxCall`,
  // which is why `sent()` stays empty.
  await page.ask('SDK_doJSON', { method: 'GET', url: 'x.json' });
  expect(page.calls).toEqual([['SDK_performAjaxCall', expect.objectContaining({ type: 'GET', dataType: 'json' })]]);
  expect(sent()).toEqual([]);
});

// With requests from the page, the address decides, and only by its path: in the third row `/shop`
// stands in the query and has no effect. In the last row requests don't come from the page, and
// the same address as in the first loads ahead.
it.each([
  ['https://blog.example/', true, false],
  ['https://blog.example/mussels', true, true],
  ['https://blog.example/a?from=/shop', true, false],
  ['https://blog.example/', false, true],
])('on %s, with requests from the page: %s, loads scripts ahead: %s', (originURL, fromPage, isAhead) => {
  Object.assign(sdkNamespace(), { originURL, useMainWindowForXHR: fromPage, useStandaloneRequests: true });
  const fetchResource = vi.fn();
  preloadWidgetAssetsIfNeeded(fetchResource, ['scripts/a']);
  // The bare name gains its extension and a version that must not be empty, hence the final dot in
  // the pattern.
  expect(fetchResource.mock.calls).toEqual(isAhead ? [[expect.stringMatching(/^scripts\/a\.js\?v=./)]] : []);
});

it('tells which stores offer a product, and what the platform keeps for a page', async () => {
  // The coordinates come with the longitude first, so -73.9 has to end up as `lng` and 40.7 as
  // `lat`.
  const address = { full_address: '1 Main St', location: { coordinates: [-73.9, 40.7] } };
  answer = () =>
    accepted([
      { name: 'A', address, app_info: { unified_link: 'app' } },
      { name: 'B', address },
    ]);
  const store = { name: 'A', address: '1 Main St', location: { lat: 40.7, lng: -73.9 }, app_link: 'app' };
  expect(await page.ask('queryOfferingStores', { names: ['Gin'] })).toEqual([
    store,
    { ...store, name: 'B', app_link: undefined },
  ]);
  expect(await page.ask('queryOfferingStores')).toBeUndefined();

  // Two requests are involved: the POST is answered with 1, the other one with the input, whose
  // inner `data` is the reply.
  answer = ({ call }) => (call.startsWith('POST') ? accepted(1) : accepted({ widget_input: { data: { names: [] } } }));
  expect(await page.ask('getWidgetInputData', 'https://blog.example/')).toEqual({ names: [] });
  answer = () => accepted(false);
  expect(await page.ask('getWidgetInputData', 'https://blog.example/')).toBeUndefined();
});

it('reports statistics whether or not the analytics run here, and whatever they do', async () => {
  const trackEvent = vi.fn();
  const click = { click_time: 1, button_location: { x: 300, y: 20 }, window_size: { width: 9, height: 9 } };
  // Sent before any analytics exist on the window; the report must reach the server all the same.
  await page.ask('sendBuyStat', click);
  window.ostrelElements = { analyticsManager: { trackEvent } } as never;
  await page.ask('sendBuyStat', click);
  // Called once for two clicks, as the first came too early. The label joins the button's
  // position, x 300 and y 20.
  expect(trackEvent).toHaveBeenCalledExactlyOnceWith({ category: 'WidgetBuyStat', action: 'click', label: '300x20' });
  const complaint = vi.spyOn(console, 'error').mockReturnValue(undefined);
  // The query must be gone from the reported address, and the missing metadata becomes an empty
  // object.
  await page.ask('sendPingStat', { user_agent: 'a', url_origin: 'https://blog.example/?ostrel-office' });
  complaint.mockRestore();
  expect(started.requests.map(({ data }) => data)).toMatchObject([
    { _type: 'WidgetBuyStat' },
    { _type: 'WidgetBuyStat' },
    { _type: 'WidgetPingStat', url_origin: 'https://blog.example/', metadata: {} },
  ]);
  // The two buy reports carry the client's key, the ping does not.
  expect(started.requests.map(({ data }) => 'api_key' in data)).toEqual([true, true, false]);
});
