import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  afterNextRender,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { faDollarSign } from '@fortawesome/free-solid-svg-icons/faDollarSign';
import { faDownload } from '@fortawesome/free-solid-svg-icons/faDownload';
import { faFilePdf } from '@fortawesome/free-solid-svg-icons/faFilePdf';
import { faPrint } from '@fortawesome/free-solid-svg-icons/faPrint';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ToastService } from '../../core/toasts/toast.service';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import { CsvUtil } from '../../kit/utilities/csv-util';
import { InvoicePdfUtil } from '../../kit/utilities/invoice-pdf-util';
import { Invoice } from '../../lines';
import { errorText } from '../../shared/error-text';
import { leavePage } from '../../shared/leave-page';
import { Logger } from '../../shared/logger';
import { loadChosen } from '../lists/chosen-records';
import type { ListAction, ListPage, ListQuestion, ResourceListDefinition } from '../lists/list-definition';
import { ListSelection } from '../lists/list-selection';
import { ResourceListPageComponent } from '../lists/page/resource-list-page.component';
import { SearchParamsService } from '../lists/search/search-params.service';
import { PrintService } from '../print/print.service';
import { InvoiceLineComponent } from './invoice-line.component';
import { InvoicePaymentService } from './invoice-payment.service';
import { INVOICE_COLUMNS, INVOICE_FILTERS, INVOICE_SEARCH } from './invoices-definition';
import { PrintedInvoiceComponent } from './printed-invoice.component';

const isNothing = (chosen: readonly Invoice[]): boolean => chosen.length === 0;

/** The invoices that a business got: it finds them, pays them, prints them and takes them along. */
@Component({
  selector: 'qz-invoices',
  imports: [InvoiceLineComponent, PrintedInvoiceComponent, ResourceListPageComponent],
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
      @for (invoice of fullInvoices(); track invoice.id) {
        <qz-printed-invoice data-printable-invoice-item [invoice]="invoice" />
      }
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoicesComponent {
  protected readonly customers = inject(CustomerManager);
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly terms = inject(EntityMetadataService);
  private readonly profile = inject(ProfilePageService);
  private readonly payment = inject(InvoicePaymentService);
  private readonly printer = inject(PrintService);
  private readonly dialogs = inject(DialogOpener);
  private readonly toasts = inject(ToastService);
  private readonly injector = inject(Injector);
  private readonly life = inject(DestroyRef);
  private readonly paper = viewChild.required<ElementRef<HTMLElement>>('paper');

  private readonly search = new SearchParamsService(INVOICE_FILTERS, 'text_search_array_cont', INVOICE_SEARCH);
  private readonly selection = new ListSelection<Invoice>(this.search);
  /** Those that are being printed, with all their lines. */
  protected readonly fullInvoices = signal<readonly Invoice[]>([]);

  private readonly actions: readonly ListAction<Invoice>[] = [
    {
      name: 'Pay',
      icon: faDollarSign,
      hidden: true,
      disabled: (chosen) =>
        !this.terms.canPayInvoices ||
        chosen.every(({ isCredit }) => isCredit) ||
        chosen.some(({ canBePaid }) => !canBePaid),
      action: (chosen) => this.attempt(() => this.pay(chosen)),
    },
    { name: 'Print', icon: faPrint, disabled: isNothing, action: () => this.attempt(() => this.print()) },
    { name: 'Export', icon: faDownload, disabled: isNothing, action: () => this.attempt(() => this.export()) },
    {
      name: 'Download PDF',
      icon: faFilePdf,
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
    if (!this.search.sortParams) this.search.setParams('sortParams', 'invoice_due_date asc');
  }

  private async fetch(question: ListQuestion, withFullData?: boolean): Promise<ListPage<Invoice>> {
    const { criteria: ransackCriteria, sort, skip, limit } = question;
    const query = { ransackCriteria, sort, withFullData };
    const answer = await this.vornNet.invoices.fetchInvoices(this.config.actualEntity, skip, limit, query);
    return { rows: answer.invoices.map(Invoice.fromAPI), total: answer.invoice_count };
  }

  /** Tells the user when what he asked for can't be done. */
  private async attempt(work: () => Promise<void>): Promise<void> {
    try {
      await work();
    } catch (failure) {
      Logger.error('[InvoicesComponent]', failure);
      this.toasts.error(errorText(failure));
    }
  }

  private pay(chosen: readonly Invoice[]): Promise<void> {
    const { ransackCriteria: criteria, sortParams: sort } = this.search;
    const count = this.selection.areAllResourcesChecked() ? (this.profile.itemsCount ?? 0) : chosen.length;
    return this.payment.pay(this.selection, count, async (limit) => {
      const { rows } = await this.fetch({ criteria, sort, skip: 0, limit });
      return rows.filter(({ canBePaid }) => canBePaid);
    });
  }

  private async print(): Promise<void> {
    const fetch = (question: ListQuestion) => this.fetch(question, true);
    const invoices = await loadChosen(this.selection, this.search.sortParams, fetch);
    if (this.life.destroyed) return;
    this.fullInvoices.set(invoices);
    await new Promise<void>((drawn) => afterNextRender({ write: () => drawn() }, { injector: this.injector }));
    const copies = this.paper().nativeElement.querySelectorAll('[data-printable-invoice-item]');
    await this.printer.print(copies).finally(() => this.fullInvoices.set([]));
  }

  private async export(): Promise<void> {
    const answers = [];
    for (const ransackCriteria of this.selection.criteria()) {
      answers.push(await this.vornNet.invoices.exportSentInvoices({ ransackCriteria }));
    }
    const fileName = answers[0]?.file_name ?? 'invoices.csv';
    await CsvUtil.downloadCsv({ data: answers.flatMap(({ data }) => data), fileName });
  }

  private async openPdfs(invoices: readonly Invoice[]): Promise<void> {
    if (invoices.length === 1) leavePage(InvoicePdfUtil.pdfUrl(invoices[0]!), { newWindow: true });
    else {
      const load = () => import('./invoice-pdfs.component').then((module) => module.InvoicePdfsComponent);
      await this.dialogs.open(load, { data: invoices });
    }
  }
}
