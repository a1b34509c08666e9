/*
 * Bundles the calls, pages and style sheet for sites, home pages and sample elements into one area
 * that can be registered whole.
 */
import type { Area } from '../areas';
import { homePages } from './home-pages';
import { olderSiteCalls } from './older-site-calls';
import { sampleElementPages } from './sample-elements';
import { siteCalls } from './site-calls';
import { sitePages } from './site-pages';

export const sites: Area = {
  calls: [olderSiteCalls, siteCalls],
  pages: [...homePages, ...sitePages, ...sampleElementPages],
  styles: ['server/sites/home.css'],
};
