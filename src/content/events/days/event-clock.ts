import { configReader } from '../../../core/configuration/config-reader';
import { storeDay } from '../../../shared/store-time';

/*
 * Texts and the date badge beside them tell when an event takes place by the store's clock, since people go there. The
 * filter, the calendar and "Today" go by the shopper's own. Each has its function here, so that nobody mixes them.
 */

type Time = string | Date | null | undefined;
type Form = Intl.DateTimeFormatOptions;

const isTime = (time: Time): time is string | Date => time != null && !Number.isNaN(new Date(time).getTime());

export const byStoreClock = (time: Time, form: Form): string =>
  isTime(time) ? configReader.timeInMerchantTimezone(time, form) : '';

export const byOwnClock = (time: Time, form: Form): string =>
  isTime(time) ? new Date(time).toLocaleString('en-US', form) : '';

export interface Period {
  readonly start_time?: string;
  readonly end_time?: string | null;
}

/** Whether it goes on after midnight in the store. */
export function lastsSeveralDays({ start_time, end_time }: Period): boolean {
  const zone = configReader.merchantTimezone;
  return (
    isTime(start_time) &&
    isTime(end_time) &&
    storeDay(new Date(start_time), zone) !== storeDay(new Date(end_time), zone)
  );
}
