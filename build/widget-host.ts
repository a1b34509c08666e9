import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { type Plugin, build as bundle } from 'esbuild';
import { BUTTON_ICONS, buttonId } from '../src/widgets/panel/panels';
import { CLASSIC_SCRIPTS, PRELOADED_SCRIPTS, WIDGET_PAGES, WIDGET_STYLES } from './classic-scripts';
import { COMPILE_AHEAD } from './compile-ahead';
import { noteScriptPackages } from './licenses';
import { givenSettings, writeScriptSettings } from './settings';
import { BUILD_TARGET } from './supported-browsers.js';
import { pageText } from './widget-page';

const version = process.env['OSTREL_VERSION'] || Date.now().toString(36);

const sources = (outputs: Readonly<Record<string, string>>, folder: string, ending: string) =>
  Object.fromEntries(
    Object.entries(outputs).map(([output, entry]) => [
      output,
      `${entry.includes('/') ? entry : `src/sdk/${folder}/${entry}`}.${ending}`,
    ]),
  );

/** The side menu's buttons get their pictures from the table of panels. */
const panelIcons: Plugin = {
  name: 'panel-icons',
  setup(styles) {
    styles.onLoad({ filter: /buy-button\.css$/ }, async ({ path }) => {
      const icons = Object.entries(BUTTON_ICONS).map(
        ([name, icon]) => `#${buttonId(name)}-icon:not(#_#_){background-image:url('../../images/${icon}.svg')}`,
      );
      return { contents: [await readFile(path, 'utf8'), ...icons].join('\n'), loader: 'css' };
    });
  },
};

/**
 * Everything that merchants' pages and the frames in them load: classic scripts, their style sheets and pages. The pages
 * of the development server take the elements from their sources.
 */
export async function buildWidgetHost(folder: string, { settings = givenSettings, fromSources = false } = {}) {
  const shared = { outdir: folder, bundle: true, minify: true } as const;
  await mkdir(folder, { recursive: true });
  await Promise.all([
    bundle({
      ...shared,
      entryPoints: sources(CLASSIC_SCRIPTS, 'entries', 'ts'),
      sourcemap: true,
      format: 'iife',
      banner: { js: COMPILE_AHEAD },
      plugins: [noteScriptPackages, writeScriptSettings(settings)],
      target: BUILD_TARGET,
      define: {
        __OSTREL_VERSION__: JSON.stringify(version),
        __OSTREL_PRELOADS__: JSON.stringify(PRELOADED_SCRIPTS),
      },
    }),
    // Icons come along: a request for each would keep a phone waiting.
    bundle({
      ...shared,
      entryPoints: sources(WIDGET_STYLES, 'style', 'css'),
      loader: { '.svg': 'dataurl' },
      plugins: [panelIcons],
    }),
    ...Object.entries(WIDGET_PAGES).map(([name, page]) =>
      writeFile(`${folder}/${name}.html`, pageText(page, version, fromSources)),
    ),
  ]);
}
