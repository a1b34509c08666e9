import { Pipe, type PipeTransform } from '@angular/core';
import { dayNumber } from '../../shared/store-time';

interface Period {
  readonly start_time?: string;
  readonly end_time?: string | null;
}

const timeOfDay = (date: Date): number => date.getTime() - new Date(date).setHours(0, 0, 0, 0);

/** How far away an event is, by the clock of the customer's device. */
@Pipe({ name: 'eventStatus' })
export class EventStatusPipe implements PipeTransform {
  transform(event: Period): string {
    const now = new Date();
    const start = new Date(event.start_time ?? '');
    // One that ends before it starts lasts a moment.
    const end = new Date(Math.max(start.getTime(), Date.parse(event.end_time ?? '') || start.getTime()));
    if (start <= now && now <= end) return 'Happening now';
    const fullDays = dayNumber(end) - dayNumber(now) - (timeOfDay(end) < timeOfDay(now) ? 1 : 0);
    if (fullDays > 30) return 'Future';
    if (fullDays > 7) return 'Next 30 days';
    if (now > end) return 'Past';
    return dayNumber(start) === dayNumber(now) ? 'Today' : 'Next 7 days';
  }
}
