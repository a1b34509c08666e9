import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Product } from '../../../core/models/product';
import { ProductsCheckoutItemComponent } from '../../../lines';

/** What is being bought. Its lines change the cart directly. */
@Component({
  selector: 'qz-order-summary',
  imports: [ProductsCheckoutItemComponent],
  template: '<qz-products-checkout-item [order]="items()" [isFlat]="true" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderSummaryStepComponent {
  readonly items = input<readonly Product[]>([]);
}
