/*
 * Checks that publishObjectLayer merges its members into the objects the window already holds, and
 * that the dispatcher it publishes works the cart through remote calls. In the `remote` stub,
 * `call` takes the outgoing requests, while handlers given to `register` are run by `notify`, as
 * if the page had sent news. A test has to publish before it can make a dispatcher.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { publishObjectLayer } from './object-layer';
import type { CartManagerDispatcher } from './cart-manager-dispatcher';

const remote = { call: vi.fn(), register: vi.fn() };

beforeEach(() => {
  remote.call.mockReset().mockResolvedValue(undefined);
  remote.register.mockReset();
  // Publishing fills both members with ??=, so whatever one test left there would be kept by the
  // next.
  window.VornNet = window.VornNetObjects = undefined;
  window.ostrelWidget = { utils: { remote_function: remote } };
});

const makeDispatcher = () => (window.VornNet!['CartManagerDispatcher'] as () => CartManagerDispatcher)();
/**
 * Runs the handler registered under that name. The lookup throws when there is none, so
 * listenForCart has to come first.
 */
const notify = (name: string, data?: unknown) =>
  (remote.register.mock.calls.find(([registered]) => registered === name)![1] as (data: unknown) => void)(data);

it('adds its members to what other scripts have published', () => {
  class Search {}
  window.VornNetObjects = { Search, Errors: 'older' };
  const layer = publishObjectLayer({});
  expect(window.VornNetObjects).toBe(layer);
  expect(layer.Search).toBe(Search);
  expect(layer.Location.getCurrentLocation()).toEqual({});
  const failure = new layer.Errors.OutOfStockError('Only two left');
  expect(failure).toBeInstanceOf(Error);
  expect(failure).toMatchObject({ name: 'OutOfStockError', message: 'Only two left' });
});

it('works the cart of the page through remote calls', async () => {
  publishObjectLayer({});
  const dispatcher = makeDispatcher();
  remote.call.mockRejectedValueOnce('nobody listens');
  dispatcher.addProduct();
  remote.call.mockResolvedValueOnce(true);
  await expect(dispatcher.isCartReady()).resolves.toBe(true);
  const inThisWindow = window.parent === window;
  expect(remote.call.mock.calls).toEqual([
    ['CartManager_dispatchAction', { action_name: 'addProduct', action_params: {} }, inThisWindow],
    ['CartManager_dispatchAction', { action_name: 'isCartReady', action_params: {} }, inThisWindow],
  ]);
});

it('keeps the newest cart, whichever way it came', async () => {
  publishObjectLayer({});
  const dispatcher = makeDispatcher();
  const heard: unknown[] = [];
  dispatcher.listenForCart();
  dispatcher.onChange(() => heard.push('replaced'));
  dispatcher.onChange((cart) => heard.push(cart));
  remote.call.mockResolvedValueOnce('first');
  dispatcher.syncWithCart();
  await vi.waitFor(() => expect(dispatcher.getCart()).toBe('first'));

  // Asked for before the notification but answered after it, so this must not replace 'newer'.
  // `heard` also shows that a second onChange handler takes the place of the first, and that the
  // synced 'first' was not announced.
  remote.call.mockResolvedValueOnce('old answer');
  dispatcher.syncWithCart();
  notify('Cart_cartContentChanged', 'newer');
  notify('Cart_cartContentLoading');
  await Promise.resolve().then(() => undefined);
  expect(dispatcher.getCart()).toBe('newer');
  expect(heard).toEqual(['newer']);
});
