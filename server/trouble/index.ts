/*
 * Joins the trouble pages and their form actions into one area.
 */
import type { Area } from '../areas';
import { troubleActions, troublePages } from './trouble-pages';

export const trouble: Area = { calls: [], pages: troublePages, actions: troubleActions };
