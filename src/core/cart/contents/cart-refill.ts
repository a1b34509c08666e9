import { Injectable, inject } from '@angular/core';
import { sameId } from '../../models/same-id';
import { CartChanges } from './cart-changes';
import { CartContents, availableOf } from './cart-contents';
import { type AnyProduct, optionOf, productKey } from './cart-lines';
import { CartManager } from '../cart-manager';
import { CartReports } from './cart-reports';
import { CartReader } from '../sync/cart-reader';
import { CartSync } from '../sync/cart-sync';

interface WantedLine {
  readonly product: AnyProduct;
  readonly wanted: number;
  readonly cart: string;
}

/** How much of a product its cart held before, and holds in the end. */
export interface FilledLine extends WantedLine {
  readonly before: number;
  readonly held: number;
}

/**
 * Puts a list of goods into the carts that they belong to, with one request for each cart. Few pages do: load it when it
 * is first needed.
 */
@Injectable({ providedIn: 'root' })
export class CartRefill {
  private readonly contents = inject(CartContents);
  private readonly changes = inject(CartChanges);
  private readonly reader = inject(CartReader);
  private readonly sync = inject(CartSync);
  private readonly manager = inject(CartManager);
  private readonly reports = inject(CartReports);

  /**
   * Sees to it that the carts hold at least the quantity of each product, as far as the store has it. What lies in them
   * beyond that stays.
   *
   * @returns nothing when a cart was refused; the shopper has been told
   */
  async fill(products: readonly AnyProduct[]): Promise<readonly FilledLine[] | undefined> {
    const before = new Map(products.map((product) => [product, this.held(product)]));
    if (!this.manager.isCartReady) await this.fillEarly(products);
    if (!this.reader.areCartsKnown && !(await this.sync.afterReading(() => true))) return undefined;
    const lines = this.join(products);
    for (const cart of new Set(lines.map((line) => line.cart))) {
      const ofCart = lines.filter((line) => line.cart === cart);
      if (!(await this.reports.during(() => this.fillCart(ofCart)))) return undefined;
    }
    return lines.map((line) => ({
      ...line,
      before: before.get(line.product) ?? 0,
      held: this.held(line.product, line.wanted),
    }));
  }

  /** Who leaves the page before the carts are known finds the goods in them on the next one. */
  private async fillEarly(products: readonly AnyProduct[]): Promise<void> {
    for (const { product, wanted } of this.join(products)) {
      const quantity = Math.min(wanted, this.roomFor(product, wanted));
      if (quantity > 0) this.manager.addToCart({ product, quantity, adds: 'least' });
    }
    await this.manager.whenReady();
  }

  /** Two lines of the same goods are one in the cart. */
  private join(products: readonly AnyProduct[]): readonly WantedLine[] {
    const lines = new Map<string, WantedLine>();
    for (const product of products) {
      const cart = this.contents._getCartType(product);
      const key = `${cart} ${productKey(product)}`;
      const wanted = (product.quantity ?? 1) + (lines.get(key)?.wanted ?? 0);
      lines.set(key, { cart, product, wanted });
    }
    return [...lines.values()];
  }

  private async fillCart(lines: readonly WantedLine[]): Promise<boolean> {
    const changed = lines.filter(({ cart, product, wanted }) => {
      const present = this.contents.lineToFill(product, wanted);
      const possible = Math.min(wanted, this.roomFor(product, wanted));
      if (possible <= (present?.quantity ?? 0)) return false;
      this.contents.putLine(cart, product, possible, present);
      return true;
    });
    if (!changed.length) return true;
    this.manager.notifyLoading();
    const answer = this.changes.syncEntireCart(changed[0]!.product);
    this.manager.notifyReady();
    return (await answer) === true;
  }

  private held(product: AnyProduct, wanted = product.quantity ?? 1): number {
    return this.contents.lineToFill(product, wanted)?.quantity ?? 0;
  }

  /** How much of the stock other lines of the same goods leave for this one: those in another unit, say. */
  private roomFor(product: AnyProduct, wanted: number): number {
    const option = optionOf(product);
    const most = Math.min(availableOf(product, option) ?? Infinity, option.max_purchase_quantity ?? Infinity);
    const same = this.contents
      .getProductsList(product)
      .filter((line) => sameId(line.option?.option_id, option.option_id));
    const all = same.reduce((sum, { quantity }) => sum + (quantity ?? 0), 0);
    return most - (all - this.held(product, wanted));
  }
}
