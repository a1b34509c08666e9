/*
 * Prepares what one store's row shows, from the store's record, the product and the shopper's
 * position. The store is taken from the offer first; its logo, its distance and its own version of
 * the product are derived from it. The ways of handing over are filtered once and then ranked to
 * name the fastest. These values are computed signals, so they follow their inputs, and missing
 * data leads to an empty text or to undefined.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { faStore } from '@fortawesome/free-solid-svg-icons/faStore';
import { faTruck } from '@fortawesome/free-solid-svg-icons/faTruck';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import { Product } from '../../core/models/product';
import type { OffersByStore, PreferredMerchant } from '../../core/rest/answers';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { metresBetween, milesText } from '../../kit/maps/distance';
import type { Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';
import { offerTypeLabel } from '../../locations';
import { ProductCartActionsComponent } from '../cart-actions/product-cart-actions.component';
import { ProductPriceDiscountComponent } from '../price/product-price-discount.component';
import { optionAtStore, withSameModifiers } from './option-at-store';

/** One store of a choice: where it is, how it hands the product over, and for how much. */
@Component({
  selector: 'qz-product-offers-merchant-selection-row',
  imports: [IconComponent, MoneyPipe, ProductCartActionsComponent, ProductPriceDiscountComponent],
  templateUrl: './product-offers-merchant-selection-row.component.html',
  styleUrl: './product-offers-merchant-selection-row.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductOffersMerchantSelectionRowComponent {
  readonly merchantOffer = input.required<PreferredMerchant>();
  readonly product = input.required<Product>();
  readonly isSelected = input(false);
  /** What the store takes for each way of handing over. */
  readonly merchantOffers = input<OffersByStore[string]>([]);
  /** Where the shopper is. */
  readonly nearTo = input<Position>();

  private readonly config = inject(ConfigManagerService);
  /**
   * Templates reach only members of the class, so the imported function is made one.
   */
  protected readonly offerTypeLabel = offerTypeLabel;

  protected readonly store = computed(() => this.merchantOffer().merchant);
  protected readonly imageLogo = computed(() => this.store().app_info?.icon_path ?? this.store().assets?.raw_logo);
  /**
   * A way that is listed but switched off is left out: { delivery: true, pick_up: false } gives
   * ['delivery'].
   */
  protected readonly availableOfferTypes = computed(() => {
    const { offer_types = {} } = this.merchantOffer();
    return Object.keys(offer_types).filter((type) => offer_types[type]);
  });
  protected readonly distance = computed(() => {
    const [from, to] = [this.nearTo(), positionOf(this.store())];
    const metres = from && to ? metresBetween(from, to) : null;
    // Compares with null because a distance of 0 metres is still a distance; the text is empty
    // only where a position is missing.
    return metres == null ? '' : milesText(metres);
  });

  /** The product as this store sells it. */
  protected readonly merchantProduct = computed(() => {
    const [product, { id }] = [this.product(), this.store()];
    const option = optionAtStore(product, id);
    // Undefined where the store has no matching option. The order of the keys matters: the store's
    // id and option must come after the spread, or the values of the original product would win.
    return option && new Product({ ...product.toJSON(), merchant_id: id, option: withSameModifiers(option, product) });
  });
  /**
   * Delivery goes before shipping, and whatever is left counts as pickup, even an empty list.
   * Shipping together with pick_up gives 'Shipping'.
   */
  protected readonly fastestWay = computed(() => {
    const types = this.availableOfferTypes();
    if (types.includes('delivery')) return 'Delivery';
    return types.includes('shipping') ? 'Shipping' : 'Pickup';
  });

  protected get isMarketplace(): boolean {
    return this.config.isMarketplace;
  }

  protected offerTypeToIcon(type: string) {
    // Shipping gets the store icon too, as does each type other than delivery.
    return type === 'delivery' ? faTruck : faStore;
  }

  protected getOfferDescription(type: string): string {
    // Answers before the offers are searched, so a price listed for pickup is not shown. For other
    // types the first matching offer counts, and without one the text is empty.
    if (type === 'pick_up') return ' FREE';
    return this.merchantOffers().find((offer) => offer.type === type)?.price ?? '';
  }
}
