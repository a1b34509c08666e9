import { resolve } from 'node:path';
import type { Plugin, Rolldown } from 'vite';

/** How much source makes a chunk worth a request of its own, in bytes. */
const WORTH_A_REQUEST = 20_000;

/**
 * What several elements share lies together with what the same elements load anyway, so that a phone asks for a dozen
 * files where it would ask for forty.
 */
export const chunkGroups: Rolldown.CodeSplittingGroup[] = [
  // Whatever the entry needs stays in the entry.
  { name: 'start', tags: ['$initial'], includeDependenciesRecursively: false, priority: 2 },
  // Every page uses an icon. Beside a feature's parts, it would bring them to every page, with all that they need.
  {
    name: 'parts',
    test: /[\\/](@fortawesome|src[\\/](shared|core|kit))[\\/]/,
    minShareCount: 2,
    entriesAware: true,
    entriesAwareMergeThreshold: 2 * WORTH_A_REQUEST,
    priority: 1,
  },
  { name: 'parts', minShareCount: 2, entriesAware: true, entriesAwareMergeThreshold: WORTH_A_REQUEST },
];

export const chunkFileNames = ({ isDynamicEntry }: { isDynamicEntry: boolean }): string =>
  `elements/${isDynamicEntry ? '[name]' : 'parts'}-[hash].js`;

/** An element's own file is on its way already; only what it leans on has to be asked for beside it. */
export const resolveDependencies = (file: string, files: string[]): string[] => files.filter((one) => one !== file);

/** Puts our own helper for preloading in the place of the bundler's. */
export const smallPreloadHelper = (): Plugin => ({
  name: 'small-preload-helper',
  enforce: 'pre',
  apply: 'build',
  resolveId: (id) => (id.includes('vite/preload-helper') ? resolve('src/core/elements/preload-chunks.ts') : undefined),
});
