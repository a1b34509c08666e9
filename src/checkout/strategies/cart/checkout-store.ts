import { DestroyRef, Injectable, effect, inject } from '@angular/core';
import { sessionStore } from '../../../shared/storage';
import { CartToBuy } from './cart-to-buy';

const KEY = 'qz_currentCheckoutMerchantId';

/**
 * As long as the checkout is on the page, what is added without a store of its own goes into its cart. Whoever leaves may
 * go on at another store.
 */
@Injectable()
export class CheckoutStore {
  private readonly cartToBuy = inject(CartToBuy);

  constructor() {
    const enter = () => {
      const id = this.cartToBuy.merchant().merchantIdForContext('products');
      if (id != null) sessionStore.set(KEY, String(id));
    };
    const leave = () => sessionStore.remove(KEY);
    effect(enter);
    window.addEventListener('pageshow', enter);
    window.addEventListener('pagehide', leave);
    inject(DestroyRef).onDestroy(() => {
      window.removeEventListener('pageshow', enter);
      window.removeEventListener('pagehide', leave);
      leave();
    });
  }
}
