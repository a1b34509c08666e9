import { DestroyRef, Directive, computed, inject, input, output, signal, untracked } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { CartManager } from '../../core/cart/cart-manager';
import { CouponStoreService } from '../../core/cart/coupon.service';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { Cart } from '../../core/models/cart';
import type { Carts } from '../../core/models/carts';
import type { Identifier } from '../../core/models/product';
import { cartsOf } from '../../kit/state/carts-of';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import { NavigationUtil } from '../../core/utilities/navigation-util';
import { leavePage } from '../../shared/leave-page';
import { PageAddress } from '../../shared/page-address';
import { cartPage, checkoutPage } from '../../shared/store-pages';
import { CartStoreSwitcher } from './cart-store-switcher';
import { inDisplayOrder } from './cart-order';

/** Opens the host's own checkout. */
export type CheckoutClickCallback = (cart?: Cart) => unknown;

/** What the panel of the cart icon and the cart page have in common: the carts, and the way to the checkout. */
@Directive()
export abstract class CartComponent {
  /** The host's store. */
  readonly merchantId = input<Identifier | null>();
  readonly checkoutClickCallback = input<CheckoutClickCallback | null>();
  /** A checkout is wanted, and the host has to open it. */
  readonly goToCheckout = output<void>();
  readonly closeDropdown = output<void>();

  protected readonly cartManager = inject(CartManager);
  protected readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly metadata = inject(EntityMetadataService);
  private readonly analytics = inject(AnalyticsManager);
  private readonly switcher = inject(CartStoreSwitcher);

  readonly isCartPageComponent: boolean = false;
  /** One section for each cart, in place of one for all. */
  readonly cartSections: boolean = false;
  readonly showOffers: boolean = true;

  readonly customer = signal(this.customers.getCustomer());
  readonly loggedIn = computed(() => this.customer().isLoggedIn);

  private readonly isLoading = signal(!this.cartManager.isCartReady);
  private readonly content = computed(() => cartsOf(this.cartManager.cartContent));

  /**
   * All carts; nothing until they are known. While they are loaded once more, those that were there stay on screen. A
   * change shows at once, before the server has answered it.
   */
  readonly cart = computed<Carts | undefined>(() =>
    this.isLoading() && this.content().isEmpty() ? undefined : this.content(),
  );
  readonly cartReady = computed(() => this.cart() !== undefined);
  /** The server could not say what is in the carts. That is no reason to call them empty. */
  readonly hasFailed = computed(() => this.cartReady() && !this.cartManager.areCartsKnown);
  /** Prices and sums may still be those from before the latest change. */
  readonly isUpdating = computed(() => this.cartManager.isCartUpdating);

  readonly totalNumberOfCarts = computed(() => this.cart()?.cartsWithProductsCount() ?? 0);
  readonly totalCartsOne = computed(() => this.totalNumberOfCarts() <= 1);
  readonly totalUnitsString = computed(() => {
    const units = this.cart()?.stockUnitsSummary.map(({ count, unit }) => `${count} ${unit}`) ?? [];
    return units.length ? `(${units.join(', ')})` : '';
  });

  /** The page's address may name the one cart to show. */
  private readonly wantedCartId = new PageAddress().get('cart-id');

  private readonly coupon = signal(inject(CouponStoreService).getStowedCoupon());
  readonly isLeaving = signal(false);

  constructor() {
    const stops = [
      this.customers.onChange((customer) => this.customer.set(customer), true),
      this.cartManager.onCartLoading(() => this.isLoading.set(true)),
      this.cartManager.onCartReady(() => this.isLoading.set(false)),
      this.cartManager.onCartChange(() => this.reportOpened()),
    ];
    inject(DestroyRef).onDestroy(() => stops.forEach((stop) => stop()));
    if (this.cartManager.isCartReady) this.reportOpened();
  }

  get appMode(): boolean {
    return this.config.isMobileApp;
  }

  get showHeader(): boolean {
    return !this.appMode;
  }

  get isSingleCartPageComponent(): boolean {
    return this.isCartPageComponent && Boolean(this.wantedCartId);
  }

  get newCheckoutEnabled(): boolean {
    return Boolean(this.config.config?.['enableProductsCheckoutRedirection']);
  }

  get allowStoredItems(): boolean {
    return this.metadata.allowReleaseFromStorage;
  }

  get showCouponInput(): boolean {
    return this.config.isMerchant;
  }

  get isPortfolioMode(): boolean {
    return this.config.portfolioMode;
  }

  multipleCartsEnabled(): boolean {
    return this.metadata.anyBillAndStore || Boolean(this.config.multipleCartsEnabled);
  }

  shouldDisplayMultipleCarts(): boolean {
    return this.multipleCartsEnabled() && this.cartSections;
  }

  /** Whether the carts of a chain's stores are listed within the one block. */
  shouldDisplayMultipleCartsOnDropdown(): boolean {
    const store = this.config.currentMerchant;
    const type = store?.['aggregation_type'];
    const isOneOfSeveral = Boolean(type) && (type !== 'single_store' || Boolean(store?.inventory_owner));
    return this.multipleCartsEnabled() && !this.cartSections && isOneOfSeveral;
  }

