/*
 * Measures what the shop costs a merchant's page: the time from the loader's request to the ready
 * event, the loader's size, and a call to the shop's frame and back. Seven visits give the start
 * times, and each also loads the frame's document alone for comparison. The page of the last visit
 * stays open for timeCalls, which needs the widget ready and penpal loaded. There the same
 * question goes through the widget, through penpal and through bare messages, to frames that are
 * served under the shop's address.
 */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright';
import { merchantDocument, serve, untilReady } from '../e2e/merchant-page';
import { type Measurement, inTime } from './measurement';
import type { Stage } from './stage';

const ROUNDS = 40;
const CALLS = 100;

/**
 * Resolves the package's entry and replaces the file name after the last slash, which gives the
 * minified build in the same folder. It is kept as text because both the merchant's page and the
 * penpal frame carry it inline.
 */
const penpal = readFileSync(
  createRequire(import.meta.url)
    .resolve('penpal')
    .replace(/[^/]+$/, 'penpal.min.js'),
  'utf8',
);

/** The same question, in messages of the same size, to a frame of the shop's host on three roads, taken in turns so that all share the machine's mood. */
const timeCalls = (page: Page, store: string): Promise<Record<'ours' | 'penpal' | 'plain', number[]>> =>
  page.evaluate(
    async ([origin, rounds, calls]) => {
      // This function runs in the page and sees nothing of this module, so origin and counts come
      // in as arguments.
      const scope = window as unknown as {
        ostrelWidget: { utils: { remote_function: { call(name: string): Promise<unknown> } } };
        Penpal: {
          WindowMessenger: new (options: object) => unknown;
          connect(options: object): { promise: Promise<{ host(): Promise<unknown> }> };
        };
      };
      const addFrame = async (path: string): Promise<HTMLIFrameElement> => {
        const frame = document.createElement('iframe');
        frame.src = `${origin}/${path}`;
        document.body.append(frame);
        // The listener may follow the append, since the load event of a frame from another address
        // arrives in a later task.
        await new Promise((done) => frame.addEventListener('load', done));
        return frame;
      };

      const plainWindow = (await addFrame('bench-plain.html')).contentWindow!;
      // Holds the resolver of the one question that is under way. A second question before the
      // answer would replace it and leave the first promise open, so calls have to be made one
      // after another.
      let answered: (answer: unknown) => void;
      addEventListener('message', ({ source, data }) => {
        // The widget and penpal send messages to this window too. Comparing the source keeps them
        // from settling a plain call.
        if (source === plainWindow) answered(data);
      });

      const peer = document.createElement('iframe');
      peer.src = `${origin}/bench-penpal.html`;
      document.body.append(peer);
      const messenger = new scope.Penpal.WindowMessenger({
        remoteWindow: peer.contentWindow!,
        allowedOrigins: [origin],
      });
      // This frame's load isn't awaited: its contentWindow exists once it is attached, and the
      // promise settles when both ends are connected.
      const remote = await scope.Penpal.connect({ messenger }).promise;

      const roads = {
        ours: () => scope.ostrelWidget.utils.remote_function.call('SDK_getApiHost'),
        penpal: () => remote.host(),
        plain: () =>
          new Promise((resolve) => {
            answered = resolve;
            // One fixed id is enough, because a single question is open at a time and the listener
            // goes by the source, not by the id.
            const data = { inner_data: undefined, request_id: '1f2e3d4c' };
            plainWindow.postMessage({ type: 'message:SDK_getApiHost_request', data }, origin);
          }),
      };
      const time = async (ask: () => Promise<unknown>, count: number) => {
        const start = performance.now();
        for (let call = 0; call < count; call++) await ask();
        // Milliseconds for all calls become microseconds for one: 100 calls in 5 ms are 0.05 ms
        // each, so 50.
        return ((performance.now() - start) / count) * 1000;
      };
      const times: Record<keyof typeof roads, number[]> = { ours: [], penpal: [], plain: [] };
      const entries = Object.entries(roads) as [keyof typeof roads, () => Promise<unknown>][];
      // The browser takes thousands of calls to compile the larger contenders as well as the plain one.
      for (const [, ask] of entries) await time(ask, 50 * calls);
      for (let round = 0; round < rounds; round++) {
        // Even rounds run plain, penpal, ours, and odd rounds the reverse, so neither end of the
        // list always goes first. Each round adds one sample per road, the mean of 100 calls.
        for (const [name, ask] of round % 2 ? entries : entries.toReversed()) times[name].push(await time(ask, calls));
      }
      return times;
    },
    [store, ROUNDS, CALLS] as const,
  );

