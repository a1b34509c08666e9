import type { Area } from '../areas';
import { eventCalls } from './event-calls';
import { eventPages } from './event-pages';

export const events: Area = {
  calls: [eventCalls],
  pages: eventPages,
  styles: ['server/events/events.css'],
};
