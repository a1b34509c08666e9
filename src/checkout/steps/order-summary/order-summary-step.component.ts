import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { CheckoutItemComponent, type CheckoutOrder, type OrderKind } from '../../../lines';

/** What is being bought, of every kind. The lines of a cart change it directly. */
@Component({
  selector: 'qz-order-summary',
  imports: [CheckoutItemComponent],
  template: `<qz-checkout-item
    [type]="context()"
    [order]="items()"
    [currentQuantity]="currentQuantity()"
    [isFlat]="true"
    (quantityChanged)="onQuantityChange()?.($event)"
  />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderSummaryStepComponent {
  /** The products of a cart, or the one thing that the checkout is about. */
  readonly items = input<CheckoutOrder>();
  readonly context = input<OrderKind>('products');
  /** The number that the checkout counts with, where the summary has a counter of its own. */
  readonly currentQuantity = input<number>();
  readonly onQuantityChange = input<(quantity: number) => void>();
}
