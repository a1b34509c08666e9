import { cp, mkdir, rename, rm } from 'node:fs/promises';
import { build as bundle } from 'esbuild';
import { build } from 'vite';
import { buildAppElements } from './app-elements';
import { buildWidgetHost } from './widget-host';

/** Another folder can be named, for a build that leaves the one being served alone. */
const OUT = process.argv[2] ?? 'dist';

async function buildElements(): Promise<void> {
  await build({ configFile: 'vite.config.ts', logLevel: 'warn', build: { outDir: OUT } });
}

async function buildStyles(): Promise<void> {
  await bundle({
    entryPoints: { 'ostrel-elements-styles': 'src/styles/elements.css' },
    outdir: OUT,
    bundle: true,
    minify: true,
    external: ['*.svg', '*.png'],
  });
}

await rm(OUT, { recursive: true, force: true });
await mkdir(OUT, { recursive: true });
await cp('src/images', `${OUT}/images`, { recursive: true });
// These have an address of their own on the asset host.
await rename(`${OUT}/images/sf_assets`, `${OUT}/sf_assets`);
await Promise.all([buildElements().then(() => buildAppElements(OUT)), buildStyles(), buildWidgetHost(OUT)]);
console.log(`The client stands in ${OUT}/`);
