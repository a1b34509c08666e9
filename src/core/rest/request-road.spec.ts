/*
 * Checks how VornNetService sends requests and reads answers on each of its ways out: directly
 * with fetch, through an older client on the page, and through the frame of a merchant page.
 * Before each test a page is opened and the service is taken from TestBed. Direct requests are
 * caught by recordRequests, which lists what was sent and may be given the answer; the other ways
 * are imitated by setting globals on window. Failures are compared both as values and as the text
 * that errorText makes of them.
 */
import { TestBed } from '@angular/core/testing';
import { lastValueFrom } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { errorText } from '../../shared/error-text';
import { openPage, recordRequests, refusal, success } from '../testing';
import { VornNetService } from './vorn-net.service';

let net: VornNetService;

// The page is set up before the service is injected, so the service is created with this
// configuration already in place.
beforeEach(() => {
  openPage({ merchantId: 7, actualEntity: { id: 7, type: 'merchant' } });
  net = TestBed.inject(VornNetService);
});

/** Waits for the failure of a request, which must fail. */
const failureOf = (request: Promise<unknown>): Promise<unknown> =>
  request.then(
    (value) => expect.unreachable(`The request gave ${JSON.stringify(value)}`),
    (failure: unknown) => failure,
  );

describe('directly to the server', () => {
  // The cases differ on purpose: undefined becomes an empty value, null disappears, lists repeat a
  // key with [], and objects in a list carry their index. The query already in the path is kept
  // and comes first.
  it('puts what a GET asks for into the query, with the keys that the server can read back', async () => {
    const requests = recordRequests();
    // An object with its own toJSON must be encoded by what that returns. The ampersand shows that
    // values are escaped, as it would otherwise split the pair, and apt shows that null is dropped
    // at depth too.
    const address = { toJSON: () => ({ city: 'New York & more', apt: null }) };
    await net.getJSON('products/search.json?style=new', {
      merchant_ids: [3, 4],
      limit: 6,
      text: undefined,
      brand: null,
      address,
      items: [{ option_id: 'a', tags: ['x'] }],
    });

    const [{ method, path, query, body, credentials }] = requests as [(typeof requests)[0]];
    expect({ method, path, body, credentials }).toEqual({
      method: 'GET',
      path: 'products/search.json',
      body: undefined,
      credentials: 'include',
    });
    // Keys with guid or origin are left out of the comparison, which lists fixed values in their
    // exact order.
    expect(query.filter(([key]) => !/guid|origin/.test(key))).toEqual([
      ['style', 'new'],
      ['api_key', 'sample-key'],
      ['local', 'true'],
      ['merchant_ids[]', '3'],
      ['merchant_ids[]', '4'],
      ['limit', '6'],
      ['text', ''],
      ['address[city]', 'New York & more'],
      ['items[0][option_id]', 'a'],
      ['items[0][tags][]', 'x'],
    ]);
  });

  it('sends the rest as JSON, keeps the page identifier and gives every request one of its own', async () => {
    const requests = recordRequests();
    await net.postJSON('carts.json', { brand: null, text: undefined });
    await net.patchJSON('carts.json', { sdk_guid: 'mine' });

    const [first, second] = requests.map(({ body }) => body!);
    expect(requests.map(({ method }) => method)).toEqual(['POST', 'PATCH']);
    // In a JSON body null stays and undefined goes, the opposite of the query above.
    expect(first).toMatchObject({ api_key: 'sample-key', sdk_guid: window.qzGuid, local: true, brand: null });
    expect(first).not.toHaveProperty('text');
    // A caller may replace the page identifier, but the identifier of the request still differs
    // from one request to the next.
    expect(second!['sdk_guid']).toBe('mine');
    expect(second!['qz_request_guid']).not.toBe(first!['qz_request_guid']);
  });

  it('is sent at once and once, however many listen', async () => {
    const requests = recordRequests(() => success('cart'));
    const cart = net.getJSON('cart.json');
    // Checked before anything is awaited or subscribed, so the request must have gone out during
    // the call itself.
    expect(requests).toHaveLength(1);
    // The same result is used as a promise and as an observable, and both must get the value from
    // the single request.
    expect(await Promise.all([cart, lastValueFrom(cart)])).toEqual(['cart', 'cart']);
    expect(requests).toHaveLength(1);
  });

  // The columns are the name, the answer, the rawErrors flag and the outcome. A text stands for a
  // part of the failure, an object for the whole of it, and null for the one row that succeeds.
  // The flag turns a refusal from its text into the full envelope, yet an unreadable body fails
  // with the status text even when it is set.
  it.each([
    ['data', success(null), false, null],
    ['refusal', refusal('Sold out'), false, 'Sold out'],
    ['whole refusal', refusal('Sold out', 12, { left: 1 }), true, refusal('Sold out', 12, { left: 1 })],
    [
      'error status',
      new Response('{"description":"hidden"}', { status: 500 }),
      false,
      'Request failed with status 500.',
    ],
    ['empty body', new Response(''), false, 'Request failed with status 200.'],
    ['body without a result', new Response('[]'), true, 'Request failed with status 200.'],
  ])('gives %s', async (_, answer, rawErrors, outcome) => {
    recordRequests(() => answer);
    const request = net.getJSON('x.json', {}, rawErrors);
    const given = outcome === null ? await request : await failureOf(request);
    // A status of 200 in an error would puzzle the customer, so it may be in the failure itself
    // but not in the text made from it.
    if (given !== null) expect(errorText(given)).not.toContain('200');
    expect(given).toEqual(typeof outcome === 'string' ? expect.stringContaining(outcome) : outcome);
  });

  // Status 0 marks that no answer came at all, unlike an answer that cannot be read.
  it('fails readably without an answer', async () => {
    recordRequests(() => Promise.reject(new TypeError('Failed to fetch')));
    const failure = await failureOf(net.getJSON('x.json'));
    expect(failure).toMatchObject({ status: 0 });
    expect(errorText(failure)).toContain('check your connection');
  });

  // Browsers and module loaders word a failed import differently, so errorText has to know several
  // forms. No request is made here; the function is tested alone.
  it.each([
    new TypeError('Failed to fetch dynamically imported module: http://localhost/chunk.js'),
    new TypeError('Importing a module script failed.'),
    new Error('http://localhost/chunk.js (SystemJS https://localhost/errors.md#3)'),
  ])('says the same when code is missing: $message', (failure) => {
    expect(errorText(failure)).toContain('check your connection');
  });

  // The response itself arrives, with the default status 200, and only reading its body fails.
  // That must count as a lost connection and not as an unreadable answer.
  it('says the same when the line is cut in the middle of an answer', async () => {
    const cut = new ReadableStream({ start: (body) => body.error(new TypeError('network error')) });
    recordRequests(() => new Response(cut));
    expect(errorText(await failureOf(net.getJSON('x.json')))).toContain('check your connection');
  });

  it('gives up on a silent server, but leaves a poor line the time to send much', async () => {
    vi.useFakeTimers();
    recordRequests();
    // The answer never comes; only the abort signal ends the wait. As vi.mocked changes nothing
    // but the type, window.fetch must already be a mock here, hence recordRequests before it.
    vi.mocked(window.fetch).mockImplementation(
      (_, options) => new Promise((_, reject) => options!.signal!.addEventListener('abort', reject)),
    );
    const failures: string[] = [];
    const note = (name: string) => (failure: unknown) => failures.push(`${name}: ${errorText(failure)}`);
    // The handlers are attached at once, so that neither rejection is unhandled while the clock is
    // moved.
    net.postJSON('upload.json', { rows: 'x'.repeat(500_000) }).catch(note('upload'));
    net.getJSON('x.json').catch(note('question'));
    // After 100 seconds both still wait, after 200 the small question has failed, and after 400
    // the upload too. The limit thus grows with the size of the body, here half a million
    // characters. The async form also lets promise callbacks run between the timers.
    await vi.advanceTimersByTimeAsync(100_000);
    expect(failures).toEqual([]);
    await vi.advanceTimersByTimeAsync(100_000);
    expect(failures).toEqual([expect.stringMatching(/^question: .*check your connection/)]);
    await vi.advanceTimersByTimeAsync(200_000);
    expect(failures).toHaveLength(2);
  });

  // A path segment of two dots would climb one level when the address is resolved and so name
  // another call. The request has to fail before anything is sent, which the empty list proves.
  it('reaches no other call by way of an id from the page address', async () => {
    const requests = recordRequests();
    await failureOf(net.orderHistory.fetchOrder({ id: 7, type: 'merchant' }, '..'));
    expect(requests).toEqual([]);
  });
});

