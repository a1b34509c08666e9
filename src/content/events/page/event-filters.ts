import { configReader } from '../../../core/configuration/config-reader';
import { storeDay, storeTime } from '../../../shared/store-time';

export interface EventsFilterTab {
  readonly title: string;
  readonly value: 'upcoming' | 'this_week' | 'this_month' | 'past' | 'calendar';
  /** What the server is asked for. */
  readonly params: Readonly<Record<string, unknown>>;
  /** The month, where one is shown as a whole. */
  readonly calendar?: CalendarParams;
}

export interface CalendarParams {
  /** Counted from January of the year, below 0 and above 11 in the years around it. */
  readonly month: number;
  readonly year: number;
  /** A Sunday. */
  readonly start_time: string;
  /** The end of a Saturday. */
  readonly end_time: string;
}

const SOONEST_FIRST = 'start_time ASC';

/** The last moment of the day so many days away. */
const endOfDay = (day: Date, days = 0): Date =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() + days, 23, 59, 59, 999);

/** The moment at which the day begins in the store. */
const startOfDay = (year: number, month: number, day: number): number =>
  Date.parse(storeTime(storeDay(new Date(year, month, day)), '00:00', configReader.merchantTimezone));

/** The whole weeks that a month lies in, by the clock of the store. */
export function getCalendarParams(month: number, year = new Date().getFullYear()): CalendarParams {
  const first = new Date(year, month, 1);
  const last = new Date(year, month + 1, 0);
  return {
    month,
    year,
    start_time: new Date(startOfDay(year, month, 1 - first.getDay())).toISOString(),
    end_time: new Date(startOfDay(year, month + 1, 7 - last.getDay()) - 1).toISOString(),
  };
}

export function eventTabs(now: Date): readonly EventsFilterTab[] {
  const [year, month, day] = [now.getFullYear(), now.getMonth(), now.getDate()];
  const start_time = now.toISOString();
  const sunday = new Date(year, month, day - now.getDay()).toISOString();
  const saturday = endOfDay(now, 6 - now.getDay()).toISOString();
  const monthEnd = endOfDay(new Date(year, month + 1, 0)).toISOString();
  return [
    { title: 'Upcoming', value: 'upcoming', params: { start_time, order_by: SOONEST_FIRST } },
    {
      title: 'This Week',
      value: 'this_week',
      params: { start_time: sunday, end_time: saturday, order_by: SOONEST_FIRST },
    },
    { title: 'This Month', value: 'this_month', params: { start_time, end_time: monthEnd, order_by: SOONEST_FIRST } },
    { title: 'Past', value: 'past', params: { end_time: start_time, order_by: 'start_time DESC' } },
    { title: 'Calendar', value: 'calendar', params: {}, calendar: getCalendarParams(month, year) },
  ];
}
