import { existsSync, readFileSync } from 'node:fs';
import { SourceMap, type SourceMapPayload } from 'node:module';
import { dirname, relative, resolve, sep } from 'node:path';

const SOURCES = resolve(import.meta.dirname, '../src');
/** What every page loads. Everything else waits until it is used. */
const FIRST_ROOMS = ['core', 'shared'];

/** How many signs of a built file each of its sources makes. What the bundler added counts for the file itself. */
function signsBySource(file: string): Map<string, number> {
  // The bundler's helpers come without one.
  if (!existsSync(`${file}.map`)) return new Map([[resolve(file), readFileSync(file).length]]);
  const map = new SourceMap(JSON.parse(readFileSync(`${file}.map`, 'utf8')) as SourceMapPayload);
  const signs = new Map<string, number>();
  readFileSync(file, 'utf8')
    .split('\n')
    .forEach((line, row) => {
      for (let column = 0; column < line.length; column++) {
        const { originalSource = '' } = map.findEntry(row, column) as { originalSource?: string };
        const source = resolve(dirname(file), originalSource);
        signs.set(source, (signs.get(source) ?? 0) + 1);
      }
    });
  return signs;
}

/** Says what a file that every page loads is made of: its signs by folder, and sources that should wait elsewhere. */
export function contentOf(file: string) {
  const folders = new Map<string, number>();
  const strangers: string[] = [];
  for (const [source, signs] of signsBySource(file)) {
    const [room, ...inside] = relative(SOURCES, source).split(sep);
    const isOurs = room !== '..';
    if (isOurs && !FIRST_ROOMS.includes(room!)) strangers.push([room, ...inside].join('/'));
    const folder = !isOurs ? 'packages' : inside.length > 1 ? `${room}/${inside[0]}` : room!;
    folders.set(folder, (folders.get(folder) ?? 0) + signs);
  }
  return { folders: [...folders].sort(([, a], [, b]) => b - a), strangers };
}
