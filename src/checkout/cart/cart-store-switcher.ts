import { Injectable, inject } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import { CartMoves } from '../../core/cart/cart-moves';
import { CartChanges } from '../../core/cart/cart-changes';
import { CartContents } from '../../core/cart/cart-contents';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { ElementStorageService } from '../../kit/storage/element-storage.service';
import { PopupManagerService } from '../../kit/dialogs/popup-manager.service';
import type { Cart } from '../../core/models/cart';
import { Carts } from '../../core/models/carts';
import type { Identifier } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';

/** Settles at which store a cart is bought before the checkout opens. */
@Injectable({ providedIn: 'root' })
export class CartStoreSwitcher {
  private readonly cartManager = inject(CartManager);
  private readonly changes = inject(CartChanges);
  private readonly moves = inject(CartMoves);
  private readonly contents = inject(CartContents);
  private readonly config = inject(ConfigManagerService);
  private readonly popups = inject(PopupManagerService);
  private readonly storage = inject(ElementStorageService);

  /** Gives the cart to check out, or nothing when its goods could not be moved. */
  async settle(cart: Cart): Promise<Cart | undefined> {
    const store = cart.firstProduct?.merchant_id;
    const current = this.config.merchantId;
    const isElsewhere = this.config.isMerchant && !sameId(current, store);
    const moves = isElsewhere && current != null && (await this.wantsToMove(cart));
    await this.storage.store('qz_currentMerchantId', (moves ? current : store) ?? '');
    return moves ? this.move(cart, current) : cart;
  }

  private wantsToMove({ cart_friendly_type: name }: Cart): Promise<boolean> {
    const question = {
      title: 'Switch Cart Location?',
      body: `You're currently shopping from ${this.config.currentMerchant?.name}. Switching cart from ${name} will carry over the products while missing items will be saved for later.`,
      confirmText: 'Yes, switch location',
      declineText: `Continue shopping from ${name}`,
    };
    return this.popups.openConfirmationPopup(question).catch(() => false);
  }

  /** The server gets the new cart before the old one is emptied, so that nothing is lost in between. */
  private async move({ products }: Cart, store: Identifier): Promise<Cart | undefined> {
    const records = products.map((product) => product.toJSON());
    let moved;
    for (const product of records) {
      moved = await this.moves.moveProductToCart({ product, cartType: store, silent: true });
    }
    if (!moved || !(await this.changes.syncEntireCart(moved))) return undefined;
    for (const product of records) this.contents.removeProductSilently(product);
    await this.changes.syncEntireCart(records[0]!, true);
    return new Carts(this.cartManager.cartContent).getCartFromType(store);
  }
}
