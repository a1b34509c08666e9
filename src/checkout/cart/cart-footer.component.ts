import { ChangeDetectionStrategy, Component, computed, inject, input, model, output } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import type { Cart } from '../../core/models/cart';
import { sameId } from '../../core/models/same-id';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import { UnlinkedStoreComponent } from '../../kit/supply-link/unlinked-store.component';
import { leavePage } from '../../shared/leave-page';
import { isMainWindow } from '../../shared/page-elements';
import { cartPage, isStoreSite } from '../../shared/store-pages';
import { CartCheckout } from './cart-checkout';
import { CouponCodeComponent } from './coupon-code.component';
import { LateCartOffersComponent } from './late-cart-offers.component';
import { OpenCarts, phoneOrders } from './open-carts';

/** What one cart comes to, and the buttons that lead on from it. */
@Component({
  selector: 'qz-cart-footer',
  imports: [CouponCodeComponent, LateCartOffersComponent, MoneyPipe, TooltipDirective, UnlinkedStoreComponent],
  templateUrl: './cart-footer.component.html',
  styleUrl: './cart-footer.component.css',
  host: { '[class.qz-other-cart]': 'isOtherCart()', '[class.qz-on-page]': 'isOnPage()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartFooterComponent {
  readonly cart = input.required<Cart>();
  readonly isOnPage = input(false);
  /** A cart that the shopper is not in at the moment. */
  readonly isOtherCart = input(false);
  /** How much more must be in it before the store takes the order. */
  readonly missingItems = input(0);
  readonly coupon = model<string>();
  readonly checkout = output<void>();

  protected readonly carts = inject(OpenCarts);
  protected readonly checkoutPage = inject(CartCheckout);
  private readonly config = inject(SellerConfig);
  private readonly metadata = inject(EntityMetadataService);

  /** The store's own cart page knows nothing of what was put into the cart on a merchant's page. */
  protected readonly hasCartPage = isMainWindow() && isStoreSite();

  protected get allowStoredItems(): boolean {
    return this.metadata.allowReleaseFromStorage;
  }

  protected get showCouponInput(): boolean {
    return this.config.isMerchant;
  }

  protected get minOrderItemQty(): unknown {
    return this.config.config?.minOrderItemQty;
  }

  protected get showCartOffers(): boolean {
    return this.isOnPage() && !this.config.portfolioMode && !this.config.isMobileApp;
  }

  /** Why there is no checkout. */
  protected readonly tooltipText = computed(() => {
    if (this.config.currentEntityUserType.isDistributorUser) {
      return 'Checkout is currently not allowed for sales representatives';
    }
    if (this.cart().isEmpty()) return "Can't checkout with an empty cart";
    return `Can't checkout with less than ${this.minOrderItemQty} products`;
  });

  /** Whoever fills his cart should not learn it only at the checkout. */
  protected readonly phoneOrders = computed(() => {
    const storeId = this.cart().firstProduct?.merchant_id;
    const store = this.config.merchants.find((merchant) => storeId != null && sameId(merchant?.id, storeId));
    return store && !this.config.portfolioMode ? phoneOrders(store) : undefined;
  });

  protected readonly checkoutButtonText = computed(() => {
    const type = String(this.cart().cart_type ?? '');
    if (type.includes('release_from_storage')) return 'Release From Storage';
    return type.includes('put_in_storage') ? 'Store Items' : 'Checkout';
  });

  protected async showCartPage(): Promise<void> {
    if (await this.carts.allTaken()) leavePage(cartPage(this.cart().cart_id));
  }
}
