import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { ContentLoadingPlaceholderComponent } from '../../kit/display/content-loading-placeholder.component';
import type { Invoice, LineItem } from '../../lines';
import { InvoiceItemOrderComponent } from './invoice-item-order.component';
import { PaymentLineItemComponent } from './payment-line-item.component';

/** What an invoice bills: its credits, its other lines and its orders, or else the lines that it is given. */
@Component({
  selector: 'qz-invoice-line-items',
  imports: [ContentLoadingPlaceholderComponent, InvoiceItemOrderComponent, PaymentLineItemComponent],
  template: `
    @if (breakdownItems()) {
      @for (line of credits(); track $index) {
        <div data-hook="credit-line-item"><qz-payment-line-item [lineItem]="line" /></div>
      }
      @for (line of debits(); track $index) {
        <div data-hook="debit-line-item"><qz-payment-line-item [lineItem]="line" /></div>
      }
      @for (order of invoice().orders; track $index) {
        <qz-invoice-item-order [order]="order" />
      }
    } @else {
      @for (line of lineItems(); track $index) {
        <div [attr.data-hook]="invoice().id + '-line-item-' + $index"><qz-payment-line-item [lineItem]="line" /></div>
      } @empty {
        <qz-content-loading-placeholder amountOfNodesToRender="1" data-hook="checkout-customer-preloader" />
      }
    }
  `,
  styles: ':host { display: block; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoiceLineItemsComponent {
  readonly invoice = input.required<Invoice>();
  /** The lines to show when the invoice is not broken down. Until there are some, a bar keeps their place. */
  readonly lineItems = input<readonly LineItem[]>([]);
  readonly breakdownItems = input(true, { transform: booleanAttribute });

  protected readonly credits = computed(() => this.invoice().openAmountsForLineItems(this.invoice().creditLineItems));
  protected readonly debits = computed(() => this.invoice().openAmountsForLineItems(this.invoice().debitLineItems));
}
