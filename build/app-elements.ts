import { mkdir, writeFile } from 'node:fs/promises';
import { build, loadConfigFromFile } from 'vite';

const FOLDER = 'scripts/widget_elements';
/** The phone app's page loads these before the one that holds everything. */
const EMPTY_FILES = ['runtime', 'polyfills', 'polyfill-webcomp'];

/**
 * The component build for the phone app, whose page is opened from local files: browsers refuse modules there, so all
 * of it is one classic script.
 */
export async function buildAppElements(folder: string): Promise<void> {
  await mkdir(`${folder}/${FOLDER}`, { recursive: true });
  await Promise.all(
    EMPTY_FILES.map((name) => writeFile(`${folder}/${FOLDER}/${name}.js`, '// Everything is in main.js.\n')),
  );
  const elements = await loadConfigFromFile({ command: 'build', mode: 'production' }, 'vite.config.ts');
  const { config } = elements!;
  await build({
    ...config,
    configFile: false,
    base: '/',
    logLevel: 'warn',
    build: {
      ...config.build,
      outDir: folder,
      manifest: false,
      sourcemap: false,
      modulePreload: false,
      // The app has the file on the phone, so its size costs no waiting for a line.
      chunkSizeWarningLimit: Infinity,
      rolldownOptions: {
        ...config.build!.rolldownOptions,
        input: 'src/core/main.ts',
        output: { format: 'iife', codeSplitting: false, entryFileNames: `${FOLDER}/[name].js` },
      },
    },
  });
}
