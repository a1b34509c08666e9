/*
 * Days and clocks as a store has them, whatever zone the shopper's phone is in. Without a zone they are the phone's own.
 */

type Zone = string | undefined;

/** The day of the calendar, as YYYY-MM-DD. */
export const storeDay = (date: Date, timeZone?: Zone): string => date.toLocaleDateString('en-CA', { timeZone });

/** Whether a text is a day without a time, YYYY-MM-DD. */
export const isDay = (text: string): boolean => /^\d{4}-\d\d-\d\d$/.test(text);

/** The phone's own day, counted, so that days with a change of the clock are as long as others. */
export const dayNumber = (date: Date): number =>
  Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / 86_400_000;

/** The day so many days later. */
export const laterDay = (day: string, days: number): string =>
  new Date(Date.parse(`${day}T12:00:00Z`) + days * 86_400_000).toISOString().slice(0, 10);

const offsetAt = (date: Date, timeZone: Zone): string => {
  const parts = new Intl.DateTimeFormat('en-US', { timeZone, timeZoneName: 'longOffset' }).formatToParts(date);
  return parts.find(({ type }) => type === 'timeZoneName')!.value.slice(3) || '+00:00';
};

/** A time of the store's clock, written HH:MM, as a date-time text that everyone reads alike. */
export function storeTime(day: string, time: string, timeZone?: Zone): string {
  const clock = `${day}T${time}:00.000`;
  const near = new Date(clock + offsetAt(new Date(`${clock}Z`), timeZone));
  return clock + offsetAt(near, timeZone);
}

export const storeHour = (day: string, hour: number, timeZone?: Zone): string =>
  storeTime(day, `${String(hour).padStart(2, '0')}:00`, timeZone);
