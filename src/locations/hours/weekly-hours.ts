/** From Sunday on, like the days of a `Date`. */
export const DAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;
export type Day = (typeof DAYS)[number];

/** Times by a 24-hour clock: "09:00". A day that opens when it closes is a closed one. */
export interface OpeningTimes {
  readonly opening?: string | null;
  readonly closing?: string | null;
}

export interface DayHours extends OpeningTimes {
  readonly message?: string | null;
  /** The regular hours of a day that has others this week. */
  readonly original_hours?: OpeningTimes | null;
}

export type WeeklyHours = Readonly<Partial<Record<Day, DayHours | null>>>;

export const isOpen = (day: OpeningTimes | null | undefined): day is OpeningTimes =>
  (day?.opening || '') !== (day?.closing || '');
