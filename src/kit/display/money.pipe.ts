import { Pipe, PipeTransform } from '@angular/core';

/** The browser's own formatter would hold up the first price on a slow phone: it reads its tables of all languages. */
function dollars(amount: number): string {
  // Rounded by its digits, as people do: in binary, 1.005 is a little less.
  const cents = Math.round(Number(`${amount.toFixed(8)}e2`));
  return `$${(cents / 100).toFixed(2).replace(/\B(?=(\d{3})+\.)/g, ',')}`;
}

/** An amount as the whole store writes it: $1,250.00. Nothing for a missing one, and no minus before nothing. */
export const formatMoney = (amount: number | string | null | undefined): string => {
  if (amount == null || amount === '' || Number.isNaN(Number(amount))) return '';
  const sum = dollars(Math.abs(Number(amount)));
  return Number(amount) < 0 && sum !== '$0.00' ? `-${sum}` : sum;
};

/** Without cents where there are none: $50, $12.50. */
export const shortMoney = (amount: number | string | null | undefined): string =>
  formatMoney(amount).replace(/\.00$/, '');

@Pipe({ name: 'money' })
export class MoneyPipe implements PipeTransform {
  transform(amount: number | string | null | undefined, form?: 'short'): string {
    return form ? shortMoney(amount) : formatMoney(amount);
  }
}
