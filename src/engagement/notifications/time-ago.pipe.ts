/*
 * Turns a timestamp into a rough English phrase, by comparing the time elapsed with a table of
 * units.
 */
import { Pipe, type PipeTransform } from '@angular/core';

const DAY_MS = 24 * 60 * 60 * 1000;
/**
 * Longest first, because the first unit that fits is taken.
 */
const UNITS = [
  ['a year', 'years', 365 * DAY_MS],
  ['a month', 'months', 30 * DAY_MS],
  ['a week', 'weeks', 7 * DAY_MS],
  ['a day', 'days', DAY_MS],
  ['an hour', 'hours', DAY_MS / 24],
  ['a minute', 'minutes', DAY_MS / 24 / 60],
] as const;

/** How long ago something was, in the largest unit that fits. */
@Pipe({ name: 'timeAgo' })
export class TimeAgoPipe implements PipeTransform {
  transform(time: string | null | undefined): string {
    // An unparsable time gives NaN and a future one a negative number; neither reaches a unit.
    const elapsed = Date.now() - Date.parse(time ?? '');
    const unit = UNITS.find(([, , length]) => elapsed >= length);
    if (!unit) return 'moments ago';
    const [one, many, length] = unit;
    const count = Math.round(elapsed / length);
    return `${count === 1 ? one : `${count} ${many}`} ago`;
  }
}
