import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { type ProductInput, productModel } from '../product-model';

/** Minus, count and plus for a product that is in the cart. Works on the cart directly. */
@Component({
  selector: 'qz-product-item-cart-quantity-control',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductItemCartQuantityControlComponent {
  readonly product = input<ProductInput>();

  protected readonly model = productModel(this.product);
}
