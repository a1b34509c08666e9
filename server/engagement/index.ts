import type { Area } from '../areas';
import { writtenPagePages } from './written-page-pages';

/** How a store speaks with its shoppers, apart from what it sells. */
export const engagement: Area = {
  calls: [],
  pages: [...writtenPagePages],
};
