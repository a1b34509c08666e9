/**
 * Lets the server be asked one thing about the carts at a time. Side by side, it may carry out the older of two changes
 * last, and as each sends its whole cart, the newer one would be undone. And what is read beside a change may be how the
 * carts were before it.
 */
export class CartQueue {
  private last: Promise<unknown> = Promise.resolve();

  /** Does it once everything before it has ended. It must not wait for a later turn itself. */
  inTurn<T>(work: () => Promise<T>): Promise<T> {
    const outcome = this.last.then(work);
    this.last = outcome.catch(() => undefined);
    return outcome;
  }

  /** What is on its way belongs to somebody else's carts, or to another page. What comes now waits for none of it. */
  forget(): void {
    this.last = Promise.resolve();
  }
}
