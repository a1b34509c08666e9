import { cp, mkdir, rm } from 'node:fs/promises';
import { existsSync } from 'node:fs';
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
if (existsSync('src/images')) await cp('src/images', `${OUT}/images`, { recursive: true });
await Promise.all([buildElements(), buildStyles(), buildClassicScripts()]);
console.log(`The client stands in ${OUT}/`);
