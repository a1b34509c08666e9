import type { Area } from '../areas';
import { contentCalls } from './content-calls';

export const content: Area = {
  calls: [contentCalls],
};
