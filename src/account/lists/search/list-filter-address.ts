import { daysOf, withDays } from './day-range';
import { CUSTOM, type Criteria, type ListFilter, type ListFilterOption, activeOptions } from './list-filter';

/** How a range of days stands in the address: JSON text, encoded so that its commas part nothing. */
interface WrittenRange {
  readonly label: string;
  readonly additionalRansack?: Criteria;
}

function rangeIn(text: string): WrittenRange | undefined {
  try {
    const value = JSON.parse(decodeURIComponent(text)) as Partial<WrittenRange> | null;
    return typeof value?.label === 'string' ? (value as WrittenRange) : undefined;
  } catch {
    return undefined;
  }
}

/**
 * A range keeps its days and nothing else: whoever writes a link could otherwise hide conditions in it, by which the
 * list would hold other records than its filters say.
 */
function readRange(option: ListFilterOption, ranges: readonly (WrittenRange | undefined)[]): ListFilterOption {
  const range = ranges.find((one) => one?.label === option.label);
  const { first, last } = daysOf(option, range?.additionalRansack ?? {});
  const isTurned = first && last && first > last;
  return withDays(option, isTurned ? { first: last, last: first } : { first, last });
}

/** The filter with those options chosen that its value in the address names. */
export function readFilter(filter: ListFilter, value = ''): ListFilter {
  const texts = rangeIn(value) ? [value] : value.split(',');
  const ranges = texts.map(rangeIn);
  let isTaken = false;
  const options = filter.options.map((option) => {
    if (isTaken) return { ...option, active: false };
    const read =
      option.key === CUSTOM ? readRange(option, ranges) : { ...option, active: texts.includes(option.label) };
    isTaken = Boolean(filter.singleValue && read.active);
    return read;
  });
  return { ...filter, options };
}

/** The chosen options as the address names them; empty for none. */
export const writeFilter = (filter: ListFilter): string =>
  activeOptions(filter)
    .filter(({ key, additionalRansack }) => key !== CUSTOM || additionalRansack)
    .map(({ key, label, additionalRansack }) =>
      key === CUSTOM ? encodeURIComponent(JSON.stringify({ label, additionalRansack })) : label,
    )
    .join(',');
