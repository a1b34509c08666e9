/*
 * Builds the whole client into one folder. The folder is emptied and the pictures are copied
 * first; then styles, widget scripts, the element list and the elements are made side by side,
 * with the phone app waiting for the elements. The licences are written once all of that is done.
 * A failure anywhere rejects the awaited promise and ends the build.
 */
import { execFile } from 'node:child_process';
import { cp, mkdir, rename, rm } from 'node:fs/promises';
import { promisify } from 'node:util';
import { build as bundle } from 'esbuild';
import { build } from 'vite';
import { buildAppElements } from './app-elements';
import { leftToSample } from './check-settings';
import { FLAGS } from './flags';
import { noteElementPackages, notePackage, writeLicenses } from './licenses';
import { givenSettings, settingsFile } from './settings';
import { BUILD_TARGET } from './supported-browsers.js';
import { buildWidgetHost } from './widget-host';

/** Another folder can be named, for a build that leaves the one being served alone. */
const OUT = process.argv[2] ?? 'dist';

/**
 * The work is already running when it is handed over, so the time counts from about its start, and
 * includes waiting for steps that run beside it.
 */
async function step(what: string, work: Promise<unknown>): Promise<void> {
  const start = performance.now();
  await work;
  console.log(`  ${what}, ${((performance.now() - start) / 1000).toFixed(1)} s`);
}

async function buildElements(): Promise<void> {
  await build({
    configFile: 'vite.config.ts',
    logLevel: 'warn',
    plugins: [noteElementPackages],
    build: { outDir: OUT },
  });
}

/**
 * Addresses of pictures stay in the styles as written, since the pictures are copied and not
 * bundled.
 */
async function buildStyles(): Promise<void> {
  await bundle({
    entryPoints: { 'ostrel-elements-styles': 'src/styles/elements.css' },
    outdir: OUT,
    bundle: true,
    minify: true,
    target: BUILD_TARGET,
    external: ['*.svg', '*.png'],
  });
}

/** In a process of its own: it reads all types, and the others need not wait for that. */
const listElements = () => promisify(execFile)('npx', ['tsx', 'build/element-list.ts', OUT]);

/**
 * Without a settings file nothing is reported.
 */
const left = settingsFile ? leftToSample(givenSettings) : [];
if (left.length) console.log(`Not in ${settingsFile}, and therefore as in the sample store:\n  ${left.join(', ')}`);

console.log('Building the client. This takes about half a minute …');
await rm(OUT, { recursive: true, force: true });
await mkdir(OUT, { recursive: true });
await cp('src/images', `${OUT}/images`, { recursive: true });
// Only the flag package's style sheets and archives stay behind.
await cp(FLAGS, `${OUT}/images/flags`, { recursive: true, filter: (file) => !/\.(css|zip)$/.test(file) });
notePackage(FLAGS);
// These have an address of their own on the asset host.
for (const folder of ['sf_assets', 'e-gift-card']) await rename(`${OUT}/images/${folder}`, `${OUT}/${folder}`);
await Promise.all([
  step('styles', buildStyles()),
  step("scripts for merchants' pages", buildWidgetHost(OUT)),
  step('list of elements', listElements()),
  step('elements and screens', buildElements()).then(() => step('phone app', buildAppElements(OUT))),
]);
await writeLicenses(OUT);
console.log(`The client stands in ${OUT}/`);
