import { CUSTOM_ELEMENTS_SCHEMA, ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Product } from '../../core/models/product';

/** The buttons of the product's own page. They are an element of a higher room, hence the tag. */
@Component({
  selector: 'qz-store-map-actions',
  template: '<qz-elements.product-cart-actions [product]="product()" />',
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreMapActionsComponent {
  readonly product = input.required<Product>();
}
