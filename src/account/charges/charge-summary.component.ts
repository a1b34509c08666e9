/*
 * Lists the invoices of one payment under their types, with the amount that went to each.
 * Everything is derived from the charge input: the invoices feed the groups and the flag for
 * partial payments, and the amounts come from the payment's own line items.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { faArrowUpRightFromSquare } from '@fortawesome/free-solid-svg-icons/faArrowUpRightFromSquare';
import { IconComponent } from '../../core/display/icon.component';
import { CountItemsPipe } from '../../kit/display/count-items.pipe';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { type Invoice, LineItem, shortDay } from '../../lines';
import type { Charge } from './charge';

/** The invoices that a payment was for, with what it paid of each. */
@Component({
  selector: 'qz-charge-summary',
  imports: [CountItemsPipe, IconComponent, MoneyPipe, PageNavigationDirective],
  templateUrl: './charge-summary.component.html',
  styleUrl: './charge-summary.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChargeSummaryComponent {
  readonly charge = input.required<Charge>();

  protected readonly linkIcon = faArrowUpRightFromSquare;
  protected readonly invoices = computed(() => this.charge().invoices ?? []);
  protected readonly paymentDate = computed(() => shortDay(this.charge().paymentDate));
  protected readonly anyPartialPayments = computed(() => this.invoices().some((invoice) => invoice.partiallyPaid));

  /**
   * Types B, A, B give A with one invoice, then B with two in their original order. The comparison
   * needs no case for equals, since the keys of a Map are unique.
   */
  protected readonly invoicesGroupedByType = computed(() => {
    const groups = new Map<string, Invoice[]>();
    for (const invoice of this.invoices()) {
      groups.set(invoice.invoiceType, [...(groups.get(invoice.invoiceType) ?? []), invoice]);
    }
    return [...groups].sort(([one], [other]) => (one < other ? -1 : 1));
  });

  /** Nothing when the payment says nothing of this invoice. */
  protected amountForInvoice({ id, externalId }: Invoice): number | undefined {
    // Line items may be filed under the invoice's id or its external id; the id is tried first.
    // Several items of one invoice are merged into one amount.
    const paid = this.charge().groupedChargeItemsByInvoice;
    return LineItem.mergeLineItems(paid[id] ?? paid[externalId ?? ''])?.totalAmount;
  }
}
