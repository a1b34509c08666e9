import { Injectable, inject, untracked } from '@angular/core';
import { CartCheckout, OrderSource } from '../../checkout';
import { CartManager } from '../../core/cart/cart-manager';
import { CartService } from '../../core/cart/cart.service';
import { guestMode } from '../../core/cart/order/guest-mode';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { AnyProduct } from '../../core/cart/contents/cart-lines';
import type { Cart } from '../../core/models/cart';
import { tellPageAround } from '../../core/toasts/unseen-toasts';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { answerCartAction } from '../../kit/actions/cart-actions';
import { StoredMethodsService } from '../../payments';
import { BaseWidgetController, States } from '../../screens';
import { contentOf, tellOfCart } from '../../shared/cart-news';
import type { CartContent, CartFrame, CartPurchase, FrameEnd, Purchase } from '../../shared/frame-calls';
import { leavePage } from '../../shared/leave-page';
import { Logger } from '../../shared/logger';
import { jsonText } from '../../shared/plain-data';
import { type PlacedPurchase, hearOfPurchase } from '../../shared/purchases';
import { keepSameCustomerInFrames } from '../../shared/same-customer-in-frames';
import { LOGIN_PAGE, SHOP_PAGE, onStoreSite } from '../../shared/store-pages';
import { orderSummary } from './order-summary';

/** The cart's frame and the merchant's page around it: what either asks of the other. */
@Injectable({ providedIn: 'root' })
export class CartHost {
  private readonly carts = inject(CartManager);
  private readonly cards = inject(StoredMethodsService);
  private readonly cart = inject(CartService);
  private readonly checkout = inject(CartCheckout);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly network = inject(VornNetService);
  private readonly source = inject(OrderSource);
  private readonly states = inject(States);
  private readonly widget: FrameEnd<CartFrame> = inject(BaseWidgetController);

  /** The page has a checkout of its own. */
  private isCheckoutOutside = false;

  /** What the page calls. */
  private readonly served: CartFrame['serves'] = {
    goToCheckout: (purchase) => this.goToCheckout(purchase),
    goToLogin: () => void this.signIn(),
    goToPayment: () => {
      if (this.isCheckoutOutside) void this.buyOnlyCart();
      return this.widget.makeCall('goToPayment');
    },
    useCoupon: (name) => this.carts.useCoupon(name),
    getCartContent: () => untracked(() => this.cart.getCompressedCart()),
    isEmpty: () => this.carts.isCartEmpty(),
    addToCart: ({ product, quantity }) => {
      this.carts.increaseQuantityBy(product as AnyProduct, quantity);
      return this.latestContent();
    },
    removeFromCart: (product) => {
      this.carts.removeFromCart({ product: product as AnyProduct });
      return this.latestContent();
    },
    clearCart: () => void this.carts.clearCart(),
    loadFromRemote: ({ merchantId }) => void this.carts.loadFromRemote(merchantId, true),
    setMerchant: (id) => {
      void this.carts.clearCart();
      this.carts.loadFromRemote(id, true);
      void this.widget.makeCall('merchantSet', id);
    },
    offerTypeChanged: (type) => void (this.cart.offer_type = type),
    canUseExternalCheckout: (isSo) => {
      this.isCheckoutOutside = isSo;
      void this.widget.makeCall('canUseExternalCheckout', isSo);
    },
    sourceURL: (address) => void (this.source.pageAround = window.VornNet?._sanitizeUrl?.(address) ?? address),
    wineClubCheckout: ({ club, merchantId }) =>
      void this.buy({ context: 'wine-club', contextId: club?.id, merchantId }),
    wineClubSubscriptionInfo: ({ club, merchantId }) =>
      void this.states.go('wineClubSubscriptionInfo', { clubId: club?.id, merchantId }),
    customerChanged: (customer) => this.follow(customer),
    customerLoggedOut: () => this.follow(),
    // The page's word is not enough to send somebody a parcel: the server knows the address, too.
    editAddress: () => this.customers.refreshCustomer(),
    dispatchAction: (action) => answerCartAction(this.served, action),
  };

  private readonly follow = keepSameCustomerInFrames(this.customers, (customer) =>
    this.widget.makeCall('customerChanged', customer),
  );

  serve(): void {
    for (const [name, answer] of Object.entries(this.served))
      this.widget.registerCall(name as keyof CartFrame['serves'], answer);
    tellOfCart(this.cart, (news, content) => this.widget.makeCall(news, content));
    this.tellChanges();
    hearOfPurchase((purchase) => purchase && void this.tellPurchase(purchase));
  }

  /** The carts are read again and again; only another content is news. */
  private tellChanges(): void {
    let told = jsonText(this.content());
    this.cart.onChange(() => {
      const content = this.content();
      const text = jsonText(content);
      if (text === told) return;
      told = text;
      void this.widget.makeCall('cartContentChange', content);
      if (!content.products.length) void this.widget.makeCall('isEmpty');
    });
  }

