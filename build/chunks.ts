import { resolve } from 'node:path';
import type { Plugin, Rolldown } from 'vite';
import { FEATURES } from './room-borders.js';

/** What as many chunks need as this, nearly every page needs. With a lower number, pages load much that they don't use. */
const NEEDED_BY_MANY = 40;
/** Icons, and what is drawn with them. */
const BASICS = /[\\/](@fortawesome|core[\\/]display)[\\/]/;
/** What every page gets once it is shown: messages, means of payment, what older screens look for. */
const AFTER_PAGE = /[\\/]core[\\/].*[\\/](toasts\.component|customer-payments|older-screens|late-start)\.ts$/;
/** The kit behind all dialogs, which wait until they are opened. Pages copy links without one. */
const DIALOGS = /[\\/]@angular[\\/]cdk[\\/](?!.*clipboard)/;
/** Packages and rooms, lowest first. Forms stand apart: many pages have none. */
const ROOMS = [
  /[\\/]node_modules[\\/](?!@fortawesome|@angular[\\/]forms)/,
  /[\\/]@angular[\\/]forms[\\/]/,
  /[\\/](@fortawesome|src[\\/](shared|core|kit))[\\/]/,
  // Trees of content stand on first pages, while the events of the same room bring orders and stores along.
  ...FEATURES.flatMap((room) => (room === 'content' ? ['content[\\\\/](tree|slider)', room] : room)).map(
    (room) => new RegExp(`[\\\\/]src[\\\\/]${room}[\\\\/]`),
  ),
];

/**
 * What several elements share lies together with what the same elements load anyway, so that a phone asks for fewer
 * files, and for little that it doesn't use.
 *
 * Two chunks that need each other fail as the page loads. They can't arise: what many need never leans on what few
 * need, and no room on a higher one. So a chunk holds parts of one room, and either what many need or what the same few
 * do. The first group that fits a part takes it.
 */
export const chunkGroups: Rolldown.CodeSplittingGroup[] = [
  // Whatever the entry needs stays in the entry.
  { name: 'start', tags: ['$initial'], includeDependenciesRecursively: false },
  { name: 'parts', test: BASICS, minShareCount: NEEDED_BY_MANY },
  { name: 'parts', test: AFTER_PAGE },
  { name: 'parts', test: DIALOGS, minShareCount: 2, includeDependenciesRecursively: false },
  ...ROOMS.map((test) => ({ name: 'parts', test, minShareCount: NEEDED_BY_MANY })),
  { name: 'parts', minShareCount: 2, entriesAware: true },
];

/**
 * The entry names all of them, so each sign more costs every page. Fewer would not do: old chunks stay on the host, and
 * two that differ must never have the same name.
 */
export const chunkFileNames = 'elements/[hash:8].js';

/** An element's own file is on its way already; only what it leans on has to be asked for beside it. */
export const resolveDependencies = (file: string, files: string[]): string[] => files.filter((one) => one !== file);

/** Puts our own helper for preloading in the place of the bundler's. */
export const smallPreloadHelper = (): Plugin => ({
  name: 'small-preload-helper',
  enforce: 'pre',
  apply: 'build',
  resolveId: (id) => (id.includes('vite/preload-helper') ? resolve('src/core/elements/preload-chunks.ts') : undefined),
});
