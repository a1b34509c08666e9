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
  readonly limit: number;
}

/** All script that people wait for until they can use a page, in kB. */
const PAGES: Readonly<Record<string, WaitedFor>> = {
  'cart page': { elements: [...HEADER, 'cart-page'], limit: 176 },
  results: { elements: [...HEADER, 'search-results'], limit: 213 },
  'product page': { elements: [...HEADER, 'product.page'], limit: 254 },
  "merchant's page with one card": {
    elements: ['product'],
    scripts: [WIDGETS, 'scripts/widget_iframe_bundle.js'],
    limit: 207,
  },
};
/** The largest chunk knows the phone numbers of all countries. */
const LIMIT_KB = { chunk: 35, loader: 17, widgets: 41 };

const manifest = JSON.parse(readFileSync(`${folder}/.vite/manifest.json`, 'utf8')) as Record<string, Chunk>;
const filesOf = readElementFiles(folder);
const sizeOf = (file: string) => gzipSync(readFileSync(`${folder}/${file}`)).length / 1000;
const failures: string[] = [];

function check(name: string, size: number, limit: number, tell = true): void {
  const over = size > limit;
  if (over) failures.push(name);
  if (over || tell) console.log(`${over ? 'TOO LARGE' : 'ok'}  ${size.toFixed(1).padStart(6)} of ${limit} kB  ${name}`);
}

for (const [name, { elements, scripts = [], limit }] of Object.entries(PAGES)) {
  const files = new Set([ENTRY, ...scripts, ...elements.flatMap((element) => filesOf[element]!)]);
  check(
    `${name}, ${files.size} files`,
    [...files].reduce((sum, file) => sum + sizeOf(file), 0),
    limit,
  );
}

const { folders, strangers } = contentOf(`${folder}/${ENTRY}`);
const packed = sizeOf(ENTRY) / folders.reduce((sum, [, signs]) => sum + signs, 0);
console.log(`    ${sizeOf(ENTRY).toFixed(1).padStart(6)} kB  of that on every page: services and the element registry`);
for (const [name, signs] of folders) console.log(`      ${(signs * packed).toFixed(1).padStart(6)}  ${name}`);
for (const stranger of strangers) console.log(`MISPLACED  ${stranger}: every page loads it, but not all use it`);
failures.push(...strangers);

check("the loader on merchants' pages", sizeOf('ostrel-widget.min.js'), LIMIT_KB.loader);
check('the loader with the widgets', sizeOf(WIDGETS), LIMIT_KB.widgets);

for (const [key, { file }] of Object.entries(manifest)) {
  if (file !== ENTRY && file.endsWith('.js')) check(`${file} (${key})`, sizeOf(file), LIMIT_KB.chunk, false);
}

const importsOf = (key: string) => manifest[key]!.imports ?? [];

for (const [key, { file, imports = [] }] of Object.entries(manifest)) {
  if (file === ENTRY && imports.length) {
    console.log(`SECOND FILE  every page waits for one more: does something ask with import() for what all have?`);
    failures.push(file);
  }
  if (!imports.some((imported) => withImports(imported, importsOf).has(key))) continue;
  console.log(`CIRCLE  ${file} (${key}) needs itself: its components fail as the page loads`);
  failures.push(file);
}

if (failures.length) {
  console.error(`${failures.length} over their size budget or out of their place`);
  process.exitCode = 1;
}
