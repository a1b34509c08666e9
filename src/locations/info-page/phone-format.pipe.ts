import { Pipe, PipeTransform } from '@angular/core';

const GAP = String.raw`[.\-\s]*`;
/** A leading "1" is the country's only when ten digits follow it. */
const NORTH_AMERICAN = new RegExp(
  String.raw`^\+?(1(?=(?:\D*\d){10}$))?${GAP}\(?(\d{3})\)?${GAP}(\d{3})[.\-\s)]*(\d{4})$`,
);

/** "212.555.1234" as "(212) 555 - 1234", or its digits alone. Numbers of other countries stay as they are. */
@Pipe({ name: 'phoneFormat' })
export class PhoneFormatPipe implements PipeTransform {
  transform(value: unknown, digitsOnly = false): string {
    if (typeof value !== 'string' || !value) return 'missing';
    const [, country = '', area, exchange, line] = NORTH_AMERICAN.exec(value) ?? [];
    if (!area) return value;
    return digitsOnly ? `${country}${area}${exchange}${line}` : `${country} (${area}) ${exchange} - ${line}`.trim();
  }
}
