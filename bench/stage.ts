import { execFileSync } from 'node:child_process';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'esbuild';
import { chromium, type Browser, type Page } from 'playwright';
import { findBrowser, provideBrowser } from '../build/browser';
import { startPlatform, type RunningPlatform } from '../server/app';
import { jsonWithAddresses } from '../server/assets';
import { findSite, webConfiguration } from '../server/sites/configuration';
import { settingsFrom } from '../server/settings';

/** What all measurements share: the production build, a platform that serves it, and a browser. */
export interface Stage {
  readonly platform: RunningPlatform;
  readonly browser: Browser;
  /** The folder of the build. */
  readonly client: string;
  /** An empty page of the storefront. */
  openPage(head: string): Promise<Page>;
}

/** Builds the client, unless `CLIENT_FOLDER` names a build that is ready. */
function provideClient(folder: string): string {
  const ready = process.env['CLIENT_FOLDER'];
  if (ready) return ready;
  console.log('Building the client …');
  execFileSync(process.execPath, ['--import', 'tsx', 'build/build.ts', folder], {
    stdio: ['ignore', 'ignore', 'pipe'],
  });
  return folder;
}

/** Makes one script of a source file, for a page to run. */
export async function scriptFrom(entry: string): Promise<string> {
  const { outputFiles } = await build({
    entryPoints: [entry],
    bundle: true,
    minify: true,
    write: false,
    format: 'iife',
    target: 'es2022',
  });
  return outputFiles[0]!.text;
}

/** What the client has to find on a page that hosts it. The search comes without the filter panel. */
export const clientHead = (address: string): string => {
  const configuration = jsonWithAddresses(webConfiguration(findSite('no-filters')!), address);
  const loader = { UseStandaloneRequests: true, apiHost: address, apiKey: 'bench', currentMerchantId: '4101' };
  return `<script>
      window.ostrelRunningWithoutInfra = true;
      window.ostrelWidgetLoaderConfig = ${JSON.stringify(loader)};
      window.qzRawGlobalConfig = ${configuration.replaceAll('<', '\\u003c')};
    </script>
    <script type="module" src="/ostrel-elements-es2015.js"></script>`;
};

const openStage = async (client: string): Promise<Stage> => {
  const platform = await startPlatform(settingsFrom({ PORT: '0', CLIENT_FOLDER: client }));
  // Garbage that one contender leaves must not be cleaned up in the other one's time.
  const browser = await chromium.launch({ executablePath: findBrowser(), args: ['--js-flags=--expose-gc'] });
  const openPage = async (head: string): Promise<Page> => {
    const page = await browser.newPage({ viewport: { width: 1280, height: 800 } });
    page.once('pageerror', (failure) => console.error('  The page failed:', failure.stack));
    // The runner marks functions with their names, also those that run in the page.
    await page.addInitScript({ content: 'globalThis.__name = (value) => value' });
    const address = `${platform.address}/bench`;
    const body = `<!doctype html><meta charset="utf-8"><title>Bench</title><link rel="icon" href="data:,">
      <link rel="stylesheet" href="/ostrel-elements-styles.css">${head}<body></body>`;
    await page.route(address, (route) => route.fulfill({ contentType: 'text/html', body }));
    await page.goto(address, { waitUntil: 'networkidle' });
    return page;
  };
  return { platform, browser, client, openPage };
};

export async function withStage(measure: (stage: Stage) => Promise<void>): Promise<void> {
  provideBrowser();
  const folder = await mkdtemp(join(tmpdir(), 'bench-'));
  let stage: Stage | undefined;
  try {
    stage = await openStage(provideClient(folder));
    await measure(stage);
  } finally {
    await stage?.browser.close();
    await stage?.platform.close();
    await rm(folder, { recursive: true });
  }
}