  /** The carts, each with its own section or all as one. */
  readonly currentCarts = computed<readonly Cart[]>(() => {
    const all = this.cart();
    if (this.shouldDisplayMultipleCarts()) return this.parseMultipleCarts();
    return all ? [all] : [];
  });

  /** The single carts in the order in which they are shown. */
  parseMultipleCarts(onlyWithProducts = false): Cart[] {
    const all = this.cart();
    if (!all) return [];
    const carts = this.isSingleCartPageComponent
      ? [all.getCartFromId(this.wantedCartId)].flatMap((cart) => cart ?? [])
      : Object.values(all.carts);
    return inDisplayOrder(carts, this.config).filter((cart) => !onlyWithProducts || cart.hasProducts());
  }

  cartTitle(cart: Cart): string {
    if (!this.shouldDisplayMultipleCarts() || cart.isEmpty()) return '';
    const isOwn = this.isPortfolioMode && cart.cart_friendly_type === this.config.currentMerchant?.name;
    const count = cart.numberOfProducts;
    return `${isOwn ? 'In Cart' : (cart.cart_friendly_type ?? '')} (${count} ${count === 1 ? 'Item' : 'Items'})`.trim();
  }

  numberOfItems(cart: Cart): number {
    return this.isPortfolioMode ? cart.numberOfOptions : cart.totalNumberOfItemsInCart;
  }

  /** An empty section is hidden, unless there is nothing else to show. */
  shouldShowCartIsEmpty(cart: Cart, isFirst: boolean): boolean {
    if (!this.shouldDisplayMultipleCarts() || cart.hasProducts()) return true;
    return isFirst && this.currentCarts().every((other) => other.isEmpty());
  }

  get minOrderItemQty(): number {
    return Number(this.config.config?.['minOrderItemQty']) || 0;
  }

  private readonly mostItems = computed(() =>
    Math.max(0, ...this.currentCarts().map((cart) => cart.totalNumberOfItemsInCart)),
  );

  get isSufficentProductCount(): boolean {
    return this.mostItems() >= this.minOrderItemQty;
  }

  get requiredAddedProductCount(): number {
    return Math.trunc(this.minOrderItemQty) - this.mostItems();
  }

  shouldDisableCheckout(cart: Cart): boolean {
    return !this.cart() || this.cart()!.isEmpty() || cart.isEmpty() || !this.isSufficentProductCount;
  }

  get tooltipText(): string {
    if (this.config.currentEntityUserType.isDistributorUser) {
      return 'Checkout is currently not allowed for sales representatives';
    }
    if (!this.cart() || this.cart()!.isEmpty()) return "Can't checkout with an empty cart";
    return this.isSufficentProductCount ? '' : `Can't checkout with less than ${this.minOrderItemQty} products`;
  }

  checkoutButtonText({ cart_type }: Cart): string {
    const type = String(cart_type ?? '');
    if (type.includes('release_from_storage')) return 'Release From Storage';
    return type.includes('put_in_storage') ? 'Store Items' : 'Checkout';
  }

  showCartOffers(): boolean {
    return !this.isPortfolioMode && this.showOffers;
  }

  checkoutButtonClicked(cart: Cart): void {
    const callback = this.checkoutClickCallback();
    if (callback) callback(cart);
    else if (this.newCheckoutEnabled) void this.gotToNewCheckout(cart);
    else this.goToCheckout.emit();
  }

  getCheckoutUrl({ cartId }: Cart): string {
    return this.checkoutAddress(cartId);
  }

  /** A cart of another store than the one the customer is in may first move here, if he wants it to. */
  async gotToNewCheckout(cart: Cart | undefined): Promise<void> {
    if (!cart?.hasProducts() || untracked(this.isLeaving)) return;
    this.isLeaving.set(true);
    try {
      const settled = await this.switcher.settle(cart);
      if (settled) leavePage(this.getCheckoutUrl(settled));
    } finally {
      this.isLeaving.set(false);
    }
  }

  cartPageButtonClicked(cartId?: Identifier | null): void {
    leavePage(cartPage(cartId));
  }

  removeCartIdSearchParam(): void {
    leavePage(new PageAddress().remove('cart-id').url);
  }

  clearCart(): void {
    this.cartManager.clearCart();
  }

  signOut(): void {
    void this.customers.signOut();
  }

  triggerCloseDropdown(): void {
    this.closeDropdown.emit();
  }

  loadAgain(): void {
    this.cartManager.initialLoad();
  }

  getCouponCode(): string | undefined {
    return this.coupon();
  }

  /** The field has kept the code for the checkout; the fields of the other carts show it too. */
  applyCouponCode(code: string | undefined): void {
    this.coupon.set(code);
  }

  goBack(): void {
    NavigationUtil.goBack();
  }

  protected checkoutAddress(cartId: Identifier | null | undefined): string {
    return checkoutPage({ 'cart-id': this.multipleCartsEnabled() ? cartId : undefined });
  }

  private reportOpened(): void {
    const products = untracked(this.content).products;
    if (products.length) this.analytics.openCart(products);
  }
}
