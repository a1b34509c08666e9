import { Injectable, inject } from '@angular/core';
import { CartManager } from '../../../core/cart/cart-manager';
import { CartSync } from '../../../core/cart/sync/cart-sync';
import { SellerConfig } from '../../../core/configuration/seller-config';
import type { Identifier } from '../../../core/models/product';
import { sameId } from '../../../core/models/same-id';
import type { OrderRecord } from '../../../core/rest/answers';
import { isRefusal } from '../../../core/rest/request-outcome';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { jsonText } from '../../../shared/plain-data';
import type { EntityReference } from '../../../shared/rest-path';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { purchaseList } from '../../framework/purchase-list';
import { CartToBuy } from './cart-to-buy';

/** The same goods may lie in one cart to be bought, and in another to come out of storage. */
type Line = readonly [option: string, quantity: number, isFromStorage: boolean];

interface SentCart {
  readonly merchantId: Identifier | undefined;
  /** Who keeps the order. Once the checkout is left, the page may show another store. */
  readonly receiver: EntityReference | undefined;
  readonly cartId: Identifier | undefined;
  readonly lines: readonly Line[];
}

/** Others may order for the same business at the same time. */
const NEWEST = 5;

const linesOf = (
  rows: readonly {
    readonly option?: { readonly option_id?: Identifier };
    readonly quantity?: number;
    readonly fromStorage?: boolean;
  }[],
): readonly Line[] =>
  rows.map(({ option, quantity = 0, fromStorage = false }) => [String(option?.option_id), quantity, fromStorage]);

/** The same bottle may lie in two lines, one of them as a gift. */
const goodsIn = (lines: readonly Line[]): string =>
  jsonText(lines.map(([option, quantity]) => `${quantity} ${option}`).sort());

/** Orders a cart, and finds out what became of that when the answer gets lost. */
@Injectable()
export class OrderedCart {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(SellerConfig);
  private readonly cartManager = inject(CartManager);
  private readonly cartSync = inject(CartSync);
  private readonly visit = inject(CheckoutVisit);
  private readonly cartToBuy = inject(CartToBuy);

  private readonly orders = purchaseList<SentCart, OrderRecord>({
    latest: ({ receiver }) => this.latest(receiver),
    isOf: ({ lines }, { single_product_orders: rows }) => goodsIn(lines) === goodsIn(linesOf(rows ?? [])),
    isStillOpen: (sent) => this.isInCart(sent),
  });
  readonly find = this.orders.find;

  async place(send: () => Promise<Identifier>): Promise<Identifier> {
    const merchant = this.cartToBuy.merchant();
    const lines = linesOf(this.cartToBuy.productsInStock());
    try {
      return await this.orders.place(
        { merchantId: merchant.id, receiver: this.config.actualEntity, cartId: this.cartToBuy.cart()?.cartId, lines },
        send,
        merchant,
      );
    } catch (failure) {
      // The cart may have changed on another device.
      if (isRefusal(failure)) void this.cartSync.readAgain();
      throw failure;
    }
  }

  /** What is in the cart once an order stands was not ordered with it. */
  async beginNext(finish: () => void): Promise<boolean> {
    await this.cartSync.readAgain();
    const hasGoods = this.cartToBuy.productsInStock().length > 0;
    if (hasGoods) finish();
    return hasGoods;
  }

  /** Guests have no history. */
  private async latest(receiver: EntityReference | undefined): Promise<readonly OrderRecord[] | undefined> {
    if (!this.visit.customer().isLoggedIn) return undefined;
    const history = await this.vornNet.orderHistory.fetchOrders(receiver, 0, NEWEST, '', true);
    return 'orders' in history ? history.orders : history;
  }

  /** An order takes all its lines along. What is put into a cart after it lies in a new one. */
  private async isInCart({ merchantId, cartId, lines }: SentCart): Promise<boolean> {
    const carts = await this.vornNet.cartSync.get({
      actualEntity: this.cartManager.actualEntity,
      params: { merchant_id: merchantId },
    });
    const open = (carts ?? []).flatMap(({ id, cart_type, items }) => {
      const [store, storage] = String(cart_type).split('-');
      const isFromStorage = storage === 'release_from_storage';
      const isThis = sameId(store, merchantId) && (cartId === undefined || sameId(id, cartId));
      return isThis ? (items ?? []).map((item) => `${item.option_id} ${isFromStorage}`) : [];
    });
    const isOpen = lines.every(([option, , isFromStorage]) => open.includes(`${option} ${isFromStorage}`));
    // The page still shows what is gone.
    if (!isOpen) void this.cartSync.readAgain();
    return isOpen;
  }
}
