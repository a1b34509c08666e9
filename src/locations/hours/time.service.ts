import { Injectable } from '@angular/core';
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
const dayAfter = (days: number): Day => DAYS[(new Date().getDay() + days + 7) % 7]!;

/** Opening hours by the clock of the device. */
@Injectable({ providedIn: 'root' })
export class TimeService {
  readonly DAYS = DAYS;

  /** The week from tomorrow on, with today last. */
  getSortedStoreHours(hours: WeeklyHours): WeeklyHours {
    const days = DAYS.map((_, index) => dayAfter(index + 1));
    return Object.fromEntries(days.map((day) => [day, hours[day]]));
  }

  getCurrentDay(): Day {
    return dayAfter(0);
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
  getOpenTime(hours: WeeklyHours): NextOpening {
    const today = this.getCurrentDay();
    const yesterday = dayAfter(-1);
    const running = [yesterday, today].find((day) => this.isStillToCome(hours[day], day === today));
    const openDay = running ?? DAYS.map((_, index) => dayAfter(index + 1)).find((day) => isOpen(hours[day])) ?? '';
    return {
      isOpeningToday: running !== undefined,
      isOpeningTomorrow: !running && openDay === dayAfter(1),
      openTime: (openDay && hours[openDay]) || undefined,
      openDay,
    };
  }

  /** "9:00 AM" */
  getAmPmTime(date: Date): string {
    // Some browsers put a narrow blank before the period.
    return CLOCK.format(date).replace(/\s/, ' ');
  }

  /** Whether the end of a day's hours lies ahead. Who closes at two does so on the next day. */
  private isStillToCome(day: DayHours | null | undefined, isToday: boolean): boolean {
    if (!isOpen(day)) return false;
    const closing = this.getDateObject(day.closing ?? '');
    const endsNextDay = closing <= this.getDateObject(day.opening ?? '');
    if (isToday) return endsNextDay || new Date() < closing;
    return endsNextDay && new Date() < closing;
  }
}
