/*
 * Days and clocks as a store has them, whatever zone the shopper's phone is in. Without a zone they are the phone's own.
 */

type Zone = string | undefined;

/**
 * What a clock and a calendar of that zone show, as a date that reads so in UTC. The numbers come one by one: how a
 * whole date is written is for people, and differs from browser to browser.
 */
function wallClock(date: Date, timeZone: Zone): Date {
  const numbers: Partial<Record<Intl.DateTimeFormatPartTypes, number>> = {};
  const form = new Intl.DateTimeFormat('en-US', {
    timeZone,
    hourCycle: 'h23',
    year: 'numeric',
    month: 'numeric',
    day: 'numeric',
    hour: 'numeric',
    minute: 'numeric',
    second: 'numeric',
  });
  for (const { type, value } of form.formatToParts(date)) numbers[type] = Number(value);
  const { year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0 } = numbers;
  return new Date(Date.UTC(year, month - 1, day, hour, minute, second));
}

/** The day of the calendar, as YYYY-MM-DD; empty for a date that can't be read. */
export const storeDay = (date: Date, timeZone?: Zone): string =>
  isNaN(date.getTime()) ? '' : wallClock(date, timeZone).toISOString().slice(0, 10);

/** The time of the clock, as HH:MM. */
export const storeClock = (date: Date, timeZone?: Zone): string =>
  wallClock(date, timeZone).toISOString().slice(11, 16);

/** Whether a text is a day without a time, YYYY-MM-DD. */
export const isDay = (text: string): boolean => /^\d{4}-\d\d-\d\d$/.test(text);

/** The phone's own day, counted, so that days with a change of the clock are as long as others. */
export const dayNumber = (date: Date): number =>
  Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / 86_400_000;

/** The day so many days later. */
export const laterDay = (day: string, days: number): string =>
  new Date(Date.parse(`${day}T12:00:00Z`) + days * 86_400_000).toISOString().slice(0, 10);

const offsetAt = (date: Date, timeZone: Zone): string => {
  const minutes = Math.round((wallClock(date, timeZone).getTime() - date.getTime()) / 60_000);
  const clock = new Date(Math.abs(minutes) * 60_000).toISOString().slice(11, 16);
  return (minutes < 0 ? '-' : '+') + clock;
};

/** A time of the store's clock, written HH:MM, as a date-time text that everyone reads alike. */
export function storeTime(day: string, time: string, timeZone?: Zone): string {
  const clock = `${day}T${time}:00.000`;
  const near = new Date(clock + offsetAt(new Date(`${clock}Z`), timeZone));
  return clock + offsetAt(near, timeZone);
}

export const storeHour = (day: string, hour: number, timeZone?: Zone): string =>
  storeTime(day, `${String(hour).padStart(2, '0')}:00`, timeZone);
