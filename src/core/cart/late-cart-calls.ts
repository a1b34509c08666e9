/*
 * Forwards cart calls to classes that are imported only on demand: a call awaits the import, then
 * takes the instance from the injector and passes its arguments on unchanged.
 */
import { Injectable, Injector, inject } from '@angular/core';
import type { CartMoves } from './cart-moves';
import type { CartOrders } from './cart-orders';
import { OrderDraft } from './order-draft';

/** What few pages ask of the carts. The code behind it loads with the first call. */
@Injectable({ providedIn: 'root' })
export class LateCartCalls {
  private readonly injector = inject(Injector);
  private readonly draft = inject(OrderDraft);

  async moveProductToCart(...move: Parameters<CartMoves['moveProductToCart']>) {
    return (await this.moves()).moveProductToCart(...move);
  }

  async switchCartFromCheckoutOption(...option: Parameters<CartMoves['switchCartFromCheckoutOption']>) {
    return (await this.moves()).switchCartFromCheckoutOption(...option);
  }

  async getTotals(...order: Parameters<CartOrders['getTotals']>) {
    return (await this.orders()).getTotals(...order);
  }

  generateOrder(...order: Parameters<CartOrders['generateOrder']>): Promise<unknown> {
    // Checked before the import, and in a method that is not async, so that a bad address throws
    // at the caller at once instead of rejecting the promise later.
    this.draft.checkAddress(order[0]);
    return this.orders().then((orders) => orders.generateOrder(...order));
  }

  private async moves(): Promise<CartMoves> {
    return this.injector.get((await import('./cart-moves')).CartMoves);
  }

  private async orders(): Promise<CartOrders> {
    return this.injector.get((await import('./cart-orders')).CartOrders);
  }
}
