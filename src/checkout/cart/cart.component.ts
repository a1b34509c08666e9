import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  untracked,
} from '@angular/core';
import { faArrowRight } from '@fortawesome/free-solid-svg-icons/faArrowRight';
import { faCartShopping } from '@fortawesome/free-solid-svg-icons/faCartShopping';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { CartManager } from '../../core/cart/cart-manager';
import { CouponStoreService } from '../../core/cart/order/coupon-store.service';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { NavigationUtil } from '../../core/utilities/navigation-util';
import { BuyerComponent } from '../../kit/display/buyer.component';
import { customerLabel } from '../../kit/display/customer-label';
import { unitsText } from '../../kit/display/units-text';
import { afterDrawing } from '../../kit/state/after-drawing';
import { cartsOf } from '../../kit/state/carts-of';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { leavePage } from '../../shared/leave-page';
import { PageAddress } from '../../shared/page-address';
import { IconComponent } from '../../core/display/icon.component';
import { PopupManagerService } from '../../kit/dialogs/popup-manager.service';
import type { Cart } from '../../core/models/cart';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { ProductImageComponent } from '../../product';
import { ProductsCheckoutItemComponent, lineKey } from '../../lines';
import { CartFooterComponent } from './cart-footer.component';
import { OpenCarts } from './open-carts';
import { NoItemsInCartComponent } from './no-items-in-cart.component';

const MOST_PICTURES = 4;

