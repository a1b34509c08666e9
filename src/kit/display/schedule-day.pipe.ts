import { Injectable, Pipe, PipeTransform, inject } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { laterDay, storeDay } from '../../shared/store-time';
import { quarterHour } from '../state/quarter-hour';
import { DeliveryWindow, asDate } from './delivery-window';

const ORDINALS: Readonly<Record<string, string>> = { one: 'st', two: 'nd', few: 'rd' };
const ordinalForm = new Intl.PluralRules('en-US', { type: 'ordinal' });

/** "1st", "2nd" … */
export const ordinal = (day: number) => day + (ORDINALS[ordinalForm.select(day)] ?? 'th');

/**
 * The day of a delivery or pick-up window, as the store has it: "Today, June 5th".
 *
 * It follows the clock: what was tomorrow becomes today, also on a page that stays open. Code that calls it lists it among
 * its own providers.
 */
@Injectable()
@Pipe({ name: 'scheduleDay', pure: false })
export class ScheduleDayPipe implements PipeTransform {
  private readonly config = inject(SellerConfig);
  private latest?: { readonly question: readonly unknown[]; readonly text: string };

  /** Any non-empty second value asks for the month in three letters. By default it is the day of the store that sells. */
  transform(
    window: DeliveryWindow | null | undefined,
    short?: unknown,
    timeZone = this.config.merchantTimezone,
  ): string {
    const question = [quarterHour(), window, short, timeZone];
    if (!this.latest?.question.every((value, index) => value === question[index])) {
      this.latest = { question, text: this.write(window, short, timeZone) };
    }
    return this.latest!.text;
  }

  private write(window: DeliveryWindow | null | undefined, short: unknown, timeZone: string | undefined): string {
    const start = window === 'Now' ? new Date() : asDate(window, 'start');
    if (!start || isNaN(start.getTime())) return '';
    const part = (form: Intl.DateTimeFormatOptions) => start.toLocaleString('en-US', { ...form, timeZone });
    const month = part({ month: short ? 'short' : 'long' });
    const day = storeDay(start, timeZone);
    return `${this.nearName(day, timeZone) ?? part({ weekday: 'long' })}, ${month} ${ordinal(Number(day.slice(8)))}`;
  }

  private nearName(day: string, timeZone: string | undefined): string | undefined {
    const today = storeDay(new Date(), timeZone);
    return day === today ? 'Today' : day === laterDay(today, 1) ? 'Tomorrow' : undefined;
  }
}
