import { storeClock } from './store-clock';
import { TimeRange } from './time-range';
import { DAYS, type Day, type DayHours, type WeeklyHours } from './weekly-hours';

/** "pick_up" asks for the hours of the store itself, everything else for those of its deliveries. */
export type HoursType = 'pick_up' | 'delivery' | (string & {});

/** A day and a time of it. "Now" and "Closed" stand for the present time. */
export interface DayAndTime {
  readonly date: Date;
  readonly time: Date | string;
}

export interface HoursOfDay {
  readonly opening: Date;
  /** On the next day where a store closes after midnight. */
  readonly closing: Date;
  readonly range: TimeRange;
  readonly closed: boolean;
}

/** Whole hours that can be chosen, behind "Now" while the store is open; or "Closed" alone. */
export type HourList = readonly (Date | 'Now' | 'Closed')[];

export type WeekOfHours = Readonly<Record<Day, HoursOfDay>>;

export interface StoreWithHours {
  readonly business_hours?: WeeklyHours | null;
  readonly delivery_hours?: WeeklyHours | null;
  readonly timezone?: string | null;
}

const CLOCK_TIME = /^([01]?\d|2[0-3]):([0-5]\d)/;
const DAY_LENGTH = 24 * 3_600_000;
const WEEKDAY = new Intl.DateTimeFormat('en-US', { weekday: 'long' });

const dayOf = (date: Date, later = 0): Date => new Date(date.getFullYear(), date.getMonth(), date.getDate() + later);
const weekday = (date: Date): Day => DAYS[date.getDay()]!;

function hoursOn(date: Date, { opening, closing }: DayHours): HoursOfDay {
  const times = [opening, closing].map((text) => CLOCK_TIME.exec(text ?? ''));
  const [start, end] = times.map((time) => {
    const moment = dayOf(date);
    // One unreadable time leaves nothing to rely on: the day counts as closed.
    if (times.every(Boolean)) moment.setHours(Number(time![1]), Number(time![2]));
    return moment;
  }) as [Date, Date];
  if (end < start) end.setDate(end.getDate() + 1);
  return { opening: start, closing: end, range: new TimeRange(start, end), closed: start.getTime() === end.getTime() };
}

/**
 * When a store is open, by its own clock: all dates here read like that. All answers count from the moment of the
 * question, since pages and the phone app stay open for days.
 */
export class StoreHours {
  readonly original_data: { readonly pick_up?: WeeklyHours | null; readonly delivery?: WeeklyHours | null };

  private readonly timeZone?: string | null;

  constructor(merchant: StoreWithHours) {
    this.timeZone = merchant.timezone;
    this.original_data = { pick_up: merchant.business_hours, delivery: merchant.delivery_hours };
  }

  /** The coming seven days of the store, today first. */
  get work_hours(): WeekOfHours {
    return this.week('pick_up');
  }

  /** The same of its deliveries. */
  get delivery_hours(): WeekOfHours {
    return this.week('delivery');
  }

  hasNoStoreHours(): boolean {
    return [this.work_hours, this.delivery_hours].every((week) => Object.values(week).every(({ closed }) => closed));
  }

  hasStoreHours(): boolean {
    return !this.hasNoStoreHours();
  }

  toMoment({ date, time }: DayAndTime): Date {
    const clock = time instanceof Date ? time : this.now;
    const moment = new Date(date);
    moment.setHours(clock.getHours(), clock.getMinutes());
    return moment;
  }

  /** The hours as the store has written them. */
  storeHoursFor(type: HoursType): WeeklyHours | null | undefined {
    return type === 'pick_up' ? this.original_data.pick_up : this.original_data.delivery;
  }

  getClosedDays(): Date[] {
    return Object.values(this.work_hours).flatMap(({ closed, opening }) => (closed ? opening : []));
  }

  getOpenDays(orderType: HoursType): Date[] {
    return Object.values(this.week(orderType)).flatMap(({ closed, opening }) => (closed ? [] : dayOf(opening)));
  }

