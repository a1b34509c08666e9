/*
 * Runs all checks of the project one after another, then sums up what failed in the component
 * tests and the journeys. The steps share a new folder: the build puts the client there, later
 * steps work on it, and both kinds of tests leave a JSON report in it. A failed step does not keep
 * the next ones from running. The exit code follows from how the steps ended, not from the numbers
 * in the reports.
 */
import { spawnSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { relative, resolve } from 'node:path';
import { stripVTControlCharacters } from 'node:util';
import { findWebKitDriver, provideBrowser } from './browser';

const browser = provideBrowser();
const CACHE = 'node_modules/.cache';
// mkdtempSync does not create the folders above its own, so this one has to be there first.
mkdirSync(CACHE, { recursive: true });
/** Of this run alone: another one, or an open sample store, may work with a build of its own meanwhile. */
const FOLDER = mkdtempSync(`${CACHE}/test-`);
const CLIENT = `${FOLDER}/client`;

interface Step {
  readonly name: string;
  readonly command: string;
}

/**
 * The order matters: the last two steps need the build. The size check gets its folder as an
 * argument, the journeys get it as CLIENT_FOLDER from the environment.
 */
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
  readonly testResults: readonly {
    readonly message: string;
    readonly name: string;
    readonly assertionResults: readonly {
      readonly fullName: string;
      readonly status: string;
      readonly failureMessages: readonly string[];
    }[];
  }[];
}
/**
 * Suites can lie within suites, so whoever reads them has to go down through all levels.
 */
interface JourneySuite {
  readonly file: string;
  readonly suites?: readonly JourneySuite[];
  readonly specs: readonly {
    readonly title: string;
    readonly tests: readonly {
      readonly status: string;
      readonly results: readonly { readonly error?: { readonly message?: string } }[];
    }[];
  }[];
}
interface JourneyReport {
  readonly stats: { readonly expected: number; readonly flaky: number; readonly unexpected: number };
  readonly suites: readonly JourneySuite[];
}
/** A test that did not pass at its first try. */
interface Stumble {
  readonly place: string;
  readonly passedLater: boolean;
  readonly why: string;
}

/**
 * A step that broke down may leave no report, or one that can't be parsed. Both give undefined,
 * and the sums below then count 0. The type is only claimed, not checked.
 */
function readReport<T>(file: string): T | undefined {
  try {
    return JSON.parse(readFileSync(`${FOLDER}/${file}`, 'utf8')) as T;
  } catch {
    return undefined;
  }
}

function componentStumbles({ testResults }: ComponentReport): Stumble[] {
  return testResults.flatMap(({ name, message, assertionResults }) => {
    const file = relative('.', name);
    // A file can fail as a whole, without a failed test to show for it, so its message gets an
    // entry of its own.
    const broken = message ? [{ place: file, passedLater: false, why: message }] : [];
    // The messages decide here, not the status: a test that passed at a later try still has those
    // of its first one.
    const tests = assertionResults.filter(({ failureMessages }) => failureMessages.length);
    return [
      ...broken,
      ...tests.map(({ fullName, status, failureMessages }) => ({
        place: `${file}: ${fullName}`,
        passedLater: status === 'passed',
        why: failureMessages[0] ?? '',
      })),
    ];
  });
}

function journeyStumbles({ suites = [], specs, file }: JourneySuite): Stumble[] {
  const own = specs.flatMap(({ title, tests }) =>
    tests
      .filter(({ status }) => status === 'flaky' || status === 'unexpected')
      .map(({ status, results }) => ({
        place: `${file}: ${title}`,
        passedLater: status === 'flaky',
        why: results.find(({ error }) => error)?.error?.message ?? '',
      })),
  );
  return [...own, ...suites.flatMap(journeyStumbles)];
}

const environment = {
  ...process.env,
  CHROMIUM_PATH: browser,
  CLIENT_FOLDER: CLIENT,
  PLAYWRIGHT_JSON_OUTPUT_FILE: resolve(FOLDER, 'journeys.json'),
};

/**
 * The filter runs the commands and keeps those that failed. Each one blocks until it ends, so the
 * next finds its files complete. A command that a signal ended has the status null, which counts
 * as failed too.
 */
const failed = steps.filter(({ name, command }) => {
  console.log(`\n=== ${name}`);
  return spawnSync(command, { stdio: 'inherit', shell: true, env: environment }).status !== 0;
});

const components = readReport<ComponentReport>('components.json');
const journeyReport = readReport<JourneyReport>('journeys.json');
const journeys = journeyReport?.stats;
/**
 * A flaky test counts as passed, though it is also listed among the stumbles. 40 components, 9
 * expected journeys and 1 flaky one make 50.
 */
const passed = (components?.numPassedTests ?? 0) + (journeys?.expected ?? 0) + (journeys?.flaky ?? 0);
const failures = (components?.numFailedTests ?? 0) + (journeys?.unexpected ?? 0);

// Said last, since whoever looks at a long output begins at its end.
const stumbles = [
  ...(components ? componentStumbles(components) : []),
  ...(journeyReport?.suites ?? []).flatMap(journeyStumbles),
];
for (const { place, passedLater, why } of stumbles) {
  // The reports may carry color codes from the terminal. Six lines of a message are kept, and
  // those after the first are indented to stand below the place.
  const reason = stripVTControlCharacters(why).split('\n').slice(0, 6).join('\n    ');
  console.log(`\n${passedLater ? 'Passed only at the second try' : 'Failed'}: ${place}\n    ${reason}`);
}

if (!findWebKitDriver()) {
  console.log('\nNot tested in WebKit, the engine of iPhones. On Debian: apt-get install webkit2gtk-driver xvfb');
}
console.log(failed.length ? `\nFailed: ${failed.map(({ name }) => name).join(', ')}` : '\nEverything passed.');
console.log(`${passed} passed, ${failures} failed`);
// This only sets the code, where process.exit would end the run before the folder is removed.
process.exitCode = failed.length ? 1 : 0;
// What a failed run leaves helps to find out why.
if (!failed.length) rmSync(FOLDER, { recursive: true });
