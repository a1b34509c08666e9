/*
 * Gathers what the page of one invoice shows, from a record that is either passed in or loaded by
 * the id of the page. The record becomes an Invoice in one place, and the dates, sums, history and
 * payment data are computed from that. An effect asks the server for a preview of the total when
 * the invoice can be paid and its open amount differs from its total; until an answer is there,
 * the price lines fall back to the open amount. With a passed record nothing is fetched and no
 * payment is offered.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';
import { faArrowUpRightFromSquare } from '@fortawesome/free-solid-svg-icons/faArrowUpRightFromSquare';
import { faDollarSign } from '@fortawesome/free-solid-svg-icons/faDollarSign';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import type { InvoiceRecord, InvoicesTotal } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ContentLoadingPlaceholderComponent } from '../../kit/display/content-loading-placeholder.component';
import { CountItemsPipe } from '../../kit/display/count-items.pipe';
import { formatMoney } from '../../kit/display/money.pipe';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { PriceDescriptorsComponent } from '../../kit/price-lines/price-descriptors.component';
import { type PriceLine, buildDescriptors, onlyNonZeros } from '../../kit/price-lines/price-lines';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { wholeCents } from '../../kit/utilities/money-util';
import { Invoice, billingDay } from '../../lines';
import { InvoiceLineItemsComponent } from '../orders/invoice-line-items.component';
import { ProfilePageRightPaneComponent } from '../orders/profile-page-right-pane.component';
import { StockUnitSummaryComponent } from '../orders/stock-unit-summary.component';
import { PaymentStateBadgeComponent } from '../payment-state/payment-state-badge.component';
import { PrintIconComponent } from '../print/print-icon.component';
import { itemPage } from '../profile/item-page';
import { ItemHistoryComponent } from '../timeline/item-history.component';
import { iconOfState, userOfEntry } from '../timeline/timeline-entry';
import { canPayNow } from './can-pay-now';
import { InvoiceDueComponent } from './invoice-due.component';
import { InvoiceIconComponent } from './invoice-icon.component';
import { amountsWithCredits } from './invoice-payment.service';

/**
 * Keys handed to onlyNonZeros along with the server's lines. The fallback line does not go through
 * that filter, so a total of zero is still shown there.
 */
const KEPT_AT_ZERO = ['subtotal_amount', 'total_amount', 'credit_amount', 'original_subtotal_amount'];

