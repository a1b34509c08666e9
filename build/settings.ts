import { readFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import type { Plugin as ScriptPlugin } from 'esbuild';
import type { Plugin } from 'vite';
import { type ClientSettings, settings as samples } from '../src/shared/settings.ts';
import { settingsFaults } from './check-settings.ts';

type GivenSettings = Partial<ClientSettings>;

/** A misspelt setting would leave its feature as the sample store has it, and nobody would notice. */
function readSettings(file: string): GivenSettings {
  try {
    const given: unknown = JSON.parse(readFileSync(file, 'utf8'));
    const faults = settingsFaults(given);
    if (!faults.length) return given as GivenSettings;
    console.error(`${file} can't be used:\n  ${faults.join('\n  ')}`);
  } catch (failure) {
    console.error(`${file} can't be read: ${(failure as Error).message}`);
  }
  return process.exit(1);
}

/** The installation's own file of settings, and what it says. */
export const settingsFile = process.env['OSTREL_SETTINGS'];
export const givenSettings = settingsFile ? readSettings(settingsFile) : {};

/** For code that imports the record of all settings. */
export const settingsRecord = (given: GivenSettings = givenSettings) => ({
  __OSTREL_SETTINGS__: JSON.stringify(given),
});

/*
 * What ships has each setting where it is used: the record of all would come into every script. So the name loses its
 * import, and the bundlers write the value in its place, as they do for what nothing declares.
 */
const IMPORT = /^import \{ settings \} from .+\/settings['"];$/m;
const withoutImport = (code: string): string => code.replace(IMPORT, ({ length }) => ' '.repeat(length));

function settingValues(given: GivenSettings): Record<string, string> {
  const settings = { ...samples, ...given };
  const values = Object.entries(settings).map(([name, value]) => [`settings.${name}`, JSON.stringify(value)]);
  return { ...settingsRecord(given), settings: JSON.stringify(settings), ...Object.fromEntries(values) };
}

/** For the component build. */
export const writeSettings = (): Plugin => ({
  name: 'write-settings',
  apply: 'build',
  config: () => ({ define: settingValues(givenSettings) }),
  transform: { filter: { code: IMPORT }, handler: (code) => ({ code: withoutImport(code), map: null }) },
});

/** The same for classic scripts. */
export const writeScriptSettings = (given: GivenSettings): ScriptPlugin => ({
  name: 'write-settings',
  setup({ initialOptions, onLoad }) {
    initialOptions.define = { ...initialOptions.define, ...settingValues(given) };
    onLoad({ filter: /[\\/]src[\\/].+\.ts$/ }, async ({ path }) => ({
      contents: withoutImport(await readFile(path, 'utf8')),
      loader: 'ts',
    }));
  },
});

/** The scripts that may run beside the phone's plugins: the page's own files, and what the installation names. */
export function appScriptPolicy(given: GivenSettings = givenSettings): string {
  const named = [...JSON.stringify(given).matchAll(/https:\/\/[\w.-]+(:\d+)?/g)].map(([origin]) => origin);
  const hosts = new Set([...named, ...(given.appScriptHosts ?? []).map((host) => `https://${host}`)]);
  return `script-src 'self' file: ${[...hosts].join(' ')}; object-src 'none'; base-uri 'none'`;
}
