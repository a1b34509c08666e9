import { Directive, computed, inject, input, linkedSignal, output, untracked } from '@angular/core';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { CartManager } from '../../core/cart/cart-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { opensElsewhere, stopEvent } from '../../kit/display/stop-event.directive';
import { Product, type ProductRecord } from '../../core/models/product';
import { OwnMarks } from '../../kit/lists/own-marks';
import { readInput } from '../../kit/state/record-input';
import { OptionParamsHandlerService } from '../options/option-params-handler.service';
import { ProductOptionsPipe } from '../options/product-options.pipe';
import type { ProductInput } from '../product-model';

/**
 * What the card and the list row have in common: the product with its current option, what the store's configuration
 * lets them show, and the way to the product's page. Each adds its own view.
 *
 * Questions about the cart are computed values, so that one change of the cart redraws only the products it is about.
 */
@Directive()
export abstract class ProductCardBase {
  /** The product to show. */
  readonly product = input<ProductInput>();
  /** A further style class for the wrapper. */
  readonly styleGuide = input('');
  /** Containers number their cards; the card itself has no use for it. */
  readonly nodeIndex = input<number>();
  /** The customer has clicked the product, and its page opens. */
  readonly productClickEmitter = output<'click'>();

  protected readonly config = inject(ConfigManagerService);
  protected readonly cartManager = inject(CartManager);
  protected readonly elementActions = inject(ElementActionsService);
  protected readonly marks = inject(OwnMarks);
  readonly optionParamsHandlerService = inject(OptionParamsHandlerService);
  readonly productOptionsPipe = inject(ProductOptionsPipe);

  /** Made anew from each product that is given; an empty value leaves the one before. */
  readonly myProduct = linkedSignal<ProductInput, Product | undefined>({
    source: this.product,
    computation: (given, previous) => {
      const record = readInput<Product | ProductRecord>(given)?.record;
      return record ? untracked(() => new Product(record)) : previous?.value;
    },
  }).asReadonly();

  /** Whatever its unit: the control then offers the units that the cart holds. */
  readonly showQuantityControl = computed(() => {
    const product = this.myProduct();
    if (!product || !this.isForSale() || !this.isWanted('showQuantityControl', true)) return false;
    return Boolean(this.cartManager.isInCart(product, true));
  });

  isForSale(): boolean {
    return this.cartManager.isForSale(this.myProduct());
  }

  showProductItemCart(): boolean {
    return (
      this.isForSale() && this.isWanted('showProductItemCart', true) && !this.config.isPriceReflectionPortfolioMode
    );
  }

  showFavorite(): boolean {
    return this.isForSale() && this.isWanted('showFavorite');
  }

  showRating(): boolean {
    return this.isWanted('showRating');
  }

  get isOutOfStock(): boolean {
    return this.cartManager.isOutOfStock(this.myProduct());
  }

  protected get hasSmallBadges(): boolean {
    const badges = this.myProduct()?.productBadges;
    return Array.isArray(badges) && badges.length > 0;
  }

  get productUrl(): string | undefined {
    return this.config.isMobileApp ? '#' : this.myProduct()?.url;
  }

  productClicked(): void {
    this.productClickEmitter.emit('click');
    const product = this.myProduct();
    if (product) this.elementActions.openProduct(product);
  }

  /** What the store's configuration says about a part of the card. */
  private isWanted(part: keyof ConfigManagerService['productItemDisplayConfig'], unlessTold = false): boolean {
    return Boolean(this.config.productItemDisplayConfig[part] ?? unlessTold);
  }

  /** Enter on a control inside the card belongs to that control. */
  protected wrapperEntered(event: Event): void {
    if (event.target === event.currentTarget) this.productClicked();
  }

  /**
   * A click with Ctrl and the like on the link opens the product in another tab: that is the browser's work. The page
   * around hears of none. Controls answer for themselves, and a thumb that just misses one must not open the product.
   */
  protected wrapperClicked(event: Event): void {
    const wrapper = event.currentTarget as Element;
    stopEvent(event, wrapper);
    const isForControl = (event.target as Element).closest('.qz-cart-area, .qz-favorite-button');
    if (!isForControl && !opensElsewhere(event, wrapper)) this.productClicked();
  }
}
