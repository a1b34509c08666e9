import { readFileSync } from 'node:fs';

const settingsFile = process.env['OSTREL_SETTINGS'];

/** The settings of an installation, written into the code that uses them. */
export const settingsDefinition = {
  __OSTREL_SETTINGS__: settingsFile ? readFileSync(settingsFile, 'utf8') : '{}',
};

/** The scripts that may run beside the phone's plugins: the page's own files, and what the installation names. */
export function appScriptPolicy(text = settingsDefinition.__OSTREL_SETTINGS__): string {
  const { appScriptHosts = [] } = JSON.parse(text) as { readonly appScriptHosts?: readonly string[] };
  const named = [...text.matchAll(/https:\/\/[\w.-]+(:\d+)?/g)].map(([origin]) => origin);
  const hosts = new Set([...named, ...appScriptHosts.map((host) => `https://${host}`)]);
  return `script-src 'self' file: ${[...hosts].join(' ')}; object-src 'none'; base-uri 'none'`;
}
