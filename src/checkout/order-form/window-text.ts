/**
 * Writes times as short US English text in a given time zone, or in the runtime's own when none is
 * given. Every kind of white space becomes a plain space, and full hours lose their ":00", so
 * 14:00 reads "2 PM".
 */
type Zone = string | undefined;

/** On the clock of the store that sells. */
const written = (time: unknown, timeZone: Zone, form: Intl.DateTimeFormatOptions): string =>
  new Date(time as string).toLocaleString('en-US', { ...form, timeZone }).replace(/\s/g, ' ');

/** "2 PM - 3:30 PM". */
export const windowText = (start: unknown, end: unknown, timeZone: Zone): string =>
  [start, end]
    .map((time) => written(time, timeZone, { hour: 'numeric', minute: '2-digit' }).replace(':00', ''))
    .join(' - ');

/** "3/7/25". */
export const shortDay = (start: unknown, timeZone: Zone): string => written(start, timeZone, { dateStyle: 'short' });

/** "Mar 07". */
export const monthDay = (start: unknown, timeZone: Zone): string =>
  written(start, timeZone, { month: 'short', day: '2-digit' });
