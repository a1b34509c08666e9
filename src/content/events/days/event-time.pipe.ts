import { Pipe, type PipeTransform } from '@angular/core';
import type { EventRecord, Identifier } from '../../../core/rest/answers';
import { byStoreClock, lastsSeveralDays, zoneAt, zoneOf } from './event-clock';

type EventTimes = Partial<EventRecord>;

const CLOCK = { hour: 'numeric', minute: '2-digit' } as const;
const DAY = { weekday: 'short', month: 'short', day: 'numeric' } as const;

/**
 * When an event takes place, by the clock of the place: its day, or with the second value true its hours. The day of one
 * that lasts several days holds the hours too. The third value names one of several stores.
 */
@Pipe({ name: 'eventTime' })
export class EventTimePipe implements PipeTransform {
  transform(event: EventTimes | null | undefined, timeOnly = false, storeId?: Identifier): string {
    if (!event) return '';
    const { start_time, end_time, all_day } = event;
    const timeZone = zoneOf(event, storeId);
    const [clock, day] = [CLOCK, DAY].map((form) => ({ ...form, timeZone }));
    const zone = zoneAt(start_time, timeZone);
    if (timeOnly) {
      if (all_day) return 'All Day';
      const hours = new Set([start_time, end_time].map((time) => byStoreClock(time, clock!)).filter(Boolean));
      return [[...hours].join(' - '), zone].join(' ').trim();
    }
    const end = { ...day, year: 'numeric' } as const;
    if (!lastsSeveralDays(event, timeZone)) return byStoreClock(end_time ?? start_time, end);
    return `${byStoreClock(start_time, { ...day, ...clock })} - ${byStoreClock(end_time, { ...end, ...clock })} ${zone}`;
  }
}

/** Day and hours in one line. */
export function eventTimes(event: EventTimes, storeId?: Identifier): string {
  const pipe = new EventTimePipe();
  const day = pipe.transform(event, false, storeId);
  const isLong = lastsSeveralDays(event, zoneOf(event, storeId));
  return day && !isLong ? `${day}, ${pipe.transform(event, true, storeId)}` : day;
}
