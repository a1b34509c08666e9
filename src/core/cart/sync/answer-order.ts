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
  /** The carts that were changed since nothing was on its way. */
  private readonly changed = new Set<string>();
  private isMixedUp = false;

  startUpdate(cart: string): number {
    this.changed.add(cart);
    this.open.add(++this.clock);
    return this.clock;
  }

  /** Whether the update's outcome still counts: no later one has been answered, and the customer is the same. */
  endUpdate(update: number, succeeded: boolean): boolean {
    const isOpen = this.open.delete(update);
    const counts = isOpen && update > this.newest;
    this.isMixedUp ||= isOpen && !counts;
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

  /**
   * The carts of which only the server knows how they are: answers came in another order than their updates were sent
   * in, and the changes may have been made in that order too. Names them once, when nothing is on its way any more.
   */
  takeDoubtful(): string[] {
    if (this.open.size) return [];
    const doubtful = this.isMixedUp ? [...this.changed] : [];
    this.changed.clear();
    this.isMixedUp = false;
    return doubtful;
  }

  /** The updates under way belong to somebody else's carts. */
  forget(): void {
    this.open.clear();
    this.takeDoubtful();
  }
}
