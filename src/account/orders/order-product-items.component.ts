import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input } from '@angular/core';
import { faCartShopping } from '@fortawesome/free-solid-svg-icons/faCartShopping';
import { CartManager } from '../../core/cart/cart-manager';
import { IconComponent } from '../../core/display/icon.component';
import type { Product } from '../../core/models/product';
import { unitName } from '../../core/models/unit-name';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { OnePress } from '../../kit/state/one-press';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { ModifiersBreakdownComponent } from '../../lines';
import {
  OrderStatusIconComponent,
  ProductImageComponent,
  ProductOptionPipe,
  QuantityControllerComponent,
} from '../../product';

/** The products of an order: what was bought, where each stands, and how much of it the cart holds now. */
@Component({
  selector: 'qz-order-product-items',
  imports: [
    IconComponent,
    ModifiersBreakdownComponent,
    MoneyPipe,
    OrderStatusIconComponent,
    PageNavigationDirective,
    ProductImageComponent,
    ProductOptionPipe,
    QuantityControllerComponent,
    TooltipDirective,
  ],
  templateUrl: './order-product-items.component.html',
  styleUrl: './order-product-items.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderProductItemsComponent {
  readonly products = input<readonly Product[]>([]);
  /** Leaves out what changes the cart. */
  readonly isStatic = input(false, { transform: booleanAttribute });

  protected readonly cart = inject(CartManager);
  protected readonly cartIcon = faCartShopping;
  protected readonly press = new OnePress();

  /** All that a customer reads here is counted in the unit in which the goods were ordered. */
  protected inUnits(product: Product, quantity: number | undefined): number {
    return product.quantityInUom(product.finalUnitForQty, quantity);
  }

  /**
   * Where the ordered quantity stands. Each part is counted in the largest unit that it comes out even in: of two cases,
   * six bottles may be missing.
   */
  protected statusesOf(product: Product) {
    const quantities = product.ordering_status_metadata;
    return product.orderingStatusesAndQuantitiesInUom.flatMap(({ status }) => {
      const pieces = quantities?.[`${status}_quantity`];
      if (!pieces) return [];
      const unit = product.findRelevantUom(pieces) ?? product.stockUnit;
      const price = product.price ?? 0;
      const count = product.quantityInUom(unit, pieces);
      return {
        status,
        count,
        unit: unitName(unit, count),
        price: price * product.quantityFromUom(unit, 1),
        total: price * pieces,
      };
    });
  }

  protected toggle(product: Product): void {
    const isThere = this.cart.quantityInCart(product) === product.quantity;
    this.cart.addOrRemove({ product, quantity: isThere ? 0 : product.quantity });
  }

  protected change(product: Product, count: number): void {
    this.cart.addOrRemove({ product, quantity: product.quantityFromUom(product.finalUnitForQty, count) });
  }
}
