/*
 * Collects the packages that end up in the built files and writes their licence texts into one
 * file. Two plugins, one for Vite and one for esbuild, feed the shared set `used` while the
 * bundles are made. `writeLicenses` reads that set, so it has to run after the builds whose
 * packages it should name.
 */
import { readFileSync, readdirSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import type { Plugin as ScriptPlugin } from 'esbuild';
import type { Plugin } from 'vite';

interface Package {
  readonly name: string;
  readonly version: string;
  readonly license?: string;
}

/** Folders of the packages whose code or pictures are in the files that ship. */
const used = new Set<string>();

/** @param file any file; those of packages count */
export function notePackage(file: string): void {
  const [folder] = /^.*node_modules\/(@[^/]+\/)?[^/]+/.exec(file) ?? [];
  // Bundlers mark modules that they make up with a leading zero character; no folder stands behind
  // those.
  if (folder && !file.startsWith('\0')) used.add(folder);
}

export const noteElementPackages: Plugin = {
  name: 'note-packages',
  generateBundle(_, bundle) {
    for (const file of Object.values(bundle)) if (file.type === 'chunk') file.moduleIds.forEach(notePackage);
  },
};

export const noteScriptPackages: ScriptPlugin = {
  name: 'note-packages',
  setup(build) {
    // esbuild reports what went into its outputs only when asked.
    build.initialOptions.metafile = true;
    build.onEnd(({ metafile }) => {
      // Files of which no byte was left in the output don't ship and need no licence.
      for (const { inputs } of Object.values(metafile?.outputs ?? {}))
        for (const [file, { bytesInOutput }] of Object.entries(inputs)) if (bytesInOutput) notePackage(file);
    });
  },
};

function licenseOf(folder: string): { readonly title: string; readonly text: string } {
  const { name, version, license } = JSON.parse(readFileSync(`${folder}/package.json`, 'utf8')) as Package;
  const file = readdirSync(folder).find((entry) => /^licen[cs]e(\.\w+)?$/i.test(entry));
  return { title: `${name} ${version}`, text: file ? readFileSync(`${folder}/${file}`, 'utf8').trim() : `${license}` };
}

/** Most licences ask that their text comes along with the code. */
export async function writeLicenses(target: string): Promise<void> {
  // Keyed by the text, so packages with the very same licence share one copy under their titles.
  const titles = new Map<string, string[]>();
  for (const { title, text } of [...used].sort().map(licenseOf)) titles.set(text, [...(titles.get(text) ?? []), title]);
  const parts = [...titles].map(([text, names]) => `${names.join('\n')}\n\n${text}\n`);
  await writeFile(`${target}/licenses.txt`, parts.join(`\n${'-'.repeat(72)}\n\n`));
}
