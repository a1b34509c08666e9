import { computed, signal } from '@angular/core';
import type { Criteria } from './search/list-filter';
import type { SearchParamsService } from './search/search-params.service';

export interface ListRecord {
  readonly id: string | number;
}

/** More ids make an address that servers refuse. */
const IDS_AT_ONCE = 100;

/**
 * Which records of a list are chosen: some by their ids, which hold over pages and searches, or all that the search
 * finds, also those that were never loaded.
 */
export class ListSelection<R extends ListRecord> {
  private readonly known = signal<ReadonlyMap<R['id'], R>>(new Map());
  private readonly ids = signal<ReadonlySet<R['id']>>(new Set());
  private readonly isAll = signal(false);

  constructor(private readonly search: SearchParamsService) {}

  /** True: whatever the search finds counts as chosen. */
  readonly areAllResourcesChecked = this.isAll.asReadonly();
  readonly selectedResourceIds = computed<readonly R['id'][]>(() => [...this.ids()]);
  /** The chosen records in the order in which the list brought them, as they were loaded last. */
  readonly records = computed<readonly R[]>(() => [...this.known().values()].filter(({ id }) => this.ids().has(id)));

  has(record: R): boolean {
    return this.ids().has(record.id);
  }

  /** Takes the rows that the list shows now. */
  showRows(rows: readonly R[]): void {
    this.know(rows);
    if (this.isAll()) this.ids.set(new Set(rows.map(({ id }) => id)));
  }

  toggle(record: R, isChosen: boolean): void {
    if (!isChosen) this.isAll.set(false);
    this.change(isChosen ? [record] : [], isChosen ? [] : [record]);
  }

  /** Chooses these rows and no others. */
  choose(rows: readonly R[]): void {
    this.isAll.set(false);
    this.know(rows);
    this.ids.set(new Set(rows.map(({ id }) => id)));
  }

  chooseAll(rows: readonly R[]): void {
    this.choose(rows);
    this.isAll.set(true);
  }

  /** "All" means what one search has found, not what the next one finds. */
  startSearch(): void {
    if (this.isAll()) this.choose([]);
  }

  /** Adds records that belong to the chosen ones, and takes others away. */
  change(added: readonly R[], removed: readonly R[] = []): void {
    this.know(added);
    this.ids.update((ids) => {
      const changed = new Set(ids);
      added.forEach(({ id }) => changed.add(id));
      removed.forEach(({ id }) => changed.delete(id));
      return changed;
    });
  }

  /** What finds the chosen records and no others, in as many requests as it takes. */
  criteria(): readonly Criteria[] {
    if (this.isAll()) return [this.search.ransackCriteria];
    const ids = this.selectedResourceIds();
    return Array.from({ length: Math.ceil(ids.length / IDS_AT_ONCE) }, (_, part) => ({
      m: 'and',
      id_in: ids.slice(part * IDS_AT_ONCE, (part + 1) * IDS_AT_ONCE),
    }));
  }

  private know(records: readonly R[]): void {
    this.known.update((known) => new Map([...known, ...records.map((record) => [record.id, record] as const)]));
  }
}
