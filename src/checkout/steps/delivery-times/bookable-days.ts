import { laterDay, storeDay } from '../../../shared/store-time';

/** The weekdays of a store, Sunday as 0, and how it says that another one is none of them. */
export interface OpenDays {
  readonly weekdays: readonly number[];
  readonly otherwise: string;
}

const WEEKDAYS = ['Sundays', 'Mondays', 'Tuesdays', 'Wednesdays', 'Thursdays', 'Fridays', 'Saturdays'];

/** A day as people write it where the shopper is, whatever their time zone. */
export const written = (day: string) => new Date(`${day}T12:00:00Z`).toLocaleDateString(undefined, { timeZone: 'UTC' });

const weekday = (day: string) => new Date(`${day}T12:00:00Z`).getUTCDay();

/** The days that lie far enough ahead to be planned by hand, and not too far: an order's when no others are named. */
export function bookableDays(timeZone: string | undefined, [from, until]: readonly [number, number] = [7, 90]) {
  const today = storeDay(new Date(), timeZone);
  const [earliest, latest] = [laterDay(today, from), laterDay(today, until)];
  const isOpen = (day: string, open?: OpenDays) => open?.weekdays.includes(weekday(day)) ?? true;
  return {
    earliest,
    latest,
    firstOpen: (open?: OpenDays): string =>
      Array.from({ length: 7 }, (_, later) => laterDay(earliest, later)).find((day) => isOpen(day, open)) ?? earliest,
    problemOf: (day: string, open?: OpenDays): string => {
      if (day < earliest || day > latest) return `Please choose a day from ${written(earliest)} to ${written(latest)}`;
      return isOpen(day, open) ? '' : `${open!.otherwise} ${WEEKDAYS[weekday(day)]}`;
    },
  };
}
