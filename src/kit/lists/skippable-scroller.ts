import { computed, signal } from '@angular/core';
import { Logger } from '../../shared/logger';
import type { Envelope } from '../../shared/result-codes';

/** A request for a page of a list, as the older client makes it. */
interface PagedCall {
  skip(count: number): PagedCall;
  limit(count: number): PagedCall;
  on(): Promise<Envelope>;
}

type Parser<T> = (data: unknown, scroller: SkippableScroller<T>) => readonly T[];

/** The parser may make one item of several. */
const SPARE = 4;
const PAGE_SIZE = 20;

/**
 * A list that grows page by page, for a view that scrolls without end. After a lost request the same page is asked for
 * again; a refusal or a short page ends the list.
 */
export class SkippableScroller<T> {
  private readonly items = signal<readonly T[]>([]);
  private readonly more = signal(true);
  private readonly isBusy = signal(false);
  private readonly listeners: Partial<Record<'fetching' | 'done' | 'error', () => void>> = {};

  readonly getResults = this.items.asReadonly();
  readonly hasMoreResults = this.more.asReadonly();
  readonly isCallInProgress = this.isBusy.asReadonly();
  readonly hasResults = computed(() => this.items().length > 0);
  /** There is nothing, and nothing will come. */
  readonly hasNoResults = computed(() => !this.hasResults() && !this.more());

  constructor(
    private readonly call: PagedCall,
    private readonly parse: Parser<T> = (data) => data as readonly T[],
    private skip = 0,
    private readonly limit = PAGE_SIZE,
  ) {
    call.limit(limit + SPARE);
  }

  onFetching(listener: () => void): void {
    this.listeners.fetching = listener;
  }

  onDoneFetching(listener: () => void): void {
    this.listeners.done = listener;
  }

  onErrorFetching(listener: () => void): void {
    this.listeners.error = listener;
  }

  async fetchResults(): Promise<void> {
    if (this.isBusy() || !this.more()) return;
    this.isBusy.set(true);
    this.listeners.fetching?.();
    const answer = await this.call
      .skip(this.skip)
      .on()
      .catch(() => undefined);
    const isRefused = answer !== undefined && answer.result !== 0;
    if (isRefused) {
      Logger.error('We failed fetching more data from the system.');
      this.more.set(false);
    } else if (answer) this.add(this.parse(answer.data, this).slice(0, this.limit));
    this.isBusy.set(false);
    this.listeners.done?.();
    if (isRefused) this.listeners.error?.();
  }

  private add(page: readonly T[]): void {
    this.more.set(page.length >= this.limit);
    this.items.update((items) => [...items, ...page]);
    this.skip += this.limit;
  }
}
