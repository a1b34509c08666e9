import { Injectable, inject } from '@angular/core';
import { CartManager } from '../../../core/cart/cart-manager';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { Identifier } from '../../../core/models/product';
import { sameId } from '../../../core/models/same-id';
import type { OrderRecord } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { SentOrder } from '../../framework/sent-order';
import { CartToBuy } from './cart-to-buy';

/** The same goods may lie in one cart to be bought, and in another to come out of storage. */
type Line = readonly [option: string, quantity: number, isFromStorage: boolean];

interface SentLines {
  readonly merchantId: Identifier | undefined;
  readonly lines: readonly Line[];
}

const linesOf = (
  rows: readonly {
    readonly option?: { readonly option_id?: Identifier };
    readonly quantity?: number;
    readonly fromStorage?: boolean;
  }[],
): readonly Line[] =>
  rows.map(({ option, quantity = 0, fromStorage = false }) => [String(option?.option_id), quantity, fromStorage]);

/**
 * Finds out what became of an order whose answer got lost, also when the shopper has loaded the page again meanwhile: an
 * order takes its lines out of the cart.
 */
@Injectable()
export class PlacedOrder {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly cartManager = inject(CartManager);
  private readonly sentOrder = inject(SentOrder);
  private readonly cartToBuy = inject(CartToBuy);

  remember(): void {
    const sent: SentLines = {
      merchantId: this.cartToBuy.merchant().id,
      lines: linesOf(this.cartToBuy.productsInStock()),
    };
    this.sentOrder.remember(sent);
  }

  /** Its id; nothing when its lines are still in the cart. Fails while it is in neither place. */
  async find(): Promise<Identifier | undefined> {
    const { merchantId, lines = [] } = this.sentOrder.details<SentLines>() ?? {};
    const carts = await this.vornNet.cartSync.get({
      actualEntity: this.cartManager.actualEntity,
      params: { merchant_id: merchantId },
    });
    const open = (carts ?? []).flatMap(({ cart_type, items }) => {
      const [store, storage] = String(cart_type).split('-');
      const isFromStorage = storage === 'release_from_storage';
      return sameId(store, merchantId) ? (items ?? []).map((item) => `${item.option_id} ${isFromStorage}`) : [];
    });
    if (lines.some(([option, , isFromStorage]) => open.includes(`${option} ${isFromStorage}`))) return undefined;

    const history = await this.vornNet.orderHistory.fetchOrders(this.config.actualEntity, 0, 1, '', true);
    const [newest]: readonly OrderRecord[] = 'orders' in history ? history.orders : history;
    const ordered = new Map(
      linesOf(newest?.single_product_orders ?? []).map(([option, quantity]) => [option, quantity]),
    );
    if (newest && lines.every(([option, quantity]) => ordered.get(option) === quantity)) return newest.id;
    throw new Error('The order is neither in the cart nor in the history.');
  }
}
