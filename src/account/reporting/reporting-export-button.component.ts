/*
 * Runs the export function it is given, saves the answer as a CSV file and then shows a check mark
 * for three seconds. While an export is under way the button is disabled and shows a spinner. The
 * success signal chooses the icon and also the hidden status text for screen readers.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, computed, inject, input, signal } from '@angular/core';
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck';
import { faDownload } from '@fortawesome/free-solid-svg-icons/faDownload';
import { IconComponent } from '../../core/display/icon.component';
import type { ExportedRows } from '../../core/rest/answers';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { CsvUtil } from '../../kit/utilities/csv-util';
import { attempts } from '../lists/list-output';

const SHOWN_MS = 3000;

/** Downloads a report as a file for spreadsheets. */
@Component({
  selector: 'qz-reporting-export-button',
  imports: [IconComponent, SpinnerComponent],
  template: `
    <button type="button" class="qz-button-outline" [disabled]="exporting()" (click)="export()">
      {{ text() }}
      @if (exporting()) {
        <qz-spinner />
      } @else {
        <qz-icon [icon]="icon()" />
      }
    </button>
    <span class="qz-visually-hidden" role="status">{{ success() ? 'Downloaded' : '' }}</span>
  `,
  styles: `
    button {
      display: inline-flex;
      gap: var(--qz-space-2);
      align-items: center;
      margin: 0;
      font-family: inherit;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReportingExportButtonComponent {
  /** Asks the server for the report. */
  readonly exportMethod = input.required<() => PromiseLike<ExportedRows>>();
  readonly text = input('');

  protected readonly exporting = signal(false);
  protected readonly success = signal(false);
  protected readonly icon = computed(() => (this.success() ? faCheck : faDownload));
  private readonly attempt = attempts('[ReportingExportButtonComponent]');
  /**
   * Kept so that a later success, or the end of the component, can cancel the reset that is still
   * pending.
   */
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  protected async export(): Promise<void> {
    if (this.exporting()) return;
    this.exporting.set(true);
    await this.attempt(async () => {
      // The first pair of parentheses reads the input signal, the second calls the function that
      // it holds.
      const { data, file_name: fileName } = await this.exportMethod()();
      await CsvUtil.downloadCsv({ data, fileName });
      // Reached only when both the request and the download have succeeded.
      this.success.set(true);
      // Without this, an earlier timer would cut the new check mark short: with successes at 0 and
      // 2 seconds it would vanish at 3 instead of 5.
      clearTimeout(this.timer);
      this.timer = setTimeout(() => this.success.set(false), SHOWN_MS);
    });
    this.exporting.set(false);
  }
}
