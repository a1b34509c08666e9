import { laterDay, storeDay } from '../../../shared/store-time';

const EARLIEST_DAYS = 7;
const LATEST_DAYS = 90;

/** The days that lie far enough ahead to be planned by hand, and not too far. */
export function bookableDays(timeZone: string | undefined) {
  const today = storeDay(new Date(), timeZone);
  const [earliest, latest] = [laterDay(today, EARLIEST_DAYS), laterDay(today, LATEST_DAYS)];
  return {
    earliest,
    latest,
    problemOf: (day: string): string =>
      day < earliest || day > latest ? `Please choose a day from ${earliest} to ${latest}` : '',
  };
}
