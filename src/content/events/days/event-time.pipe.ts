import { Pipe, type PipeTransform } from '@angular/core';
import { type Period, byStoreClock, lastsSeveralDays, zoneAt } from './event-clock';

type EventTimes = Period & { readonly all_day?: boolean };

const CLOCK = { hour: 'numeric', minute: '2-digit' } as const;
const DAY = { weekday: 'short', month: 'short', day: 'numeric' } as const;

/**
 * When an event takes place, by the store's clock: its day, or with the second value true its hours. The day of one that
 * lasts several days holds the hours too.
 */
@Pipe({ name: 'eventTime' })
export class EventTimePipe implements PipeTransform {
  transform(event: EventTimes | null | undefined, timeOnly = false): string {
    if (!event) return '';
    const { start_time, end_time, all_day } = event;
    const zone = zoneAt(start_time);
    if (timeOnly) {
      if (all_day) return 'All Day';
      const hours = new Set([start_time, end_time].map((time) => byStoreClock(time, CLOCK)).filter(Boolean));
      return [[...hours].join(' - '), zone].join(' ').trim();
    }
    const end = { ...DAY, year: 'numeric' } as const;
    if (!lastsSeveralDays(event)) return byStoreClock(end_time ?? start_time, end);
    return `${byStoreClock(start_time, { ...DAY, ...CLOCK })} - ${byStoreClock(end_time, { ...end, ...CLOCK })} ${zone}`;
  }
}

/** Day and hours in one line. */
export function eventTimes(event: EventTimes): string {
  const pipe = new EventTimePipe();
  const day = pipe.transform(event);
  return day && !lastsSeveralDays(event) ? `${day}, ${pipe.transform(event, true)}` : day;
}
