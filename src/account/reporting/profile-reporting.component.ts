/*
 * Offers the sent charges and the sent invoices for export, with one button for each. The
 * component supplies only the requests; the button calls the function it was given when pressed
 * and takes care of the download.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ReportingExportButtonComponent } from './reporting-export-button.component';

/** All that a business was billed and all that it paid, as files to take along. */
@Component({
  selector: 'qz-profile-reporting',
  imports: [ReportingExportButtonComponent],
  template: `
    <h3>Predefined Report</h3>
    <qz-reporting-export-button text="Export Charges Report" [exportMethod]="exportCharges" />
    <qz-reporting-export-button text="Export Invoices Report" [exportMethod]="exportInvoices" />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-4);
      justify-items: start;
      color: var(--qz-ink);
      font: var(--qz-weight) var(--qz-text-2) / var(--qz-line) var(--qz-font);
    }
    h3 {
      margin: 0;
      font-size: var(--qz-text-3);
      font-weight: var(--qz-weight-strong);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileReportingComponent {
  private readonly vornNet = inject(VornNetService);

  /**
   * Arrow functions rather than methods, because the button receives them as plain values and
   * calls them without this component; a method would lose its this there. The empty criteria set
   * no condition on the rows.
   */
  protected readonly exportCharges = () => this.vornNet.charges.exportSentCharges({ ransackCriteria: {} });
  protected readonly exportInvoices = () => this.vornNet.invoices.exportSentInvoices({ ransackCriteria: {} });
}
