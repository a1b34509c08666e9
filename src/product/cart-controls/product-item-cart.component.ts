import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  EnvironmentInjector,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { faCartShopping } from '@fortawesome/free-solid-svg-icons/faCartShopping';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { CartManager } from '../../core/cart/cart-manager';
import { isEGiftCard } from '../../core/models/gift-card';
import { canBeBought } from '../../core/models/option-choice';
import type { Product } from '../../core/models/product';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { stopEvent } from '../../kit/display/stop-event.directive';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { OnePress } from '../../kit/state/one-press';
import { pageLeft } from '../../shared/leave-page';
import { OPTIONS_PLACE } from '../../shared/store-pages';
import { Logger } from '../../shared/logger';
import { type ProductInput, isOffered, productModel } from '../product-model';
import { focusNextButton } from './focus-next-button';
import { ProductItemCartQuantityControlComponent } from './product-item-cart-quantity-control.component';

/** How long a tap waits for the shop's configuration, which a page may have to fetch first. */
const PATIENCE_MS = 5000;

/** The cart button of a card: adds the product, and makes room for its quantity once it is in the cart. */
@Component({
  selector: 'qz-product-item-cart',
  imports: [IconComponent, ProductItemCartQuantityControlComponent, SpinnerComponent, TooltipDirective],
  // What surrounds it opens the product.
  host: { '(click)': 'stopEvent($event, host)' },
  templateUrl: './product-item-cart.component.html',
  styleUrl: './product-item-cart.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductItemCartComponent {
  readonly product = input<ProductInput>();
  /** Whether a product in the cart shows its quantity in place of the button's text. */
  readonly showQuantityControl = input(false);
  /**
   * Whether the shopper sees beside the button which option he gets, and whether there is any left of it. Otherwise he
   * chooses it on the product's page.
   */
  readonly isOptionChosen = input(false);

  private readonly cartManager = inject(CartManager);
  private readonly config = inject(ConfigManagerService);
  private readonly elementActions = inject(ElementActionsService);
  private readonly injector = inject(EnvironmentInjector);
  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly stopEvent = stopEvent;

  private readonly destroyRef = inject(DestroyRef);

  protected readonly press = new OnePress();
  protected readonly isWaiting = signal(false);
  private readonly hasGivenUp = signal(false);
  protected readonly cartIcon = faCartShopping;
  protected readonly model = productModel(this.product);

  /** Whether the cart holds it in whatever unit; the quantity control tells of each. */
  private readonly isInCart = computed(() => Boolean(this.cartManager.isInCart(this.model()!, true)));

  protected get showsQuantity(): boolean {
    return this.showQuantityControl() && this.isInCart();
  }

  /** The next click would take the product out again, and the text says so. */
  private get isRemovable(): boolean {
    return this.canAdd && this.isInCart() && Boolean(this.cartManager.isInCart(this.model()!));
  }

  protected get isOffered(): boolean {
    return isOffered(this.model());
  }

  /** Where other sizes can be bought, or at other stores, the button leads to them. */
  protected get shouldCall(): boolean {
    const product = this.model();
    const hasOthers =
      !this.isOptionChosen() && product?.merchants?.some((store) => store.product_options?.some(canBeBought));
    return !hasOthers && (product?.shouldCallForAvailability() ?? false);
  }

  protected get isDisabled(): boolean {
    return this.shouldCall || this.isSoldOut || this.hasNoShop;
  }

  protected get label(): string {
    if (this.isSoldOut && !this.isOptionChosen()) return 'Out of Stock';
    if (this.hasNoShop) return 'Shop not available';
    return this.isRemovable ? 'Remove from cart' : 'Add to cart';
  }

  /** A page without the shop's configuration has no cart to wait for. One that still gets it sells again. */
  private get hasNoShop(): boolean {
    return this.hasGivenUp() && !this.config.actualEntity;
  }

  /** Whether nothing is left of what the button could lead to. */
  private get isSoldOut(): boolean {
    const product = this.model();
    if (this.isOptionChosen()) return this.cartManager.isOutOfStock(product);
    return product?.allMerchantsAllOptionsOutOfStock() ?? false;
  }

  private get canAdd(): boolean {
    const product = this.model();
    // Its page leads to the gift cards.
    if (!product || isEGiftCard(product)) return false;
    if (this.isOptionChosen()) return Boolean(product.option) && (product.maxPurchaseQuantity ?? 0) > 0;
    return product.canAddToCart();
  }

  /** How much one click adds, in base units: businesses buy by the case. */
  get productQuantity(): number {
    const product = this.model();
    if (!product) return 1;
    return this.config.portfolioMode ? product.largestUnitOfMeasureQuantity : product.smallestUnitOfMeasureQuantity;
  }

  cartClicked(): void {
    const product = this.model();
    if (!product || this.isWaiting()) return;
    const { canAdd } = this;
    // A merchant's page that doesn't know its store yet has no place for a product either, and would be left for it.
    const isTooSoon = canAdd ? !this.cartManager.isCartReady : !this.config.actualEntity;
    if (canAdd) this.cartManager.addOrRemoveProduct(product, this.productQuantity);
    const answer = () => (canAdd ? focusNextButton(this.host, this.injector) : void this.openProduct(product));
    if (isTooSoon) this.answerWhenReady(answer);
    else answer();
  }

  /** The shopper has to choose a size first. On a slow line, the page on which he does so takes seconds to come. */
  private async openProduct(product: Product): Promise<void> {
    const place = product.hasMoreThanOneOption ? OPTIONS_PLACE : '';
    if ((await this.elementActions.openProduct(product, undefined, place)) !== true) return;
    this.isWaiting.set(true);
    await pageLeft();
    this.isWaiting.set(false);
  }

  /** On a slow line the first tap may come before the cart. The button says so until it can tell what came of it. */
  private answerWhenReady(answer: () => void): void {
    this.isWaiting.set(true);
    const stopListening = this.cartManager.onCartReady(() => {
      stop();
      this.press.changed();
      answer();
    });
    const patience = setInterval(() => {
      if (this.config.actualEntity || window.ostrelWidget?.isShopComing?.()) return;
      stop();
      this.hasGivenUp.set(true);
      Logger.warn("[Cart] Nothing can be bought here: the page has not got the shop's configuration");
    }, PATIENCE_MS);
    const stop = () => {
      stopListening();
      clearInterval(patience);
      this.isWaiting.set(false);
    };
    this.destroyRef.onDestroy(() => clearInterval(patience));
  }
}
