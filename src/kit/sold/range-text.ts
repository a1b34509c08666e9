import { shortMoney } from '../display/money.pipe';

type Limit = number | null | undefined;

/** What a price may be: "$25 - $200". Some stores leave an end open: "from $25". */
export function rangeText(least: Limit, most: Limit): string {
  const textOf = (limit: Limit) => (limit && Number.isFinite(limit) ? shortMoney(limit) : '');
  const [from, to] = [textOf(least), textOf(most)];
  if (from && to) return `${from} - ${to}`;
  return from ? `from ${from}` : to && `up to ${to}`;
}