  close(): Promise<unknown> {
    return this.widget.makeCall('closeUs');
  }

  goBack(): void {
    this.states.go('checkout');
    void this.widget.makeCall('goBack');
  }

  /** The page around shows some pages of the store in panels. One without such a panel makes room for the store's page. */
  async openPage(link: string): Promise<void> {
    if (!(await this.widget.makeCall('openAccount', link))) leavePage(link);
  }

  /** They are on the page around, beneath the panel. A page without such a panel makes room for the store's. */
  async backToShelves(): Promise<void> {
    if (!(await this.widget.makeCall('closeUs'))) leavePage(SHOP_PAGE);
  }

  /** A page that signs nobody in makes room for the store's own login. */
  async logIn(): Promise<void> {
    const isWanted = await this.signIn();
    if (isWanted && !this.customers.loggedIn) leavePage(onStoreSite(LOGIN_PAGE));
  }

  async logOut(): Promise<void> {
    const isDone = await this.widget.makeCall('customerLogout', true);
    if (isDone === undefined) await this.customers.signOut();
  }

  /** The checkout button of a cart. */
  checkOut(cart: Cart): Promise<void> {
    return this.checkout.gotToNewCheckout(this.checkout.meantBy(cart), (settled) =>
      this.buyCart(this.checkout.purchaseOf(settled)),
    );
  }

  /** Unknown shoppers sign in on the page first. When they change their mind there, nothing happens here. */
  async buy(purchase: Purchase): Promise<void> {
    if (!this.customers.loggedIn && !guestMode.canUseGuestCheckout() && !(await this.signIn())) return;
    void this.widget.makeCall('goToCheckout', purchase);
    // The customer may have removed a card in his account, which is on the page around.
    void this.cards.renew();
    this.states.go('unifiedCheckout', { ...purchase });
    void this.widget.makeCall('wentToCheckout');
  }

  readonly showPurchase = ({ id, context }: PlacedPurchase): void => {
    this.states.go('unifiedConfirmation', { order_id: id, order_context_type: context }, { replace: true });
    tellPageAround('success', 'Your order has reached the store.');
  };

  private async tellPurchase(purchase: PlacedPurchase): Promise<void> {
    const { id, context } = purchase;
    const told = { order_id: id, order_context_type: context, ...(await this.summaryOf(purchase)) };
    if (context === 'wine-club') void this.widget.makeCall('subscriptionSuccess', told);
    void this.widget.makeCall('transactionSuccess', told);
  }

  /** Pages count their sales with it. Where it can't be had, they still hear of the order. */
  private async summaryOf({ id, context, guestToken, coupon }: PlacedPurchase) {
    if (context !== 'products') return undefined;
    try {
      const order = await this.network.orderHistory.fetchOrder(this.config.actualEntity, id, guestToken);
      return orderSummary(order, this.customers.getCustomer(), coupon);
    } catch (failure) {
      Logger.error('[CartHost] The page learns only the number of the order', failure);
      return undefined;
    }
  }

  /** False when he did not want to. A page that signs nobody in leaves it to the checkout. */
  private async signIn(): Promise<boolean> {
    if ((await this.widget.makeCall('customerLogin', true)) === false) return false;
    // The page's word comes before the server's.
    if (!this.customers.loggedIn) await this.customers.refreshCustomer();
    return true;
  }

  /** Without a purchase, it is the cart that the page wants to be seen. */
  private async goToCheckout(purchase?: Purchase): Promise<void> {
    if (purchase?.context && purchase.context !== 'products') return this.buy(purchase);
    if (purchase?.cartId != null || purchase?.merchantId != null) return this.buyCart(purchase);
    if (purchase?.context || this.isCheckoutOutside) return this.buyOnlyCart(purchase);
    return this.showCarts();
  }

  private showCarts(): void {
    this.states.go('checkout');
    void this.widget.makeCall('wentToCheckout');
  }

  private async buyCart(cart: CartPurchase): Promise<void> {
    if (this.isCheckoutOutside) await this.widget.makeCall('goToExternalCheckout', cart);
    else await this.buy(cart);
  }

  /** Scripts of merchants may not say which cart they mean. Of several, the shopper chooses. */
  private async buyOnlyCart(said?: CartPurchase): Promise<void> {
    await this.carts.whenReady();
    const cart = untracked(() => this.checkout.onlyPurchase());
    if (cart) await this.buyCart({ ...said, ...cart });
    else this.showCarts();
  }

  private async latestContent(): Promise<CartContent> {
    await this.carts.whenReady();
    return this.content();
  }

  private content(): CartContent {
    return untracked(() => contentOf(this.cart));
  }
}
