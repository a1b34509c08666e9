import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { build as bundle, transform } from 'esbuild';
import { rollup } from 'rollup';
import { COMPILE_AHEAD } from './compile-ahead';
import { noteScriptPackages } from './licenses';
import { BUILD_TARGET } from './supported-browsers.js';

const FOLDER = 'scripts/widget_elements';
const ENTRY = 'ostrel-elements-es2015';
const MAIN = 'main.js';
/** What the app shows first comes in one file: on a slow phone, each further file costs more than its content. */
const FIRST_SCREEN = ['src/mobile/start.ts', 'src/mobile/screens/core.screen.ts', 'src/mobile/screens/home.screen.ts'];
/** The phone app's page loads these, in this order. */
export const APP_SCRIPTS = ['runtime', 'polyfills', 'polyfill-webcomp', 'main'] as const;

/**
 * The component build for the phone app, whose page is opened from local files: browsers refuse modules there, so each
 * chunk is written a second time as a classic script, which a small loader fetches on demand. The chunks stay the same.
 */
export async function buildAppElements(folder: string): Promise<void> {
  const target = `${folder}/${FOLDER}`;
  await mkdir(target, { recursive: true });
  await Promise.all([
    bundle({
      entryPoints: ['src/core/classic/chunk-loader.ts'],
      outfile: `${target}/runtime.js`,
      bundle: true,
      minify: true,
      plugins: [noteScriptPackages],
      target: BUILD_TARGET,
      // The library's own one names a kind of module that nobody else knows.
      logOverride: { 'package.json': 'silent' },
    }),
    ...['polyfills', 'polyfill-webcomp'].map((name) => writeFile(`${target}/${name}.js`, '// Nothing is missing.\n')),
    writeClassicChunks(folder, target),
  ]);
}

interface ManifestChunk {
  readonly file: string;
  readonly imports?: readonly string[];
}

/** Files of the chunks that these sources became, with all that they import. */
async function filesOf(folder: string, sources: readonly string[]): Promise<Set<string>> {
  const manifest = JSON.parse(await readFile(`${folder}/.vite/manifest.json`, 'utf8')) as Record<string, ManifestChunk>;
  const files = new Set<string>();
  const add = (key: string): void => {
    const { file, imports = [] } = manifest[key]!;
    if (files.has(file)) return;
    files.add(file);
    imports.forEach(add);
  };
  sources.forEach(add);
  return files;
}

async function writeClassicChunks(folder: string, target: string): Promise<void> {
  const first = await filesOf(folder, FIRST_SCREEN);
  const chunks = await rollup({ input: `${folder}/${ENTRY}.js`, treeshake: false, onLog: () => undefined });
  const { output } = await chunks.generate({
    format: 'system',
    preserveModules: true,
    systemNullSetters: true,
    generatedCode: 'es2015',
    entryFileNames: ({ name }) => (name === ENTRY ? MAIN : '[name].js'),
  });
  const scripts = output.flatMap((file) => (file.type === 'chunk' ? file : []));
  // Without the parentheses that the bundler puts around them, functions are compiled when they are first called.
  const small = async (code: string) => (await transform(code, { minify: true, target: BUILD_TARGET })).code;
  const texts = new Map(
    await Promise.all(scripts.map(async ({ fileName, code }) => [fileName, await small(code)] as const)),
  );
  const joined = [...first].filter((file) => file !== MAIN && texts.has(file));
  const named = [...joined, MAIN].map((file) =>
    texts.get(file)!.replace('System.register(', `System.register("./${file}",`),
  );
  await mkdir(`${target}/elements`, { recursive: true });
  await Promise.all([
    writeFile(`${target}/${MAIN}`, `${COMPILE_AHEAD}${named.join('')}System.import(document.currentScript.src);`),
    ...[...texts]
      .filter(([file]) => file !== MAIN && !first.has(file))
      .map(([file, code]) => writeFile(`${target}/${file}`, code)),
  ]);
}
