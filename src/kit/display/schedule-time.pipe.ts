import { Injectable, Pipe, PipeTransform } from '@angular/core';
import { DeliveryWindow, asDate } from './delivery-window';

const twoDigits = (value: number) => String(value).padStart(2, '0');

const timeOfDay = (date: Date) => {
  const hours = date.getHours();
  return `${twoDigits(hours % 12 || 12)}:${twoDigits(date.getMinutes())} ${hours < 12 ? 'am' : 'pm'}`;
};

/** The hours of a delivery or pick-up window: "09:00 am - 05:30 pm". Code that calls it lists it among its providers. */
@Injectable()
@Pipe({ name: 'scheduleTime' })
export class ScheduleTimePipe implements PipeTransform {
  transform(window: DeliveryWindow | null | undefined): string {
    if (typeof window === 'string') return window;
    const edges = [asDate(window, 'start'), asDate(window, 'end')];
    if (!edges.every((edge) => edge !== undefined)) return '';
    return edges.some((edge) => isNaN(edge.getTime())) ? 'Closed' : edges.map(timeOfDay).join(' - ');
  }
}
