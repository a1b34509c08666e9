/*
 * Gathers the content area's calls, pages and styles into one Area record, with the live tree's
 * own style sheets listed before the plain tree's.
 */
import type { Area } from '../areas';
import { containerCalls } from './container-calls';
import { contentCalls } from './content-calls';
import { contentPages } from './content-pages';

export const content: Area = {
  calls: [containerCalls, contentCalls],
  pages: contentPages,
  styles: [
    // Trees look the same before they come alive.
    ...['container', 'container-header', 'node'].map((name) => `src/content/tree/${name}.css`),
    'server/content/plain-tree.css',
  ],
};
