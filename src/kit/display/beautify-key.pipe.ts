/*
 * Makes labels of keys, singly or as a list: the pipe hands empty input back as it came and leaves
 * the wording to `beautify`.
 */
import { Pipe, PipeTransform } from '@angular/core';

const INITIALISMS = ['sku', 'upc'];

export function beautify(key: string | number): string {
  const text = String(key).replaceAll('_', ' ');
  // Comes before the general rule, which would make "Sku" of "sku".
  if (INITIALISMS.includes(text.toLowerCase())) return text.toUpperCase();
  if (text === text.toUpperCase()) return text;
  // Capitals inside a word are lost: "paymentState" becomes "Paymentstate".
  return text.replace(/\S+/g, (word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase());
}

/** A server's key as a label: `payment_state` as "Payment State". */
@Pipe({ name: 'beautifyKey' })
export class BeautifyKeyPipe implements PipeTransform {
  transform(key: string | number): string;
  transform(keys: readonly (string | number)[]): string[];
  transform(empty: null | undefined): null | undefined;
  transform(
    key: string | number | readonly (string | number)[] | null | undefined,
  ): string | string[] | null | undefined;
  transform(key: string | number | readonly (string | number)[] | null | undefined) {
    if (key === null || key === undefined || key === '') return key;
    return typeof key === 'object' ? key.map(beautify) : beautify(key);
  }
}