/** One invoice with all that is known of it: what it bills, what was paid of it, and the way to pay the rest. */
@Component({
  selector: 'qz-invoice-item',
  imports: [
    ContentLoadingPlaceholderComponent,
    CountItemsPipe,
    IconComponent,
    InvoiceDueComponent,
    InvoiceIconComponent,
    InvoiceLineItemsComponent,
    ItemHistoryComponent,
    LoadFailureComponent,
    PageNavigationDirective,
    PaymentStateBadgeComponent,
    PriceDescriptorsComponent,
    PrintIconComponent,
    ProfilePageRightPaneComponent,
    StockUnitSummaryComponent,
    TooltipDirective,
  ],
  templateUrl: './invoice-item.component.html',
  styleUrl: './invoice-item.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoiceItemComponent {
  /** The invoice of a copy for the printer, which only draws it. Without one, the page's address names it. */
  readonly passedInvoice = input<InvoiceRecord>();

  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly portfolioMode = this.config.portfolioMode;
  protected readonly icons = { pay: faDollarSign, link: faArrowUpRightFromSquare };

  /**
   * isWanted reads the input inside a function, because inputs have no value yet when the fields
   * are set up.
   */
  protected readonly load = itemPage({
    isWanted: () => !this.passedInvoice(),
    fetch: (id) => this.vornNet.invoices.fetchInvoice(this.config.actualEntity, id),
  });
  /**
   * A passed record wins over a loaded one. While there is neither, this is undefined, and the
   * values computed from it have to cope with that.
   */
  protected readonly invoice = computed(() => {
    const record = this.passedInvoice() ?? this.load.value();
    return record && Invoice.fromAPI(record);
  });
  protected readonly dueDate = computed(() => billingDay(this.invoice()?.invoice_due_date));
  /**
   * A charge without an amount counts as 0, and so does an invoice without charges. The cents are
   * settled once, after the sum, since adding fractions drifts: 0.1 + 0.2 gives
   * 0.30000000000000004.
   */
  protected readonly amountDue = computed(() =>
    wholeCents((this.invoice()?.scheduledCharges ?? []).reduce((sum, charge) => sum + (charge.total_amount ?? 0), 0)),
  );

  /**
   * Needs a loaded invoice: a printed copy has no use for a button, and before loading there is
   * nothing to judge.
   */
  protected readonly shouldShowPay = computed(() => {
    const invoice = this.invoice();
    return !this.passedInvoice() && invoice !== undefined && canPayNow(invoice, this.config);
  });
  /**
   * What goes to the checkout includes the invoice's open credits as entries of their own: 100
   * with a credit of -30 gives two ids with 100 and -30. Before loading, the amounts are
   * undefined.
   */
  protected readonly checkout = computed(() => {
    const invoice = this.invoice();
    return { invoicesIdsAndAmounts: invoice && amountsWithCredits(invoice) };
  });
  /**
   * The preview is asked for with the open amount of this invoice alone, without the entries for
   * credits that the checkout gets.
   */
  private readonly openAmounts = computed(() => {
    const invoice = this.invoice();
    return invoice ? { [invoice.id]: invoice.openAmount } : {};
  });

  /** What the rest comes to, line by line. Until the server says so, and when it does not, there is the sum. */
  private readonly preview = latestLoad<InvoicesTotal>();
  protected readonly priceDescriptors = computed<readonly PriceLine[]>(() => {
    const lines = this.preview.value()?.price_descriptors;
    // An empty list from the server counts like no answer, so that the page keeps at least its
    // total.
    if (lines?.length) return onlyNonZeros(buildDescriptors(lines), KEPT_AT_ZERO);
    return [{ key: 'total_amount', title: 'Total', value: formatMoney(this.invoice()?.openAmount) }];
  });

  /**
   * The record's last entry comes first on the page. Reversing works in place, so it has to follow
   * map, which made a new array; reversed directly, the record itself would change.
   */
  protected readonly history = computed(() =>
    (this.invoice()?.invoice_charge_history ?? [])
      .map(({ state, timestamp, description, user }) => ({
        icon: iconOfState(state),
        date: timestamp,
        msg: description,
        user: userOfEntry(user?.name, user?.charge_source),
      }))
      .reverse(),
  );

  /** The page's title stands outside of the invoice and goes onto the paper with it. */
  protected readonly printNodes: Iterable<Element> = {
    // Runs anew for each pass over the nodes, so the title is read when it is needed and not when
    // the component is made. The heading is a fresh element each time, while the host is the live
    // one. Without a title on the page the heading is empty.
    [Symbol.iterator]: () => {
      const title = document.createElement('h1');
      title.textContent = document.querySelector('[data-js=profile-page-item-title]')?.textContent ?? '';
      return [title, this.host].values();
    },
  };

  constructor() {
    effect(() => {
      // Read before the early return and outside of untracked, so that the effect runs again when
      // loading brings the invoice or another one takes its place.
      const invoice = this.invoice();
      if (this.passedInvoice()) return;
      // Signals read or written by the preview, and openAmounts, must not become dependencies, or
      // the effect could set itself off again.
      untracked(() => {
        // Comes before the conditions, so that lines of an earlier invoice do not stay when the
        // new one needs no preview.
        this.preview.clear();
        if (!invoice?.canBePaid || !invoice.isTotalAmountDifferentThanOpenAmount) return;
        void this.preview.run(async () =>
          this.vornNet.invoices.getTotal(this.config.actualEntity, this.openAmounts(), { preview: true }),
        );
      });
    });
  }
}
