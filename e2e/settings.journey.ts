/*
 * Runs the build's settings check as a process of its own, on a file rewritten for each case, and
 * judges it by exit status and error lines.
 */
import { spawnSync } from 'node:child_process';
import { writeFile } from 'node:fs/promises';
import { expect, test } from 'playwright/test';

/**
 * One bad value for each key. The test expects one line per key, in this order.
 */
const REFUSED = {
  defaultApiKey: '',
  apiHosts: { 'ostrel-production': 'https://shop.example/' },
  widgetHosts: { 'ostrel-production': 'shop.example' },
  stripeScript: 'js.stripe.example/v3',
  braintreeLibrary: '/outside/braintree/',
  appScriptHosts: ['https://scripts.example'],
  googlePayEnvironment: 'LIVE',
  mapsKeys: 'key',
};
const TAKEN = {
  defaultApiKey: 'key',
  apiHosts: { 'ostrel-production': 'https://shop.example', 'ostrel-staging': '' },
  stripeScript: '',
  mapsScript: '/maps.js',
  adyenHosts: { live: 'https://adyen.example' },
  appScriptHosts: ['scripts.example'],
};

test('a build names each setting that would not work, and needs no more than words for a broken file', async ({}, info) => {
  const file = info.outputPath('settings.json');
  // The environment is passed on whole, since npx has to be found through it. Silence gives [''],
  // because splitting an empty text leaves one empty line.
  const read = async (text: string) => {
    await writeFile(file, text);
    const options = { encoding: 'utf8', env: { ...process.env, OSTREL_SETTINGS: file } } as const;
    const { status, stderr } = spawnSync('npx', ['tsx', 'build/settings.ts'], options);
    return { status, lines: stderr.trim().split('\n') };
  };
  const { status, lines } = await read(JSON.stringify(REFUSED));
  expect(status).toBe(1);
  // Skips the heading and takes the first quoted word of each line.
  expect(lines.slice(1).map((line) => /"(\w+)/.exec(line)?.[1])).toEqual(Object.keys(REFUSED));
  expect(await read('{ "mapsKey": ')).toEqual({ status: 1, lines: [expect.stringContaining('JSON')] });
  expect(await read(JSON.stringify(TAKEN))).toEqual({ status: 0, lines: [''] });
});
