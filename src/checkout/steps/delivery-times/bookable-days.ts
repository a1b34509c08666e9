import { laterDay, storeDay } from '../../../shared/store-time';

/** A day as people write it where the shopper is, whatever their time zone. */
export const written = (day: string) => new Date(`${day}T12:00:00Z`).toLocaleDateString(undefined, { timeZone: 'UTC' });

/** The days that lie far enough ahead to be planned by hand, and not too far: an order's when no others are named. */
export function bookableDays(timeZone: string | undefined, [from, until]: readonly [number, number] = [7, 90]) {
  const today = storeDay(new Date(), timeZone);
  const [earliest, latest] = [laterDay(today, from), laterDay(today, until)];
  return {
    earliest,
    latest,
    problemOf: (day: string): string =>
      day < earliest || day > latest ? `Please choose a day from ${written(earliest)} to ${written(latest)}` : '',
  };
}
