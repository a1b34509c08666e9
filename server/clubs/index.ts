/*
 * Joins the calls and the pages of the clubs into one Area.
 */
import type { Area } from '../areas';
import { clubCalls } from './club-calls';
import { clubPages } from './club-pages';
import { subscriptionCalls } from './subscription-calls';

export const clubs: Area = {
  calls: [clubCalls, subscriptionCalls],
  pages: clubPages,
};
