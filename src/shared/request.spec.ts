import { beforeEach, expect, it, onTestFinished, vi, type MockInstance } from 'vitest';
import { sendRequest, type RequestDescription } from './request';

let fetched: MockInstance<typeof fetch>;

beforeEach(() => {
  fetched = vi.spyOn(window, 'fetch');
});

const answer = (text: string | null, status = 200) => fetched.mockResolvedValueOnce(new Response(text, { status }));
const json = (type: string, url = '/api/v1/x.json', data?: object): RequestDescription => ({
  type,
  url,
  data,
  dataType: 'json',
  xhrFields: { withCredentials: true },
});

const NESTED = {
  ids: [1, 2],
  cart: [{ id: 'a', options: ['red & dry', 'é'] }, { id: 'b' }],
  address: { city: 'New York', apt: null },
  client_origin: undefined,
  none: [],
  nothing: {},
};
const ENCODED =
  'ids[]=1&ids[]=2&cart[0][id]=a&cart[0][options][]=red & dry&cart[0][options][]=é&cart[1][id]=b' +
  '&address[city]=New York&address[apt]=&client_origin=';

it('puts the data of a GET into the address and that of other methods into a form body', async () => {
  answer('{}');
  await sendRequest(json('GET', '/api/v1/x.json?', NESTED));
  answer('{}');
  await sendRequest(json('DELETE', '/api/v1/x.json', NESTED));

  const [[address, get], [bare, remove]] = fetched.mock.calls as [[string, RequestInit], [string, RequestInit]];
  expect(decodeURIComponent(address)).toBe(`/api/v1/x.json?&${ENCODED}`);
  expect(get).toMatchObject({ method: 'GET', credentials: 'include' });
  expect(get).not.toHaveProperty('body');
  expect(bare).toBe('/api/v1/x.json');
  expect(decodeURIComponent(remove.body as string)).toBe(ENCODED);
  expect(new Headers(remove.headers).get('Content-Type')).toMatch(/^application\/x-www-form-urlencoded/);
});

it('gives the decoded answer, text as text, and nothing for an empty success', async () => {
  answer('{"result":0}');
  await expect(sendRequest(json('GET'))).resolves.toEqual({ result: 0 });
  answer('<p>Terms</p>');
  await expect(sendRequest({ type: 'GET', url: '/terms', dataType: 'html' })).resolves.toBe('<p>Terms</p>');
  answer(null, 204);
  await expect(sendRequest(json('DELETE'))).resolves.toBeUndefined();
});

it('fails with a plain record that survives the way to another window', async () => {
  const refusal = '{"result":10,"description":"Please sign in"}';
  answer(refusal, 401);
  const failure = await sendRequest(json('GET')).catch((reason: unknown) => reason);
  expect(structuredClone(failure)).toMatchObject({
    status: 401,
    responseText: refusal,
    responseJSON: { description: 'Please sign in' },
  });
  answer('<html>');
  await expect(sendRequest(json('GET'))).rejects.toMatchObject({ status: 200, statusText: 'parsererror' });
  fetched.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  await expect(sendRequest(json('GET'))).rejects.toEqual({ status: 0, statusText: 'error', responseText: '' });
});

it('can be given up', async () => {
  fetched.mockImplementationOnce((_address, options) => {
    return new Promise((_resolve, reject) => options!.signal!.addEventListener('abort', reject));
  });
  const request = sendRequest(json('GET'));
  request.abort!();
  await expect(request).rejects.toMatchObject({ status: 0, statusText: 'abort' });
});

it('asks again for what a silent line has swallowed, and never sends a change twice', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const swallow: typeof fetch = (_address, options) =>
    new Promise((_resolve, reject) => options!.signal!.addEventListener('abort', reject));
  fetched.mockImplementation(swallow);
  const change = sendRequest(json('PUT')).catch((reason: unknown) => reason);
  const read = sendRequest(json('GET'));
  await vi.advanceTimersByTimeAsync(19_000);
  expect(fetched).toHaveBeenCalledTimes(2);
  answer('{"result":0}');
  await vi.advanceTimersByTimeAsync(2_000);
  await expect(read).resolves.toEqual({ result: 0 });
  await vi.advanceTimersByTimeAsync(60_000);
  await expect(change).resolves.toMatchObject({ status: 0, statusText: 'timeout' });
  expect(fetched).toHaveBeenCalledTimes(3);

  // Nobody is there for two minutes.
  const lost = sendRequest(json('GET')).catch((reason: unknown) => reason);
  await vi.advanceTimersByTimeAsync(121_000);
  await expect(lost).resolves.toMatchObject({ status: 0, statusText: 'timeout' });
});
