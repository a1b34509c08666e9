import { Injectable, inject } from '@angular/core';
import { contentLine } from '../../core/cart/contents/cart-lines';
import { CartMoves } from '../../core/cart/contents/cart-moves';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { Product } from '../../core/models/product';
import type { Identifier } from '../../core/models/product-record';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { answerWithin } from '../../shared/answer-within';
import { Logger } from '../../shared/logger';
import { priceAtStore } from '../store-card/item-at-store';

/** A shopper who wants to check out does not wait longer for a warning. */
const PATIENCE_MS = 3000;

/** Takes what lies in a cart to another store of the chain. */
@Injectable({ providedIn: 'root' })
export class CartMover {
  private readonly moves = inject(CartMoves);
  private readonly customers = inject(CustomerManager);
  private readonly network = inject(VornNetService);

  /** The names of those that the store does not have, and the price of the others there. Nothing when that can't be told. */
  async offerAt(store: Identifier, products: readonly Product[]): Promise<{ missing: string[]; price: number }> {
    const lines = products.map((product) => contentLine(product.toJSON()));
    const answer = this.network.getCheckoutOptions(lines, store, [], undefined, '');
    try {
      const { current_cart } = await answerWithin(PATIENCE_MS, answer, 'The store did not say what it has');
      const items = current_cart?.items ?? [];
      const missing = items.flatMap(({ product, out_of_stock }) => (out_of_stock && product.name) || []);
      return { missing, price: priceAtStore(items) };
    } catch (failure) {
      Logger.error('[CartMover] Nothing is known of what the other store has:', failure);
      return { missing: [], price: 0 };
    }
  }

  /**
   * Visitors have no list for later, so what the store lacks stays in their old cart.
   *
   * @returns false when the goods stay where they are; the shopper has been told why
   */
  async move(products: readonly Product[], store: Identifier): Promise<boolean> {
    const { isLoggedIn } = await this.customers.whenKnown();
    const records = products.map((product) => product.toJSON());
    return this.moves.moveToStore(records, store, !isLoggedIn);
  }
}
