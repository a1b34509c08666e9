import { Pipe, type PipeTransform } from '@angular/core';

/** The month for which prices are asked. */
export type PricingPeriod = 'previous' | 'current' | 'next';

const MONTHS_AHEAD: Readonly<Record<PricingPeriod, number>> = { previous: -1, current: 0, next: 1 };

/** The name of a pricing period's month, seen from a date. */
@Pipe({ name: 'nextMonthPricing' })
export class NextMonthPricingPipe implements PipeTransform {
  transform(date: Date, period: string): string {
    if (!Object.hasOwn(MONTHS_AHEAD, period)) return '';
    // From the first of the month on, since not every month has a 31st.
    const month = new Date(date.getFullYear(), date.getMonth() + MONTHS_AHEAD[period as PricingPeriod], 1);
    return new Intl.DateTimeFormat(undefined, { month: 'long' }).format(month);
  }
}
