/*
 * Measures how long builds of the phone app take until a search field or a product card stands in
 * the page, on a slowed-down processor. It starts the platform, writes a test page and a bridge
 * with the platform's address into each client folder, and opens the pages from disk in a fresh
 * browser for each sample. Per page and mark it prints median, range and script size, then removes
 * the written files and closes the platform.
 */
import { readFile, rm, stat, writeFile } from 'node:fs/promises';
import { fileURLToPath, pathToFileURL } from 'node:url';
import { chromium } from 'playwright';
import { findBrowser } from '../build/browser';
import { startPlatform } from '../server/app';
import { settingsFrom } from '../server/settings';

// Compares builds of the phone app: npx tsx bench/phone-start.ts <rounds> <name=client folder> …
const SLOWER = 6;
const [rounds = '5', ...clients] = process.argv.slice(2);

/**
 * Milliseconds since the page's navigation began, each taken when the element is first seen.
 */
interface Marks {
  field?: number;
  card?: number;
}

/** Elements alone, as any screen may hold them; they stand in the page before its scripts run. */
const ELEMENTS_PAGE = `<!doctype html>
  ${['runtime', 'polyfills', 'polyfill-webcomp', 'main'].map((name) => `<script src="scripts/widget_elements/${name}.js"></script>`).join('')}
  <script src="scripts/ostrel-widget-header.min.js"></script>
  <link rel="stylesheet" href="ostrel-elements-styles.css">
  <body><qz-elements.search-box merchant-id="4101"></qz-elements.search-box><qz-elements.cart-icon></qz-elements.cart-icon>`;

const platform = await startPlatform(settingsFrom({ PORT: '0', MERCHANT_PORT: '0' }));
/**
 * The address is known once the platform runs, so the bridge is put together after the start.
 */
const bridge = `${await readFile('server/phone/native-bridge.js', 'utf8')};VornNet.setAPIHostByOrigin('${platform.address}')`;

async function measure(folder: string, pageName: string, mark: keyof Marks) {
  const browser = await chromium.launch({ executablePath: findBrowser(), args: ['--disable-web-security'] });
  const page = await browser.newPage({ viewport: { width: 360, height: 740 } });
  const loaded: Promise<number>[] = [];
  page.on('request', (request) => {
    // Counts scripts read from disk, without the bridge that the benchmark itself adds.
    if (!/^file:.*\.js/.test(request.url()) || request.url().includes('native-bridge')) return;
    loaded.push(stat(fileURLToPath(request.url().split('?')[0]!)).then(({ size }) => size));
  });
  // Runs in the page before its own scripts, so no early element is missed. The function is sent
  // as text and cannot use variables from outside.
  await page.addInitScript(() => {
    const marks: Marks = {};
    Object.assign(window, { marks });
    new MutationObserver(() => {
      if (document.querySelector('input[role=combobox], input[type=search]')) marks.field ??= performance.now();
      if (document.querySelector('.qz-product-wrapper')) marks.card ??= performance.now();
    }).observe(document, { childList: true, subtree: true });
  });
  const tools = await page.context().newCDPSession(page);
  await tools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  await page.goto(pathToFileURL(`${folder}/${pageName}`).href, { waitUntil: 'commit' });
  // Polling every 50 ms delays the notice, not the result: the page noted the time itself.
  const time = await page
    .waitForFunction((name) => (window as unknown as { marks: Marks }).marks[name], mark, { polling: 50 })
    .then((value) => value.jsonValue());
  const sizes = await Promise.all(loaded);
  await browser.close();
  return { time: time!, size: sizes.reduce((sum, size) => sum + size, 0) / 1000, files: sizes.length };
}

/**
 * An even number of values gives the upper of the middle two: of 1, 2, 3, 4 it takes index 2,
 * which is 3.
 */
const median = (values: number[]) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!;
const steps = [
  ['elements.html', 'field'],
  ['store_mobile.html', 'field'],
  ['store_mobile.html', 'card'],
] as const;
for (const client of clients) {
  const folder = client.split('=')[1]!;
  await writeFile(`${folder}/elements.html`, ELEMENTS_PAGE);
  await writeFile(`${folder}/native-bridge.js`, bridge);
}
for (const [page, mark] of steps) {
  const results = new Map<string, Awaited<ReturnType<typeof measure>>[]>();
  for (let round = 0; round < Number(rounds); round++) {
    // The order flips every round, so that no client always goes first.
    for (const client of round % 2 ? clients : clients.toReversed()) {
      const [name, folder] = client.split('=') as [string, string];
      // A folder without this page is left out of the step.
      const hasPage = await stat(`${folder}/${page}`).catch(() => undefined);
      if (hasPage) results.set(name, [...(results.get(name) ?? []), await measure(folder, page, mark)]);
    }
  }
  for (const [name, samples] of results) {
    const times = samples.map(({ time }) => Math.round(time));
    console.log(
      page,
      mark,
      name,
      median(times),
      'ms',
      `(${Math.min(...times)}-${Math.max(...times)})`,
      `${median(samples.map(({ size }) => size)).toFixed(0)} kB in ${median(samples.map(({ files }) => files))} files`,
    );
  }
}
for (const client of clients) {
  for (const file of ['elements.html', 'native-bridge.js']) await rm(`${client.split('=')[1]!}/${file}`);
}
await platform.close();
