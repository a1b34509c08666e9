import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo';
import { CartManager } from '../../core/cart/cart-manager';
import { IconComponent } from '../../core/display/icon.component';
import { Product } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { isSoldOut } from '../../core/models/stock';
import { cartsOf } from '../../kit/state/carts-of';
import { inPieces } from '../../kit/state/in-pieces';
import { lineKey } from './line-key';
import { QuantityControlMode, SingleProductCheckoutItemComponent } from './single-product-checkout-item.component';

/** More than a screen has room for. Bars order hundreds of products at a time. */
const AT_ONCE = 20;

/** The lines of a cart or a checkout: first what can be bought, then what is out of stock. */
@Component({
  selector: 'qz-products-checkout-item',
  imports: [IconComponent, SingleProductCheckoutItemComponent],
  templateUrl: './products-checkout-item.component.html',
  styleUrl: './products-checkout-item.component.css',
  host: { '[class.qz-flat]': 'isFlat()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductsCheckoutItemComponent {
  readonly order = input.required<readonly Product[]>();
  readonly showFromStorageActions = input(false);
  /** Shows how much of each product the carts hold, for lists that are no cart themselves. */
  readonly syncQuantitiesFromCart = input(false);
  readonly minProductQuantity = input(1);
  readonly isNotDeleatable = input(false);
  /** Without a frame, for places that have one. */
  readonly isFlat = input(false);
  readonly isStatic = input(false);
  /** The products of a store on the map: they are bought from here. */
  readonly isStoreMap = input(false);
  readonly quantityControlMode = input<QuantityControlMode>('normal');
  readonly confimationPage = input(false);

  private readonly cartManager = inject(CartManager);
  protected readonly infoIcon = faCircleInfo;

  private readonly products = computed(() =>
    this.syncQuantitiesFromCart() ? this.mapProductQuantitiesFromCart(this.order()) : this.order(),
  );

  private readonly shown = inPieces(
    computed(() => [...this.products()].sort((one, other) => Number(isSoldOut(one)) - Number(isSoldOut(other)))),
    () => AT_ONCE,
    AT_ONCE,
  );

  protected readonly groups = computed(() =>
    [false, true]
      .map((isOutOfStock) => ({
        isOutOfStock,
        products: this.shown().filter((product) => isSoldOut(product) === isOutOfStock),
      }))
      .filter(({ products }) => products.length),
  );

  protected readonly keyOf = lineKey;

  /** Another size of a product counts only when this one is in no cart. */
  private mapProductQuantitiesFromCart(products: readonly Product[]): Product[] {
    const lines = cartsOf(this.cartManager.cartContent).products;
    return products.map((product) => {
      const line =
        lines.find(({ currentOptionId }) => sameId(currentOptionId, product.currentOptionId)) ??
        lines.find(({ id }) => sameId(id, product.id));
      return new Product({ ...product.toJSON(), quantity: line?.quantity ?? 0 });
    });
  }
}
