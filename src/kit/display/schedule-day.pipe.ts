import { Injectable, Pipe, PipeTransform } from '@angular/core';
import { configReader } from '../../core/configuration/config-reader';
import { laterDay, storeDay } from '../../shared/store-time';
import { DeliveryWindow, asDate } from './delivery-window';

const ORDINALS: Readonly<Record<string, string>> = { one: 'st', two: 'nd', few: 'rd' };
const ordinalForm = new Intl.PluralRules('en-US', { type: 'ordinal' });

/** "1st", "2nd" … */
export const ordinal = (day: number) => day + (ORDINALS[ordinalForm.select(day)] ?? 'th');

/**
 * The day of a delivery or pick-up window, as the store has it: "Today, June 5th".
 *
 * Its notion of today is that of the moment when it was made. Code that calls it lists it among its own providers.
 */
@Injectable()
@Pipe({ name: 'scheduleDay' })
export class ScheduleDayPipe implements PipeTransform {
  private readonly now = new Date();

  /** Any non-empty second value asks for the month in three letters. The time zone is by default that of the page's store. */
  transform(
    window: DeliveryWindow | null | undefined,
    short?: unknown,
    timeZone = configReader.merchantTimezone,
  ): string {
    const start = window === 'Now' ? this.now : asDate(window, 'start');
    if (!start || isNaN(start.getTime())) return '';
    const part = (form: Intl.DateTimeFormatOptions) => start.toLocaleString('en-US', { ...form, timeZone });
    const month = part({ month: short ? 'short' : 'long' });
    const day = storeDay(start, timeZone);
    return `${this.nearName(day, timeZone) ?? part({ weekday: 'long' })}, ${month} ${ordinal(Number(day.slice(8)))}`;
  }

  private nearName(day: string, timeZone: string | undefined): string | undefined {
    const today = storeDay(this.now, timeZone);
    return day === today ? 'Today' : day === laterDay(today, 1) ? 'Tomorrow' : undefined;
  }
}
