/*
 * Runs the REST client against a recorder in place of the network and compares what it sends with
 * tables of expectations. Each row holds a member's dotted name, its arguments, the expected call
 * and its data; every row becomes a test, and a further test looks for functions without a row.
 * The rest covers what a table can't express: refused arguments, answers that are unwrapped,
 * cancelling and statistics.
 */
import { describe, expect, it } from 'vitest';
import { ACCOUNT_CASES, CATALOGUE_CASES, ORDER_CASES, STORE_CASES } from '../testing/api-cases';
import { accepted, recordingClient, refused, withoutIdentity } from '../testing/recording-client';

type Call = (...args: readonly unknown[]) => unknown;
const CASES = [...CATALOGUE_CASES, ...STORE_CASES, ...ACCOUNT_CASES, ...ORDER_CASES];

/**
 * For 'paymentMethods.store' the owner is `client.paymentMethods`; for a name without a dot the
 * path to walk is empty and the owner is the client itself. Binding keeps `this` for members that
 * use it.
 */
function memberOf(client: object, name: string): Call {
  const path = name.split('.');
  const owner = path.slice(0, -1).reduce<object>((part, key) => Reflect.get(part, key) as object, client);
  return (Reflect.get(owner, path.at(-1)!) as Call).bind(owner);
}

/** Names of all functions below the client, its own ones left out. */
function namespaceMembers(part: object, prefix = ''): string[] {
  // Sees own enumerable properties only and follows every object, so the client's parts must not
  // refer back to one another in a circle.
  return Object.entries(part).flatMap(([key, value]: [string, unknown]) => {
    if (typeof value === 'function') return prefix ? [prefix + key] : [];
    return typeof value === 'object' && value !== null ? namespaceMembers(value, `${prefix}${key}.`) : [];
  });
}

describe('the call table', () => {
  for (const [member, args, call, data = {}] of CASES) {
    it(`${member} sends ${call}`, async () => {
      const { client, requests } = recordingClient(({ call: sent }) =>
        accepted(sent.includes('terms/') ? { url: '/' } : null),
      );
      // Arguments are cloned because a call may write into them, as `updateCreditCard` does, and
      // that would alter the table.
      const result = memberOf(client, member)(...structuredClone(args)) as { on?: () => unknown };
      // Some members return a query that `on()` starts; the others return the answer directly.
      await (result.on?.() ?? result);
      expect(requests.map((request) => request.call)).toEqual([call]);
      // Strict equality tells an undefined field from an absent one, so a row has to list both
      // kinds exactly.
      expect(withoutIdentity(requests[0]!.data)).toStrictEqual(data);
      expect(requests[0]!.data).toHaveProperty('api_key');
    });
  }

  it('has a case for every call of its namespaces', () => {
    const known = new Set(CASES.map(([member]) => member));
    // These have tests of their own further down.
    const elsewhere = (name: string) => name.startsWith('widgetStat.') || name === 'merchants.getSortedMessages';
    const missing = namespaceMembers(recordingClient().client).filter((name) => !known.has(name) && !elsewhere(name));
    expect(missing).toEqual([]);
  });

  it('refuses arguments that no server could use, before it sends anything', () => {
    const { client, requests } = recordingClient();
    const call = (member: string, ...args: unknown[]) => {
      return () => memberOf(client, member)(...args);
    };
    const location = 'lat and lng must be specified.';
    expect(call('products.search', 0, 5)).toThrow(location);
    expect(call('products.searchPreview', { lat: 1 }, { offer_type: 'delivery' })).toThrow(/:merchant_id or/);
    expect(call('products.searchPreview', 7, { offer_type: 'delivery' })).toThrow('Invalid Params');
    expect(call('products.searchPreview', '7', { text: 'port' })).toThrow("Offer type wasn't provided.");
    expect(call('merchants.search', '')).toThrow('merchnat id must be specified.');
    expect(call('merchants.merchantsSearch')).toThrow('merchnat ids must be specified.');
    expect(call('merchants.supplyingProducts', { entity_id: '', other: 1 })).toThrow('query_params cannot be empty');
    expect(call('paymentMethods.store', { payment_receiver: '' })).toThrow(/must contain a payment_receiver/);
    expect(requests).toEqual([]);
  });

  it('fails a request whose id can not stand in a path, without sending it or interrupting the caller', async () => {
    const { client, requests } = recordingClient();
    for (const id of ['', '..', '../users/sign_out', undefined]) {
      await expect(client.merchants.getDetails(id as string)).rejects.toMatchObject({ status: 400 });
    }
    await expect(client.getOrderHistoryItem({ id: '..', type: 'merchant' }, 'o1').on()).rejects.toBeTruthy();
    // Encoded forms count too: the URL standard reads `%2e%2e` as `..` in either case and, in web
    // addresses, a backslash as a slash.
    for (const path of ['../users/sign_out', '..%2f..%2Fadmin', 'merchants/%2E%2e\\x']) {
      await expect(client.getJSON(path)).rejects.toMatchObject({ status: 400 });
    }
    expect(requests).toEqual([]);

    // Dots inside a name, an encoded slash alone and `..` after the question mark do not climb, so
    // this one is sent.
    await client.getJSON('web_data/a..b/c%2Fd.json?next=/../x');
    expect(requests).toHaveLength(1);
  });
});

