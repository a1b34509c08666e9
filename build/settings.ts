import { readFileSync } from 'node:fs';

const settingsFile = process.env['OSTREL_SETTINGS'];

/** The settings of an installation, written into the code that uses them. */
export const settingsDefinition = {
  __OSTREL_SETTINGS__: settingsFile ? readFileSync(settingsFile, 'utf8') : '{}',
};
