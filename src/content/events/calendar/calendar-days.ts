import type { Event } from '../../../kit/sold/event';
import { asInStore } from '../days/event-clock';
import type { CalendarParams } from '../page/event-filters';

/** What one sees of an event on one of its days: whether it starts, ends, or goes on. */
export type LineType = 'continuous' | 'same-day' | 'end-today' | 'starts-today' | 'ends-and-starts';

export interface SummaryEntry {
  readonly event: Event;
  readonly lineType: LineType;
}

export interface CalendarDay {
  readonly date: Date;
  /** It belongs to the month before or after. */
  readonly muted: boolean;
  readonly isToday: boolean;
  readonly completeEvents: readonly Event[];
  /** The two lines of the day; the first may be taken by what goes on from the day before. */
  readonly summaryEvents: readonly (SummaryEntry | undefined)[];
  readonly seeMore: boolean;
}

interface Span {
  readonly event: Event;
  readonly from: number;
  readonly to: number;
}

const LINES = 2;

const dayAfter = (date: Date, days = 1): Date => new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);

/** One that ends before it starts lasts a moment. */
function spanOf(event: Event): Span {
  const from = asInStore(event.start_time).getTime();
  return { event, from, to: Math.max(from, asInStore(event.end_time).getTime() || from) };
}

/**
 * The days of whole weeks with their events, by the clock of the store.
 *
 * @param joinsLines where an event ends, the next one may start on the same line
 */
export function calendarDays(events: readonly Event[], range: CalendarParams, joinsLines: boolean): CalendarDay[] {
  const spans = events.map(spanOf);
  const last = asInStore(range.end_time).getTime();
  const shownMonth = new Date(range.year, range.month).getMonth();
  const today = asInStore(new Date()).toDateString();
  const days: CalendarDay[] = [];
  for (let date = asInStore(range.start_time); date.getTime() < last; date = dayAfter(date)) {
    const [start, end] = [date.getTime(), dayAfter(date).getTime()];
    const ofDay = spans.filter(({ from, to }) => from < end && (to > start || from >= start));
    days.push({
      date,
      muted: date.getMonth() !== shownMonth,
      isToday: date.toDateString() === today,
      completeEvents: ofDay.map(({ event }) => event),
      summaryEvents: linesOf(ofDay, start, end, joinsLines),
      seeMore: ofDay.length > LINES,
    });
  }
  return days;
}

function linesOf(
  ofDay: readonly Span[],
  start: number,
  end: number,
  joinsLines: boolean,
): CalendarDay['summaryEvents'] {
  const continuing = ofDay.filter(({ from }) => from < start).slice(0, LINES);
  const fresh = ofDay.filter(({ from }) => from >= start);
  return Array.from({ length: LINES }, (_, line) => {
    const span = continuing[line] ?? fresh.shift();
    if (!span) return undefined;
    const endsToday = span.to <= end;
    if (span.from >= start) return { event: span.event, lineType: endsToday ? 'same-day' : 'starts-today' };
    if (!endsToday) return { event: span.event, lineType: 'continuous' };
    if (!fresh.length) return { event: span.event, lineType: 'end-today' };
    if (joinsLines) fresh.shift();
    return { event: span.event, lineType: 'ends-and-starts' };
  });
}
