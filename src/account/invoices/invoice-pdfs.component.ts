/*
 * Lists the invoices that the opener of the dialog hands over, each as a link to its PDF in a new
 * tab. The list is taken once on creation and is not filtered here, so the opener should pass only
 * invoices that have a PDF.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { InvoicePdfUtil } from '../../kit/utilities/invoice-pdf-util';
import type { Invoice } from '../../lines';

/** Browsers open one window for each click, so several PDFs are links to choose from. */
@Component({
  selector: 'qz-invoice-pdfs',
  template: `
    <h2>Download PDF</h2>
    <ul>
      @for (invoice of invoices; track invoice.id) {
        <li>
          <a target="_blank" rel="noopener" [href]="pdfUrl(invoice)"
            >{{ invoice.invoiceType }} #{{ invoice.externalOrShortId }}</a
          >
        </li>
      }
    </ul>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--qz-space-5);
    }
    h2 {
      margin: 0 0 var(--qz-space-3);
      font-size: var(--qz-text-4);
    }
    ul {
      margin: 0;
      padding: 0;
      list-style: none;
    }
    a {
      display: flex;
      align-items: center;
      min-height: var(--qz-target);
      color: var(--qz-alt-words, var(--qz-main-alt));
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoicePdfsComponent {
  protected readonly invoices = inject<readonly Invoice[]>(DIALOG_DATA);
  /**
   * The bare function is called from the template as a member of this component, so it must not
   * depend on InvoicePdfUtil being its 'this'.
   */
  protected readonly pdfUrl = InvoicePdfUtil.pdfUrl;
}
