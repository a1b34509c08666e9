import { Injectable, computed, inject, signal, untracked } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Cart } from '../../core/models/cart';
import { cartKeyOf } from '../../core/models/cart-key';
import { Carts } from '../../core/models/carts';
import { sameId } from '../../core/models/same-id';
import { cartsOf } from '../../kit/state/carts-of';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import type { MerchantRecord } from '../../shared/merchant-record';
import type { Obstacle } from '../framework/checkout-strategy';

/** The shopper waits no longer than this to go on. */
const LONGEST_WAIT_MS = 8_000;

/** What keeps people from ordering here at a store that hands over nothing, or sells over its own counter. */
export function phoneOrders(store: MerchantRecord): Obstacle | undefined {
  const { accept_orders, pickup, delivery, shipping, name = 'This store', phone_number: phone } = store;
  if (accept_orders !== false && (pickup || delivery || shipping)) return undefined;
  if (!phone) return { text: `${name} takes no orders here.` };
  return { text: `${name} takes orders by phone only.`, way: { text: `Call ${phone}`, address: `tel:${phone}` } };
}

/** The customer's carts as the panel and the cart page show them. */
@Injectable({ providedIn: 'root' })
export class OpenCarts {
  private readonly cartManager = inject(CartManager);
  private readonly config = inject(ConfigManagerService);
  private readonly metadata = inject(EntityMetadataService);

  private readonly isLoading = signal(!this.cartManager.isCartReady);
  private readonly content = computed(() => cartsOf(this.cartManager.cartContent));

  /**
   * All carts; nothing until they are known. While they are loaded once more, those that were there stay on screen. A
   * change shows at once, before the server has answered it.
   */
  readonly all = computed<Carts | undefined>(() =>
    this.isLoading() && this.content().isEmpty() ? undefined : this.content(),
  );
  readonly withProducts = computed<readonly Cart[]>(() => this.all()?.cartsWithProducts ?? []);

  /** The server could not say what is in the carts. That is no reason to call them empty. */
  readonly haveFailed = computed(() => this.all() !== undefined && !this.cartManager.areCartsKnown);
  /** Prices and sums may still be those from before the latest change. */
  readonly isUpdating = computed(() => this.cartManager.isCartUpdating);

  constructor() {
    this.cartManager.onCartLoading(() => this.isLoading.set(true));
    this.cartManager.onCartReady(() => this.isLoading.set(false));
  }

  /**
   * Waits until the server has the latest change. The next page begins with the server's carts, and one of another site
   * can't know of any others. Says whether one may go on: who is told that there is less must be able to read it.
   */
  async allTaken(): Promise<boolean> {
    let isRefused = false;
    const stop = this.cartManager.onCartError(() => (isRefused = true));
    const end = Date.now() + LONGEST_WAIT_MS;
    while (untracked(this.isUpdating) && Date.now() < end) await new Promise((over) => setTimeout(over, 50));
    stop();
    return !isRefused;
  }

  /** The same cart as it is by now. */
  latest(cart: Cart): Cart {
    const all = untracked(this.all);
    if (!all || cart instanceof Carts) return all ?? cart;
    return all.carts[cart.cart_type ?? cartKeyOf(cart.firstProduct ?? {})] ?? cart;
  }

  /**
   * Whether each store, and what goes into storage or out of it, has a cart of its own. One order goes to one store: where
   * the stores of a chain share a cart, it holds only what the store of the page sells.
   */
  multipleCartsEnabled(): boolean {
    const isOffered = this.metadata.anyBillAndStore || this.config.multipleCartsEnabled;
    return isOffered || this.withProducts().some((cart) => cart !== this.all()?.defaultCart);
  }

  /** Businesses find their carts by name of the kind; everybody else sees those of the current store first. */
  inDisplayOrder(carts: readonly Cart[]): Cart[] {
    const { portfolioMode, merchantId } = this.config;
    if (portfolioMode) {
      return carts.toSorted((one, other) => String(one.cart_type).localeCompare(String(other.cart_type)));
    }
    const isHere = (cart: Cart) => sameId(cart.payment_receiver?.node_id, merchantId);
    return [...carts.filter(isHere), ...carts.filter((cart) => !isHere(cart))];
  }

  /** What the fullest of these carts lacks to the smallest order that the store takes. */
  missingItems(carts: readonly Cart[]): number {
    const most = Math.max(0, ...carts.map((cart) => cart.totalNumberOfItemsInCart));
    return Math.max(0, Math.trunc(Number(this.config.config?.minOrderItemQty) || 0) - most);
  }

  numberOfItems(cart: Cart): number {
    return this.config.portfolioMode ? cart.numberOfOptions : cart.totalNumberOfItemsInCart;
  }
}
