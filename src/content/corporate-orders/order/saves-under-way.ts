import { Injectable, computed, signal } from '@angular/core';

/**
 * What the steps of one order are still sending. A step may be gone when its answer comes, and the next one must not
 * show or place what the server does not have.
 */
@Injectable()
export class SavesUnderWay {
  private readonly open = signal<readonly Promise<unknown>[]>([]);

  readonly isSaving = computed(() => this.open().length > 0);

  /** Counts the work until it ends, well or not. */
  add(work: Promise<unknown>): void {
    this.open.update((open) => [...open, work]);
    const end = () => this.open.update((open) => open.filter((other) => other !== work));
    work.then(end, end);
  }

  /** Waits until everything has been answered, also what is sent meanwhile. */
  async settled(): Promise<void> {
    while (this.open().length) await Promise.allSettled(this.open());
  }
}
