import { Injectable, inject } from '@angular/core';
import { findLine } from '../../core/cart/contents/cart-lines';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Carts } from '../../core/models/carts';
import type { Product, ProductRecord, UnitOfMeasure } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';

/** The product counted in another unit. The one that the page shows keeps its own. */
export const inUnit = (product: Product, stock_unit: UnitOfMeasure | undefined): ProductRecord => ({
  ...product.toJSON(),
  stock_unit,
});

/** How the controls of price rules count. */
@Injectable({ providedIn: 'root' })
export class PriceRulesHelper {
  private readonly config = inject(ConfigManagerService);

  readonly defaultUnit: UnitOfMeasure = {
    unit_name: 'Item',
    plural_unit_name: 'Items',
    base_unit_name: 'Item',
    plural_base_unit_name: 'Items',
    num_of_base_units: 1,
    quantity: 1,
  };

  /** Where steppers begin, and the least that they go down to. */
  get defaultQuantity(): number {
    return this.config.portfolioMode ? 0 : 1;
  }

  /** The lines that the product's option has in its own cart. What is being taken out of storage lies in another one. */
  linesOf(cart: Carts | undefined, product: Product): readonly Product[] {
    const lines = cart?.getCart(product).products ?? [];
    return lines.filter(({ currentOptionId }) => sameId(currentOptionId, product.currentOptionId));
  }

  /**
   * The line of the cart that a quantity in this unit is about: the one in this unit, or else one that comes out even in
   * it. Twelve single bottles are a case for who counts cases, and twelve bottles for who counts bottles.
   */
  lineInUnit(cart: Carts | undefined, product: Product, unit: UnitOfMeasure | undefined): Product | undefined {
    const counted = inUnit(product, unit);
    const lines = this.linesOf(cart, product);
    const own = findLine(lines, counted);
    const other = own ? undefined : findLine(lines, counted, true);
    const isEven = other && product.findRelevantUom(other.quantity)?.unit_name === unit?.unit_name;
    return (own ?? (isEven ? other : undefined)) as Product | undefined;
  }

  /** How many of a unit the cart holds of the product. */
  getUnitCartQuantity(
    cart: Carts | undefined,
    product: Product,
    unit: UnitOfMeasure | undefined,
    fallback = this.defaultQuantity,
  ): number {
    return product.quantityInUom(unit, this.lineInUnit(cart, product, unit)?.quantity) || fallback;
  }
}
