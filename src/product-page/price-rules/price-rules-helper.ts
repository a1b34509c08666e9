import { Injectable, inject } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import { type AnyProduct, findLine } from '../../core/cart/contents/cart-lines';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Carts } from '../../core/models/carts';
import type { Product, ProductRecord, UnitOfMeasure } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';

/** The product counted in another unit. The one that the page shows keeps its own. */
export const inUnit = (product: Product, stock_unit: UnitOfMeasure | undefined): ProductRecord => ({
  ...product.toJSON(),
  stock_unit,
});

export const piecesIn = (lines: readonly Product[]): number =>
  lines.reduce((sum, { quantity = 0 }) => sum + quantity, 0);

/** How the controls of price rules count, and change the cart. */
@Injectable({ providedIn: 'root' })
export class PriceRulesHelper {
  private readonly config = inject(ConfigManagerService);
  private readonly cartManager = inject(CartManager);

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
   * The lines that a quantity in this unit is about: the one in this unit, and those that come out even in it. Twelve
   * single bottles are a case for who counts cases, and twelve bottles for who counts bottles.
   */
  linesInUnit(cart: Carts | undefined, product: Product, unit: UnitOfMeasure | undefined): readonly Product[] {
    const counted = inUnit(product, unit);
    return this.linesOf(cart, product).filter((line) => {
      const isEven = product.findRelevantUom(line.quantity)?.unit_name === unit?.unit_name;
      return findLine([line], counted, isEven);
    });
  }

  /** How many of a unit the cart holds of the product. */
  getUnitCartQuantity(
    cart: Carts | undefined,
    product: Product,
    unit: UnitOfMeasure | undefined,
    fallback = this.defaultQuantity,
  ): number {
    return product.quantityInUom(unit, piecesIn(this.linesInUnit(cart, product, unit))) || fallback;
  }

  /** More goes to the first line. Less is taken from the first, and what that lacks from those that follow. */
  changeBy(pieces: number, lines: readonly Product[], product: AnyProduct): void {
    const [first] = lines;
    if (pieces > 0) {
      this.cartManager.addOrRemove({ product: first ?? product, quantity: (first?.quantity ?? 0) + pieces });
      return;
    }
    let change = pieces;
    for (const [place, line] of lines.entries()) {
      const quantity = (line.quantity ?? 0) + change;
      const hasMore = quantity <= 0 && place < lines.length - 1;
      // The server gets the whole cart with the last of these.
      this.cartManager.addOrRemove({ product: line, quantity, silent: hasMore });
      if (quantity > 0) return;
      change = quantity;
    }
  }
}
