/*
 * Offers the showcase pages as an area without calls of its own.
 */
import type { Area } from '../areas';
import { showcasePages } from './showcase-pages';

export { externalStoreFiles } from './external-stores';

export const showcase: Area = { calls: [], pages: showcasePages };
