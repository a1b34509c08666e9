import type { ScheduleWindow } from '../../../core/rest/answers';

interface Day {
  readonly name: string;
  readonly windows: readonly ScheduleWindow[];
}

/** The windows under the names of their days, in the store's order. */
export function daysOf(
  windows: readonly ScheduleWindow[] | undefined,
  nameOf: (window: ScheduleWindow) => string,
): readonly Day[] {
  const days = new Map<string, ScheduleWindow[]>();
  for (const window of windows ?? []) {
    const name = nameOf(window);
    days.set(name, [...(days.get(name) ?? []), window]);
  }
  return [...days].map(([name, windowsOfDay]) => ({ name, windows: windowsOfDay }));
}
