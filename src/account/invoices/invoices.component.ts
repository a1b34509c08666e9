/*
 * Wires the invoice list to its search, its selection and the things one can do with the chosen
 * invoices. The list page gets one definition object; its questions for rows go through fetch,
 * which turns the server's answer into Invoice objects and a total. Printing asks through
 * fetchToPrint, which also loads the component that the hidden paper element draws. The search
 * service is shared by the selection, the output and the definition, so that all of them work on
 * the same criteria. Field order matters, because later fields read earlier ones while the
 * component is being built.
 */
import { ChangeDetectionStrategy, Component, ElementRef, type Type, inject, signal, viewChild } from '@angular/core';
import { faDollarSign } from '@fortawesome/free-solid-svg-icons/faDollarSign';
import { faFilePdf } from '@fortawesome/free-solid-svg-icons/faFilePdf';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { LateComponentDirective } from '../../kit/display/late-component.directive';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import { InvoicePdfUtil } from '../../kit/utilities/invoice-pdf-util';
import { Invoice } from '../../lines';
import { leavePage } from '../../shared/leave-page';
import type { ListAction, ListPage, ListQuestion, ResourceListDefinition } from '../lists/list-definition';
import { attempts, listOutput } from '../lists/list-output';
import { ListSelection } from '../lists/list-selection';
import { ResourceListPageComponent } from '../lists/page/resource-list-page.component';
import { SearchParamsService } from '../lists/search/search-params.service';
import { InvoiceLineComponent } from './invoice-line.component';
import { InvoicePaymentService } from './invoice-payment.service';
import { INVOICE_COLUMNS, INVOICE_FILTERS, INVOICE_SEARCH } from './invoices-definition';