describe('what is added to every request', () => {
  // Starts a new record on each use, so the first entry is the request just made.
  const sentBody = async (parameters = {}) => {
    const requests = recordRequests();
    await net.postJSON('x.json', parameters);
    return requests[0]!.body;
  };

  // The stored id 3 and type merchant join to '3_merchant', and a value from the caller replaces
  // it. The stored user type alone adds no actor_scope; that appears once portfolioMode is on.
  it('says on whose behalf the session acts, unless the caller says it', async () => {
    localStorage.setItem('qz_actingAsEntity', '{"id":3,"entity_type":"merchant"}');
    localStorage.setItem('qz_currentEntityUserType', 'merchant_app_user');
    const consumer = await sentBody();
    expect(consumer).toMatchObject({ acting_as_entity: '3_merchant' });
    expect(consumer).not.toHaveProperty('actor_scope');

    window.qzGlobalConfig!.portfolioMode = true;
    expect(await sentBody({ acting_as_entity: '9_merchant' })).toMatchObject({
      acting_as_entity: '9_merchant',
      actor_scope: 'user',
    });
  });

  it('adds the flags that the page wants for this path, and asks no element of that name', async () => {
    // Browsers expose an element with an id as a property of window, so under this name there is
    // now an anchor and not a function. The request must go out with the caller's flag unchanged.
    const element = Object.assign(document.createElement('a'), { id: 'ostrelWidgetMakeQzRequestFlags' });
    document.body.append(element);
    expect(await sentBody({ qz_request_flag_fast: false })).toMatchObject({ qz_request_flag_fast: false });
    element.remove();
    // A real function is asked with the path, and its flags win over the caller's: false becomes
    // true.
    window.ostrelWidgetMakeQzRequestFlags = (path) => (path === 'x.json' ? { qz_request_flag_fast: true } : undefined);
    expect(await sentBody({ qz_request_flag_fast: false })).toMatchObject({ qz_request_flag_fast: true });
  });
});

