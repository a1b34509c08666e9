export const MoneyUtil = {
  /** The number in a text such as "$1,250.50"; not a number when there is none. */
  formatMoneyToValidNumber: (text?: string | null): number => parseFloat((text ?? '').replace(/[^\d.-]/g, '')),
};
