import { configReader } from '../../../core/configuration/config-reader';
import type { EventRecord, Identifier } from '../../../core/rest/answers';
import { Event } from '../../../kit/sold/event';
import { storeClock, storeDay } from '../../../shared/store-time';

/*
 * Texts, the date badge beside them and the calendar tell when an event takes place by the store's clock, since people go
 * there. The filter and "Today" go by the shopper's own. Each has its function here, so that nobody mixes them.
 */

type Time = string | Date | null | undefined;
type Form = Intl.DateTimeFormatOptions;

const isTime = (time: Time): time is string | Date => time != null && !Number.isNaN(new Date(time).getTime());

export const byStoreClock = (time: Time, form: Form): string =>
  isTime(time) ? configReader.timeInMerchantTimezone(time, form) : '';

/** How a clock is called on that day: the clocks may change until then. */
export const zoneAt = (time: Time, timeZone = configReader.merchantTimezone): string =>
  byStoreClock(time, { timeZone, timeZoneName: 'short' }).split(' ').at(-1) ?? '';

/** The zone of the place where people go. The stores of a chain may have several, and the page may show another one. */
export const zoneOf = (event: Partial<EventRecord>, storeId?: Identifier): string | undefined =>
  new Event(event).storeAt(storeId, configReader.merchantId)?.timezone || configReader.merchantTimezone;

/** What the store's clock and calendar show, as a date that reads so here. */
export function asInStore(time: Time): Date {
  const [date, zone] = [new Date(time ?? ''), configReader.merchantTimezone];
  return isTime(time) ? new Date(`${storeDay(date, zone)}T${storeClock(date, zone)}`) : date;
}

export const byOwnClock = (time: Time, form: Form): string =>
  isTime(time) ? new Date(time).toLocaleString('en-US', form) : '';

export interface Period {
  readonly start_time?: string;
  readonly end_time?: string | null;
}

/** Whether it goes on after midnight in the store. */
export function lastsSeveralDays({ start_time, end_time }: Period, zone = configReader.merchantTimezone): boolean {
  return (
    isTime(start_time) &&
    isTime(end_time) &&
    storeDay(new Date(start_time), zone) !== storeDay(new Date(end_time), zone)
  );
}
