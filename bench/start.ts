/*
 * Measures a first visit on a slowed processor, for this client and for the same page made with
 * lit: when the first element is live, and when the first product card is there. Both pages share
 * markup and address and differ in the script at their end. A script that runs before the page's
 * own keeps the two times in window.marks. The first step loads the page and returns one mark; the
 * second only reads the other mark of that visit, so it has to run after the first.
 */
import type { Page } from 'playwright';
import { besidePeer, inTurns, type Measurement } from './measurement';
import { STORE } from './sample-products';
import { clientHead, scriptFrom, type Stage } from './stage';

const ROUNDS = 4;
const SLOWER = 4;

interface Marks {
  firstLive?: number;
  firstCard?: number;
}

/** Notes when the first element of the page shows its own content, and when the first product card is there. */
function watchStart(): void {
  // Each navigation runs this script again and starts with empty marks. Their times count from the
  // start of that navigation.
  const marks: Marks = {};
  Object.assign(window, { marks });
  const define = CustomElementRegistry.prototype.define;
  CustomElementRegistry.prototype.define = function (name, ...rest) {
    define.call(this, name, ...rest);
    // Names such as qz-elements.product contain a dot, which a selector would take for the start
    // of a class, hence the escape. The original define has already upgraded the elements on the
    // page, so updateComplete can be read here.
    const element = document.querySelector(CSS.escape(name)) as
      (Element & { updateComplete?: Promise<unknown> }) | null;
    // An element without updateComplete counts as live right after its definition. Later
    // definitions don't overwrite the first time.
    if (element) void Promise.resolve(element.updateComplete).then(() => (marks.firstLive ??= performance.now()));
  };
  new MutationObserver((_, watcher) => {
    if (!document.querySelector('.qz-product-wrapper')) return;
    marks.firstCard = performance.now();
    watcher.disconnect();
  }).observe(document, { childList: true, subtree: true });
}

const SHOWN = [6101, 6102, 6103, 6104, 6105, 6106];
const PAGE = `<!doctype html><meta charset="utf-8"><title>Bench</title><link rel="icon" href="data:,">
  <link rel="stylesheet" href="/ostrel-elements-styles.css">
  ${SHOWN.map((id) => `<qz-elements.product product-id="${id}" merchant-id="${STORE}"></qz-elements.product>`).join('')}`;

/** A page with products that are known by their ids, and the script that brings them to life. */
async function openSlowly({ browser }: Stage, address: string, head: string): Promise<Page> {
  const page = await browser.newPage({ viewport: { width: 1280, height: 800 } });
  await page.route(address, (route) => route.fulfill({ contentType: 'text/html', body: PAGE + head }));
  await page.addInitScript({ content: `globalThis.__name = (value) => value; (${watchStart})()` });
  const tools = await page.context().newCDPSession(page);
  await tools.send('Network.enable');
  // Without this, the visits after the first would find their files in the cache and no longer be
  // first visits.
  await tools.send('Network.setCacheDisabled', { cacheDisabled: true });
  await tools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  return page;
}

/** A first visit on a slow phone, beside the same page made with lit. */
export async function measureStart(stage: Stage): Promise<Measurement[]> {
  const address = `${stage.platform.address}/bench-start`;
  const peerScript = `${stage.platform.address}/bench-peer.js`;
  const ours = await openSlowly(stage, address, clientHead(stage.platform.address));
  const peer = await openSlowly(stage, address, `<script type="module" src="${peerScript}"></script>`);
  const body = await scriptFrom('bench/peer/start.ts');
  // Nothing has been loaded yet, so the route is in place before the first visit asks for the
  // script.
  await peer.route(peerScript, (route) => route.fulfill({ contentType: 'text/javascript', body }));

  const mark = (page: Page, name: keyof Marks) =>
    page.evaluate((key) => (window as unknown as { marks: Marks }).marks[key]!, name);
  const visit = (page: Page) => async (): Promise<number> => {
    await page.goto(address);
    // Waiting for the card here is what lets the second step read firstCard without a wait of its
    // own.
    await page.waitForFunction(() => (window as unknown as { marks: Marks }).marks.firstCard);
    return mark(page, 'firstLive');
  };

  const samples = await inTurns(
    {
      'page of products, processor slowed 4 times: first live element': { ours: visit(ours), lit: visit(peer) },
      '  first live product card': {
        ours: () => mark(ours, 'firstCard'),
        lit: () => mark(peer, 'firstCard'),
      },
    },
    ROUNDS,
    1,
  );
  await Promise.all([ours.close(), peer.close()]);
  return besidePeer(samples, 'lit');
}
