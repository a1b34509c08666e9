import { laterDay, storeDay, storeTime } from '../../src/shared/store-time';

/** The clocks of all sample stores. Their days are no others on a machine elsewhere. */
export const ZONE = 'America/New_York';

/** A day of the stores' calendar so many days from today, as YYYY-MM-DD. */
export const inDays = (days: number): string => laterDay(storeDay(new Date(), ZONE), days);

/** The moment of that day at which the stores' clocks show the time, HH:MM. */
export const momentIn = (days: number, time: string): string =>
  new Date(storeTime(inDays(days), time, ZONE)).toISOString();

/** So that cards and licences of the samples are as good next year as they are now. */
export const yearIn = (years: number): string => String(Number(inDays(0).slice(0, 4)) + years);
