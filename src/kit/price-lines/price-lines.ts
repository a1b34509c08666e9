import type { PriceDescriptor } from '../../core/rest/answers';

/** All discounts of a list, shown as one block. */
export interface DiscountGroup {
  readonly title: 'Discounts';
  /** One for each title. */
  readonly discounts: readonly PriceDescriptor[];
  /** What all of them save together, when the server says so. */
  readonly total?: PriceDescriptor;
}

export type PriceLine = PriceDescriptor | DiscountGroup;

export const isDiscountGroup = (line: PriceLine): line is DiscountGroup => 'discounts' in line;

/** Store credit counts as a discount too. */
export const isDiscountType = ({ key }: PriceDescriptor): boolean => /_(discount_amount|credit_used)$/.test(key ?? '');

/** What is paid in the end. */
export const totalLine = (lines: readonly PriceDescriptor[] | null | undefined): PriceDescriptor | undefined =>
  lines?.find(({ key, title }) => key === 'total_amount' || title === 'Total');

const isNothing = ({ value }: PriceDescriptor): boolean => value === '$0.00';

export const costsAnything = (lines: readonly PriceDescriptor[] | null | undefined): boolean => {
  const total = totalLine(lines);
  return Boolean(total && !isNothing(total));
};

const isSavingsTotal = ({ title }: PriceDescriptor) => title === 'Total Savings';

/** The server's lines as they are shown: its discounts stand together, before the first line that follows one. */
export function buildDescriptors(lines: readonly PriceDescriptor[] | null | undefined): PriceLine[] {
  const all = lines ?? [];
  const reductions = all.filter(isDiscountType);
  const discounts = reductions.filter(
    (line, place) => !isSavingsTotal(line) && place === reductions.findIndex(({ title }) => title === line.title),
  );
  const firstDiscount = all.findIndex((line) => line === discounts[0]);
  const place = all.findIndex((line, index) => firstDiscount >= 0 && index > firstDiscount && !isDiscountType(line));
  return all.flatMap((line, index): PriceLine[] => {
    if (isDiscountType(line)) return [];
    if (index !== place) return [line];
    return [{ title: 'Discounts', discounts, total: reductions.findLast(isSavingsTotal) }, line];
  });
}

/** Leaves out lines of nothing, but for those that are named. */
export const onlyNonZeros = <T extends PriceLine>(lines: readonly T[], keysToKeep: readonly string[] = []): T[] =>
  lines.filter((line) => isDiscountGroup(line) || !isNothing(line) || keysToKeep.includes(line.key ?? ''));
