/*
 * Runs the access layer as one window of a page, beside fake other windows that record remote
 * calls in `page.calls` and reply through the replaceable `answer`. The namespace is emptied and
 * the layer installed anew before each test. The first tests go through the published utilities
 * and statistics. The later ones let `syncSDKParams` rewire a recording client, so that
 * `page.calls` shows what went to the page and `requests` what the client sent itself.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { installInnerFrameAccess } from '.';
import type { WidgetNamespace } from '../../../shared/window';
import { sdkNamespace } from '../../namespace';
import { accepted, recordingClient, refused } from '../../rest-client/testing/recording-client';
import { otherWindows, type OtherWindows } from '../testing/other-windows';
import { syncSDKParams } from './parameter-sync';

let page: OtherWindows;
let answer: (name: string, data: unknown) => unknown;

beforeEach(() => {
  // Must be emptied before the install: a storage provider that is already there is kept, so one
  // replaced by an earlier test would stay.
  window.ostrelWidget = undefined;
  answer = () => undefined;
  // The wrapper looks up `answer` at each call, so a test can replace it after this setup.
  page = otherWindows((name, data) => answer(name, data));
  installInnerFrameAccess();
});

afterEach(() => {
  document.querySelectorAll('#mobile_client, #ostrel-widget-plugin-script').forEach((element) => element.remove());
});

const utilities = () => sdkNamespace().utils!;

it('asks for a user of a business in its name, under a key that says so', async () => {
  const { fetchAPI } = utilities().resource_storage!;
  await fetchAPI!('web_data/7.json');
  await fetchAPI!('web_data/7.json', {});
  // A user type alone changes nothing. The identity is added only when both a scope and an entity
  // are stored, so the next request still has empty data.
  localStorage.setItem('qz_currentEntityUserType', 'merchant_app_user');
  await fetchAPI!('web_data/7.json');
  localStorage.setItem('qz_actingAsEntity', '{"id":5,"entity_type":"merchant"}');
  const acting = { actor_scope: 'user', acting_as_entity: '5_merchant' };
  // The caller's `a` is spread in after the stored identity. Because data was passed, the merged
  // object also becomes part of the key.
  await fetchAPI!('web_data/7.json', { a: 1 });
  await fetchAPI!('web_data/7.json');
  // The default answer is undefined, which counts as no refusal, so none of these keys carries the
  // suffix of a repeated attempt.
  expect(page.calls.map(([, request]) => (request as { api: object }).api)).toEqual([
    { url: 'web_data/7.json', data: {}, cache_key: 'web_data/7.json' },
    { url: 'web_data/7.json', data: {}, cache_key: 'web_data/7.json|{}' },
    { url: 'web_data/7.json', data: {}, cache_key: 'web_data/7.json' },
    {
      url: 'web_data/7.json',
      data: { ...acting, a: 1 },
      cache_key: 'web_data/7.json|{"actor_scope":"user","acting_as_entity":"5_merchant","a":1}',
    },
    { url: 'web_data/7.json', data: acting, cache_key: 'web_data/7.json' },
  ]);
});

it("takes answers that the page carries, and gives no configuration that couldn't be had", async () => {
  const { fetchWebConfig } = utilities().resource_storage!;
  // Null stands for a request that failed, the other for one that the server turned down. Only an
  // envelope with result 0 yields a configuration.
  for (const failed of [null, refused('No such site')]) {
    answer = () => failed;
    expect(await fetchWebConfig!(7)).toBeUndefined();
  }
  window.ostrelWidgetAPIResourceStorage = { 'web_data/7.json': { web_id: 7 } };
  expect(await fetchWebConfig!(7)).toEqual({ web_id: 7 });
  // Still the two calls from the loop: the carried answer is found under the plain key before
  // anything is asked of another window.
  expect(page.calls).toHaveLength(2);
});

it("runs a frame's scripts one after another, and stops at one that can't be loaded", async () => {
  const complaint = vi.spyOn(console, 'error').mockReturnValue(undefined);
  const ran = vi.fn();
  Object.assign(window, { ran });
  // Blob addresses let real script elements load and run these texts without a server.
  const script = (text: string) => URL.createObjectURL(new Blob([text], { type: 'text/javascript' }));
  const [first, second] = [script('ran(1)'), script('ran(2)')];
  const injected = utilities().resource_storage!.injectScripts!([first, '/missing.js', second]);
  await expect(injected).rejects.toThrow('/missing.js could not be loaded');
  // Only the first script ran. The chain awaits each one, so the failure in the middle rejects
  // before the element for `ran(2)` is added.
  expect(ran.mock.calls).toEqual([[1]]);
  expect(complaint).toHaveBeenCalledOnce();
  complaint.mockRestore();
});

// The provider is read from the namespace at each use, since the test replaces it halfway through.
it("keeps small values in the merchant's page, and leaves them to the shell in the phone app", () => {
  const provider = () => utilities().storageProvider!;
  void provider().store('a', 1);
  void provider().makeCall('fetch');
  expect(page.calls).toEqual([
    ['Storage_dispatchAction', { action_name: 'store', action_params: { key: 'a', value: 1 } }, false],
    ['Storage_dispatchAction', { action_name: 'fetch', action_params: {} }, false],
  ]);
  // The element alone doesn't make a phone app. Calls go on returning promises until a native
  // bridge is there as well.
  document.body.insertAdjacentHTML('beforeend', '<div id="mobile_client"></div>');
  expect(provider().fetch('a')).toBeInstanceOf(Promise);
  window.ostrelNativeBridge = {};
  expect(provider().fetch('a')).toBeUndefined();

  const makeCall = vi.fn();
  // The spread keeps the original `remove`, which looks up the published `makeCall` when it runs
  // and so reaches the replacement. The second install must leave this provider in place.
  utilities().storageProvider = { ...provider(), makeCall };
  installInnerFrameAccess();
  void provider().remove('a');
  expect(makeCall).toHaveBeenCalledExactlyOnceWith('remove', { key: 'a' });
});

// Only a status that is present and counts as zero leads to the second request: `false` and `0`
// become 0 through `Number`, `true` becomes 1, and a missing status is no refusal.
it.each([
  [{ has_cookies: true }, ['init']],
  [{}, ['init']],
  [{ has_cookies: false }, ['init', 'verify']],
  [{ has_cookies: 0 }, ['init', 'verify']],
])('after the cookie status %o the server was asked to %o', async (status, stages) => {
  answer = (_name, stage) => (stage === 'init' ? status : { has_cookies: 'verified' });
  const { hasCookies } = utilities() as WidgetNamespace & { hasCookies(): Promise<unknown> };
  expect(await hasCookies()).toEqual(stages.length === 1 ? status : { has_cookies: 'verified' });
  expect(page.calls.map(([, stage]) => stage)).toEqual(stages);
});

it('loses a statistic without a word on the page', async () => {
  // `trackLoadEvent` drops its promise, so without the catch inside `report` this would surface as
  // an unhandled rejection and fail the run.
  answer = () => Promise.reject({ status: 0 });
  sdkNamespace().stats!.trackLoadEvent('ContainersWidget');
  expect(page.calls).toEqual([
    [
      'sendEvent',
      {
        widget_name: 'ContainersWidget',
        event_name: 'loaded',
        event_params: expect.objectContaining({ hostname: location.hostname, user_agent: navigator.userAgent }),
      },
    ],
  ]);
});

/**
 * `use_main_window_for_xhr` is left out, so requests that aren't shared stay with the recording
 * client and show up in `requests`.
 */
