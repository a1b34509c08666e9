import { resolve } from 'node:path';
import type { Plugin, Rolldown } from 'vite';

/**
 * How much source makes a chunk worth a request of its own, in bytes. Merged chunks may come to need each other, which
 * `npm run size` finds: the more is merged, the likelier.
 */
const WORTH_A_REQUEST = 5_000;
/** What as many chunks need as this, nearly every page needs. */
const NEEDED_BY_ALL = 5;

/*
 * Rooms are kept apart: each page shows an icon, and whatever feature lay beside it would come to every page, with all
 * that it needs in turn.
 */
const ICONS = /[\\/](@fortawesome|core[\\/]display)[\\/]/;
const FOUNDATION = /[\\/](@fortawesome|src[\\/](shared|core|kit))[\\/]/;
/** What every page gets once it is shown: messages, means of payment, what older screens look for. */
const AFTER_PAGE = /[\\/]core[\\/].*[\\/](toasts\.component|customer-payments|older-screens)\.ts$/;

/** What is loaded by itself and part of nothing else. Merged with what it needs, the rest of that would need it, too. */
const isOnTop = (module: Rolldown.ModuleInfo | null): boolean =>
  Boolean(module?.dynamicImporters.length) && module!.importers.every((file) => /[\\/]index\.ts$/.test(file));

/**
 * What several elements share lies together with what the same elements load anyway, so that a phone asks for a dozen
 * files where it would ask for forty.
 */
const together: Rolldown.CodeSplittingGroup = {
  name: (file, bundle) => (isOnTop(bundle.getModuleInfo(file)) ? null : 'parts'),
  minShareCount: 2,
  entriesAware: true,
  entriesAwareMergeThreshold: WORTH_A_REQUEST,
};

export const chunkGroups: Rolldown.CodeSplittingGroup[] = [
  // Whatever the entry needs stays in the entry.
  { name: 'start', tags: ['$initial'], includeDependenciesRecursively: false, priority: 5 },
  { name: 'parts', test: ICONS, minShareCount: NEEDED_BY_ALL, priority: 4 },
  { name: 'parts', test: AFTER_PAGE, priority: 3 },
  { name: 'parts', test: FOUNDATION, minShareCount: NEEDED_BY_ALL, priority: 2 },
  { ...together, test: FOUNDATION, priority: 1 },
  together,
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
