/*
 * Checks how the REST client picks its host, what it adds to a request about the asker, and how it
 * behaves when other scripts change or republish it. Most request tests use a recording client,
 * send calls through it and then compare the captured data, so no server is needed. The settings
 * object is shared by the whole module: fixed hosts are written into it before each test and the
 * saved values are put back afterwards. Some tests also change the page itself, through window,
 * localStorage, cookies or the document head.
 */
import { afterEach, beforeEach, describe, expect, it, onTestFinished } from 'vitest';
import { settings } from '../../shared/settings';
import { IDENTITY_KEYS, recordingClient } from './testing/recording-client';
import { createRestClient, publishRestClient, type VornNetClient } from './vorn-net';

const PRODUCTION = 'https://api.example';
const STAGING = 'https://api.staging.example';
/**
 * A shallow copy is enough, because the tests replace whole members of settings and don't change
 * anything inside them.
 */
const original = { ...settings };

// Writes into the existing object instead of replacing it, since the client's modules hold a
// reference to that same object.
beforeEach(() => {
  Object.assign(settings, {
    apiHosts: { 'ostrel-production': PRODUCTION, 'ostrel-staging': STAGING, 'ostrel-local': '' },
    websocketHosts: { production: 'live.example', staging: 'live.staging.example', local: 'localhost' },
  });
});

afterEach(() => {
  Object.assign(settings, original);
  // A cookie is only removed when name and path match, so path=/ has to be the same as where the
  // cookie is set.
  document.cookie = 'qz_actingAsEntity=; path=/; expires=Thu, 01 Jan 1970 00:00:00 UTC';
});

describe('the host', () => {
  // The word must be a whole parameter: case doesn't matter and it may follow a #, but
  // 'xostrel-stagingx' and 'ostrel-staging=1' don't count. A full address is accepted only when it
  // is one of the configured hosts; an unknown one, or no text at all, falls back to production.
  it.each([
    ['?a&ostrel-production&ostrel-staging', STAGING],
    ['?OSTREL-STAGING', STAGING],
    ['/shop#ostrel-staging', STAGING],
    ['?xostrel-stagingx', PRODUCTION],
    ['?ostrel-staging=1', PRODUCTION],
    ['?ostrel-staging&ostrel-local', STAGING],
    [STAGING, STAGING],
    ['https://evil.example', PRODUCTION],
    [undefined, PRODUCTION],
  ])('that %s names is %s', (text, host) => {
    // A new client for each row, so a host chosen by one row can't carry over into the next.
    const client = createRestClient();
    client.setAPIHost(text);
    expect(client.getAPIHost()).toBe(host);
  });

  it('is nothing when the default is not wanted, and may be any origin when its caller has checked it', () => {
    const client = createRestClient();
    // The second argument turns off the fallback to production that '?x' would otherwise get.
    expect(client._getHostByQueryString('?x', true)).toBeUndefined();
    // This setter takes an origin that is not in the configured list, which setAPIHost would have
    // turned into production.
    client.setAPIHostByOrigin('https://shop.example');
    expect(client._getUrl('check.json')).toBe('https://shop.example/api/v1/check.json');
  });

  it('is that of a page of the shop, where this host answers requests itself and has several names', () => {
    const mark = document.head.appendChild(document.createElement('meta'));
    mark.name = 'ostrel-embedding-sites';
    // Registered straight after the tag is added, so it is removed even when an expectation below
    // fails.
    onTestFinished(() => mark.remove());
    // The tag alone is not enough: without widgetHosts in the settings the client stays with
    // production.
    expect(createRestClient().getAPIHost()).toBe(PRODUCTION);
    Object.assign(settings, { widgetHosts: settings.apiHosts });
    expect(createRestClient().getAPIHost()).toBe(location.origin);
  });

  it('has a live connection beside it', () => {
    const client = createRestClient();
    // One client is moved from host to host, which shows that the socket address is worked out at
    // each call and not kept from the first.
    const addresses = [PRODUCTION, STAGING, 'http://localhost:3001'].map((host) => {
      client.setAPIHostByOrigin(host);
      return client.getWebsocketPath();
    });
    // The known hosts map to their websocket host with wss and port 8443, while localhost gets
    // plain ws and keeps its own port 3001.
    expect(addresses).toEqual([
      'wss://live.example:8443/websocket',
      'wss://live.staging.example:8443/websocket',
      'ws://localhost:3001/websocket',
    ]);
  });
});