describe('through others', () => {
  it("uses the page's older client, and tells the server's own reason of a failure", async () => {
    // Taken from the front one by one, so the order must match the three requests below.
    const answers = [
      () => Promise.resolve(success('cart')),
      () => Promise.reject({ status: 422, responseJSON: { description: 'Too many' } }),
      () => Promise.reject({ status: 503 }),
    ];
    const send = vi.fn((_method: string, _path: string, _data?: unknown) => answers.shift()!());
    window.VornNet = { _doJSON: send };

    expect(await net.putJSON('x.json', { a: 1 })).toBe('cart');
    // The data arrives just as the caller gave it, without the keys that are added to direct
    // requests.
    expect(send).toHaveBeenCalledWith('PUT', 'x.json', { a: 1 });
    // The description in the error body becomes the failure here, whereas a direct request hides
    // it behind the status. Without a description, as with 503, the status text is used.
    expect(await failureOf(net.getJSON('x.json'))).toBe('Too many');
    expect(await failureOf(net.getJSON('x.json'))).toContain('status 503');
  });

  it('asks the frame that carries the requests of a merchant page, and fails when there is none', async () => {
    const call = vi.fn(() => Promise.resolve<unknown>(success('cart')));
    window.ostrelWidget = { utils: { remote_function: { call, register: () => undefined } } };
    expect(await net.deleteJSON('x.json', false, { id: 1 })).toBe('cart');
    // Elsewhere this one goes straight to the server, which such a page does not know.
    window.ostrelWidgetLoaderConfig = { currentMerchantId: 7 };
    // Goes through a call that is loaded late, and so shows that those calls choose the frame as
    // well.
    expect(await net.CustomerUser.getNotificationPreferences(7)).toBe('cart');
    // Looks at the first request, the DELETE. With arrayContaining, further arguments and their
    // order do not matter.
    expect(call.mock.calls[0]).toEqual(
      expect.arrayContaining(['SDK_doJSON', { method: 'DELETE', url: 'x.json', data: { id: 1 } }]),
    );

    // The loader configuration stays, so the page still counts as a merchant page and the request
    // must fail instead of going directly to the server.
    delete window.ostrelWidget;
    expect(await failureOf(net.getJSON('x.json'))).toMatchObject({ status: 0 });
  });
});
