import { cp, mkdir, rename, rm } from 'node:fs/promises';
import { build as bundle } from 'esbuild';
import { build } from 'vite';
import { settingsDefinition } from '../vite.config';
import { CLASSIC_SCRIPTS } from './classic-scripts';

const OUT = 'dist';

async function buildElements(): Promise<void> {
  await build({ configFile: 'vite.config.ts', logLevel: 'warn' });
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

async function buildClassicScripts(): Promise<void> {
  const entryPoints = Object.fromEntries(
    Object.entries(CLASSIC_SCRIPTS).map(([output, entry]) => [output, `src/sdk/entries/${entry}.ts`]),
  );
  await bundle({
    entryPoints,
    outdir: OUT,
    bundle: true,
    minify: true,
    sourcemap: true,
    format: 'iife',
    target: 'es2020',
    define: settingsDefinition,
  });
}

await rm(OUT, { recursive: true, force: true });
await mkdir(OUT, { recursive: true });
await cp('src/images', `${OUT}/images`, { recursive: true });
// These have an address of their own on the asset host.
await rename(`${OUT}/images/sf_assets`, `${OUT}/sf_assets`);
await Promise.all([buildElements(), buildStyles(), buildClassicScripts()]);
console.log(`The client stands in ${OUT}/`);
