import { dayNumber, isDay } from '../../shared/store-time';

/** A text without a time means a day of the calendar, wherever one looks at it. */
const billingDate = (text: string): Date => new Date(isDay(text) ? `${text}T00:00` : text);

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
  if (isDay(text)) now.setHours(0, 0, 0, 0);
  return wholeDays(now, billingDate(text));
}

const written = (form: Intl.DateTimeFormatOptions) => (text: string | null | undefined) => {
  const date = billingDate(text ?? '');
  return isNaN(date.getTime()) ? '' : date.toLocaleDateString('en-US', form);
};

/** "Mar 07, 2025". */
export const billingDay = written({ month: 'short', day: '2-digit', year: 'numeric' });
/** "03/07/2025". */
export const numericDay = written({ month: '2-digit', day: '2-digit', year: 'numeric' });
/** "Mar 7, 2025". */
export const shortDay = written({ dateStyle: 'medium' });
/** "Friday, March 7, 2025". */
export const fullDay = written({ dateStyle: 'full' });
