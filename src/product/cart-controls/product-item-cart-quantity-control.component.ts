import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  EnvironmentInjector,
  computed,
  inject,
  input,
} from '@angular/core';
import { faTrash } from '@fortawesome/free-solid-svg-icons/faTrash';
import { CartManager } from '../../core/cart/cart-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import { StopEventDirective } from '../../kit/display/stop-event.directive';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { Cart } from '../../core/models/cart';
import { sameId } from '../../core/models/same-id';
import { type ProductInput, productModel } from '../product-model';
import { cartsOf } from '../../kit/state/carts-of';
import { focusNextButton } from './focus-next-button';

let lastId = 0;

/**
 * Minus, count and plus for a product that is in the cart. Works on the cart directly.
 *
 * The cart counts in base units (bottles, say) and the shopper reads whole cases where it comes to such. All limits are
 * compared in base units.
 */
@Component({
  selector: 'qz-product-item-cart-quantity-control',
  imports: [IconComponent, StopEventDirective, TooltipDirective],
  templateUrl: './product-item-cart-quantity-control.component.html',
  styleUrl: './product-item-cart-quantity-control.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductItemCartQuantityControlComponent {
  readonly product = input<ProductInput>();
  /** Whether it is about the current option alone, since the shopper has chosen that beside it. */
  readonly isOptionChosen = input(false);

  readonly maxTooltip = 'Max available amount';
  protected readonly trashIcon = faTrash;
  protected readonly summaryId = `qz-cart-quantity-${++lastId}`;

  private readonly cartManager = inject(CartManager);
  private readonly config = inject(ConfigManagerService);
  private readonly injector = inject(EnvironmentInjector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly model = productModel(this.product);

  /** The cart that the product goes into. Goods on their way out of the customer's storage are counted elsewhere. */
  private readonly cart = computed(() => {
    const cart = this.model() && cartsOf(this.cartManager.cartContent).getCart(this.model());
    return cart instanceof Cart ? cart : undefined;
  });

  /** The product's lines, whatever their units and modifiers. */
  private readonly lines = computed(() => {
    const { optionIds = [], currentOptionId } = this.model() ?? {};
    const wanted = this.isOptionChosen() ? [currentOptionId] : [...optionIds, currentOptionId];
    return this.cart()?.products.filter((line) => wanted.some((id) => sameId(id, line.currentOptionId))) ?? [];
  });

  readonly isInCart = computed(() => this.lines().length > 0);

  readonly hasMultipleProductOptions = computed(
    () => new Set(this.lines().map(({ currentOptionId }) => String(currentOptionId))).size > 1,
  );

  /** For example 1 Case, or 5 Bottles. */
  readonly quantityInCart = computed(() => {
    const option = this.lines()[0]?.option;
    return (option && this.cart()?.stockUnitsSummaryByOption(option)) ?? [];
  });

  readonly hasMultipleStockOptions = computed(
    () =>
      this.quantityInCart().length > 1 || new Set(this.lines().map(({ stockUnit }) => stockUnit?.unit_name)).size > 1,
  );

  /** The line that the buttons change. With several options or units in the cart it is not clear which one is meant. */
  protected readonly steppedLine = computed(() => {
    const product = this.model();
    if (!product || this.hasMultipleProductOptions() || this.hasMultipleStockOptions()) return undefined;
    return this.cartManager.isInCart(product, true);
  });

  readonly unitOfMeasure = computed(() => this.model()?.unitsOfMeasure.at(this.config.portfolioMode ? -1 : 0));

  /** What one step adds or takes away, in base units. */
  readonly unitOfMeasureOverallQuantity = computed(() => this.unitOfMeasure()?.num_of_base_units || 1);

  readonly isProductAtMaxQuantity = computed(() => {
    const present = this.lines().reduce((sum, { quantity }) => sum + (quantity ?? 0), 0);
    return present + this.unitOfMeasureOverallQuantity() > (this.model()?.mostInOrder ?? Infinity);
  });

  protected readonly fullText = computed(() => this.model()?.limitText || this.maxTooltip);

  readonly shouldPresentTrashIcon = computed(
    () => (this.steppedLine()?.quantity ?? 0) <= this.unitOfMeasureOverallQuantity(),
  );

  protected increase(): void {
    const product = this.isProductAtMaxQuantity() ? undefined : this.productOfLine();
    if (product) this.cartManager.increaseQuantityBy(product, this.unitOfMeasureOverallQuantity());
  }

  protected decrease(): void {
    const product = this.productOfLine();
    if (!product) return;
    this.cartManager.decreaseQuantityBy(product, this.unitOfMeasureOverallQuantity());
    focusNextButton(this.host.closest('qz-product-item-cart'), this.injector);
  }

  /** The product in the unit of its line; in another one the cart would begin a second line. */
  private productOfLine() {
    const product = this.model();
    const line = this.steppedLine();
    if (!product || !line) return undefined;
    product.stock_unit = line.stock_unit ?? line.option?.stock_unit;
    return product;
  }
}
