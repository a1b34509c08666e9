import { ChangeDetectionStrategy, Component, computed, effect, input, untracked } from '@angular/core';
import { StopEventDirective } from '../../kit/display/stop-event.directive';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { ProductItemBadgeIconsComponent } from '../badges/product-item-badge-icons.component';
import { ProductBadgeComponent } from '../card-parts/product-badge.component';
import { ProductItemBadgesComponent } from '../card-parts/product-item-badges.component';
import { ProductItemBuyAgainComponent } from '../card-parts/product-item-buy-again.component';
import { ProductItemFavoriteComponent } from '../card-parts/product-item-favorite.component';
import { ProductItemRatingComponent } from '../card-parts/product-item-rating.component';
import { ProductItemStaffPickComponent } from '../card-parts/product-item-staff-pick.component';
import { ProductPriceComponent } from '../card-parts/product-price.component';
import { ProductItemCartComponent } from '../cart-controls/product-item-cart.component';
import { QuantityControllerComponent } from '../cart-controls/quantity-controller.component';
import { ProductImageComponent } from '../image/product-image.component';
import { ProductOptionsPipe } from '../options/product-options.pipe';
import { ProductCardBase } from '../product-item/product-card-base';
import { ProductOptionPriceComponent } from './product-option-price.component';
import { ProductOptionsDropdownSelectorComponent } from './product-options-dropdown-selector.component';

const mediumDate = new Intl.DateTimeFormat('en-US', { dateStyle: 'medium' });

/** A product as a wide row of a list. */
@Component({
  selector: 'qz-product-item-row',
  imports: [
    ProductBadgeComponent,
    ProductImageComponent,
    ProductItemBadgeIconsComponent,
    ProductItemBadgesComponent,
    ProductItemBuyAgainComponent,
    ProductItemCartComponent,
    ProductItemFavoriteComponent,
    ProductItemRatingComponent,
    ProductItemStaffPickComponent,
    ProductOptionPriceComponent,
    ProductOptionsDropdownSelectorComponent,
    ProductOptionsPipe,
    ProductPriceComponent,
    QuantityControllerComponent,
    SafeHtmlDirective,
    StopEventDirective,
  ],
  templateUrl: './product-item-row.component.html',
  styleUrl: './product-item-row.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductItemRowComponent extends ProductCardBase {
  /** Shows goods that the store keeps for the customer, and how many of them to release. */
  readonly useReleaseFromStorageView = input(false);

  /** What the store keeps of the product for the customer. */
  readonly billAndStoreInfo = computed(() => this.myProduct()?.storedItemsListInfo);
  private readonly storedUnit = computed(() => this.billAndStoreInfo()?.stock_unit);
  readonly unitName = computed(() => (this.storedUnit()?.unit_name ? `${this.storedUnit()!.unit_name}s` : ''));
  readonly maxQuantity = computed(
    () => this.myProduct()?.quantityInUom(this.storedUnit(), this.billAndStoreInfo()?.quantity) ?? 0,
  );

  readonly sentToStorageDate = computed(() => {
    const date = new Date(this.billAndStoreInfo()?.metadata?.['sent_to_storage_date'] ?? NaN);
    return Number.isNaN(date.getTime()) ? '' : mediumDate.format(date);
  });

  /** The stock number, where the product comes in one form only. */
  readonly sku = computed(() => {
    const product = this.myProduct();
    if (product?.merchantOptions.length !== 1) return undefined;
    return product.additionalProperties['sku'] ?? product.additional_properties?.['sku'];
  });

  /** Stored goods are released in the unit that they were stored in, whatever else the product is sold in. */
  private readonly countedUnit = computed(() =>
    this.useReleaseFromStorageView() ? this.storedUnit() : this.myProduct()?.finalUnitForQty,
  );

  readonly getProductInCartQuantity = computed(() => {
    const product = this.myProduct();
    return product ? product.quantityInUom(this.countedUnit(), this.cartManager.numberOfItemsInCart(product)) : 0;
  });

  /** In whatever unit. */
  readonly isInCart = computed(() => {
    const product = this.myProduct();
    return Boolean(product && this.cartManager.isInCart(product, true));
  });

  constructor() {
    super();
    effect(() => {
      if (this.myProduct() && this.useReleaseFromStorageView()) {
        untracked(() => this.convertProductToReleaseFromStorage());
      }
    });
  }

  get isPortfolioMode(): boolean | undefined {
    return this.config.isPriceReflectionPortfolioMode;
  }

  /** Sends the product to the cart of goods that leave the customer's storage. */
  convertProductToReleaseFromStorage(): void {
    const product = this.myProduct()!;
    product.stored_item_action = 'release_from_storage';
    product.stock_unit = this.storedUnit();
  }

  quantityChanged(count: number): void {
    const product = this.myProduct();
    if (!product) return;
    // The cart may count it in another unit. Then that line changes, since a second one would add to it.
    const line = this.cartManager.isInCart(product, true);
    const others = this.cartManager.numberOfItemsInCart(product) - (line?.quantity ?? 0);
    const wanted = product.quantityFromUom(this.countedUnit(), count);
    this.cartManager.addOrRemove({ product: line ?? product, quantity: wanted - others });
  }
}
