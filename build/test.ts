import { spawnSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { resolve } from 'node:path';
import { provideBrowser } from './browser';

const browser = provideBrowser();
const CACHE = 'node_modules/.cache';
mkdirSync(CACHE, { recursive: true });
/** Of this run alone: another one, or an open sample store, may work with a build of its own meanwhile. */
const FOLDER = mkdtempSync(`${CACHE}/test-`);
const CLIENT = `${FOLDER}/client`;

interface Step {
  readonly name: string;
  readonly command: string;
}

const steps: readonly Step[] = [
  { name: 'types and templates', command: 'npm run --silent check' },
  { name: 'lint and format', command: 'npm run --silent lint' },
  {
    name: 'components',
    command: `npx vitest run --reporter=default --reporter=json --outputFile.json=${FOLDER}/components.json`,
  },
  { name: 'build', command: `npm run --silent build -- ${CLIENT}` },
  { name: 'size budgets', command: `npm run --silent size -- ${CLIENT}` },
  { name: 'journeys', command: `npx playwright test -c e2e/playwright.config.ts --output=${FOLDER}/journeys` },
];

interface ComponentReport {
  readonly numPassedTests: number;
  readonly numFailedTests: number;
}
interface JourneyReport {
  readonly stats: { readonly expected: number; readonly flaky: number; readonly unexpected: number };
}

function readReport<T>(file: string): T | undefined {
  try {
    return JSON.parse(readFileSync(`${FOLDER}/${file}`, 'utf8')) as T;
  } catch {
    return undefined;
  }
}

const environment = {
  ...process.env,
  CHROMIUM_PATH: browser,
  CLIENT_FOLDER: CLIENT,
  PLAYWRIGHT_JSON_OUTPUT_FILE: resolve(FOLDER, 'journeys.json'),
};

const failed = steps.filter(({ name, command }) => {
  console.log(`\n=== ${name}`);
  return spawnSync(command, { stdio: 'inherit', shell: true, env: environment }).status !== 0;
});

const components = readReport<ComponentReport>('components.json');
const journeys = readReport<JourneyReport>('journeys.json')?.stats;
const passed = (components?.numPassedTests ?? 0) + (journeys?.expected ?? 0) + (journeys?.flaky ?? 0);
const failures = (components?.numFailedTests ?? 0) + (journeys?.unexpected ?? 0);

console.log(failed.length ? `\nFailed: ${failed.map(({ name }) => name).join(', ')}` : '\nEverything passed.');
console.log(`${passed} passed, ${failures} failed`);
process.exitCode = failed.length ? 1 : 0;
// What a failed run leaves helps to find out why.
if (!failed.length) rmSync(FOLDER, { recursive: true });
