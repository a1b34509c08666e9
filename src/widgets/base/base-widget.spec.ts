/*
 * Runs widgets on a real page and plays the part of their frames. openFrame loads a probe page
 * into a widget's frame, catches what is posted to it and dispatches messages that bear its window
 * as their source; a test then speaks through say and reads sent, the callbacks or the page's
 * address. The inline widgets are called through the page's own remote functions instead. Nothing
 * here unregisters a widget, so the tests that make some use different names.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { installPageLayer, remoteFunctions } from '../../sdk';
import { BaseWidget, type WidgetParams } from './base-widget';
import { startRoute } from './start-route';

installPageLayer();

let sent: { to: string; type: string; data: { inner_data?: unknown } }[];

beforeEach(() => {
  sent = [];
  // The widgets write their screens into this same hash, so a test begins with a route that
  // belongs to the page and can see whether it survives.
  window.history.replaceState(null, '', '#/recipes/5');
});

afterEach(() => {
  // Goes by the id alone: an element whose id begins otherwise would stay for the next test.
  document.querySelectorAll('[id^=probe]').forEach((element) => element.remove());
});

interface Probe {
  readonly widget: BaseWidget;
  readonly onReady: ReturnType<typeof vi.fn>;
  say(message: string, data?: unknown): void;
}

/** A widget whose frame says what the test lets it say, and notes what it is told. */
async function openFrame(id: string, params: WidgetParams, name = 'Probe'): Promise<Probe> {
  const element = document.body.appendChild(document.createElement('div'));
  element.id = id;
  const onReady = vi.fn();
  const widget = new BaseWidget({
    name,
    element: id,
    iframe_id: `${id}-frame`,
    widget_url: '/probe.html',
    widget_url_hash: '#/widget/4101/containers/7',
    initialization_params: params,
    on_ready: onReady,
  });
  const { frame } = widget.iframe!;
  // A new frame starts with an empty document. The spy below has to sit on the window of the
  // loaded page, or it could be lost with the first one.
  await vi.waitFor(() => expect(frame!.contentDocument!.URL).toContain('/probe.html'));
  const source = frame!.contentWindow!;
  const speak = (type: string, data: unknown) =>
    window.dispatchEvent(
      new MessageEvent('message', { data: { type: `ostrel:${type}`, data }, origin: location.origin, source }),
    );
  vi.spyOn(source, 'postMessage').mockImplementation(({ type, data }: { type: string; data?: never }) => {
    const { request_id } = (data ?? {}) as { request_id?: string };
    // Messages without a request_id expect no answer and are not noted in sent either.
    if (!request_id) return;
    sent.push({ to: id, type, data: data! });
    // Answers at once and with nothing: "ostrel:Probe_x_request" with the id 9 gets
    // "Probe_x_response_9", before which speak puts the prefix again.
    speak(`${type.replace('ostrel:', '').replace('_request', '_response')}_${request_id}`, undefined);
  });
  const say = (message: string, data?: unknown) =>
    void speak(`${name}_${message}_request`, { inner_data: data, request_id: `${id}-${message}` });
  return { widget, onReady, say };
}

it('tells each of two frames of one name its own parameters, and hears the height of its own', async () => {
  const first = await openFrame('probe-1', { disable_location_hash_sync: true, container_id: 1 });
  const second = await openFrame('probe-2', { disable_location_hash_sync: true, container_id: 2 });
  const heights: unknown[] = [];
  for (const { widget } of [first, second]) widget.registerMessages(['innerHeightChanged', 'openProduct']);
  second.say('innerReady');
  first.say('innerReady');
  // Saying it twice must neither call onReady again nor send the parameters again. The second
  // frame spoke first, hence the order expected in sent.
  first.say('innerReady');
  await vi.waitFor(() => expect(first.onReady).toHaveBeenCalledTimes(1));
  expect(second.onReady).toHaveBeenCalledTimes(1);
  const given = sent.filter(({ type }) => type.includes('setInitializationParams'));
  expect(given.map(({ to, data }) => [to, (data.inner_data as WidgetParams)['container_id']])).toEqual([
    ['probe-2', 2],
    ['probe-1', 1],
  ]);

  // Nobody listens yet. 400 is kept as the last height, and "tall" is dropped before it could
  // replace it, so the late listener gets 400.
  first.say('innerHeightChanged', 400);
  first.say('innerHeightChanged', 'tall');
  const listen = ({ widget }: Probe, name: string) =>
    (widget['onInnerHeightChanged'] as (callback: unknown) => void)((height: number) => heights.push([name, height]));
  listen(first, 'first');
  listen(second, 'second');
  // This frame had no height to catch up on, so its listener hears 900 as it comes. The other
  // widget of the same name must not hear it.
  second.say('innerHeightChanged', 900);
  expect(heights).toEqual([
    ['first', 400],
    ['second', 900],
  ]);
  expect(location.hash).toBe('#/recipes/5');
});

