/** "12,50" is an amount with cents, "1,250" is more than a thousand. */
const withPoint = (text: string): string => (/,\d{1,2}\s*$/.test(text) ? text.replace(/,(?=[^,]*$)/, '.') : text);

/** Nobody can pay less than a cent, and sums of dollars come out a hair beside it. */
export const wholeCents = (amount: number): number => Math.round(amount * 100) / 100;

export const MoneyUtil = {
  /** The number in a text such as "$1,250.50"; not a number when there is none. */
  formatMoneyToValidNumber: (text?: string | null): number => parseFloat(withPoint(text ?? '').replace(/[^\d.-]/g, '')),
};

/** An amount in a text, in whole cents. */
export const readDollars = (text?: string | null): number => wholeCents(MoneyUtil.formatMoneyToValidNumber(text));
