import { Injectable, inject, untracked } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import { CartService } from '../../core/cart/cart.service';
import type { Identifier } from '../../core/models/product';
import { Logger } from '../../shared/logger';
import { registerRemote } from '../../shared/remote-functions';
import type { Sender } from '../../shared/window';
import { MultiStoreAppService } from '../shell/multi-store-app.service';
import { ProductsNavigationService } from './products-navigation.service';

interface CartAction {
  readonly action_name: string;
  readonly action_params?: never;
}

/** The cart for scripts of the app's own page. Frames in the app belong to others, who must not order here. */
@Injectable({ providedIn: 'root' })
export class CartBridge {
  private readonly cart = inject(CartService);
  private readonly carts = inject(CartManager);
  private readonly navigation = inject(ProductsNavigationService);
  private readonly stores = inject(MultiStoreAppService);

  private readonly served: Readonly<Record<string, (data: never) => unknown>> = {
    goToCheckout: () => this.navigation.goToCheckout(),
    useCoupon: (code: string) => this.carts.useCoupon(code),
    getCartContent: () => untracked(() => this.cart.getCompressedCart()),
    isEmpty: () => untracked(() => this.carts.isCartEmpty()),
    setMerchant: (id: Identifier) => {
      this.carts.clearCart();
      void this.stores.changeMerchant(id);
    },
    dispatchAction: ({ action_name, action_params }: CartAction) => {
      const name = ACTIONS.get(action_name);
      if (name) return this.served[name]!(action_params!);
      return Logger.log('Received an unknown cart action: ', { action_name, action_params });
    },
  };

  serve(): void {
    for (const [name, answer] of Object.entries(this.served)) {
      const answerOwnPage = (data: never, { source }: Sender) =>
        source === window ? answer(data) : Promise.reject({ description: 'Only the app itself may use its cart' });
      registerRemote(`Cart_${name}`, answerOwnPage, true);
    }
  }
}

/** Operations under the names by which scripts dispatch them. */
const ACTIONS: ReadonlyMap<string, string> = new Map([
  ['goToCheckout', 'goToCheckout'],
  ['USE_COUPON', 'useCoupon'],
  ['GET_CART_CONTENT', 'getCartContent'],
  ['SET_MERCHANT', 'setMerchant'],
]);