/** The invoices that a business got: it finds them, pays them, prints them and takes them along. */
@Component({
  selector: 'qz-invoices',
  imports: [InvoiceLineComponent, LateComponentDirective, ResourceListPageComponent],
  template: `
    <qz-resource-list-page [list]="list">
      <ng-template let-invoice let-isChecked="isChecked" let-toggle="toggle">
        <qz-invoice-line
          [invoice]="invoice"
          [isChecked]="isChecked"
          [customer]="customers.getCustomer()"
          (onToggle)="toggle($event)"
        />
      </ng-template>
    </qz-resource-list-page>
    <div #paper hidden>
      @for (invoice of output.printed(); track invoice.id) {
        <div data-printable-invoice-item>
          <h1>{{ invoice.invoiceType }} #{{ invoice.displayableId }}</h1>
          <ng-container [qzLateComponent]="copy()!" [inputs]="{ passedInvoice: invoice }" />
        </div>
      }
    </div>
  `,
  styles: '[data-printable-invoice-item]:not(:last-child) { break-after: page; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoicesComponent {
  protected readonly customers = inject(CustomerManager);
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly terms = inject(EntityMetadataService);
  private readonly profile = inject(ProfilePageService);
  private readonly payment = inject(InvoicePaymentService);
  private readonly dialogs = inject(DialogOpener);
  private readonly paper = viewChild.required<ElementRef<HTMLElement>>('paper');

  /**
   * Must stand before selection, output and list, whose initializers take it over at once.
   */
  private readonly search = new SearchParamsService(INVOICE_FILTERS, 'text_search_array_cont', INVOICE_SEARCH);
  private readonly selection = new ListSelection<Invoice>(this.search);
  /** Draws a whole invoice for the printer. */
  protected readonly copy = signal<Type<unknown> | undefined>(undefined);

  private readonly attempt = attempts('[InvoicesComponent]');
  protected readonly output = listOutput<Invoice>({
    selection: this.selection,
    search: this.search,
    paper: this.paper,
    // An arrow function keeps this bound and delays the call, so fetchToPrint runs when printing
    // asks for rows and not during construction.
    fetch: (question) => this.fetchToPrint(question),
    exportRows: (ransackCriteria) => this.vornNet.invoices.exportSentInvoices({ ransackCriteria }),
  });

  private readonly actions: readonly ListAction<Invoice>[] = [
    {
      name: 'Pay',
      icon: faDollarSign,
      hidden: true,
      // An empty choice disables the action too, as every is true for an empty array. Credits
      // beside a normal invoice are allowed as long as each chosen record can be paid: one credit
      // and one payable invoice pass, two credits don't, and a single record with canBePaid false
      // blocks the whole choice.
      disabled: (chosen) =>
        !this.terms.canPayInvoices ||
        chosen.every(({ isCredit }) => isCredit) ||
        chosen.some(({ canBePaid }) => !canBePaid),
      action: (chosen) => this.attempt(() => this.pay(chosen)),
    },
    ...this.output.actions,
    {
      name: 'Download PDF',
      icon: faFilePdf,
      // One invoice with a PDF is enough to enable this. The action then filters by the same test,
      // so of five chosen with two PDFs just those two are opened.
      disabled: (chosen) => !chosen.some(InvoicePdfUtil.hasPdf),
      action: (chosen) => this.attempt(() => this.openPdfs(chosen.filter(InvoicePdfUtil.hasPdf))),
    },
  ];

  protected readonly list: ResourceListDefinition<Invoice> = {
    resourceType: 'invoice',
    headers: INVOICE_COLUMNS,
    searchByOptions: INVOICE_SEARCH,
    searchParamsService: this.search,
    selection: this.selection,
    actions: this.actions,
    fetch: (question) => this.fetch(question),
  };

  constructor() {
    // Runs after the field initializers, so search exists by now. A sort order that is already set
    // is kept; the due date is just the default.
    if (!this.search.sortParams) this.search.setParams('sortParams', 'invoice_due_date asc');
  }

  /**
   * Serves the list, printing and paying alike. Without withFullData the query carries undefined
   * for it; fetchToPrint is the caller that passes true.
   */
  private async fetch(question: ListQuestion, withFullData?: boolean): Promise<ListPage<Invoice>> {
    const { criteria: ransackCriteria, sort, skip, limit } = question;
    const query = { ransackCriteria, sort, withFullData };
    const answer = await this.vornNet.invoices.fetchInvoices(this.config.actualEntity, skip, limit, query);
    return { rows: answer.invoices.map(Invoice.fromAPI), total: answer.invoice_count };
  }

  /** The code that draws whole invoices is only needed for paper. */
  private async fetchToPrint(question: ListQuestion): Promise<ListPage<Invoice>> {
    // The rows and the drawing code are loaded side by side. If either fails, the whole call
    // rejects and copy keeps its former value.
    const [page, { InvoiceItemComponent }] = await Promise.all([
      this.fetch(question, true),
      import('./invoice-item.component'),
    ]);
    // Has to happen before the page is returned, because the template reads copy with a non-null
    // assertion as soon as there are printed invoices to draw.
    this.copy.set(InvoiceItemComponent);
    return page;
  }

  /**
   * Criteria and sort are read once at the start, so the callback below asks with the values that
   * were in force when paying began.
   */
  private pay(chosen: readonly Invoice[]): Promise<void> {
    const { ransackCriteria: criteria, sortParams: sort } = this.search;
    // With everything checked, the count comes from the profile page and not from the chosen
    // records: itemsCount 120 gives 120, and a missing itemsCount gives 0. Otherwise three chosen
    // records give 3.
    const count = this.selection.areAllResourcesChecked() ? (this.profile.itemsCount ?? 0) : chosen.length;
    return this.payment.pay(this.selection, count, async (limit) => {
      // Starts at the first record and leaves out what can't be paid after the fetch, so fewer
      // rows than limit may come back.
      const { rows } = await this.fetch({ criteria, sort, skip: 0, limit });
      return rows.filter(({ canBePaid }) => canBePaid);
    });
  }

  private async openPdfs(invoices: readonly Invoice[]): Promise<void> {
    // A single PDF opens directly in a new window. Several go to a dialog whose code is loaded on
    // demand; the Download PDF action is disabled without a PDF, so an empty list doesn't arrive
    // here from it.
    if (invoices.length === 1) leavePage(InvoicePdfUtil.pdfUrl(invoices[0]!), { newWindow: true });
    else {
      const load = () => import('./invoice-pdfs.component').then((module) => module.InvoicePdfsComponent);
      await this.dialogs.open(load, { data: invoices });
    }
  }
}
