/*
 * Weighs the built scripts in gzipped kB against fixed limits, and looks for files that every page
 * would load without need or that import themselves in a circle. Each finding is printed at once
 * and added to one shared list, so a single run shows all of them. The list is read at the very
 * end and decides the exit code. The build has to be finished before, since its manifest and
 * scripts are read from the folder.
 */
import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { readElementFiles, withImports } from './element-files';
import { contentOf } from './first-chunk';

/** One file of the build, as the bundler's manifest tells it. */
interface Chunk {
  readonly file: string;
  readonly imports?: readonly string[];
}

const folder = process.argv[2] ?? 'dist';
const ENTRY = 'ostrel-elements-es2015.js';
const HEADER = ['search-box', 'customer-login-status', 'profile-icon', 'cart-icon'];
const WIDGETS = 'ostrel-widget-bundle.min.js';

interface WaitedFor {
  readonly elements: readonly string[];
  readonly scripts?: readonly string[];
  readonly budget: Budget;
}

/** In kB. Whoever sets a limit leaves 1 to 2 kB of room, and notes the size of that day. */
interface Budget {
  readonly limit: number;
  readonly was: number;
}

/** All script that people wait for until they can use a page, in kB. */
const PAGES: Readonly<Record<string, WaitedFor>> = {
  'cart page': { elements: [...HEADER, 'cart-page'], budget: { limit: 177, was: 175.4 } },
  results: { elements: [...HEADER, 'search-results'], budget: { limit: 213, was: 211.8 } },
  'product page': { elements: [...HEADER, 'product.page'], budget: { limit: 254, was: 252.6 } },
  "merchant's page with one card": {
    elements: ['product'],
    scripts: [WIDGETS, 'scripts/widget_iframe_bundle.js'],
    budget: { limit: 207, was: 205.4 },
  },
};
const LOADER: Budget = { limit: 17, was: 15.9 };
const LOADER_AND_WIDGETS: Budget = { limit: 41, was: 39.2 };
/** Of any other file, in kB. The largest knows the phone numbers of all countries. */
const MOST_FOR_A_CHUNK = 35;

const manifest = JSON.parse(readFileSync(`${folder}/.vite/manifest.json`, 'utf8')) as Record<string, Chunk>;
const filesOf = readElementFiles(folder);
/**
 * A kB is 1000 bytes here, and each file is compressed by itself, as it travels. A file that does
 * not exist throws and ends the run.
 */
const sizeOf = (file: string) => gzipSync(readFileSync(`${folder}/${file}`)).length / 1000;
const failures: string[] = [];

function check(name: string, size: number, { limit, was }: Budget): void {
  // A size equal to its limit still passes. With 176.2 against a limit of 177 and 175.4 before,
  // this gives "ok" and 0.8. The change is rounded before its sign is chosen, so 175.38 prints as
  // +0.0 and not as -0.0.
  const [sign, change] = [size > limit ? 'TOO LARGE' : 'ok', Math.round((size - was) * 10) / 10];
  if (size > limit) failures.push(name);
  const since = `${change < 0 ? '-' : '+'}${Math.abs(change).toFixed(1)} since the limit was set`;
  console.log(`${sign}  ${size.toFixed(1).padStart(6)} of ${limit} kB  ${name} (${since})`);
}

for (const [name, { elements, scripts = [], budget }] of Object.entries(PAGES)) {
  // Elements share files, and the set counts such a file once, as a browser loads it once.
  const files = new Set([ENTRY, ...scripts, ...elements.flatMap((element) => filesOf[element]!)]);
  check(
    `${name}, ${files.size} files`,
    [...files].reduce((sum, file) => sum + sizeOf(file), 0),
    budget,
  );
}

const { folders, strangers } = contentOf(`${folder}/${ENTRY}`);
/**
 * The file is compressed as a whole, so no folder has a gzipped size of its own. Each gets a share
 * by its number of signs: if 60 kB hold 200,000 signs, a folder with 50,000 of them shows as 15.0.
 */
const packed = sizeOf(ENTRY) / folders.reduce((sum, [, signs]) => sum + signs, 0);
console.log(`    ${sizeOf(ENTRY).toFixed(1).padStart(6)} kB  of that on every page: services and the element registry`);
for (const [name, signs] of folders) console.log(`      ${(signs * packed).toFixed(1).padStart(6)}  ${name}`);
for (const stranger of strangers) console.log(`MISPLACED  ${stranger}: every page loads it, but not all use it`);
failures.push(...strangers);

check("the loader on merchants' pages", sizeOf('ostrel-widget.min.js'), LOADER);
check('the loader with the widgets', sizeOf(WIDGETS), LOADER_AND_WIDGETS);

for (const [key, { file }] of Object.entries(manifest)) {
  // The entry is left out because the budgets of the pages already count it.
  if (file === ENTRY || !file.endsWith('.js') || sizeOf(file) <= MOST_FOR_A_CHUNK) continue;
  console.log(`TOO LARGE  ${sizeOf(file).toFixed(1)} of ${MOST_FOR_A_CHUNK} kB  ${file} (${key})`);
  failures.push(file);
}

const importsOf = (key: string) => manifest[key]!.imports ?? [];

for (const [key, { file, imports = [] }] of Object.entries(manifest)) {
  if (file === ENTRY && imports.length) {
    console.log(`SECOND FILE  every page waits for one more: does something ask with import() for what all have?`);
    failures.push(file);
  }
  // A chunk is in a circle if the way through one of its imports leads back to its own key. Where
  // two chunks import each other, both are reported.
  if (!imports.some((imported) => withImports(imported, importsOf).has(key))) continue;
  console.log(`CIRCLE  ${file} (${key}) needs itself: its components fail as the page loads`);
  failures.push(file);
}

if (failures.length) {
  console.error(`${failures.length} over their size budget or out of their place`);
  process.exitCode = 1;
}