const PARAMETERS = { api_key: 'key', api_guid: 'guid', api_host: 'https://evil.example', client_origin: 'blog' };

async function syncedFrame(parameters: object = PARAMETERS) {
  const frame = recordingClient();
  // `syncSDKParams` takes no client as an argument but works on the published one, so it has to be
  // in place first.
  window.VornNet = frame.client as unknown as NonNullable<Window['VornNet']>;
  answer = (name) => (name === 'SDK_getParams' ? parameters : accepted('from the page'));
  await syncSDKParams();
  // Drops the `SDK_getParams` call, so that tests see only what was asked after the sync.
  page.calls.length = 0;
  return frame;
}

it("takes over the page's key, identity and configuration, but no host of a stranger", async () => {
  // A fresh client gives the host to compare with: the named one is not listed as serving
  // requests, so the synced client must end up on the same default.
  const own = recordingClient().client.getAPIHost();
  const { client } = await syncedFrame({ ...PARAMETERS, qz_global_config: { webId: '7' } });
  expect([client.getAPIKey(), client.getGUID(), client.getClientOrigin(), client.getAPIHost()]).toEqual([
    'key',
    'guid',
    'blog',
    own,
  ]);
  expect(window.qzGlobalConfig).toMatchObject({ webId: '7' });
});

it('asks the page for what all frames share, and the server for the rest', async () => {
  const { client, requests } = await syncedFrame();
  const { getJSON, postJSON } = client;
  // Each path matches a different alternative of the pattern for shared answers.
  const shared = [
    'merchants/list.json',
    'merchants/5.json',
    'merchants/5/web_header_categories.json',
    'products/6/details.json',
    'web_data/7.json',
  ];
  for (const path of shared) expect(await getJSON(path, { a: 1 })).toEqual(accepted('from the page'));
  expect(page.calls).toEqual(shared.map((url) => ['fetchAPIResource', { url, data: { a: 1 } }]));
  expect(requests).toEqual([]);

  // Four ways past the page: a POST, a bypassed GET, and two paths outside the pattern.
  // `merchants/5/app_notification.json` fails to match because `\w*` can't cross the second slash.
  await postJSON('web_data/7.json');
  await getJSON('web_data/7.json', {}, true);
  await getJSON('merchants/5/app_notification.json');
  await getJSON('wine_clubs/5/6/subscription_details.json');
  expect(requests).toHaveLength(4);
});

it('takes no empty answer of the page for one of the server', async () => {
  const { client } = await syncedFrame();
  answer = () => null;
  // An empty answer has to reject here, since a caller of `getJSON` would read it as an envelope.
  // `getDetails` instead turns the same null into an envelope with result 1.
  await expect(client.getJSON('web_data/7.json')).rejects.toMatchObject({ status: 0 });
  expect(await client.merchants.getDetails(5)).toMatchObject({ result: 1 });
  answer = () => ({ id: 5 });
  expect(await client.merchants.getDetails(5)).toMatchObject({ result: 0, data: { merchant: { id: 5 } } });
});
