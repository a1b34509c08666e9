import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Browser } from 'playwright';
import { findBrowser } from '../build/browser';
import { startPlatform, type RunningPlatform } from '../server/app';
import { settingsFrom } from '../server/settings';
import { inTurns, type Measurement, type Step } from './measurement';
import { openSlowHost, type SlowHost, writeCertificate } from './slow-host';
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
  'from results to a product: "Add to cart"': [BOTTLE, '[data-hook=add-to-cart-button]', '/shop'],
  'from a product to results: live card': ['/shop', '.qz-product-wrapper', BOTTLE],
} as const satisfies Readonly<Record<string, readonly [path?: string, target?: string, before?: string]>>;

/** The page that merchants copy. */
async function merchantPage(): Promise<(shop: string) => string> {
  const [, printed] = /```html\n(<!doctype html>.*?)```/s.exec(await readFile('docs/merchants.md', 'utf8'))!;
  return (shop) => printed!.replaceAll('https://shop.example', shop);
}

type Visitor = Awaited<ReturnType<Awaited<ReturnType<Browser['newContext']>>['storageState']>>;

/** Somebody who has a bottle in the cart. */
async function fillCart(browser: Browser, { address }: SlowHost): Promise<Visitor> {
  const context = await browser.newContext();
  const page = await context.newPage();
  await page.goto(address + BOTTLE);
  const sold = page.waitForResponse((response) => response.url().includes('update_carts'));
  await page.locator('[data-hook=add-to-cart-button]').click();
  await sold;
  const visitor = await context.storageState();
  await context.close();
  return visitor;
}

/**
 * Milliseconds until a visitor's page has what he came for.
 *
 * @param before the page that he comes from, where it isn't his first one
 */
async function visit(
  browser: Browser,
  address: string,
  target: string,
  { visitor, before }: { readonly visitor?: Visitor; readonly before?: string },
): Promise<number> {
  const context = await browser.newContext({ storageState: visitor, viewport: { width: 360, height: 740 } });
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
  if (before) await page.goto(before, { waitUntil: 'networkidle' });
  await page.goto(address, { waitUntil: 'commit' });
  const time = await page.waitForFunction(() => (window as { usableAt?: number }).usableAt, undefined, {
    polling: 100,
  });
  const result = await time.jsonValue();
  await context.close();
  return result!;
}

/**
 * Visits on a poor phone line: 1.6 Mbit/s, 150 ms for each question, HTTP/2, a slow processor. `EARLIER_CLIENT`
 * names the folder of an earlier build, which then takes turns with this one.
 */
export async function measureSlowLine({ client }: Stage): Promise<Measurement[]> {
  const folder = await mkdtemp(join(tmpdir(), 'bench-line-'));
  const certificate = writeCertificate(folder);
  // All frames of a page share one process, as on phones: so the slow processor is theirs, too.
  const browser = await chromium.launch({
    executablePath: findBrowser(),
    args: [
      '--disable-site-isolation-trials',
      '--disable-features=IsolateOrigins,site-per-process',
      // A browser that merely forgives a certificate keeps no files from its host.
      `--ignore-certificate-errors-spki-list=${certificate.fingerprint}`,
    ],
  });
  const platforms: RunningPlatform[] = [];
  const hosts: SlowHost[] = [];
  const document = await merchantPage();
  const open = async (build: string) => {
    const platform = await startPlatform(settingsFrom({ PORT: '0', CLIENT_FOLDER: build }));
    const host = await openSlowHost(platform, certificate, document);
    platforms.push(platform);
    hosts.push(host);
    const buyer = await fillCart(browser, host);
    return ([path, target, before]: readonly [path: string | undefined, target: string, before?: string]) =>
      () =>
        visit(browser, path ? host.address + path : host.merchantPage, target, {
          visitor: path === '/cart' ? buyer : undefined,
          before: before && host.address + before,
        });
  };

  try {
    const ours = await open(client);
    const earlier = process.env['EARLIER_CLIENT'];
    const before = earlier ? await open(earlier) : undefined;
    const steps: Record<string, Step<string>> = {};
    for (const [name, way] of Object.entries(PAGES)) {
      steps[`poor line, ${name}`] = { ours: ours(way), ...(before && { before: before(way) }) };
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
