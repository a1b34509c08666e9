/** A card typed into our own fields, in the phone app only. */
export interface LocalCard {
  readonly number: string;
  readonly expirationDate: string;
  readonly cvv: string;
}

export const NO_CARD: LocalCard = { number: '', expirationDate: '', cvv: '' };

/** American Express writes its numbers in groups of 4, 6 and 5, everybody else in fours. */
export function formatCardNumber(text: string): string {
  const digits = text.replace(/\D/g, '');
  const [, first, second = '', rest = ''] = /^(3[47]\d\d)(\d{1,6})(\d*)$/.exec(digits) ?? [];
  const groups = first ? [first, second, rest] : (digits.match(/\d{1,4}/g) ?? []);
  return groups.filter(Boolean).join(' ');
}

/** Month and year, as people write them: "0930", "9/30" and "09-2030" are the same. The slash comes by itself. */
export function formatExpiry(text: string): string {
  const [typed = '', ...later] = text.replace(/^\D+|\s+$/g, '').split(/\D+/);
  // No month but a single digit begins with more than a one, and none is the thirteenth: "130" is January 2030.
  const length = typed[0]! > '1' || Number(typed.slice(0, 2)) > 12 ? 1 : 2;
  const month = typed.slice(0, length);
  if (!month || (month.length < length && !later.length)) return month;
  const year = (typed.slice(length) + later.join('')).replace(/^20(?=\d)/, '');
  return `${month.padStart(2, '0')}/${year.slice(0, 2)}`;
}

/** Month and year as the encryption wants them; nothing while one of them is missing. */
export function expiryParts(text: string): { readonly month: string; readonly year: string } | undefined {
  const [month = '', year = ''] = text.split('/').map((part) => part.trim());
  if (!/^(0?[1-9]|1[0-2])$/.test(month) || !/^(\d\d|\d{4})$/.test(year)) return undefined;
  return { month, year: year.length === 2 ? `20${year}` : year };
}

const digitsIn = (text: string): number => text.replace(/\D/g, '').length;

/**
 * Writes a field's text in its form while it is typed. Whoever mends a digit in the middle goes on typing there, and
 * what is deleted stays away.
 */
export function formatWhileTyping(field: HTMLInputElement, event: Event, format: (text: string) => string): string {
  if (!(event as InputEvent).inputType?.startsWith('insert')) return field.value;
  const { value, selectionStart } = field;
  // Another month before "/30" begins with one digit, which isn't all of it yet.
  if (selectionStart! < 3 && value[selectionStart!] === '/') return value;
  const text = format(value);
  if (text === value) return value;
  const before = digitsIn(value.slice(0, selectionStart ?? value.length));
  field.value = text;
  if (selectionStart !== null && selectionStart < value.length) {
    let caret = 0;
    for (let seen = 0; seen < before; caret++) if (/\d/.test(text[caret]!)) seen++;
    field.setSelectionRange(caret, caret);
  }
  return text;
}