it('adds a step to the history for each further screen of its frame, and none for the first', async () => {
  // A new step has no state. The length of the history also counts the steps of tests in other frames.
  history.replaceState('first', '');
  const { widget, say } = await openFrame('probe-3', {}, 'Walker');
  const show = (hash: string) => say('widgetLocationChanged', { locationObj: { hash } });
  // The address has held this screen since the widget was made, so the report leaves the step and
  // its state alone.
  show('#/widget/4101/containers/7');
  expect(history.state).toBe('first');
  const firstAddress = location.href;
  show('#/widget/4101/search');
  expect(history.state).toBeNull();
  history.replaceState('second', '');
  // Equals the screen reported last, so it returns before it touches the address.
  show('#/widget/4101/search');
  expect(history.state).toBe('second');
  expect(location.hash).toContain('#/recipes/5');

  // The address now holds the search screen under the key that both Walkers would use. Only the
  // first follows it: this one begins with its own route and writes nothing.
  const beside = await openFrame('probe-4', {}, 'Walker');
  expect(beside.widget.widget_url_hash).toBe('#/widget/4101/containers/7');
  expect(history.state).toBe('second');

  const update = vi.spyOn(widget, 'updateUrl');
  // What the browser's Back does, which here could move another test's frame.
  history.replaceState('first', '', firstAddress);
  // replaceState fires no such event. The handler reads the route at once but updates the frame in
  // a timeout, hence the wait.
  window.dispatchEvent(new HashChangeEvent('hashchange'));
  await vi.waitFor(() => expect(update).toHaveBeenCalledWith('/probe.html#/widget/4101/containers/7'));
});

// A stored route wins over the widget's own but takes over its number: 4999 becomes 4101, and the
// search text stays. A bare "#/widget" or a whole address gives way to the own route. Where the
// own route has no number, the stored one is taken as it is.
it.each([
  ['#/widget/4101/containers/7', undefined, '#/widget/4101/containers/7'],
  ['#/widget/4101/containers/7', '#/widget/4999/search?text=gin', '#/widget/4101/search?text=gin'],
  ['#/widget/4101/containers/7', '#/widget', '#/widget/4101/containers/7'],
  ['#/widget/4101/containers/7', 'https://elsewhere.example/#/widget/4101/a', '#/widget/4101/containers/7'],
  ['#/widget/map?query_params=%7B%7D', '#/widget/list/all', '#/widget/list/all'],
  [undefined, undefined, '#/widget'],
])('begins at its own screen %s or the one of the address %s: %s', (own, stored, start) => {
  expect(startRoute(own, stored)).toBe(start);
});

it('is a function that merchants derive from by hand, and answers the elements of its page', async () => {
  interface Shelf extends BaseWidget {
    readonly performed: unknown[];
  }
  function Shelf(this: Shelf, element: Element) {
    Object.assign(this, { performed: [] });
    // Called without new on an object that exists already, which a class would refuse with a
    // TypeError.
    BaseWidget.call(this, { name: 'Shelf', element, inline_widget: true });
  }
  Shelf.prototype = Object.create(BaseWidget.prototype) as Shelf;
  (Shelf.prototype as Shelf)._performAction = function (this: Shelf, ...action: unknown[]) {
    return this.performed.push(action);
  };
  const make = () => Reflect.construct(Shelf, [document.body]) as Shelf;
  const [older, newer] = [make(), make()];
  // Both shelves serve this one name, and the newer answers. The 1 is what push returns, the new
  // length of its list.
  const answer = await remoteFunctions().call('Shelf_performAction', { action: 'open', params: 1 }, true);
  expect([answer, older.performed, newer.performed]).toEqual([1, [], [['open', 1]]]);
});

it('hears of two widgets of one name on the page which one was clicked', async () => {
  const heard: string[] = [];
  const [first] = ['first', 'second'].map((name) => {
    const element = document.body.appendChild(document.createElement('button'));
    element.id = `probe-${name}`;
    const widget = new BaseWidget({ name: 'Row', element, inline_widget: true });
    widget.onPerformAction((action) => heard.push(`${name} ${action}`));
    return element;
  });
  const ask = (action: string) => remoteFunctions().call('Row_performAction', { action }, true);
  // Before any click the newest widget answers. A click within the first turns the calls to it,
  // and one outside both gives them back to the newest.
  await ask('begin');
  first!.click();
  await ask('open');
  document.body.click();
  await ask('end');
  expect(heard).toEqual(['second begin', 'first open', 'second end']);
});
