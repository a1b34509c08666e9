/**
 * Says whether an answer tells how the carts are now. One update is on its way at a time, and is answered with the carts
 * as they are afterwards. A load changes nothing: whatever update was answered after its start knows at least as much.
 */
export class AnswerOrder {
  private clock = 0;
  private lastAnswer = 0;
  private latestLoad = 0;
  /** The update that has no answer yet; 0 when there is none. */
  private open = 0;

  startUpdate(): number {
    return (this.open = ++this.clock);
  }

  /** Whether the update's outcome still counts: the carts belong to the same customer. */
  endUpdate(update: number, succeeded: boolean): boolean {
    if (update !== this.open) return false;
    this.open = 0;
    if (succeeded) this.lastAnswer = ++this.clock;
    return true;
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

  /** Whether a change is on its way that no answer holds yet. */
  get isWaiting(): boolean {
    return this.open > 0;
  }

  /** The update under way belongs to somebody else's carts. */
  forget(): void {
    this.open = 0;
  }
}
