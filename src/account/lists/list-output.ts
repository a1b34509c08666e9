/*
 * Lets a user print or export the chosen records of a list. Printing loads them, hands them to the
 * owner through `printed`, waits until he has drawn them and then prints the drawn elements;
 * exporting fetches rows by the selection's criteria and saves them as one CSV file. Both run
 * inside `attempts`, which logs a failure and shows it as a toast. `attempts` and `listOutput`
 * inject services, so they must be called in an injection context.
 */
import { DestroyRef, type ElementRef, Injector, type Signal, afterNextRender, inject, signal } from '@angular/core';
import { faDownload } from '@fortawesome/free-solid-svg-icons/faDownload';
import { faPrint } from '@fortawesome/free-solid-svg-icons/faPrint';
import type { ExportedRows } from '../../core/rest/answers';
import { ToastService } from '../../core/toasts/toast.service';
import { CsvUtil } from '../../kit/utilities/csv-util';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import { PrintService } from '../print/print.service';
import { loadChosen } from './chosen-records';
import type { ListAction, ListPage, ListQuestion } from './list-definition';
import type { ListRecord, ListSelection } from './list-selection';
import type { Criteria } from './search/list-filter';
import type { SearchParamsService } from './search/search-params.service';

/** Does what the user asked for, and tells him when it can't be done. */
export function attempts(owner: string): (work: () => Promise<void>) => Promise<void> {
  const toasts = inject(ToastService);
  return async (work) => {
    try {
      await work();
    } catch (failure) {
      // The failure ends here: the returned promise is fulfilled all the same, so a caller can't
      // tell from it whether the work succeeded.
      Logger.error(owner, failure);
      toasts.error(errorText(failure));
    }
  };
}

interface OutputOf<R extends ListRecord> {
  readonly selection: ListSelection<R>;
  readonly search: SearchParamsService;
  /** Gives records with all that goes onto the paper. */
  readonly fetch: (question: ListQuestion) => Promise<ListPage<R>>;
  readonly exportRows: (criteria: Criteria) => PromiseLike<ExportedRows>;
  /** Where the owner draws a copy of each printed record, one element for each. */
  readonly paper: Signal<ElementRef<HTMLElement>>;
}

interface ListOutput<R extends ListRecord> {
  /** Those that are being printed. */
  readonly printed: Signal<readonly R[]>;
  readonly actions: readonly ListAction<R>[];
}

/** Takes the chosen records of a list along: on paper, or in a file for spreadsheets. */
export function listOutput<R extends ListRecord>(list: OutputOf<R>): ListOutput<R> {
  const [printer, injector, life] = [inject(PrintService), inject(Injector), inject(DestroyRef)];
  const attemptPrint = attempts('Error while printing');
  const attemptExport = attempts('Error while exporting');
  const printed = signal<readonly R[]>([]);

  const print = async () => {
    const records = await loadChosen(list.selection, list.search.sortParams, list.fetch);
    // The list may be left while its records load, and then no owner remains to draw them.
    if (life.destroyed) return;
    printed.set(records);
    // Setting the signal draws nothing yet, so this waits for the next render before `children` is
    // read. The injector is passed along because no injection context is left after an `await`.
    await new Promise<void>((drawn) => afterNextRender({ write: () => drawn() }, { injector }));
    await printer.print(list.paper().nativeElement.children).finally(() => printed.set([]));
  };

  const save = async () => {
    const answers = [];
    // One request after the other keeps the rows in the order of the criteria: 250 chosen ids make
    // three requests, for 100, 100 and 50.
    for (const criteria of list.selection.criteria()) answers.push(await list.exportRows(criteria));
    const fileName = answers[0]?.file_name ?? 'export.csv';
    await CsvUtil.downloadCsv({ data: answers.flatMap(({ data }) => data), fileName });
  };

  const disabled = (chosen: readonly R[]) => chosen.length === 0;
  return {
    printed: printed.asReadonly(),
    actions: [
      { name: 'Print', icon: faPrint, disabled, action: () => attemptPrint(print) },
      { name: 'Export', icon: faDownload, disabled, action: () => attemptExport(save) },
    ],
  };
}