/** What the shop costs a merchant's page: its loader, the way to its ready event, and a call to its frame. */
export const measureWidgetFrames = async ({ platform, browser }: Stage): Promise<Measurement[]> => {
  // Granted beforehand, as nobody is there to answer a prompt about access to local addresses.
  const context = await browser.newContext({ permissions: ['local-network-access'] });
  // The runner marks functions with their names, also those that run in the page.
  await context.addInitScript({ content: 'globalThis.__name = (value) => value' });
  const page = await context.newPage();
  // As JSON, the address is also a valid string literal for the scripts of both frames, so they
  // give the same answer.
  const answer = JSON.stringify(platform.address);
  await serve(
    page,
    `${platform.address}/bench-plain.html`,
    `<script>
        onmessage = ({ source, origin, data }) => {
          const type = 'message:SDK_getApiHost_response_' + data.data.request_id;
          source.postMessage({ type, data: ${answer} }, origin);
        };
      </script>`,
  );
  await serve(
    page,
    `${platform.address}/bench-penpal.html`,
    `<script>${penpal}</script><script>
        const messenger = new Penpal.WindowMessenger({ remoteWindow: parent, allowedOrigins: ['*'] });
        Penpal.connect({ messenger, methods: { host: () => ${answer} } });
      </script>`,
  );
  const address = `${platform.merchantAddress}/bench`;
  await serve(page, address, merchantDocument(platform.address, `<script>${penpal}</script>`));

  const starts: number[] = [];
  const plainFrames: number[] = [];
  for (let visit = 0; visit < 7; visit++) {
    await page.goto(address);
    await untilReady(page);
    starts.push(
      await page.evaluate(() => {
        // Both times have to be on the page's own clock: a request that starts at 40 ms and a
        // ready event at 190 ms give 150.
        const [script] = performance.getEntriesByType('resource').filter(({ name }) => name.includes('ostrel-widget'));
        return (window as unknown as { readyAt: number }).readyAt - script!.startTime;
      }),
    );
    // The bare frame is loaded only after the widget is ready, so it can't slow the start that was
    // just measured.
    plainFrames.push(
      await inTime(
        'the frame alone',
        page.evaluate(async (source) => {
          const frame = Object.assign(document.createElement('iframe'), { src: source });
          const start = performance.now();
          document.body.append(frame);
          await new Promise((done) => frame.addEventListener('load', done));
          return performance.now() - start;
        }, `${platform.address}/widget_iframe.html`),
      ),
    );
  }
  // Has to come before the context is closed, since the calls run in the page of the last visit.
  const { ours, penpal: peer, plain } = await inTime('calls to the frame', timeCalls(page, platform.address));
  await context.close();
  // fetch undoes any compression by the server, so the size below comes from the gzip here, in
  // units of 1000 bytes: 12,300 bytes are 12.3 kB.
  const loader = await (await fetch(`${platform.address}/ostrel-widget.min.js`)).arrayBuffer();
  const what = 'remote call to the inner frame and back';
  return [
    { what, unit: 'µs', ours, peer: { name: 'plain postMessage', samples: plain }, aim: 1.25 },
    { what, unit: 'µs', ours, peer: { name: 'penpal', samples: peer } },
    {
      what: 'widget loader: script tag to ready event',
      unit: 'ms',
      ours: starts,
      peer: { name: 'its frame alone', samples: plainFrames },
    },
    { what: 'widget loader: size, gzip', unit: 'kB', ours: [gzipSync(new Uint8Array(loader)).length / 1000] },
  ];
};
