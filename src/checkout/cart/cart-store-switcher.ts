/*
 * Compares the store that the shopper is in with the seller of the cart's first product. If they
 * differ, it asks whether the cart should move, makes the chosen store the current one and, on a
 * yes, has the products moved. The caller goes on with the cart it gets back, which after a move
 * is another one than it passed in.
 */
import { Injectable, inject } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Cart } from '../../core/models/cart';
import { sameId } from '../../core/models/same-id';
import { ToastService } from '../../core/toasts/toast.service';
import { formatMoney } from '../../kit/display/money.pipe';
import { PopupManagerService } from '../../kit/dialogs/popup-manager.service';
import { cartsOf } from '../../kit/state/carts-of';
import { CartMover, type CurrentStore, CurrentStoreService } from '../../locations';

const LONGEST_MOVE_MS = 15_000;

/** Settles at which store a cart is bought before the checkout opens. */
@Injectable({ providedIn: 'root' })
export class CartStoreSwitcher {
  private readonly cartManager = inject(CartManager);
  private readonly config = inject(ConfigManagerService);
  private readonly mover = inject(CartMover);
  private readonly popups = inject(PopupManagerService);
  private readonly stores = inject(CurrentStoreService);
  private readonly toasts = inject(ToastService);

  /** Gives the cart to check out, or nothing when there is none after all. */
  async settle(cart: Cart): Promise<Cart | undefined> {
    // Without a configured store the id is empty, and `settle` then returns the cart without a
    // question.
    const here = { id: this.config.merchantId ?? '', name: this.config.currentMerchant?.name };
    const product = cart.firstProduct;
    // A product without a `merchant_id` counts as sold here, so its cart never leads to the
    // question.
    const seller = { id: product?.merchant_id ?? here.id, name: product?.getSelectedMerchant()?.merchant_name };
    if (!this.config.isMerchant || !here.id || sameId(here.id, seller.id)) {
      await this.stores.follow(seller);
      return cart;
    }
    const moves = await this.wantsToMove(cart, here);
    // The store is picked after the answer and before the move: the current one on a yes, the
    // seller's on a no.
    await this.stores.pick(moves ? here : seller);
    return moves ? this.move(cart, here) : cart;
  }

  /** The shopper hears what the store lacks, and what it asks for the rest, before anything happens. */
  private async wantsToMove({ cart_friendly_type: name, products }: Cart, here: CurrentStore): Promise<boolean> {
    const { missing, price } = await this.mover.offerAt(here.id, products);
    const question = {
      title: 'Switch Cart Location?',
      body: [
        `You're currently shopping from ${here.name}. Switching cart from ${name} will carry over the products while missing items will be saved for later.`,
        ...(missing.length ? [`Missing at ${here.name}: ${missing.join(', ')}`] : []),
        ...(price ? [`Price at ${here.name}: ${formatMoney(price)}`] : []),
      ].join('\n\n'),
      confirmText: 'Yes, switch location',
      declineText: `Continue shopping from ${name}`,
      mobileColumnView: true,
    };
    // A popup that ends in a rejection counts as a no, so the checkout goes on with the cart as it
    // is.
    return this.popups.openConfirmationPopup(question).catch(() => false);
  }

  private async move({ products }: Cart, { id, name }: CurrentStore): Promise<Cart | undefined> {
    // The lines leave the screen at once, and the checkout comes later.
    const notice = this.toasts.show(`Taking your cart to ${name}…`, { duration: LONGEST_MOVE_MS });
    const isMoved = await this.mover.move(products, id);
    // Read anew from the manager under the id of the new store, since the cart passed in belongs
    // to the old one.
    const cart = cartsOf(this.cartManager.cartContent).getCartFromType(id);
    if (isMoved && cart?.hasProducts()) return cart;
    // Reached only when there is no cart to check out. After a successful move the notice is left
    // to its duration.
    notice.close();
    // Said only when the move itself went through but left no products there. A failed move just
    // ends without a cart.
    if (isMoved) this.toasts.show(`${name} has none of these products.`);
    return undefined;
  }
}
