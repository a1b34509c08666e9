/*
 * Tells from the cart and the newest order whether a purchase went through. There are three
 * outcomes: undefined while a line is still in the cart, the id of the order that holds the lines,
 * or an error when neither place has them.
 */
import { Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { Identifier, Product } from '../../../core/models/product';
import { sameId } from '../../../core/models/same-id';
import type { OrderRecord } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';

type Options = ReadonlyMap<string, number>;

const optionsOf = (lines: readonly { option?: { option_id?: Identifier }; quantity?: number }[]): Options =>
  new Map(lines.map(({ option, quantity }) => [String(option?.option_id), quantity ?? 0]));

/**
 * The order may hold more than was wanted, but not another quantity: 2 of option 7 are within an
 * order of 2 of option 7 and 1 of option 9, not within one of 3 of option 7.
 */
const isWithin = (wanted: Options, found: Options): boolean =>
  [...wanted].every(([option, quantity]) => found.get(option) === quantity);

/** Finds out what became of an order whose answer got lost: an order takes its lines out of the cart. */
@Injectable()
export class PlacedOrder {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);

  async find(merchantId: Identifier | undefined, products: readonly Product[]): Promise<Identifier | undefined> {
    const { actualEntity } = this.config;
    const carts = await this.vornNet.cartSync.get({ actualEntity, params: { merchant_id: merchantId } });
    const wanted = optionsOf(products);
    // The part of the type before the first hyphen is compared with the merchant, so "12-x" counts
    // for merchant 12.
    const items = (carts ?? []).filter(({ cart_type }) => sameId(String(cart_type).split('-')[0], merchantId));
    const open = items.flatMap((cart) => (cart.items ?? []).map((item) => String(item.option_id)));
    // One line left in the cart is enough to say that nothing was ordered.
    if (open.some((option) => wanted.has(option))) return undefined;

    const history = await this.vornNet.orderHistory.fetchOrders(actualEntity, 0, 1, '', true);
    const [newest]: readonly OrderRecord[] = 'orders' in history ? history.orders : history;
    if (newest && isWithin(wanted, optionsOf(newest.single_product_orders ?? []))) return newest.id;
    // The cart is gone, and no order is there yet.
    throw new Error('The order is neither in the cart nor in the history.');
  }
}
