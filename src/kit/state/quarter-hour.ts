import { signal } from '@angular/core';

const quarterNow = () => Math.floor(Date.now() / 900_000);

let quarter: ReturnType<typeof signal<number>> | undefined;

/**
 * Which quarter of an hour it is, counted, for words that are true for a time, such as "today". Midnight begins one in
 * every time zone. Pages stay open for days, and phones sleep meanwhile.
 */
export function quarterHour(): number {
  if (!quarter) {
    const current = (quarter = signal(quarterNow()));
    const look = () => current.set(quarterNow());
    setInterval(look, 60_000);
    document.addEventListener('visibilitychange', look);
  }
  return quarter();
}
