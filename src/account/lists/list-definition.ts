import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import type { ListRecord, ListSelection } from './list-selection';
import type { Criteria } from './search/list-filter';
import type { SearchParamsService } from './search/search-params.service';

export interface ListColumn {
  readonly name: string;
  /** The field to sort by. */
  readonly key?: string;
  /** The list can't be sorted by it. */
  readonly disabled?: boolean;
  readonly style?: Readonly<Record<string, string>>;
}

/** Something to do with the chosen records. */
export interface ListAction<R extends ListRecord> {
  readonly name: string;
  readonly icon: IconDefinition;
  /** Until it is through, no other action can be started. It reports its own failures. */
  readonly action: (chosen: readonly R[]) => unknown;
  readonly disabled: (chosen: readonly R[]) => boolean;
  /** It has no button among the others. */
  readonly hidden?: boolean;
}

export interface ListQuestion {
  readonly criteria: Criteria;
  readonly sort: string;
  readonly skip: number;
  readonly limit: number;
}

export interface ListPage<R> {
  readonly rows: readonly R[];
  /** How many records there are on all pages. */
  readonly total: number;
}

/** What one list has of its own. Its owner draws the cells of a row; all else is the same for all lists. */
export interface ResourceListDefinition<R extends ListRecord> {
  /** What a record is called: "invoice". */
  readonly resourceType: string;
  readonly headers: readonly ListColumn[];
  readonly searchParamsService: SearchParamsService;
  /** The predicates by which a text can be looked for, with their names. */
  readonly searchByOptions?: Readonly<Record<string, string>>;
  readonly actions?: readonly ListAction<R>[];
  /** Without one, rows can't be chosen. */
  readonly selection?: ListSelection<R>;
  /** Rows need not know on what terms the business buys. */
  readonly skipMetadata?: boolean;
  readonly fetch: (question: ListQuestion) => Promise<ListPage<R>>;
}