  /** The hours that can still be chosen on each day that has some. */
  getOpenSchedule(orderType: HoursType): HourList[] {
    const now = this.now;
    return this.getOpenDays(orderType)
      .map((day) => this.getFutureWorkHours({ date: day, time: day }, orderType))
      .filter((hours) => hours.join() !== 'Closed')
      .map((hours) => hours.filter((hour) => !(hour instanceof Date) || hour >= now));
  }

  isOpen(dateTime: DayAndTime, orderType: HoursType): boolean {
    return this.runsAt(this.toMoment(dateTime), orderType) !== undefined;
  }

  isOpenNow(orderType: HoursType = 'pick_up'): boolean {
    return this.isOpen({ date: this.now, time: 'Now' }, orderType);
  }

  /** The hours that go on now, as the store has written them. Those of yesterday may last beyond midnight. */
  getRunningHours(orderType: HoursType = 'pick_up'): DayHours | null | undefined {
    const running = this.runsAt(this.now, orderType);
    return running && this.storeHoursFor(orderType)?.[weekday(running.opening)];
  }

  getNextOpenTime(dateTime?: DayAndTime, orderType: HoursType = 'pick_up'): { date: Date; time: Date } | undefined {
    const moment = dateTime ? this.toMoment(dateTime) : this.now;
    // A store that opens on this weekday only opens next a week later.
    const opening = this.days(orderType, moment, 0, 7).find((day) => !day.closed && day.opening > moment)?.opening;
    return opening && { date: opening, time: opening };
  }

  /** "9:30", or "Monday, 9:30" where it is a day away. */
  getNextOpenTimeString(date: Date | undefined = this.getNextOpenTime()?.date): string | undefined {
    if (!date) return undefined;
    const time = `${date.getHours()}:${String(date.getMinutes()).padStart(2, '0')}`;
    return Math.abs(date.getTime() - this.now.getTime()) >= DAY_LENGTH ? `${WEEKDAY.format(date)}, ${time}` : time;
  }

  /** What can be chosen on a day: its whole hours, of today only those to come. The closing hour takes no orders. */
  getFutureWorkHours(dateTime: DayAndTime, orderType: HoursType): HourList {
    const now = this.now;
    const date = this.toMoment(dateTime);
    const isToday = dayOf(date).getTime() === dayOf(now).getTime();
    const hours = this.days(orderType, date, 0, 0)[0]!.range.hours.slice(0, -1);
    if (!isToday) return hours.length ? hours : ['Closed'];
    const running = this.runsAt(now, orderType);
    const takesOrders = running !== undefined && running.range.hours.at(-1)! > now;
    const list = [...(takesOrders ? (['Now'] as const) : []), ...hours.filter((hour) => hour > now)];
    return list.length ? list : ['Closed'];
  }

  private get now(): Date {
    return storeClock(this.timeZone);
  }

  private week(type: HoursType): WeekOfHours {
    const days = this.days(type, this.now, 0, 6);
    return Object.fromEntries(days.map((day) => [weekday(day.opening), day])) as WeekOfHours;
  }

  /** The hours that go on at a moment of this week. Those of the evening before may last beyond midnight. */
  private runsAt(moment: Date, type: HoursType): HoursOfDay | undefined {
    const isThisWeek = moment >= dayOf(this.now) && moment < dayOf(this.now, 7);
    return isThisWeek
      ? this.days(type, moment, -1, 0).find((day) => !day.closed && day.range.contains(moment))
      : undefined;
  }

  private days(type: HoursType, from: Date, first: number, last: number): HoursOfDay[] {
    const hours = this.storeHoursFor(type) ?? {};
    return Array.from({ length: last - first + 1 }, (_, index) => {
      const date = dayOf(from, first + index);
      return hoursOn(date, hours[weekday(date)] ?? {});
    });
  }
}
