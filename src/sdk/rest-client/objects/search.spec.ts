/*
 * Drives Search against a recording client that `store` puts at window.VornNet, where it serves
 * numbered products page by page. The tests cover paging to the end, calls that overlap, failed
 * pages, a restart while a request is under way, the endpoint chosen for each target, and lookup
 * by id. Scripted answers are used up first, in order; after them the generated pages take over.
 */
import { afterEach, expect, it } from 'vitest';
import { accepted, recordingClient, refused, type SentRequest } from '../testing/recording-client';
import { Search } from './search';

const before = window.VornNet;

// The client is a global of the window, so it is put back for whatever runs next.
afterEach(() => {
  window.VornNet = before;
});

const PROPERTIES = 'GET products/additional_properties.json';

/** A store with the given number of products; `answers` replaces the answers of single pages. */
function store(count: number, answers: ((request: SentRequest) => unknown)[] = []) {
  const { client, requests } = recordingClient((request) => {
    // Answered apart from the pages, because reset also asks for properties and would otherwise
    // use up a scripted answer. `pages` leaves these requests out for the same reason.
    if (request.call === PROPERTIES) return accepted({ additional_properties: { colour: ['red'] } });
    const own = answers.shift();
    if (own) return own(request);
    const { skip, limit } = request.data as { skip: number; limit: number };
    const ids = Array.from({ length: count }, (_, index) => index).slice(skip, skip + limit);
    // Even ids come wrapped in a product member and odd ones bare, so both shapes of entry are
    // exercised. A skip beyond the count gives an empty page.
    return accepted({ products: ids.map((id) => (id % 2 ? { id } : { product: { id } })) });
  });
  window.VornNet = client as unknown as Window['VornNet'];
  return { client, pages: () => requests.filter(({ call }) => call !== PROPERTIES) };
}

// With 45 products and a limit of 20 the pages hold 20, 20, 5 and 0 items. The short third page
// does not end the list, only the empty fourth does. That one leaves skip at 60, and a fifth call
// sends nothing.
it('fetches page after page until an empty one', async () => {
  const { pages } = store(45);
  const search = new Search('7', { text: 'port' });
  const ended = [await search.getItems(), await search.getItems(), await search.getItems(), await search.getItems()];
  expect(ended).toEqual([false, false, false, true]);
  expect(search.getResults().map((item) => Reflect.get(item, 'id') as number)).toEqual([...Array(45).keys()]);
  expect(search.skip).toBe(60);
  await expect(search.getItems()).resolves.toBe(true);
  expect(pages()).toHaveLength(4);
  expect(search.getParams()).toMatchObject({ text: 'port', merchant_id: '7', new_style: true, skip: 60, limit: 20 });
});

it('sends one request for two calls at once, and both learn how it went', async () => {
  // The second refusal is there so that a needless second request would fail too; the count of
  // pages shows that it was not sent.
  const { pages } = store(5, [() => refused('Not now'), () => refused('Not now')]);
  const search = new Search('7');
  const outcomes = await Promise.allSettled([search.getItems(), search.getItems()]);
  expect(outcomes.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(pages()).toHaveLength(1);
});

it('recovers after a failed page and reports what the server said of it', async () => {
  store(5, [() => ({ ...refused(''), errors: ['Too many words'] }), () => Promise.reject({ status: 500 })]);
  const search = new Search('7');
  await expect(search.getItems()).rejects.toEqual(['Too many words']);
  await expect(search.getItems()).rejects.toEqual({ status: 500 });
  await expect(search.getItems()).resolves.toBe(false);
  // Neither failure moved skip, so the third call still fetches the first page and gets all five.
  expect(search.getResults()).toHaveLength(5);
});

it('drops a page of the list before when it starts again', async () => {
  // The promise executor runs at once and replaces this placeholder, so `release` can later let
  // the held answer go.
  let release: () => void = () => undefined;
  const late = new Promise<void>((resolve) => (release = resolve));
  const { pages } = store(3, [() => late.then(() => accepted({ products: [{ id: 'old' }] }))]);
  const search = new Search('7');
  const first = search.getItems();
  search.orderBy('price', 'DESC');
  release();
  // The first call resolves only after the restarted list has its page, since it goes on waiting
  // while a newer request is busy.
  await first;
  expect(search.getResults()).toHaveLength(3);
  expect(search.getResult('old')).toEqual({});
  // One page of 20 has been counted; the dropped one would have made it 40.
  expect(search.skip).toBe(20);
  expect(pages().at(-1)!.data).toMatchObject({ order: 'price DESC', skip: 0 });
  expect(() => search.orderBy('price', 'up')).toThrow('Direction Must be ASC or DESC');
});

it('asks what its target calls for, and never hangs on one that nothing can be asked for', async () => {
  const { pages } = store(0, [() => accepted({ products: [], in_stock_product: { id: 'similar' } })]);
  const barcode = new Search({ merchant: 7, barcode: '0123' }, { offer_type: 'delivery' });
  await barcode.getItems();
  expect(barcode.lastResponse()!.in_stock_product).toEqual({ id: 'similar' });
  await new Search({ merchant: 7, product: 'wine-1' }).getItems();
  await new Search({ lat: 1, lng: 2 }).getItems();
  expect(pages().map(({ call }) => call)).toEqual([
    'GET products/by_barcode.json',
    'GET products/wine-1/related.json',
    'GET products/search.json',
  ]);
  expect(pages()[0]!.data).toMatchObject({ barcode: '0123', merchant: 7, offer_type: 'delivery' });

  const nowhere = new Search({ lat: 0, lng: 2 });
  // The error is thrown at once and not as a rejection, because the request is built before
  // anything asynchronous starts. For the same reason busy stays false.
  expect(() => nowhere.getItems()).toThrow('lat and lng must be specified.');
  expect(nowhere.busy).toBe(false);
  expect(() => new Search('')).toThrow('Must Include initParams');
});

it('finds an item by its id, also within a list of items', () => {
  const search = new Search('7');
  const list = [{ id: '3', name: 'c' }];
  search.items = [{ id: '1', name: 'a' }, { id: '2', name: 'b' }, list];
  expect(search.getResult(2)).toBe(search.items[1]);
  expect(search.getResult('3')).toBe(list);
});
