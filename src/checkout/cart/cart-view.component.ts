/*
 * Prepares what the template draws from the component passed in as `host`. The lists are computed
 * from the host's carts and follow its signals, while the pictures and the number beside them are
 * worked out for one cart at a time. No cart state is kept here, and clearing goes back to the
 * host once the shopper has confirmed it.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { faArrowRight } from '@fortawesome/free-solid-svg-icons/faArrowRight';
import { faCartShopping } from '@fortawesome/free-solid-svg-icons/faCartShopping';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../core/display/icon.component';
import { PopupManagerService } from '../../kit/dialogs/popup-manager.service';
import type { Cart } from '../../core/models/cart';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { ProductImageComponent } from '../../product';
import { ProductsCheckoutItemComponent, productKey } from '../../lines';
import { CartFooterComponent } from './cart-footer.component';
import type { CartComponent } from './cart.component';
import { NoItemsInCartComponent } from './no-items-in-cart.component';

/**
 * Shared by `picturesOf` and `notPictured`, which have to use the same limit for the number to fit
 * the pictures.
 */
const MOST_PICTURES = 4;

/** Draws the carts of the panel and of the cart page. All decisions are made by these. */
@Component({
  selector: 'qz-cart',
  imports: [
    CartFooterComponent,
    IconComponent,
    NoItemsInCartComponent,
    PageNavigationDirective,
    ProductImageComponent,
    ProductsCheckoutItemComponent,
  ],
  templateUrl: './cart-view.component.html',
  styleUrl: './cart-view.component.css',
  host: { '[class.page]': 'host().isCartPageComponent', '[class.one-cart]': 'host().totalCartsOne()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartViewComponent {
  /**
   * Reading a required input before it is bound throws, so it is read only inside computed values,
   * methods and host bindings, not while the class is being built.
   */
  readonly host = input.required<CartComponent>();

  private readonly popups = inject(PopupManagerService);

  protected readonly cartIcon = faCartShopping;
  protected readonly closeIcon = faXmark;
  protected readonly arrowIcon = faArrowRight;
  protected readonly productKey = productKey;

  protected readonly isListing = computed(() => this.host().shouldDisplayMultipleCartsOnDropdown());
  protected readonly listedCarts = computed(() => this.host().parseMultipleCarts(true));
  /**
   * A cart whose title is empty is left out.
   */
  protected readonly titledCarts = computed(() =>
    this.host()
      .currentCarts()
      .filter((cart) => this.host().cartTitle(cart)),
  );
  /**
   * The host is told which cart comes first, so it can treat that one differently from the rest.
   */
  protected readonly shownCarts = computed(() =>
    this.host()
      .currentCarts()
      .filter((cart, place) => this.host().shouldShowCartIsEmpty(cart, place === 0)),
  );

  protected picturesOf({ products }: Cart) {
    return products.slice(0, MOST_PICTURES);
  }

  /**
   * An item count of 7 gives 7 - 4 = 3. With 2 the difference would be -2, and the lower bound
   * makes it 0.
   */
  protected notPictured(cart: Cart): number {
    return Math.max(0, this.host().numberOfItems(cart) - MOST_PICTURES);
  }

  /** A double click is soon made by accident, and what it would clear took an evening to choose. */
  protected async askToClear(): Promise<void> {
    const question = {
      title: 'Clear your cart?',
      body: 'All items will be removed.',
      confirmText: 'Clear cart',
      declineText: 'Keep items',
    };
    // A popup that rejects is taken as a no, so the cart is cleared only on an explicit yes.
    if (await this.popups.openConfirmationPopup(question).catch(() => false)) this.host().clearCart();
  }
}
