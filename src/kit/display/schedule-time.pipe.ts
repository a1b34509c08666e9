import { Injectable, Pipe, PipeTransform, inject } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { DeliveryWindow, asDate } from './delivery-window';

const timeOfDay = (date: Date, timeZone: string | undefined) =>
  date.toLocaleTimeString('en-US', { hour: '2-digit', minute: '2-digit', timeZone }).replace(/\s/g, ' ').toLowerCase();

/**
 * The hours of a delivery or pick-up window, on the store's clock: "09:00 am - 05:30 pm". Code that calls it lists it
 * among its providers.
 */
@Injectable()
@Pipe({ name: 'scheduleTime' })
export class ScheduleTimePipe implements PipeTransform {
  private readonly config = inject(SellerConfig);

  /** By default on the clock of the store that sells. */
  transform(window: DeliveryWindow | null | undefined, timeZone = this.config.merchantTimezone): string {
    if (typeof window === 'string') return window;
    const edges = [asDate(window, 'start'), asDate(window, 'end')];
    if (!edges.every((edge) => edge !== undefined)) return '';
    if (edges.some((edge) => isNaN(edge.getTime()))) return 'Closed';
    return edges.map((edge) => timeOfDay(edge, timeZone)).join(' - ');
  }
}
