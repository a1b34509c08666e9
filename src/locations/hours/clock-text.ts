/*
 * Turns a store's written times into short lower-case text, for one time, a whole day or today by
 * the store's own clock.
 */
import { storeClock } from './store-clock';
import { DAYS, type OpeningTimes, type WeeklyHours, isOpen } from './weekly-hours';

/** "21:05" as "9:05 pm". What can't be read stays as it is. */
export function convertDate(time: string | null | undefined, has_closed = false, storeInfoMethodType?: string): string {
  // Only a missing time gets these words; an empty string goes on and comes back empty.
  if (time == null && has_closed) return storeInfoMethodType === 'delivery' ? 'No delivery' : 'Closed';
  const [hour = '', minutes] = (time ?? '').split(':');
  if (minutes === undefined || !/^\d+$/.test(hour)) return time ?? '';
  // Hour 0 and hour 12 both leave 0 after the modulo and become 12: "00:15" gives "12:15 am",
  // "12:30" gives "12:30 pm".
  return `${Number(hour) % 12 || 12}:${minutes} ${Number(hour) < 12 ? 'am' : 'pm'}`;
}

/** "4:00 pm - 2:00 am" */
export const span = (times: OpeningTimes | null | undefined): string => {
  if (!isOpen(times)) return 'Closed';
  const [opening, closing] = [convertDate(times.opening), convertDate(times.closing)];
  return opening && closing ? `${opening} - ${closing}` : 'Closed';
};

/** Today's hours, and the regular ones where today has others. */
export function convertTodayDate(
  hours: WeeklyHours,
  hideException = false,
  timeZone?: string | null,
): { today: string; regular?: string } {
  const entry = hours[DAYS[storeClock(timeZone).getDay()]!];
  const regular = entry?.original_hours;
  // The key "regular" is left out altogether when there is nothing to show.
  return { today: span(entry), ...(regular && !hideException && { regular: span(regular) }) };
}
