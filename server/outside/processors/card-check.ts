const LENGTHS = /^(4(\d{12}|\d{15}|\d{18})|3[47]\d{13}|(?!4|3[47])\d{16})$/;

/** Whether the digits can be a card number: each brand has its length, and the last digit follows from the others. */
export const passesCardCheck = (digits: string): boolean => {
  if (!LENGTHS.test(digits)) return false;
  const sum = [...digits].reverse().reduce((total, digit, index) => {
    const value = Number(digit) * (index % 2 ? 2 : 1);
    return total + (value > 9 ? value - 9 : value);
  }, 0);
  return sum % 10 === 0;
};

const BRANDS = [
  [/^4/, 'Visa', 'visa'],
  [/^(5[1-5]|2[2-7])/, 'Mastercard', 'mc'],
  [/^3[47]/, 'American Express', 'amex'],
  [/^6/, 'Discover', 'discover'],
] as const;

/** The card's brand, by name and in the short form of some processors. */
export const brandOf = (digits: string): readonly [name: string, short: string] => {
  const [, name, short] = BRANDS.find(([start]) => start.test(digits)) ?? [undefined, 'Card', 'card'];
  return [name, short];
};

/** Month and year of "07/30", "0730" or "7 / 2030"; nothing when it is no date. */
export const expiryOf = (text: string): { readonly month: number; readonly year: number } | undefined => {
  const [, month, year] = /^(\d{1,2})\s*\/?\s*(?:20)?(\d{2})$/.exec(text.trim()) ?? [];
  if (!month || !year || Number(month) < 1 || Number(month) > 12) return undefined;
  return { month: Number(month), year: 2000 + Number(year) };
};

export const isPast = ({ month, year }: { readonly month: number; readonly year: number }): boolean =>
  new Date(year, month) <= new Date();
