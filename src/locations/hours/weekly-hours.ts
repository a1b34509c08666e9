import type { DayHours, OpeningTimes, WeeklyHours } from '../../shared/merchant-record';

export type { DayHours, OpeningTimes, WeeklyHours };

/** From Sunday on, like the days of a `Date`. */
export const DAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;
export type Day = (typeof DAYS)[number];

export const isOpen = (day: OpeningTimes | null | undefined): day is OpeningTimes =>
  (day?.opening || '') !== (day?.closing || '');