// A removed word leaves no stray ? behind, and a fragment is turned into a further parameter, so
// '#top' ends as '&top'. The last row shows that a parameter goes as a whole when the word is its
// value, whatever the case.
it.each([
  ['page?ostrel-staging&x=1', 'page?x=1'],
  ['page?ostrel-local', 'page'],
  ['page?x=1#top', 'page?x=1&top'],
  ['page?X=OSTREL-OFFICE', 'page'],
])('reports %s as %s', (url, reported) => {
  expect(createRestClient()._sanitizeUrl(url)).toBe(reported);
});

describe('a request says who asks', () => {
  it('with keys of its own that the caller can not change, and a new identifier each time', async () => {
    const { client, requests } = recordingClient();
    client.init({ api_key: 'key-1', api_guid: 'guid-1' });
    client.setClientOrigin('app://a.b.shop');
    // Tries to overrule two keys: the api_key is replaced by the client's 'key-1', but actor_scope
    // stays 'mine'.
    await client.getJSON('check.json', { api_key: 'mine', actor_scope: 'mine', text: 'port' });
    // Sent without any data, to show that the identifying keys don't depend on the caller passing
    // a record.
    await client.postJSON('check.json');

    const [first, second] = requests.map(({ data }) => data);
    expect(first).toMatchObject({
      api_key: 'key-1',
      sdk_guid: 'guid-1',
      client_origin: 'app://a.b.shop',
      actor_scope: 'mine',
      text: 'port',
    });
    expect(second!['sdk_guid']).toBe('guid-1');
    expect(second!['qz_request_guid']).not.toBe(first!['qz_request_guid']);
    // The guid given to init is not the one found on the window.
    expect(window.qzGuid).not.toBe('guid-1');
  });

  it('and for whom: the page, then the caller, then the portfolio', async () => {
    const { client, requests } = recordingClient();
    client.setClientOrigin('app://a.b.shop');
    // The page's entity is written as id and type joined, so 5 and merchant are expected as
    // '5_merchant'.
    window.qzGlobalConfig = { actorScope: 'user', actingAsEntity: { id: 5, entity_type: 'merchant' } };
    await client.getJSON('check.json');
    await client.getJSON('check.json', { acting_as_entity: '6_merchant' });
    // Portfolio mode by itself changes only the client origin; the caller's '6_merchant' still
    // stands until the cookie below exists.
    window.qzGlobalConfig.portfolioMode = true;
    await client.getJSON('check.json', { acting_as_entity: '6_merchant' });
    localStorage.setItem('qz_currentEntityUserType', 'distributor_user');
    // From here on the cookie beats the caller's entity, and the stored user type beats the page's
    // scope.
    document.cookie = 'qz_actingAsEntity=8_distributor; path=/';
    await client.getJSON('check.json', { acting_as_entity: '6_merchant' });
    // The third argument asks for a request without identity. Cookie and stored type are then
    // ignored and the page's own '5_merchant' and 'user' are sent, with no client origin.
    await client.getJSON('check.json', {}, true);

    const said = requests.map(({ data }) => [data['acting_as_entity'], data['actor_scope'], data['client_origin']]);
    expect(said).toEqual([
      ['5_merchant', 'user', 'app://a.b.shop'],
      ['6_merchant', 'user', 'app://a.b.shop'],
      ['6_merchant', 'user', 'app://portfolio-app.shop'],
      ['8_distributor', 'distributor_user', 'app://portfolio-app.shop'],
      ['5_merchant', 'user', undefined],
    ]);
    expect(Object.keys(requests.at(-1)!.data).filter((key) => IDENTITY_KEYS.includes(key))).toEqual([]);
  });

  it('but not to other hosts, which get neither key nor cookies', async () => {
    const { client, requests } = recordingClient();
    window.qzGlobalConfig = { actorScope: 'user', actingAsEntity: { id: 5, entity_type: 'merchant' } };
    await client.getJSON('https://elsewhere.example/list.json', { a: 1 });
    await client.getJSON(`${PRODUCTION}/api/v1/check.json`);
    // A foreign address inside the query must not make the request count as foreign; only the host
    // it is sent to decides.
    await client.getJSON('search.json?from=https://elsewhere.example');

    const [foreign, own, relative] = requests.map(({ description }) => description);
    expect(foreign).toMatchObject({ data: { a: 1 }, xhrFields: { withCredentials: false } });
    // Compares the full list of keys, because toMatchObject above would let additional ones pass.
    expect(Object.keys(foreign!.data!)).toEqual(['a']);
    expect(own).toMatchObject({ data: { api_key: client.getAPIKey() }, xhrFields: { withCredentials: true } });
    expect(relative!.url).toBe(`${PRODUCTION}/api/v1/search.json?from=https://elsewhere.example`);
  });

  it('in plain data, which can go to another window', async () => {
    const { client, requests } = recordingClient();
    // Combines a toJSON method, an undefined value and a function, three things that need care on
    // the way to plain data.
    const model = { toJSON: () => ({ id: 1, absent: undefined }), callback: () => undefined };
    await client.postJSON('check.json', { model, on: () => undefined, list: [model] });
    // structuredClone throws on functions, so this line fails if one is left anywhere in the
    // description.
    const { data } = structuredClone(requests[0]!.description);
    expect(data).toMatchObject({ model: { id: 1 }, list: [{ id: 1 }] });
    // The key stays although its value is undefined; a round trip through JSON text would have
    // dropped it.
    expect(Reflect.get(data!, 'model')).toHaveProperty('absent');
  });
});

