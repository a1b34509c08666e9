import { laterDay, storeDay } from '../../../shared/store-time';
import type { Criteria, ListFilterOption } from './list-filter';

/** Days as YYYY-MM-DD; empty where the range is open. */
export interface DayRange {
  readonly first: string;
  readonly last: string;
}

const fieldOf = ({ field = 'created_at' }: ListFilterOption): string => field;

/** What happened at a moment happened on a day of the user's own calendar. All else is a day already. */
const zoneOf = (field: string): 'UTC' | undefined => (field.endsWith('_at') ? undefined : 'UTC');

const startOf = (day: string, field: string): number => Date.parse(`${day}T00:00${zoneOf(field) ? 'Z' : ''}`);

const dayAt = (value: unknown, field: string, shift: number): string => {
  const time = typeof value === 'string' ? Date.parse(value) : NaN;
  return Number.isNaN(time) ? '' : storeDay(new Date(time + shift), zoneOf(field));
};

/** The server leaves both bounds out, so they lie just outside of the chosen days. */
function boundsFor(option: ListFilterOption, { first, last }: DayRange): Criteria {
  const field = fieldOf(option);
  return {
    ...(first && { [`${field}_gt`]: new Date(startOf(first, field) - 1).toISOString() }),
    ...(last && { [`${field}_lt`]: new Date(startOf(laterDay(last, 1), field)).toISOString() }),
  };
}

/** The days that were chosen. Bounds of another field, or without a readable date, count for nothing. */
export function daysOf(option: ListFilterOption, bounds: Criteria = option.additionalRansack ?? {}): DayRange {
  const field = fieldOf(option);
  return { first: dayAt(bounds[`${field}_gt`], field, 1), last: dayAt(bounds[`${field}_lt`], field, -1) };
}

/** The option with those days chosen. Without any it chooses nothing. */
export function withDays(option: ListFilterOption, days: DayRange): ListFilterOption {
  const additionalRansack = boundsFor(option, days);
  const active = Object.keys(additionalRansack).length > 0;
  return { ...option, active, additionalRansack: active ? additionalRansack : undefined };
}
