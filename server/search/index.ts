/*
 * Joins the request handlers, pages and stylesheet of the search into one record that describes
 * the whole area.
 */
import type { Area } from '../areas';
import { catalogueCalls } from './catalogue-calls';
import { filterCalls } from './filter-calls';
import { olderCatalogueCalls } from './older-catalogue-calls';
import { shopPages } from './shop-pages';

export const search: Area = {
  calls: [filterCalls, olderCatalogueCalls, catalogueCalls],
  pages: shopPages,
  styles: ['server/search/plain-results.css'],
};
