import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Product, ProductModifier, ProductOptionRecord } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import type { MerchantRecord, OffersByStore, PreferredMerchant } from '../../core/rest/answers';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { type ChosenAddress, ProductOffersAddressComponent } from '../../locations';
import { settings } from '../../shared/settings';
import { ProductCartActionsComponent } from '../cart-actions/product-cart-actions.component';
import { ProductModifiersSelectorComponent } from '../modifiers/product-modifiers-selector.component';
import { ProductPriceDiscountComponent } from '../price/product-price-discount.component';
import { ProductOffersMerchantSelectionComponent } from '../store-choice/product-offers-merchant-selection.component';
import { OfferTypeOffersComponent } from './offer-type-offers.component';

const SHOWN_AT_FIRST = 3;
const STORES_WANTED = 12;

/**
 * A product as one of the stores around the shopper sells it, with the way into the cart and the other stores.
 *
 * While there are no offers for the address, what stands inside the element says why. What the shopper has settled is
 * kept meanwhile, and so is the field in which he types his address.
 */
@Component({
  selector: 'qz-product-offers-conatiner',
  imports: [
    LoadFailureComponent,
    OfferTypeOffersComponent,
    ProductCartActionsComponent,
    ProductModifiersSelectorComponent,
    ProductOffersAddressComponent,
    ProductOffersMerchantSelectionComponent,
    ProductPriceDiscountComponent,
  ],
  templateUrl: './product-offers-container.component.html',
  styleUrl: './product-offers-container.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductOffersContainerComponent {
  readonly product = input<Product>();
  /** Whether the product is one for the address that the shopper has given last. */
  readonly isCurrent = input(true);
  /** The one that the offers are for. */
  readonly address = input('');
  readonly initialAddress = input('');
  /** The store that fulfils the order. */
  readonly merchant = input<MerchantRecord>();
  readonly availableMerchants = input<readonly PreferredMerchant[]>([]);
  readonly merchantOffers = input<OffersByStore>({});
  /** Names the size as the shopper has chosen it. */
  readonly displayParams = input<Pick<ProductOptionRecord, 'option_params'>>();
  readonly loadedMore = input(false);
  readonly isLoadingMore = input(false);
  /** Why no more stores could be loaded. */
  readonly moreError = input('');

  readonly setMerchant = output<PreferredMerchant>();
  readonly addressChanged = output<ChosenAddress>();
  /** How many stores there are to be in all. */
  readonly loadMoreMerchants = output<number>();
  readonly modifiersChanged = output<readonly ProductModifier[]>();

  private readonly config = inject(ConfigManagerService);

  protected readonly showModifiers = computed(() => Boolean(this.product()?.productModifiers?.length));
  protected readonly showMore = linkedSignal(() => this.loadedMore());
  /** The chosen one is always among them: in a marketplace it holds the way into the cart. */
  protected readonly merchants = computed(() =>
    this.availableMerchants().filter(
      ({ merchant }, place) => this.showMore() || place < SHOWN_AT_FIRST || sameId(merchant.id, this.merchant()?.id),
    ),
  );
  protected readonly shouldShowMoreOrLessMerchants = computed(() => {
    const count = this.availableMerchants().length;
    return this.isMarketplace && (this.loadedMore() ? count > SHOWN_AT_FIRST : count === SHOWN_AT_FIRST);
  });
  protected readonly network = computed(() => {
    if (!this.isMarketplace) return { name: 'OSTREL', address: settings.platformSite };
    const { actualEntity, config, storeUrl } = this.config;
    return { name: (actualEntity as { name?: string } | undefined)?.name ?? config?.siteName, address: storeUrl };
  });

  protected get isMarketplace(): boolean {
    return this.config.isMarketplace;
  }

  protected toggleMoreOrLessMerchants(): void {
    if (this.isLoadingMore()) return;
    if (this.loadedMore()) {
      this.showMore.update((showsAll) => !showsAll);
      return;
    }
    this.showMore.set(true);
    this.askForMore();
  }

  protected askForMore(): void {
    this.loadMoreMerchants.emit(STORES_WANTED);
  }
}
