import type { ScheduleWindow } from '../../../core/rest/answers';

export interface ChosenWindow {
  readonly window: ScheduleWindow;
  /** A later day than those that the store lists. */
  readonly isByHand: boolean;
}

export interface TimeQuestion {
  /** What the store offers; nothing until it has said so. */
  readonly offered: readonly ScheduleWindow[] | undefined;
  readonly chosen: ChosenWindow | undefined;
  /** How and where to the order goes, as text: elsewhere the store has other times. Nothing where nobody reads them. */
  readonly way: string | undefined;
}

export interface OrderTime {
  /** What the order is for. */
  readonly window?: ScheduleWindow;
  /** What it was for, as long as nothing else was chosen: the store does not offer that any more. */
  readonly gone?: ScheduleWindow;
}

const isSame = (one: ScheduleWindow, other: ScheduleWindow): boolean =>
  typeof one === 'string' || typeof other === 'string'
    ? one === other
    : one.start === other.start && one.end === other.end;

const liesAhead = (window: ScheduleWindow): boolean =>
  typeof window !== 'string' && new Date(window.start).getTime() > Date.now();

/**
 * The chosen window, else the first on offer. Whoever has read it has agreed to it: once it is gone, no other one takes its
 * place unasked.
 */
export function orderTime(
  { offered, chosen, way }: TimeQuestion,
  before?: { readonly source: TimeQuestion; readonly value: OrderTime },
): OrderTime {
  if (chosen?.isByHand && liesAhead(chosen.window)) return { window: chosen.window };
  const read = way && before?.source.way === way ? (before.value.window ?? before.value.gone) : undefined;
  const wanted = chosen?.window ?? read;
  if (!offered || !wanted) return { window: wanted ?? offered?.[0] };
  const window = offered.find((one) => isSame(one, wanted));
  return window ? { window } : { gone: wanted };
}