describe('the client', () => {
  it('refuses settings that can not work and keeps the old ones', () => {
    const client = createRestClient();
    // Taken off the client on purpose: both must work without being called as its methods.
    const { getGUID, getAPIKey } = client;
    const before = [getGUID(), getAPIKey()];
    expect(() => client.init({ api_key: '' })).toThrow('init must be call with api_key');
    expect(() => client.setGUID('')).toThrow('guid must be a non-empty string, got: ');
    expect(() => client.setAPIKey(5 as unknown as string)).toThrow('key must be a non-empty string, got: 5');
    expect([getGUID(), getAPIKey()]).toEqual(before);
  });

  it('sends no keyed request before it has a key', () => {
    Object.assign(settings, { defaultApiKey: '' });
    const { client, requests } = recordingClient();
    // The error is thrown by the call itself and not through a rejected answer, hence the wrapping
    // function.
    expect(() => client.getJSON('check.json')).toThrow('SDK must be initialized before any use');
    client.getJSON('check.json', {}, true);
    // One recorded request means that the refused call never got as far as being sent, while the
    // one without a key did.
    expect(requests).toHaveLength(1);
  });

  it('asks through whatever other scripts put in place of its members', async () => {
    const { client, requests } = recordingClient();
    const doJSON = client._doJSON;
    // Wraps the saved function and adds a key, so cached: true in the records proves that the
    // calls went through the replacement.
    client._doJSON = (method, path, data) => doJSON(method, path, { ...data, cached: true });
    await client.merchants.getMessages(7).skip(10).limit(5).order('date DESC').on();
    // A null record must work like a missing one and still take the limit.
    await client.products.list(null).limit(2).on();
    expect(requests.map(({ data }) => data)).toMatchObject([
      { cached: true, skip: 10, limit: 5, order: 'date DESC' },
      { cached: true, limit: 2 },
    ]);
    // The original stays reachable under the longer name after the replacement.
    expect(client.__doJSON).toBe(doJSON);

    // Replaced after the client was built, so the next line passes only if getWebContainer looks
    // the member up at call time.
    client.merchants.__getContainer = () => Promise.resolve({ result: 0, data: { id: 'kept' } });
    await expect(client.merchants.getWebContainer(7)).resolves.toMatchObject({ data: { id: 'kept' } });
  });

  it('compares result codes as numbers, however they are written', () => {
    // The text '14' matches the numeric code and 15 does not; the function is also used detached
    // from its client.
    const { apiCodeMatch, API_ERROR } = createRestClient();
    expect(apiCodeMatch('14', API_ERROR.noDeliveryAttThisTime)).toBe(true);
    expect(apiCodeMatch(15, API_ERROR.noDeliveryAttThisTime)).toBe(false);
    expect(apiCodeMatch('', API_ERROR.success)).toBe(false);
  });

  it('joins what a page already has, and stays when its script comes twice', () => {
    const before = window.VornNet;
    const dispatcher = () => undefined;
    window.VornNet = { CartManagerDispatcher: dispatcher };
    // The try block makes sure the page's former global comes back even when an expectation fails.
    try {
      const client: VornNetClient = publishRestClient();
      client.setAPIHostByOrigin('https://chosen.example');
      expect(window.VornNet['CartManagerDispatcher']).toBe(dispatcher);
      // The second publishing has to yield a client that still has the chosen host; a fresh one
      // would have lost it.
      expect(publishRestClient().getAPIHost()).toBe('https://chosen.example');
    } finally {
      window.VornNet = before;
    }
  });
});
