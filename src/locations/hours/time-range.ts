const HOUR = 3_600_000;

const wholeHour = (time: Date): Date => {
  const hour = new Date(time);
  hour.setMinutes(0, 0, 0);
  return hour;
};

/** From one moment to another, both included. */
export class TimeRange {
  constructor(
    readonly start: Date,
    readonly end: Date,
  ) {}

  contains(time: Date): boolean {
    return time >= this.start && time <= this.end;
  }

  /** Whether it goes on now. */
  get isCurrent(): boolean {
    return this.contains(new Date());
  }

  /** Each whole hour, from that in which it begins to that in which it ends. */
  get hours(): Date[] {
    const [first, last] = [wholeHour(this.start), wholeHour(this.end)];
    const count = Math.round((last.getTime() - first.getTime()) / HOUR) + 1;
    return Array.from({ length: count }, (_, index) => new Date(first.getTime() + index * HOUR));
  }
}
