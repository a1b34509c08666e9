import { configReader } from '../../core/configuration/config-reader';
import { dayNumber, isDay, storeDay } from '../../shared/store-time';

const DAY_MS = 86_400_000;

/** Whole days from one moment to another; negative when it has passed. A part of a day does not count. */
function wholeDays(from: Date, to: Date): number {
  const days = dayNumber(to) - dayNumber(from);
  const sameDay = new Date(to);
  sameDay.setDate(to.getDate() - days);
  const isLastPartial = days > 0 ? sameDay < from : days < 0 && sameDay > from;
  return isLastPartial ? days - Math.sign(days) : days;
}

/** Whole days until then. A day of the calendar is as far away in the evening as it was in the morning. */
export function daysUntil(text: string): number {
  const now = new Date();
  if (!isDay(text)) return wholeDays(now, new Date(text));
  return (Date.parse(text) - Date.parse(storeDay(now, configReader.merchantTimezone))) / DAY_MS;
}

/** A moment falls on a day of the store's calendar. A text without a time names its day itself. */
const written = (form: Intl.DateTimeFormatOptions) => (text: string | null | undefined) => {
  const date = new Date(text ?? '');
  if (isNaN(date.getTime())) return '';
  const timeZone = isDay(text ?? '') ? 'UTC' : configReader.merchantTimezone;
  return date.toLocaleDateString('en-US', { ...form, timeZone });
};

/** "Mar 07, 2025". */
export const billingDay = written({ month: 'short', day: '2-digit', year: 'numeric' });
/** "03/07/2025". */
export const numericDay = written({ month: '2-digit', day: '2-digit', year: 'numeric' });
/** "Mar 7, 2025". */
export const shortDay = written({ dateStyle: 'medium' });
/** "Friday, March 7, 2025". */
export const fullDay = written({ dateStyle: 'full' });
