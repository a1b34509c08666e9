import { readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import type { Plugin, Rolldown } from 'vite';

const TABLE = resolve('src/core/elements/element-table.ts');
export const ELEMENT_FILES = 'element-files.json';

/** Every element that pages may place, with the file of its component. */
export const elementSources = (): { readonly tag: string; readonly file: string }[] =>
  Array.from(
    readFileSync(TABLE, 'utf8').matchAll(/^ {2}'?([\w.-]+)'?: \(\) =>\s+import\('(.+?)'\)/gm),
    ([, tag, module]) => ({ tag: tag!, file: resolve(TABLE, '..', `${module!}.ts`) }),
  );

export type ElementFiles = Readonly<Record<string, readonly string[]>>;

export const readElementFiles = (folder: string): ElementFiles =>
  JSON.parse(readFileSync(`${folder}/${ELEMENT_FILES}`, 'utf8')) as ElementFiles;

/** A chunk with everything that the browser must have before it can run. */
export function withImports(
  chunk: string,
  importsOf: (chunk: string) => readonly string[],
  found = new Set<string>(),
): Set<string> {
  if (found.has(chunk)) return found;
  found.add(chunk);
  for (const imported of importsOf(chunk)) withImports(imported, importsOf, found);
  return found;
}

/** Writes which files each element needs beside the entry, so that a page can ask for them in its head. */
export const listElementFiles = (): Plugin => ({
  name: 'list-element-files',
  apply: 'build',
  generateBundle(_, bundle) {
    const chunks = Object.values(bundle).filter((file): file is Rolldown.OutputChunk => file.type === 'chunk');
    const importsOf = (file: string) => (bundle[file] as Rolldown.OutputChunk).imports;
    const start = withImports(chunks.find(({ isEntry }) => isEntry)!.fileName, importsOf);
    const filesOf = (source: string): string[] => {
      const { fileName } = chunks.find(({ moduleIds }) => moduleIds.includes(source))!;
      return [...withImports(fileName, importsOf)].filter((file) => !start.has(file));
    };
    const files = Object.fromEntries(elementSources().map(({ tag, file }) => [tag, filesOf(file)]));
    this.emitFile({ type: 'asset', fileName: ELEMENT_FILES, source: JSON.stringify(files) });
  },
});
