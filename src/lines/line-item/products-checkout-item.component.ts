import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo';
import { IconComponent } from '../../core/display/icon.component';
import type { Product } from '../../core/models/product';
import { lineKey } from './line-key';
import { QuantityControlMode, SingleProductCheckoutItemComponent } from './single-product-checkout-item.component';

/** The lines of a cart or a checkout: first what can be bought, then what is out of stock. */
@Component({
  selector: 'qz-products-checkout-item',
  imports: [IconComponent, SingleProductCheckoutItemComponent],
  templateUrl: './products-checkout-item.component.html',
  styleUrl: './products-checkout-item.component.css',
  host: { '[class.flat]': 'isFlat()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductsCheckoutItemComponent {
  readonly order = input.required<readonly Product[]>();
  readonly showFromStorageActions = input(false);
  readonly minProductQuantity = input(1);
  readonly isNotDeleatable = input(false);
  /** Without a frame, for places that have one. */
  readonly isFlat = input(false);
  readonly isStatic = input(false);
  readonly quantityControlMode = input<QuantityControlMode>('normal');
  readonly confimationPage = input(false);

  protected readonly infoIcon = faCircleInfo;

  protected readonly groups = computed(() => {
    const isOut = ({ option }: Product) => option?.quantity === 0;
    return [
      { isOutOfStock: false, products: this.order().filter((product) => !isOut(product)) },
      { isOutOfStock: true, products: this.order().filter(isOut) },
    ].filter(({ products }) => products.length);
  });

  protected readonly keyOf = lineKey;
}
