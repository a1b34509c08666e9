import { Injectable, inject } from '@angular/core';
import { CartChanges } from '../../core/cart/contents/cart-changes';
import { CartContents } from '../../core/cart/contents/cart-contents';
import { contentLine, linesOf } from '../../core/cart/contents/cart-lines';
import { CartMoves } from '../../core/cart/contents/cart-moves';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { Product } from '../../core/models/product';
import type { Identifier } from '../../core/models/product-record';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { answerWithin } from '../../shared/answer-within';
import { Logger } from '../../shared/logger';

/** A shopper who wants to check out does not wait longer for a warning. */
const PATIENCE_MS = 3000;

/** Takes what lies in a cart to another store of the chain. */
@Injectable({ providedIn: 'root' })
export class CartMover {
  private readonly contents = inject(CartContents);
  private readonly changes = inject(CartChanges);
  private readonly moves = inject(CartMoves);
  private readonly customers = inject(CustomerManager);
  private readonly network = inject(VornNetService);

  /** The names of those that the store does not have. Nothing when that can't be told. */
  async missingAt(store: Identifier, products: readonly Product[]): Promise<string[]> {
    const lines = products.map((product) => contentLine(product.toJSON()));
    const answer = this.network.getCheckoutOptions(lines, store, [], undefined, '');
    try {
      const { current_cart } = await answerWithin(PATIENCE_MS, answer, 'The store did not say what it has');
      return (current_cart?.items ?? []).flatMap(({ product, out_of_stock }) => (out_of_stock && product.name) || []);
    } catch (failure) {
      Logger.error('[CartMover] Nothing is known of what the other store has:', failure);
      return [];
    }
  }

  /**
   * The server gets the new cart before the old one is emptied, so that nothing is lost in between. What the store does
   * not have, the server saves for later; visitors have no such list, so theirs stays in the old cart.
   *
   * @returns false when the goods stay where they are; the shopper has been told why
   */
  async move(products: readonly Product[], store: Identifier): Promise<boolean> {
    const records = products.map((product) => product.toJSON());
    const before = this.amountsAt(store);
    let moved;
    for (const product of records) {
      moved = await this.moves.moveProductToCart({ product, cartType: store, silent: true });
    }
    if (!moved) return false;
    const isTaken = await this.changes.syncEntireCart(moved);
    // The store has options of its own for the same goods, so only their amounts tell what became of a lost answer.
    const after = this.amountsAt(store);
    const arrived = records.filter(({ id }) => (after.get(String(id)) ?? 0) > (before.get(String(id)) ?? 0));
    if (!isTaken && !arrived.length) return false;
    const { isLoggedIn: isSaved } = await this.customers.whenKnown();
    for (const product of isSaved ? records : arrived) this.contents.removeProductSilently(product);
    await this.changes.syncEntireCart(records[0]!, true);
    return true;
  }

  /** How much of each product the store's cart holds. */
  private amountsAt(store: Identifier): Map<string, number> {
    const amounts = new Map<string, number>();
    for (const { id, quantity = 0 } of linesOf(this.contents.carts[String(store)])) {
      amounts.set(String(id), (amounts.get(String(id)) ?? 0) + quantity);
    }
    return amounts;
  }
}
