import { Injectable, Injector, inject, signal, untracked } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { loadPatiently } from '../../shared/load-patiently';
import type { Cart } from '../../core/models/cart';
import { Carts } from '../../core/models/carts';
import type { Identifier } from '../../core/models/product';
import { ToastService } from '../../core/toasts/toast.service';
import { errorText } from '../../shared/error-text';
import type { CartPurchase } from '../../shared/frame-calls';
import { leavePage, pageLeft } from '../../shared/leave-page';
import { checkoutPage, isStoreSite } from '../../shared/store-pages';
import { CartPanel } from './cart-panel';
import { OpenCarts } from './open-carts';

/** Opens the host's own checkout. */
export type CheckoutClickCallback = (cart?: Cart) => unknown;

/** The way from a cart to the store's checkout page. */
@Injectable({ providedIn: 'root' })
export class CartCheckout {
  private readonly config = inject(SellerConfig);
  private readonly carts = inject(OpenCarts);
  private readonly injector = inject(Injector);
  private readonly panel = inject(CartPanel);
  private readonly toasts = inject(ToastService);

  readonly isLeaving = signal(false);

  /** Without it, the host that shows the cart opens its checkout. */
  get newCheckoutEnabled(): boolean {
    return Boolean(this.config.config?.enableProductsCheckoutRedirection);
  }

  getCheckoutUrl(cart: Cart): string {
    return checkoutPage({ 'cart-id': this.idOf(cart) });
  }

  /** All carts as one mean the current store's, unless goods lie in another one alone. */
  meantBy(cart: Cart): Cart | undefined {
    if (!(cart instanceof Carts)) return cart;
    const [first, ...others] = this.carts.inDisplayOrder(this.carts.withProducts());
    const own = this.carts.all()?.defaultCart;
    return others.length && own?.hasProducts() ? own : first;
  }

  /** Which cart a checkout has to name. */
  idOf(cart: Cart): Identifier | null | undefined {
    if (!this.carts.multipleCartsEnabled()) return undefined;
    const [only, ...others] = this.carts.withProducts();
    return only && !others.length ? only.cart_id : cart.cartId;
  }

  /** What tells whoever opens a checkout that it is the one of this cart. */
  purchaseOf(cart: Cart): CartPurchase {
    return { context: 'products', cartId: this.idOf(cart), merchantId: cart.firstProduct?.merchant_id };
  }

  /** What is bought where nobody says which cart he means. Nothing when there are several to choose from. */
  onlyPurchase(): CartPurchase | undefined {
    const all = this.carts.all() ?? new Carts({});
    const isOpen = this.carts.multipleCartsEnabled() && all.cartsWithProductsCount() > 1;
    return isOpen ? undefined : this.purchaseOf(this.meantBy(all) ?? all);
  }

  /**
   * A cart of another store than the one the customer is in may first move here, if he wants it to.
   *
   * @param open shows the checkout of the cart where the host has one, in place of the store's page
   */
  gotToNewCheckout(
    cart: Cart | undefined,
    open: (settled: Cart) => unknown = (settled) => this.openCheckout(settled),
  ): Promise<void> {
    return this.leaveWith(cart, async (taken) => {
      // Shoppers who only look into their cart don't need it.
      const { CartStoreSwitcher } = await loadPatiently(() => import('./cart-store-switcher'));
      const settled = await this.injector.get(CartStoreSwitcher).settle(taken);
      if (settled) await open(settled);
    });
  }

  /** Where the configuration leaves the checkout to whoever shows the cart. */
  leaveToHost(cart: Cart | undefined, ask: (purchase: CartPurchase) => unknown): Promise<void> {
    return this.leaveWith(cart, (taken) => ask(this.purchaseOf(taken)));
  }

  private async leaveWith(cart: Cart | undefined, leave: (taken: Cart) => unknown): Promise<void> {
    if (!cart?.hasProducts() || untracked(this.isLeaving)) return;
    this.isLeaving.set(true);
    try {
      // A new cart gets its number from the server.
      if (await this.carts.allTaken()) await leave(this.carts.latest(cart));
    } catch (failure) {
      this.toasts.error(errorText(failure));
    } finally {
      this.isLeaving.set(false);
    }
  }

  /**
   * Browsers keep what the shop knows of its visitors apart for each site that it is part of: the store's own page would
   * know neither the cart of a merchant's page nor its customer.
   */
  private async openCheckout(cart: Cart): Promise<void> {
    if (!isStoreSite() && this.panel.checkOutOnPage(this.purchaseOf(cart))) return;
    // The phone app shows a screen instead, and its cart has to be ready for who comes back.
    if (leavePage(this.getCheckoutUrl(cart)) === true && !this.config.isMobileApp) await pageLeft();
  }
}
