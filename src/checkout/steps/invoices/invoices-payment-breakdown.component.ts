import { ChangeDetectionStrategy, Component, computed, input, output, viewChildren } from '@angular/core';
import { faPiggyBank } from '@fortawesome/free-solid-svg-icons/faPiggyBank';
import { faTrash } from '@fortawesome/free-solid-svg-icons/faTrash';
import { IconComponent } from '../../../core/display/icon.component';
import { MoneyPipe } from '../../../kit/display/money.pipe';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import { richText } from '../../../kit/steps/rich-text';
import { type Invoice, InvoiceAmountInputComponent, billingDay } from '../../../lines';

/** What is paid of each invoice, by its id. */
export type InvoiceAmounts = ReadonlyMap<string, number>;

/** The invoices that are about to be paid, each with its amount. */
@Component({
  selector: 'qz-invoices-payment-breakdown',
  imports: [IconComponent, InvoiceAmountInputComponent, MoneyPipe],
  templateUrl: './invoices-payment-breakdown.component.html',
  styleUrl: './invoices-payment-breakdown.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoicesPaymentBreakdownComponent implements CheckoutStepComponent {
  readonly invoices = input<readonly Invoice[]>([]);
  readonly invoicesIdsAndAmounts = input<InvoiceAmounts>(new Map());
  /** All amounts as they are now. A removed invoice is no longer among them. */
  readonly onAmountChanged = output<InvoiceAmounts>();

  protected readonly creditIcon = faPiggyBank;
  protected readonly removeIcon = faTrash;
  protected readonly day = billingDay;
  private readonly fields = viewChildren(InvoiceAmountInputComponent);

  readonly canCheckout = computed(() => !this.fields().some((field) => field.isInvalid()));
  readonly title = computed(() => richText`Please check the <b>amounts to pay</b>`);

  protected change({ id }: Invoice, amount: number): void {
    this.onAmountChanged.emit(new Map(this.invoicesIdsAndAmounts()).set(id, amount));
  }

  protected remove({ id }: Invoice, row: HTMLElement): void {
    // The focus goes on in the next row.
    const next = row.nextElementSibling ?? row.previousElementSibling;
    next?.querySelector<HTMLElement>('.qz-remove')?.focus();
    this.onAmountChanged.emit(new Map([...this.invoicesIdsAndAmounts()].filter(([key]) => key !== id)));
  }
}
