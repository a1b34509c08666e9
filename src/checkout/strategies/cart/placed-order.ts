import { Injectable, inject } from '@angular/core';
import { CartManager } from '../../../core/cart/cart-manager';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { Identifier } from '../../../core/models/product';
import { sameId } from '../../../core/models/same-id';
import type { OrderRecord } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { SentOrder } from '../../framework/sent-order';
import { CartToBuy } from './cart-to-buy';

type Line = readonly [option: string, quantity: number];

interface SentLines {
  readonly merchantId: Identifier | undefined;
  readonly lines: readonly Line[];
}

const linesOf = (
  rows: readonly { readonly option?: { readonly option_id?: Identifier }; readonly quantity?: number }[],
): readonly Line[] => rows.map(({ option, quantity }) => [String(option?.option_id), quantity ?? 0]);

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

  get isUnanswered(): boolean {
    return this.sentOrder.details() !== undefined;
  }

  remember(): void {
    const sent: SentLines = {
      merchantId: this.cartToBuy.merchant().id,
      lines: linesOf(this.cartToBuy.productsInStock()),
    };
    this.sentOrder.remember(sent);
  }

  forget(): void {
    this.sentOrder.forget();
  }

  /** Its id; nothing when its lines are still in the cart. Fails while it is in neither place. */
  async find(): Promise<Identifier | undefined> {
    const { merchantId, lines = [] } = this.sentOrder.details<SentLines>() ?? {};
    const carts = await this.vornNet.cartSync.get({
      actualEntity: this.cartManager.actualEntity,
      params: { merchant_id: merchantId },
    });
    const open = (carts ?? [])
      .filter(({ cart_type }) => sameId(String(cart_type).split('-')[0], merchantId))
      .flatMap(({ items }) => (items ?? []).map(({ option_id }) => String(option_id)));
    if (lines.some(([option]) => open.includes(option))) return undefined;

    const history = await this.vornNet.orderHistory.fetchOrders(this.config.actualEntity, 0, 1, '', true);
    const [newest]: readonly OrderRecord[] = 'orders' in history ? history.orders : history;
    const ordered = new Map(linesOf(newest?.single_product_orders ?? []));
    if (newest && lines.every(([option, quantity]) => ordered.get(option) === quantity)) return newest.id;
    throw new Error('The order is neither in the cart nor in the history.');
  }
}
