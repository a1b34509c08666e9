import type { ScheduleWindow } from '../../../core/rest/answers';

export interface ChosenWindow {
  readonly window: ScheduleWindow;
  /** A later day than those that the store lists. */
  readonly isByHand: boolean;
}

const isSame = (one: ScheduleWindow, other: ScheduleWindow): boolean =>
  typeof one === 'string' || typeof other === 'string'
    ? one === other
    : one.start === other.start && one.end === other.end;

const liesAhead = (window: ScheduleWindow): boolean =>
  typeof window !== 'string' && new Date(window.start).getTime() > Date.now();

/** The chosen window as long as it can be had, else the first on offer. */
export function windowInForce(
  offered: readonly ScheduleWindow[] | undefined,
  chosen: ChosenWindow | undefined,
): ScheduleWindow | undefined {
  if (chosen?.isByHand && liesAhead(chosen.window)) return chosen.window;
  if (!offered) return chosen?.window;
  return offered.find((window) => chosen && isSame(window, chosen.window)) ?? offered[0];
}
