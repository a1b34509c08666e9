import { configReader } from '../../core/configuration/config-reader';

const inStoreZone = (time: unknown, form: Intl.DateTimeFormatOptions): string =>
  new Date(time as string)
    .toLocaleString('en-US', { ...form, timeZone: configReader.merchantTimezone })
    .replace(/\s/g, ' ');

/** "2 PM - 3:30 PM", on the store's clock. */
export const windowText = (start: unknown, end: unknown): string =>
  [start, end].map((time) => inStoreZone(time, { hour: 'numeric', minute: '2-digit' }).replace(':00', '')).join(' - ');

/** "3/7/25". */
export const shortDay = (start: unknown): string => inStoreZone(start, { dateStyle: 'short' });

/** "Mar 07". */
export const monthDay = (start: unknown): string => inStoreZone(start, { month: 'short', day: '2-digit' });
