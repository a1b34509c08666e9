import { Injectable, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { CartManager } from '../../../core/cart/cart-manager';
import { SellerConfig } from '../../../core/configuration/seller-config';
import { Cart } from '../../../core/models/cart';
import { Carts } from '../../../core/models/carts';
import type { Identifier, Product } from '../../../core/models/product';
import { isSoldOut } from '../../../core/models/stock';
import { formatMoney } from '../../../kit/display/money.pipe';
import { CART_MEANT, historyEntry } from '../../../shared/history-entry';
import { PageAddress } from '../../../shared/page-address';
import { isStoreSite } from '../../../shared/store-pages';
import { OpenCarts, phoneOrders } from '../../cart/open-carts';
import type { Obstacle } from '../../framework/checkout-strategy';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { cartSeller } from './cart-seller';

/** A line that has sold out stays in the cart, but nobody can buy it. */
const isInStock = (line: Product): boolean => !isSoldOut(line);

/** With extras. The server works it out with the cart; until then one piece has a price. */
const lineTotal = (line: Product): number => line.estimated_total_price || line.priceForQty;

interface CartSource {
  readonly all: Carts | undefined;
  readonly found: Cart | undefined;
  /** Another order, or another cart that was asked for. */
  readonly purchase: string;
}

interface CartMeant {
  readonly cart: Cart | undefined;
  /** Its kind: the store, and what happens to the goods. Signing in gives a guest's carts other numbers. */
  readonly type?: Identifier;
}

/** For a page that is loaded anew, by a sign-in or since another tab looks at another store, and for Back after an order. */
interface KeptType {
  readonly wanted: Identifier | undefined;
  readonly type: Identifier | undefined;
}

/** The cart of this checkout and the store that sells it. */
@Injectable()
export class CartToBuy {
  private readonly visit = inject(CheckoutVisit);
  private readonly carts = inject(OpenCarts);
  private readonly cartManager = inject(CartManager);
  private readonly config = inject(SellerConfig);

  private readonly cartId = computed(
    () => new PageAddress().get('cart-id') ?? this.visit.request.cartId() ?? undefined,
  );

  private readonly found = computed<Cart | undefined>(() => {
    const all = this.carts.all();
    if (!all) return all;
    const own = all.getCartFromType(this.visit.request.merchant().id ?? '');
    // Old addresses name carts that are gone. Another store's goods were not asked for.
    if (this.cartId()) return all.cartWithId(this.cartId()) ?? own ?? new Cart({});
    // One order goes to one store.
    return [own, all.defaultCart].find((cart) => cart?.hasProducts()) ?? all.cartsWithProducts[0] ?? all;
  });
  private readonly purchases = signal(0);

  /** Nothing until the carts are known. Once it is empty, no other cart takes its place unasked. */
  private readonly meant = linkedSignal<CartSource, CartMeant>({
    source: () => ({ all: this.carts.all(), found: this.found(), purchase: `${this.purchases()} ${this.cartId()}` }),
    computation: ({ all, found, purchase }, before) => {
      const type = before?.source.purchase === purchase ? before.value.type : this.keptType();
      if (type == null) return { cart: found, type: found?.cart_type ?? undefined };
      return { cart: all && (all.getCartFromType(type) ?? new Cart({ cart_type: type })), type };
    },
  });
  readonly cart = computed(() => this.meant().cart);
  private readonly seller = cartSeller(
    computed(() => ({ cart: this.cart(), purchase: `${this.purchases()} ${this.cartId()}` })),
  );
  /** The store that sells these goods. The page may show another one. */
  readonly merchant = this.visit.merchant;
  readonly isLoaded = computed(() => this.seller.store() !== undefined || this.seller.hasFailed());
  readonly isUpdating = this.carts.isUpdating;

  readonly obstacle = computed<Obstacle | undefined>(() => {
    if (this.carts.haveFailed()) {
      return { text: 'We couldn’t load your cart.', retry: () => this.cartManager.initialLoad() };
    }
    if (!this.isLoaded()) return undefined;
    if (this.seller.hasFailed()) {
      return { text: 'We couldn’t load the store that sells these products.', retry: this.seller.retry };
    }
    if (this.productsInStock().length) return this.config.portfolioMode ? undefined : phoneOrders(this.merchant());
    const soldOut = this.products().length ? 'Everything in your cart is sold out. ' : '';
    return { text: `${soldOut}Please add products to your cart to begin the checkout process.` };
  });

  readonly products = computed<readonly Product[]>(() => this.cart()?.products ?? []);
  readonly productsInStock = computed(() => this.products().filter(isInStock));

  /** Why the store does not take so small an order. What comes out of storage was bought before. */
  readonly tooFew = computed<string | undefined>(() => {
    const cart = this.cart();
    const missing = cart && !cart.allFromStorage ? this.carts.missingItems([cart]) : 0;
    const smallest = this.config.config?.minOrderItemQty;
    return missing ? `Minimum order quantity of ${smallest}. Please add ${missing} more to checkout!` : undefined;
  });

  /** What a tip is a share of. */
  readonly subtotal = computed(() => this.productsInStock().reduce((sum, line) => sum + lineTotal(line), 0));
  /** What a checkout shows before the server has counted. */
  readonly estimate = computed(() => {
    const value = formatMoney(this.cart()?.estimated_subtotal);
    return value ? [{ title: 'Estimated Subtotal', value }] : [];
  });

  readonly paymentReceiverId = computed<Identifier | undefined>(() => {
    const cart = this.cart();
    const isOneOfSeveral = cart && !(cart instanceof Carts) && this.carts.multipleCartsEnabled();
    return isOneOfSeveral ? cart.cartPaymentReceiverId : this.merchant().merchantIdForContext('products');
  });

  constructor() {
    this.visit.soldBy(this.seller.store);
    // Elsewhere the page stays while one signs in, and comes back for something else.
    if (this.config.isMobileApp || !isStoreSite()) return;
    effect(() => {
      const kept: KeptType = { wanted: this.cartId(), type: this.meant().type };
      if (kept.type != null) untracked(() => historyEntry.set(CART_MEANT, kept));
    });
  }

  /** The order stands. The phone app may show this very checkout again, for another cart. */
  finish(): void {
    this.purchases.update((count) => count + 1);
  }

  private keptType(): Identifier | undefined {
    const kept = historyEntry.get(CART_MEANT) as KeptType | undefined;
    return String(kept?.wanted) === String(this.cartId()) ? kept?.type : undefined;
  }
}
