import { Logger } from '../../shared/logger';

type Report<T> = (tracker: T) => void;

/** The reports to one tracker. They wait until the page has said whom to send them to, and for the tracker's code. */
export class TrackerQueue<T> {
  private waiting: Report<T>[] | undefined = [];
  private tracker?: Promise<T>;

  constructor(private load: () => Promise<T>) {}

  get isRunning(): boolean {
    return !this.waiting;
  }

  add(report: Report<T>): void {
    if (this.waiting) this.waiting.push(report);
    else this.sendSoon(report);
  }

  /** Sends what has waited, in its order. From now on nothing waits any more. */
  run(): void {
    const reports = this.waiting ?? [];
    this.waiting = undefined;
    reports.forEach((report) => this.sendSoon(report));
  }

  /** Sends a report past the queue. A tracker that fails, or never comes, must not disturb the shop. */
  send(report: Report<T>): void {
    this.tracker ??= this.load().catch((failure: unknown) => {
      // The next report tries again.
      this.tracker = undefined;
      throw failure;
    });
    this.tracker.then(report).catch((failure: unknown) => Logger.error('[AnalyticsManager] A report failed:', failure));
  }

  /** A page names its trackers one after the other, and a sale is for all of them. */
  private sendSoon(report: Report<T>): void {
    queueMicrotask(() => this.send(report));
  }

  replaceTracker(load: () => Promise<T>): void {
    this.load = load;
    this.tracker = undefined;
  }
}
