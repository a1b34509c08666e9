/*
 * Checks how windows exchange messages and remote calls, with the real modules in a real document.
 * Before each test the shared namespace is emptied and everything is installed again, which gives
 * a fresh `bus` and `remote`. Tests within one window wait for the browser to deliver; the one
 * about frames injects iframes and watches what is posted to them.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { mayEmbed, servesApi } from '../../shared/embedding-sites';
import { installFrames, installMessaging, type RemoteFunctionModule } from '.';
import { sdkNamespace } from '../namespace';
import { installUtilities } from '../utilities/sdk-utilities';
import type { MessageBus } from './message-bus';

let bus: MessageBus;
let remote: RemoteFunctionModule;

beforeEach(() => {
  window.ostrelWidget = undefined;
  installUtilities();
  installFrames();
  remote = installMessaging();
  bus = sdkNamespace().utils!.messages!;
});

afterEach(() => {
  document.querySelectorAll('[id^=probe], meta[name^=ostrel]').forEach((element) => element.remove());
});

/** Everything posted before has arrived when this settles. */
const delivered = () =>
  new Promise<void>((resolve) => {
    // The browser delivers messages to one window in the order they were posted, so this one comes
    // after those of the test.
    bus.addListener('last', () => resolve());
    bus.post('last', undefined, true);
  });

it('hands a message to the callbacks that were there when it came, in their order', async () => {
  const heard: unknown[] = [];
  // Removes both callbacks while 'a' is being delivered: the second still hears 'a', since the
  // list was fixed on arrival, but 'b' finds nobody.
  bus.addListener('news', (data) => {
    heard.push(['first', data]);
    bus.removeListener('news');
  });
  bus.addListener('news', (data) => heard.push(['second', data]));
  bus.post('news', { text: 'a', close: () => undefined }, true);
  bus.post('news', 'b', true);
  window.postMessage({ type: 'news', data: 'without prefix' });
  await delivered();
  expect(heard).toEqual([
    ['first', { text: 'a' }],
    ['second', { text: 'a' }],
  ]);
});

it('reaches the other frames when one of them is gone, and takes nothing from a frame of another origin', async () => {
  const complaint = vi.spyOn(console, 'error').mockReturnValue(undefined);
  const { Iframe, iframes } = sdkNamespace();
  // Lies in a div outside the document, so it has no window. It comes first to show that its
  // failure does not keep the message from 'probe'.
  Iframe!('probe-lost').inject(document.createElement('div'), '/');
  const frame = Iframe!('probe');
  frame.inject(document.body, '/probe');
  const received = vi.spyOn(iframes![1]!, 'postMessage').mockReturnValue(undefined);
  bus.post('news', 'too early');
  await expect.poll(() => frame.frame!.contentDocument!.URL).toContain('/probe');
  bus.post('news', 1);
  expect(received.mock.calls).toEqual([[{ type: 'ostrel:news', data: 1 }, location.origin]]);
  // One complaint for each of the two posts, both about the lost frame; a frame whose document is
  // still to come is passed over in silence.
  expect(complaint).toHaveBeenCalledTimes(2);
  complaint.mockRestore();

  const heard = vi.fn();
  bus.addListener('answer', heard);
  // A real post can't carry a made-up origin, so the event is built by hand. Its source is a known
  // frame both times, which leaves the origin to decide.
  const arrive = (origin: string) =>
    window.dispatchEvent(
      new MessageEvent('message', { data: { type: 'OSTREL:answer', data: origin }, origin, source: iframes![1]! }),
    );
  arrive('https://elsewhere.example');
  arrive(location.origin);
  expect(heard.mock.calls.map(([data]) => data)).toEqual([location.origin]);
});

it('shows pages only in frames, never scripts', () => {
  expect(() => sdkNamespace().Iframe!('probe').inject(document.body, 'javascript:alert(1)')).toThrow(/no address/);
  expect(document.getElementById('probe')).toBeNull();
});

it('answers as the handler does: with its value, with nothing, or with the reason of a failure', async () => {
  const complaint = vi.spyOn(console, 'error').mockReturnValue(undefined);
  const heard: unknown[] = [];
  remote.register('double', (value: number) => value * 2, true);
  remote.register('silent', () => undefined, true);
  remote.register(
    'broken',
    () => {
      throw new Error('no');
    },
    true,
  );
  remote.register('refusing', () => Promise.reject({ status: 500 }), true);
  // Both handlers answer the same request. The first answer settles the call and removes its
  // listeners, so the 2 is dropped.
  remote.register('twice', () => 1, true);
  remote.register('twice', () => 2, true);
  remote.onCall('double', () => {
    throw new Error('A spy must not disturb');
  });
  remote.onCall('double', (data) => heard.push(data));

  expect(await remote.call('double', 4, true)).toBe(8);
  expect(heard).toEqual([4]);
  expect(await remote.call('silent', 1, true)).toBeUndefined();
  expect(await remote.call('broken', 1, true)).toBeUndefined();
  await expect(remote.call('refusing', 1, true)).rejects.toEqual({ status: 500 });
  expect(await remote.call('twice', 1, true)).toBe(1);
  expect(complaint.mock.calls[0]![0]).toContain("An error was raised in 'broken'");
  complaint.mockRestore();
});

it('knows the sites that may embed it, and those that answer requests themselves', () => {
  const mark = document.head.appendChild(document.createElement('meta'));
  mark.name = 'ostrel-embedding-sites';
  mark.content = 'https://shop.example  https://*.stores.example';
  // Names one site that `content` lacks, to show that serving requests takes a place in both
  // lists.
  mark.dataset['servingApi'] = 'https://*.stores.example https://unlisted.example';
  const origins = [
    location.origin,
    'https://shop.example',
    'https://a.b.stores.example',
    'https://stores.example',
    'https://evilstores.example',
    'http://a.stores.example',
    'https://shop.example:8443',
    'https://unlisted.example',
    'https://elsewhere.example/.stores.example',
    'null',
  ];
  // The wildcard covers subdomains at any depth but not `stores.example` itself, and scheme and
  // port have to match. `slice(0, 3)` ties the expectation to the order of the list above.
  expect(origins.filter(mayEmbed)).toEqual(origins.slice(0, 3));
  expect(origins.filter(servesApi)).toEqual(['https://a.b.stores.example']);
});
