/*
 * Bundles the calls, pages and style sheet for stores into one area.
 */
import type { Area } from '../areas';
import { storeCalls } from './store-calls';
import { storePages } from './store-pages';

export const stores: Area = {
  calls: [storeCalls],
  pages: storePages,
  styles: ['server/stores/stores.css'],
};
