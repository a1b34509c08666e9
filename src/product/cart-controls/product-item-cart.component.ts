import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { type ProductInput, productModel } from '../product-model';

/** The cart button of a card: adds the product, and makes room for its quantity once it is in the cart. */
@Component({
  selector: 'qz-product-item-cart',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductItemCartComponent {
  readonly product = input<ProductInput>();
  /** Whether a product in the cart shows its quantity in place of the button's text. */
  readonly showQuantityControl = input(false);

  protected readonly model = productModel(this.product);
}
