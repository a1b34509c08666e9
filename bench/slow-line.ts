import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Browser } from 'playwright';
import { findBrowser } from '../build/browser';
import { startPlatform, type RunningPlatform } from '../server/app';
import { settingsFrom } from '../server/settings';
import { inTurns, type Measurement, type Step } from './measurement';
import { openSlowHost, type SlowHost } from './slow-host';
import type { Stage } from './stage';

const ROUNDS = Number(process.env['ROUNDS'] ?? 5);
const SLOWER = 4;
const BOTTLE = '/shop/product/kellnerthal-riesling-trocken/6111';

/** What people wait for on the pages that they see most. */
const PAGES = {
  'cart page: first line': ['/cart', '[data-hook=cart-line]'],
  'results: first live card': ['/shop', '.qz-product-wrapper'],
  'product page: "Add to cart"': [BOTTLE, '[data-hook=add-to-cart-button]'],
  "merchant's page: live card": [undefined, '.qz-product-wrapper'],
} as const;

/** The page that merchants copy. */
async function merchantPage(): Promise<(shop: string) => string> {
  const [, printed] = /```html\n(<!doctype html>.*?)```/s.exec(await readFile('docs/merchants.md', 'utf8'))!;
  return (shop) => printed!.replaceAll('https://shop.example', shop);
}

type Visitor = Awaited<ReturnType<Awaited<ReturnType<Browser['newContext']>>['storageState']>>;

/** Somebody who has a bottle in the cart. */
async function fillCart(browser: Browser, { address }: SlowHost): Promise<Visitor> {
  const context = await browser.newContext({ ignoreHTTPSErrors: true });
  const page = await context.newPage();
  await page.goto(address + BOTTLE);
  const sold = page.waitForResponse((response) => response.url().includes('update_carts'));
  await page.locator('[data-hook=add-to-cart-button]').click();
  await sold;
  const visitor = await context.storageState();
  await context.close();
  return visitor;
}

/** Milliseconds until a first visitor's page has what he came for. */
async function visit(browser: Browser, address: string, target: string, visitor?: Visitor): Promise<number> {
  const context = await browser.newContext({
    ignoreHTTPSErrors: true,
    storageState: visitor,
    viewport: { width: 360, height: 740 },
  });
  const page = await context.newPage();
  await page.addInitScript((selector) => {
    new MutationObserver((_, watcher) => {
      if (!document.querySelector(selector)) return;
      Object.assign(window, { usableAt: performance.now() });
      watcher.disconnect();
    }).observe(document, { childList: true, subtree: true, attributes: true });
  }, target);
  const tools = await context.newCDPSession(page);
  await tools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  await page.goto(address, { waitUntil: 'commit' });
  const time = await page.waitForFunction(() => (window as { usableAt?: number }).usableAt, undefined, {
    polling: 100,
  });
  const result = await time.jsonValue();
  await context.close();
  return result!;
}

/**
 * First visits on a poor phone line: 1.6 Mbit/s, 150 ms for each question, HTTP/2, a slow processor. `EARLIER_CLIENT`
 * names the folder of an earlier build, which then takes turns with this one.
 */
export async function measureSlowLine({ client }: Stage): Promise<Measurement[]> {
  const folder = await mkdtemp(join(tmpdir(), 'bench-line-'));
  // All frames of a page share one process, as on phones: so the slow processor is theirs, too.
  const browser = await chromium.launch({
    executablePath: findBrowser(),
    args: ['--disable-site-isolation-trials', '--disable-features=IsolateOrigins,site-per-process'],
  });
  const platforms: RunningPlatform[] = [];
  const hosts: SlowHost[] = [];
  const document = await merchantPage();
  const open = async (build: string) => {
    const platform = await startPlatform(settingsFrom({ PORT: '0', CLIENT_FOLDER: build }));
    const host = await openSlowHost(platform, folder, document);
    platforms.push(platform);
    hosts.push(host);
    const buyer = await fillCart(browser, host);
    return (path: string | undefined, target: string) => () =>
      visit(browser, path ? host.address + path : host.merchantPage, target, path === '/cart' ? buyer : undefined);
  };

  try {
    const ours = await open(client);
    const earlier = process.env['EARLIER_CLIENT'];
    const before = earlier ? await open(earlier) : undefined;
    const steps: Record<string, Step<string>> = {};
    for (const [name, [path, target]] of Object.entries(PAGES)) {
      steps[`poor line, ${name}`] = { ours: ours(path, target), ...(before && { before: before(path, target) }) };
    }
    const samples = await inTurns(steps, ROUNDS, 1);
    return Object.entries(samples).map(([what, times]) => ({
      what,
      unit: 'ms',
      ours: times['ours']!,
      peer: times['before'] && { name: 'before', samples: times['before'] },
    }));
  } finally {
    await browser.close();
    for (const host of hosts) host.close();
    await Promise.all(platforms.map((platform) => platform.close()));
    await rm(folder, { recursive: true });
  }
}