describe('calls that read the answer themselves', () => {
  it('give its data, or fail as their callers expect', async () => {
    const { client } = recordingClient(() => refused('Not now'));
    // The same refusal surfaces in different ways below: as the whole envelope, as a sentence
    // containing it, as its description, or as an undefined value.
    await expect(client.products.searchPreview('7', { offer_type: 'delivery' })).rejects.toEqual(refused('Not now'));
    await expect(client.products.searchAutocomplete('po')).rejects.toBe(
      `Received a bad response from autocomplete: ${JSON.stringify(refused('Not now'))}`,
    );
    await expect(client.ifLoggedIn()).rejects.toBe('Not now');
    await expect(client.payments.getSentOrders(7, 'item-1')).resolves.toBeUndefined();
    await expect(client.getPrivacyPolicy(7)).rejects.toBe('Not now');
  });

  it('keep the orders that went to one receiver', async () => {
    // The number 7 has to match the '7' asked for, and an order without a receiver is left out
    // rather than causing an error.
    const orders = [{ id: 1, receiver: { node_id: 7 } }, { id: 2, receiver: { node_id: 8 } }, { id: 3 }];
    const { client } = recordingClient(() => accepted(orders));
    await expect(client.payments.getSentOrders('7', 'item-1')).resolves.toEqual([orders[0]]);
  });

  it('take the address of a legal page even from a refusal, and fetch its text without key and cookies', async () => {
    const page = 'https://assets.example/terms.html';
    const { client, requests } = recordingClient(({ description }) =>
      description.dataType === 'html' ? '<h1>Terms</h1>' : { ...refused('Outdated'), data: { url: page } },
    );
    await expect(client.getTermsAndConditions(7)).resolves.toBe(page);
    await expect(client.getTermsAndConditions(7, true)).resolves.toBe('<h1>Terms</h1>');
    expect(requests.at(-1)!.description).toEqual({
      type: 'GET',
      url: page,
      dataType: 'html',
      data: undefined,
      xhrFields: { withCredentials: false },
    });
    await client.getContentClaim();
    expect(requests.at(-1)!.description.url).toMatch(/^http.+\/terms\/customers\/content_claim\.html$/);
  });

  it('let the caller give the request up', async () => {
    const { client } = recordingClient();
    let aborted = 0;
    // Never settles, so only `abort` can have an effect. Replacing the lowest step shows that the
    // wrappers around the answer, including a query's `on()`, pass `abort` through.
    client._performAjaxCall = () => Object.assign(new Promise<never>(() => undefined), { abort: () => aborted++ });
    client.products.searchAutocomplete('po').abort!();
    client.merchants.search(7).limit(5).on().abort!();
    expect(aborted).toBe(2);
  });
});

describe('statistics', () => {
  it('describe the page and the browser unless the caller does, and go out without a key where none is needed', async () => {
    // Every request fails here, and Vitest reports unhandled rejections, so the statistics have to
    // deal with failures themselves.
    const { client, requests } = recordingClient(() => Promise.reject({ status: 0 }));
    client.widgetStat.ping('', 'https://shop.example/wine?ostrel-local&a=1', undefined);
    client.widgetStat.appError('app', '1.2', 'device', 'Broken');
    client.widgetStat.event('Cart', 'opened', { from: 'menu' });
    await Promise.resolve();

    const [ping, appError, event] = requests.map(({ data }) => data);
    const common = { guid: client.getGUID(), referer: document.referrer };
    // An empty user agent counts as given and stays, while missing metadata becomes `{}`. The
    // `ostrel-local` mark is cut from the address and `a=1` is kept.
    expect(ping).toEqual({
      ...common,
      _type: 'WidgetPingStat',
      user_agent: '',
      url_origin: 'https://shop.example/wine?a=1',
      metadata: {},
    });
    expect(appError).toMatchObject({ ...common, user_agent: navigator.userAgent, url_origin: window.location.href });
    expect(appError).not.toHaveProperty('api_key');
    expect(event).toMatchObject({ widget_name: 'Cart', event_params: { from: 'menu' }, api_key: client.getAPIKey() });
  });
});

it('splits messages into current and old ones', () => {
  // A message without `active` counts as old, just like one where it is false.
  const messages = [{ id: 1 }, { id: 2, active: true }, { id: 3, active: false }];
  const sorted = recordingClient().client.merchants.getSortedMessages(messages);
  expect(sorted).toEqual({ old: [messages[0], messages[2]], current: [messages[1]] });
});
