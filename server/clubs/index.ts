import type { Area } from '../areas';
import { clubCalls } from './club-calls';

export const clubs: Area = {
  calls: [clubCalls],
};
