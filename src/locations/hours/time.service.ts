import { Injectable } from '@angular/core';
import { storeClock } from './store-clock';
import { DAYS, type Day, type DayHours, type WeeklyHours, isOpen } from './weekly-hours';

export interface NextOpening {
  readonly isOpeningToday: boolean;
  readonly isOpeningTomorrow: boolean;
  readonly openTime?: DayHours;
  /** Empty when the store never opens. */
  readonly openDay: Day | '';
}

const CLOCK = new Intl.DateTimeFormat('en-US', { hour: 'numeric', minute: '2-digit' });

/** The day that lies so many days after today. */
const dayAfter = (days: number, timeZone?: string | null): Day => DAYS[(storeClock(timeZone).getDay() + days + 7) % 7]!;

const minutesOf = (time: string | null | undefined): number => {
  const [hours = NaN, minutes = NaN] = (time ?? '').split(':').map(Number);
  return hours * 60 + minutes;
};

/** Whether the end of a day's hours lies ahead. A store that closes at two does so on the next day. */
function isStillToCome(day: DayHours | null | undefined, isToday: boolean, now: number): boolean {
  if (!isOpen(day)) return false;
  const closing = minutesOf(day.closing);
  const endsNextDay = closing <= minutesOf(day.opening);
  return isToday ? endsNextDay || now < closing : endsNextDay && now < closing;
}

/** Opening hours by the clock of the store, or where its zone is not given by that of the device. */
@Injectable({ providedIn: 'root' })
export class TimeService {
  readonly DAYS = DAYS;

  /** The week from tomorrow on, with today last. */
  getSortedStoreHours(hours: WeeklyHours): WeeklyHours {
    const days = DAYS.map((_, index) => dayAfter(index + 1));
    return Object.fromEntries(days.map((day) => [day, hours[day]]));
  }

  getCurrentDay(timeZone?: string | null): Day {
    return dayAfter(0, timeZone);
  }

  /** Today at "09:00". */
  getDateObject(time: string): Date {
    const [hours = NaN, minutes = NaN] = time.split(':').map(Number);
    const date = new Date();
    date.setHours(hours, minutes, 0, 0);
    return date;
  }

  isOpenToday(hours: WeeklyHours): boolean {
    return isOpen(hours[this.getCurrentDay()]);
  }

  getOpenDaysIndexes(hours?: WeeklyHours | null): number[] {
    return DAYS.flatMap((day, index) => (isOpen(hours?.[day]) ? index : []));
  }

  /** The hours that go on or come next. */
  getOpenTime(hours: WeeklyHours, timeZone?: string | null): NextOpening {
    const [yesterday, today, tomorrow] = [-1, 0, 1].map((days) => dayAfter(days, timeZone)) as [Day, Day, Day];
    const clock = storeClock(timeZone);
    const now = clock.getHours() * 60 + clock.getMinutes();
    const running = [yesterday, today].find((day) => isStillToCome(hours[day], day === today, now));
    const openDay =
      running ?? DAYS.map((_, index) => dayAfter(index + 1, timeZone)).find((day) => isOpen(hours[day])) ?? '';
    return {
      isOpeningToday: running !== undefined,
      isOpeningTomorrow: !running && openDay === tomorrow,
      openTime: (openDay && hours[openDay]) || undefined,
      openDay,
    };
  }

  /** "9:00 AM" */
  getAmPmTime(date: Date): string {
    // Some browsers put a narrow blank before the period.
    return CLOCK.format(date).replace(/\s/, ' ');
  }
}
