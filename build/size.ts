import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { contentOf } from './first-chunk';

/** One file of the build, as the bundler's manifest tells it. */
interface Chunk {
  readonly file: string;
  readonly src?: string;
  readonly isEntry?: boolean;
  readonly imports?: readonly string[];
  readonly dynamicImports?: readonly string[];
}

/** The largest chunk knows the phone numbers of all countries. */
const LIMIT_KB = { start: 80, chunk: 35, loader: 15, widgets: 36.5 };
const folder = process.argv[2] ?? 'dist';
const manifest = JSON.parse(readFileSync(`${folder}/.vite/manifest.json`, 'utf8')) as Record<string, Chunk>;
const sizeOf = (file: string) => gzipSync(readFileSync(`${folder}/${file}`)).length / 1000;

/** Everything that the browser must have before the chunk can run. */
function withImports(key: string, found = new Set<string>()): Set<string> {
  if (found.has(key)) return found;
  found.add(key);
  manifest[key]!.imports?.forEach((imported) => withImports(imported, found));
  return found;
}

const total = (keys: Iterable<string>) => [...keys].reduce((sum, key) => sum + sizeOf(manifest[key]!.file), 0);
const failures: string[] = [];

function check(name: string, size: number, limit: number, tell = true): void {
  const over = size > limit;
  if (over) failures.push(name);
  if (over || tell) console.log(`${over ? 'TOO LARGE' : 'ok'}  ${size.toFixed(1).padStart(6)} of ${limit} kB  ${name}`);
}

const entry = Object.keys(manifest).find((key) => manifest[key]!.isEntry)!;
const start = withImports(entry);
check('start: services and the element registry', total(start), LIMIT_KB.start);

for (const { file } of [...start].map((key) => manifest[key]!)) {
  const { folders, strangers } = contentOf(`${folder}/${file}`);
  const packed = sizeOf(file) / folders.reduce((sum, [, signs]) => sum + signs, 0);
  for (const [name, signs] of folders) console.log(`    ${(signs * packed).toFixed(1).padStart(6)}  ${name}`);
  for (const stranger of strangers) console.log(`MISPLACED  ${stranger}: every page loads it, but not all use it`);
  failures.push(...strangers);
}

const elements = Object.keys(manifest).filter((key) => /\.component\.ts$/.test(manifest[key]!.src ?? ''));
const own = elements.map((key) => ({ key, needs: [...withImports(key)].filter((needed) => !start.has(needed)) }));
const first = own
  .map(({ key, needs }) => ({ key, size: total([...start, ...needs]) }))
  .sort((a, b) => a.size - b.size)[0];
if (first) check(`page with its first element alive (${first.key})`, first.size, LIMIT_KB.start);

check("the loader on merchants' pages", sizeOf('ostrel-widget.min.js'), LIMIT_KB.loader);
check('the loader with the widgets', sizeOf('ostrel-widget-bundle.min.js'), LIMIT_KB.widgets);

for (const key of Object.keys(manifest)) {
  if (!start.has(key) && manifest[key]!.file.endsWith('.js')) {
    check(manifest[key]!.file, sizeOf(manifest[key]!.file), LIMIT_KB.chunk, false);
  }
}

for (const [key, { file, imports = [] }] of Object.entries(manifest)) {
  if (!imports.some((imported) => withImports(imported).has(key))) continue;
  console.log(`CIRCLE  ${file} needs itself: its components fail as the page loads`);
  failures.push(file);
}

if (failures.length) {
  console.error(`${failures.length} over their size budget or out of their place`);
  process.exitCode = 1;
}
