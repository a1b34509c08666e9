import type { SupplyLinkMetadata } from '../../../core/configuration/global-config';
import { isDay, laterDay, storeClock, storeDay, storeHour } from '../../../shared/store-time';

const WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];
/** Nobody looks further ahead than two weeks from the Sunday of this week. */
const LAST_DAY = 14;

const isWorkday = (weekday: number): boolean => weekday >= 1 && weekday <= 5;

/** A date without a time is a day of the calendar, in no zone. */
const dayOf = (text: string, timeZone: string | undefined): string | undefined => {
  if (isDay(text)) return text;
  const date = new Date(text);
  return Number.isNaN(date.getTime()) ? undefined : storeDay(date, timeZone);
};

/** When the supplier brings what is ordered now, by his terms with the business. Days and hours are his own. */
export class DeliveryDateInfo {
  readonly today: number;
  readonly isAfterCutoffTime: boolean;
  readonly availability: readonly boolean[];

  constructor(
    readonly deliveryDays: readonly string[],
    readonly nextDeliveryDateBeforeEOD: string | undefined,
    readonly nextDeliveryDateAfterEOD: string | undefined,
    readonly cutoffTime: string,
    private readonly timeZone: string | undefined,
    private readonly now: Date,
  ) {
    this.today = new Date(`${storeDay(now, timeZone)}T12:00:00Z`).getUTCDay();
    this.isAfterCutoffTime = this.afterCutoffTime();
    this.availability = WEEKDAYS.map((name, weekday) => isWorkday(weekday) && deliveryDays.includes(name));
  }

  static fromEntityMetadata(metadata: SupplyLinkMetadata, timeZone?: string, now = new Date()): DeliveryDateInfo {
    return new DeliveryDateInfo(
      metadata.delivery_days ?? [],
      metadata.next_delivery_date_before_eod || undefined,
      metadata.next_delivery_date_after_eod || undefined,
      metadata.cutoff_time || '17:00',
      timeZone,
      now,
    );
  }

  /** A day as YYYY-MM-DD; nothing when the terms name none. */
  getNextDeliveryDate(): string | undefined {
    const { nextDeliveryDateBeforeEOD: before, nextDeliveryDateAfterEOD: after, isAfterCutoffTime } = this;
    if (before && after) return dayOf(isAfterCutoffTime ? after : before, this.timeZone);
    // Counted from the Sunday of this week.
    let day = this.today + 1;
    while (!isWorkday(day % 7)) day++;
    if (isAfterCutoffTime) day++;
    while (!this.availability[day % 7]) if (++day >= LAST_DAY) return undefined;
    return laterDay(storeDay(this.now, this.timeZone), day - this.today);
  }

  private afterCutoffTime(): boolean {
    const [hours = '', minutes = '0'] = this.cutoffTime.split(':');
    const [hoursNow = '', minutesNow = ''] = storeClock(this.now, this.timeZone).split(':');
    return Number(hoursNow) * 60 + Number(minutesNow) >= Number(hours) * 60 + Number(minutes);
  }
}

/** The hours at which a supplier's vans are out on that day. */
export const deliveryWindow = (day: string, timeZone: string | undefined) => ({
  start: new Date(storeHour(day, 8, timeZone)).toISOString(),
  end: new Date(storeHour(day, 16, timeZone)).toISOString(),
});