/** The carts as the panel of the cart icon and the cart page show them. */
@Component({
  selector: 'qz-cart',
  imports: [
    BuyerComponent,
    CartFooterComponent,
    IconComponent,
    LoadFailureComponent,
    NoItemsInCartComponent,
    PageNavigationDirective,
    ProductImageComponent,
    ProductsCheckoutItemComponent,
  ],
  templateUrl: './cart.component.html',
  styleUrl: './cart.component.css',
  host: { '[class.qz-page]': 'isCartPageComponent()', '[class.qz-one-cart]': 'totalNumberOfCarts() <= 1' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartComponent {
  readonly isCartPageComponent = input(false);
  /** The checkout button of this cart was clicked. */
  readonly checkout = output<Cart>();
  readonly closed = output<void>();

  protected readonly carts = inject(OpenCarts);
  private readonly cartManager = inject(CartManager);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly analytics = inject(AnalyticsManager);
  private readonly popups = inject(PopupManagerService);

  protected readonly cartIcon = faCartShopping;
  protected readonly closeIcon = faXmark;
  protected readonly arrowIcon = faArrowRight;
  protected readonly lineKey = lineKey;

  /** The page's address may name the one cart to show. Signing in gives carts other numbers: then all are shown. */
  private readonly wantedCartId = new PageAddress().get('cart-id');
  private readonly wantedCart = computed(() =>
    this.isCartPageComponent() ? this.carts.all()?.cartWithId(this.wantedCartId) : undefined,
  );
  protected readonly isSingleCartPage = computed(() => this.wantedCart() !== undefined);
  /** The phone app has a header and a way back of its own. */
  protected readonly showHeader = computed(() => this.isCartPageComponent() && !this.config.isMobileApp);
  protected readonly customer = computed(() => this.customers.getCustomer());
  protected readonly identity = computed(() => customerLabel(this.customer()));
  /** All footers show the code that one of them took. */
  protected readonly coupon = linkedSignal(inject(CouponStoreService).stowed);

  protected readonly totalNumberOfCarts = computed(() => this.carts.withProducts().length);
  protected readonly totalUnitsString = computed(() => {
    const units = unitsText(this.carts.all()?.products ?? []);
    return units && `(${units})`;
  });

  /** One section for each cart, in place of one for all. */
  protected readonly shouldDisplayMultipleCarts = computed(
    () => this.isCartPageComponent() && this.carts.multipleCartsEnabled(),
  );
  /** Whether each cart has a place of its own within the one block. Two sellers are never added up. */
  protected readonly isListing = computed(() => {
    const { aggregation_type: type, inventory_owner: owner } = this.config.currentMerchant ?? {};
    const isOneOfSeveral = this.totalNumberOfCarts() > 1 || (Boolean(type) && (type !== 'single_store' || owner));
    return !this.isCartPageComponent() && this.carts.multipleCartsEnabled() && Boolean(isOneOfSeveral);
  });

  /** The single carts in the order in which they are shown. */
  protected readonly multipleCarts = computed<readonly Cart[]>(() => {
    const all = this.carts.all();
    if (!all) return [];
    const named = this.wantedCart();
    return this.carts.inDisplayOrder(named ? [named] : Object.values(all.carts));
  });
  protected readonly listedCarts = computed(() => this.multipleCarts().filter((cart) => cart.hasProducts()));
  protected readonly currentCarts = computed<readonly Cart[]>(() => {
    const all = this.carts.all();
    if (this.shouldDisplayMultipleCarts()) return this.multipleCarts();
    // The last of several stays where it was on the page.
    const [only] = this.isCartPageComponent() ? this.listedCarts() : [];
    return all ? [only ?? all] : [];
  });
  protected readonly titledCarts = computed(() => this.currentCarts().filter((cart) => this.cartTitle(cart)));
  /** An empty section is hidden, unless there is nothing else to show. */
  protected readonly shownCarts = computed(() => {
    const carts = this.currentCarts();
    if (!this.shouldDisplayMultipleCarts()) return carts;
    return this.listedCarts().length ? this.listedCarts() : carts.slice(0, 1);
  });

  protected readonly missingItems = computed(() => this.carts.missingItems(this.currentCarts()));

  constructor() {
    const report = () => {
      const { products } = cartsOf(untracked(() => this.cartManager.cartContent));
      if (products.length) this.analytics.openCart(products);
    };
    inject(DestroyRef).onDestroy(this.cartManager.onCartChange(report));
    if (this.cartManager.isCartReady) report();

    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const hasFocus = () => host.contains(document.activeElement);
    // The last line takes the focus along. So does its cart, which the server may take away a little later.
    afterDrawing(
      () => this.shownCarts() && hasFocus(),
      (hadFocus) => {
        if (hadFocus && !hasFocus()) {
          host.querySelector<HTMLElement>('no-items-in-cart p')?.focus({ preventScroll: true });
        }
      },
    );
  }

  protected cartTitle(cart: Cart): string {
    if (!this.shouldDisplayMultipleCarts() || cart.isEmpty()) return '';
    const isOwn = this.config.portfolioMode && cart.cart_friendly_type === this.config.currentMerchant?.name;
    const count = cart.numberOfProducts;
    // Which store a new cart belongs to is known with the server's answer.
    const name = isOwn ? 'In Cart' : (cart.cart_friendly_type ?? 'Cart');
    return `${name} (${count} ${count === 1 ? 'Item' : 'Items'})`;
  }

  protected picturesOf({ products }: Cart) {
    return products.slice(0, MOST_PICTURES);
  }

  protected notPictured(cart: Cart): number {
    return Math.max(0, this.carts.numberOfItems(cart) - MOST_PICTURES);
  }

  protected removeCartIdSearchParam(): void {
    leavePage(new PageAddress().remove('cart-id').url);
  }

  protected loadAgain(): void {
    this.cartManager.initialLoad();
  }

  protected signOut(): void {
    void this.customers.signOut();
  }

  protected goBack(): void {
    NavigationUtil.goBack();
  }

  /** A double click is soon made by accident, and what it would clear took an evening to choose. */
  protected async askToClear(): Promise<void> {
    const question = {
      title: 'Clear your cart?',
      body: 'All items will be removed.',
      confirmText: 'Clear cart',
      declineText: 'Keep items',
    };
    if (await this.popups.openConfirmationPopup(question).catch(() => false)) void this.cartManager.clearCart();
  }
}
