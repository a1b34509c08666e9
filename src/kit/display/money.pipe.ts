import { Pipe, PipeTransform } from '@angular/core';

// Made once: a page may show a thousand prices.
const dollars = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/** An amount as the whole store writes it: $1,250.00. Nothing for a missing one, and no minus before nothing. */
export const formatMoney = (amount: number | string | null | undefined): string =>
  amount == null || amount === '' || Number.isNaN(Number(amount))
    ? ''
    : dollars.format(Number(amount)).replace(/^-(?=[$0.]+$)/, '');

@Pipe({ name: 'money' })
export class MoneyPipe implements PipeTransform {
  transform(amount: number | string | null | undefined): string {
    return formatMoney(amount);
  }
}
