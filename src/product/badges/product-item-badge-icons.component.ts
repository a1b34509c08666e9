import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { type ProductInput, productModel } from '../product-model';

/** The small icons of the groups that a product belongs to. Each opens its group. */
@Component({
  selector: 'qz-product-item-badge-icons',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductItemBadgeIconsComponent {
  readonly product = input<ProductInput>();
  readonly style = input<'vertical' | 'horizontal'>('vertical');

  protected readonly model = productModel(this.product);
}
