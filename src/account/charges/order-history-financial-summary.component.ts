/*
 * Draws the closing sums of an invoice or a payment as up to four rows. One computed list reads
 * the document, picks out tax and delivery, and drops those two when they come to nothing; the
 * template then prints each row through the money pipe.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { BilledLine, ChargeRecord } from '../../core/rest/answers';
import { MoneyPipe } from '../../kit/display/money.pipe';

/** An invoice or a payment, as far as it says what it came to. */
export type SummedDocument = Pick<ChargeRecord, 'price_unit' | 'total_amount'> & {
  /**
   * Optional, because a payment carries no such items; its delivery then counts as 0 and the row
   * is left out.
   */
  readonly invoice_items?: readonly BilledLine[];
};

/** What a document of the billing comes to: a small block at its end. */
@Component({
  selector: 'qz-order-history-financial-summary',
  imports: [MoneyPipe],
  template: `
    <dl>
      @for (row of rows(); track row.name) {
        <div tabindex="0" [class.qz-total]="row.name === 'Total'" [attr.data-hook]="row.hook">
          <dt>{{ row.name }}</dt>
          <dd [attr.data-hook]="row.amountHook">{{ row.amount | money }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    dl {
      width: 200px;
      margin: 0 0 0 auto;
    }
    div {
      display: flex;
      justify-content: space-between;
      padding: var(--qz-space-1) 0;
    }
    dt {
      font-weight: var(--qz-weight-strong);
    }
    dd {
      margin: 0;
      font-variant-numeric: tabular-nums;
    }
    .qz-total {
      margin-top: var(--qz-space-2);
      padding-top: var(--qz-space-2);
      border-top: 1px solid var(--qz-line-color);
      font-size: var(--qz-text-3);
    }
    @media (max-width: 767px) {
      dl {
        width: 100%;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderHistoryFinancialSummaryComponent {
  readonly invoice = input.required<SummedDocument>();

  protected readonly rows = computed(() => {
    const { price_unit, total_amount, invoice_items = [] } = this.invoice();
    const tax = price_unit?.tax_amount?.units ?? 0;
    // Delivery is billed as an item among the others, so it is looked up by its type. The first
    // match gives the amount.
    const delivery =
      invoice_items.find(({ item_type }) => item_type === 'DELIVERY_CHARGE')?.subtotal_amount?.units ?? 0;
    // A hook marks a row that may be dropped: SubTotal and Total have none and stay even without
    // an amount. With a subtotal of 100, tax 0 and delivery 15, the rows are SubTotal, Delivery
    // Fee and Total. The template picks the last row's style by the name Total, so renaming it
    // here means renaming it there.
    return [
      { name: 'SubTotal', amount: price_unit?.subtotal_amount?.units, amountHook: 'order-history-item-subtotal' },
      { name: 'Tax', amount: tax, hook: 'tax-amount', amountHook: 'order-history-item-tax-total' },
      { name: 'Delivery Fee', amount: delivery, hook: 'delivery-fee', amountHook: 'order-history-delivery-fee-amount' },
      { name: 'Total', amount: total_amount, amountHook: 'order-history-item-total' },
    ].filter(({ hook, amount = 0 }) => !hook || amount > 0);
  });
}
