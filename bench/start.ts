import { cp, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright';
import { startPlatform } from '../server/app';
import { settingsFrom } from '../server/settings';
import { besidePeer, inTurns, type Measurement } from './measurement';
import { scriptFrom, type Stage } from './stage';

const ROUNDS = 4;
const SLOWER = 4;

interface Marks {
  firstLive?: number;
  firstCard?: number;
}

/** Notes when the first element of the page shows its own content, and when the first product card is there. */
function watchStart(): void {
  const marks: Marks = {};
  Object.assign(window, { marks });
  const define = CustomElementRegistry.prototype.define;
  CustomElementRegistry.prototype.define = function (name, ...rest) {
    define.call(this, name, ...rest);
    const element = document.querySelector(CSS.escape(name)) as
      (Element & { updateComplete?: Promise<unknown> }) | null;
    if (element) void Promise.resolve(element.updateComplete).then(() => (marks.firstLive ??= performance.now()));
  };
  new MutationObserver((_, watcher) => {
    if (!document.querySelector('.qz-product-wrapper')) return;
    marks.firstCard = performance.now();
    watcher.disconnect();
  }).observe(document, { childList: true, subtree: true });
}

async function openSlowly({ browser }: Stage): Promise<Page> {
  const page = await browser.newPage({ viewport: { width: 1280, height: 800 } });
  await page.addInitScript({ content: `globalThis.__name = (value) => value; (${watchStart})()` });
  const tools = await page.context().newCDPSession(page);
  await tools.send('Network.enable');
  await tools.send('Network.setCacheDisabled', { cacheDisabled: true });
  await tools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  return page;
}

/** A first visit to the home page on a slow phone, beside the same page whose cards alone are alive, made with lit. */
export async function measureStart(stage: Stage): Promise<Measurement[]> {
  const folder = await mkdtemp(join(tmpdir(), 'bench-peer-'));
  await cp(join(stage.client, 'ostrel-elements-styles.css'), join(folder, 'ostrel-elements-styles.css'));
  await writeFile(join(folder, 'ostrel-elements-es2015.js'), await scriptFrom('bench/peer/start.ts'));
  const peerPlatform = await startPlatform(settingsFrom({ PORT: '0', CLIENT_FOLDER: folder }));
  const [ours, peer] = [await openSlowly(stage), await openSlowly(stage)];

  const visit = (page: Page, address: string) => async (): Promise<number> => {
    await page.goto(address);
    await page.waitForFunction(() => (window as unknown as { marks: Marks }).marks.firstCard);
    return firstLive(page);
  };
  const mark = (page: Page, name: keyof Marks) =>
    page.evaluate((key) => (window as unknown as { marks: Marks }).marks[key]!, name);
  const firstLive = (page: Page) => mark(page, 'firstLive');

  try {
    const samples = await inTurns(
      {
        'home page, processor slowed 4 times: first live element': {
          ours: visit(ours, stage.platform.address),
          lit: visit(peer, peerPlatform.address),
        },
        '  first live product card': {
          ours: () => mark(ours, 'firstCard'),
          lit: () => mark(peer, 'firstCard'),
        },
      },
      ROUNDS,
      1,
    );
    return besidePeer(samples, 'lit');
  } finally {
    await Promise.all([ours.close(), peer.close()]);
    await peerPlatform.close();
    await rm(folder, { recursive: true });
  }
}
