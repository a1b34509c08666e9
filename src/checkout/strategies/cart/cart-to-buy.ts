import { Injectable, computed, inject, linkedSignal, signal } from '@angular/core';
import { CartManager } from '../../../core/cart/cart-manager';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { Cart } from '../../../core/models/cart';
import { Carts } from '../../../core/models/carts';
import type { Identifier, Product } from '../../../core/models/product';
import { sameId } from '../../../core/models/same-id';
import { formatMoney } from '../../../kit/display/money.pipe';
import { Merchant } from '../../../kit/merchant/merchant';
import { PageAddress } from '../../../shared/page-address';
import { OpenCarts } from '../../cart/open-carts';
import type { Obstacle } from '../../framework/checkout-strategy';
import { CheckoutVisit } from '../../framework/checkout-visit';

/** A line that has sold out stays in the cart, but nobody can buy it. */
const isInStock = ({ option }: Product): boolean => option?.quantity !== 0;

/** The server works it out with the cart; until then one piece has a price. */
const lineTotal = (line: Product): number => (line.estimated_total_price ? line.totalPrice : line.priceForQty);

interface CartSource {
  readonly all: Carts | undefined;
  readonly found: Cart | undefined;
  /** Another order, or another cart that was asked for. */
  readonly purchase: string;
}

/** The cart of this checkout and the store that sells it. */
@Injectable()
export class CartToBuy {
  private readonly visit = inject(CheckoutVisit);
  private readonly carts = inject(OpenCarts);
  private readonly cartManager = inject(CartManager);
  private readonly config = inject(ConfigManagerService);

  private readonly cartId = computed(() => new PageAddress().get('cart-id') ?? this.visit.request.cartId());

  private readonly found = computed<Cart | undefined>(() => {
    const all = this.carts.all();
    if (!all || !this.carts.multipleCartsEnabled()) return all;
    // Old addresses name carts that are gone, and there may be no other.
    if (this.cartId()) return all.getCartFromId(this.cartId()) ?? all;
    // One order goes to one store.
    const [first, ...others] = all.cartsWithProducts;
    return all.defaultCart?.hasProducts() ? all.defaultCart : others.length ? first : all;
  });
  private readonly purchases = signal(0);

  /** Nothing until the carts are known. Once it is empty, no other cart takes its place unasked. */
  readonly cart = linkedSignal<CartSource, Cart | undefined>({
    source: () => ({ all: this.carts.all(), found: this.found(), purchase: `${this.purchases()} ${this.cartId()}` }),
    computation: ({ all, found, purchase }, before) => {
      const cart_type = before?.source.purchase === purchase ? before.value?.cart_type : undefined;
      if (!all || cart_type == null) return found;
      return all.getCartFromType(cart_type) ?? new Cart({ cart_type });
    },
  }).asReadonly();
  readonly isLoaded = computed(() => this.cart() !== undefined);
  readonly isUpdating = this.carts.isUpdating;

  readonly obstacle = computed<Obstacle | undefined>(() => {
    if (this.carts.haveFailed()) {
      return { text: 'We couldn’t load your cart.', retry: () => this.cartManager.initialLoad() };
    }
    if (!this.isLoaded() || this.productsInStock().length) return undefined;
    const soldOut = this.products().length ? 'Everything in your cart is sold out. ' : '';
    return { text: `${soldOut}Please add products to your cart to begin the checkout process.` };
  });

  readonly products = computed<readonly Product[]>(() => this.cart()?.products ?? []);
  readonly productsInStock = computed(() => this.products().filter(isInStock));

  /** What a tip is a share of. */
  readonly subtotal = computed(() => this.productsInStock().reduce((sum, line) => sum + lineTotal(line), 0));
  /** What a checkout shows before the server has counted. */
  readonly estimate = computed(() => {
    const value = formatMoney(this.cart()?.estimated_subtotal);
    return value ? [{ title: 'Estimated Subtotal', value }] : [];
  });

  /** With a cart for each store, the cart says who sells. */
  readonly merchant = computed<Merchant>(() => {
    const store = this.visit.merchant();
    const id = this.products()[0]?.merchant_id;
    if (!this.carts.multipleCartsEnabled() || this.config.isSupplier || id == null || sameId(id, store.id))
      return store;
    const seller = this.config.merchants.find((merchant) => sameId(merchant?.id, id));
    return seller ? new Merchant(seller) : store;
  });

  readonly paymentReceiverId = computed<Identifier | undefined>(() => {
    const cart = this.cart();
    const isOneOfSeveral = cart && !(cart instanceof Carts) && this.carts.multipleCartsEnabled();
    return isOneOfSeveral ? cart.cartPaymentReceiverId : this.merchant().merchantIdForContext('products');
  });

  /** The order stands. The phone app may show this very checkout again, for another cart. */
  finish(): void {
    this.purchases.update((count) => count + 1);
  }
}
