/*
 * Publishes a small table of cart operations as remote functions, once serve() has run. The same
 * table also answers dispatchAction, so an action sent that way and a direct call end in the same
 * code.
 */
import { Injectable, inject, untracked } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import { CartService } from '../../core/cart/cart.service';
import type { Identifier } from '../../core/models/product';
import { type Served, answerCartAction } from '../../kit/actions/cart-actions';
import { registerRemote } from '../../shared/remote-functions';
import type { Sender } from '../../shared/window';
import { MultiStoreAppService } from '../shell/multi-store-app.service';
import { ProductsNavigationService } from './products-navigation.service';

/** The cart for scripts of the app's own page. Frames in the app belong to others, who must not order here. */
@Injectable({ providedIn: 'root' })
export class CartBridge {
  private readonly cart = inject(CartService);
  private readonly carts = inject(CartManager);
  private readonly navigation = inject(ProductsNavigationService);
  private readonly stores = inject(MultiStoreAppService);

  private readonly served: Served = {
    goToCheckout: () => this.navigation.goToCheckout(),
    useCoupon: (code: string) => this.carts.useCoupon(code),
    // The cart is read untracked, so that a caller inside an effect or a computed value does not
    // come to depend on it.
    getCartContent: () => untracked(() => this.cart.getCompressedCart()),
    isEmpty: () => untracked(() => this.carts.isCartEmpty()),
    setMerchant: (id: Identifier) => {
      // The cart is emptied before the change of store begins. Nobody waits for that change, so
      // the caller gets no word of its end.
      this.carts.clearCart();
      void this.stores.changeMerchant(id);
    },
    dispatchAction: (action) => answerCartAction(this.served, action),
  };

  serve(): void {
    for (const [name, answer] of Object.entries(this.served)) {
      // A frame has a window of its own, so its calls fail this comparison and get a rejected
      // promise instead of an answer.
      const answerOwnPage = (data: never, { source }: Sender) =>
        source === window ? answer(data) : Promise.reject({ description: 'Only the app itself may use its cart' });
      // The key in the table is part of the public name: isEmpty is registered as Cart_isEmpty, so
      // renaming a key breaks its callers.
      registerRemote(`Cart_${name}`, answerOwnPage, true);
    }
  }
}
