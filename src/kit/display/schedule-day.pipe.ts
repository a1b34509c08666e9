import { Injectable, Pipe, PipeTransform } from '@angular/core';
import { DeliveryWindow, asDate } from './delivery-window';

const ORDINALS: Readonly<Record<string, string>> = { one: 'st', two: 'nd', few: 'rd' };
const ordinalForm = new Intl.PluralRules('en-US', { type: 'ordinal' });

const ordinal = (day: number) => day + (ORDINALS[ordinalForm.select(day)] ?? 'th');

/**
 * The day of a delivery or pick-up window: "Today, June 5th".
 *
 * Its notion of today is that of the moment when it was made. Code that calls it lists it among its own providers.
 */
@Injectable()
@Pipe({ name: 'scheduleDay' })
export class ScheduleDayPipe implements PipeTransform {
  private readonly today = new Date();

  /** Any non-empty second value asks for the month in three letters. */
  transform(window: DeliveryWindow | null | undefined, short?: unknown): string {
    const start = window === 'Now' ? this.today : asDate(window, 'start');
    if (!start || isNaN(start.getTime())) return '';
    const month = start.toLocaleString('en-US', { month: short ? 'short' : 'long' });
    return `${this.dayName(start)}, ${month} ${ordinal(start.getDate())}`;
  }

  private dayName(date: Date): string {
    const tomorrow = new Date(this.today);
    tomorrow.setDate(tomorrow.getDate() + 1);
    if (date.toDateString() === this.today.toDateString()) return 'Today';
    if (date.toDateString() === tomorrow.toDateString()) return 'Tomorrow';
    return date.toLocaleString('en-US', { weekday: 'long' });
  }
}
