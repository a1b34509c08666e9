/**
 * Says which of several overlapping answers tells how the carts are now.
 *
 * Updates are answered with the carts as they are afterwards, so the answer of a later one holds what the earlier ones
 * did. A load changes nothing: whatever update was answered after its start knows at least as much.
 */
export class AnswerOrder {
  private clock = 0;
  private newest = 0;
  private lastAnswer = 0;
  private latestLoad = 0;
  private readonly open = new Set<number>();

  startUpdate(): number {
    this.open.add(++this.clock);
    return this.clock;
  }

  /** Whether the update's outcome still counts: no later one has been answered, and the customer is the same. */
  endUpdate(update: number, succeeded: boolean): boolean {
    const counts = this.open.delete(update) && update > this.newest;
    if (counts && succeeded) {
      this.newest = update;
      this.lastAnswer = ++this.clock;
    }
    return counts;
  }

  startLoad(): number {
    return (this.latestLoad = ++this.clock);
  }

  isLatestLoad(load: number): boolean {
    return load === this.latestLoad;
  }

  /** Whether a load's answer is news. */
  loadCounts(load: number): boolean {
    return this.isLatestLoad(load) && load > this.lastAnswer;
  }

  /** Whether changes are on their way that the newest answer does not hold yet. */
  get isWaiting(): boolean {
    return [...this.open].some((update) => update > this.newest);
  }

  /** The updates under way belong to somebody else's carts. */
  forget(): void {
    this.open.clear();
  }
}
