/*
 * Takes a product record and perhaps an option id from its inputs, opens both in the page's own
 * ProductChoice, and derives what the template shows from that choice through computed signals.
 * Changes come in by two ways: new inputs pass through ngOnChanges, and the shopper's picks
 * through onOptionChanged. Both change the choice first and leave the events, the analytics and
 * the reload of the categories part until the next render. A new product is reported as a page
 * view, while a mere change of option is not.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  OnChanges,
  SimpleChanges,
  ViewEncapsulation,
  afterNextRender,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { CartManager } from '../../core/cart/cart-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { isEGiftCard } from '../../core/models/gift-card';
import type { Identifier, Product, ProductOptionRecord, ProductRecord } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { BrowserUtil } from '../../core/utilities/browser-util';
import { DomUtil } from '../../core/utilities/dom-util';
import { CoveredTopDirective } from '../../kit/display/covered-top.directive';
import { ShareComponent } from '../../kit/share/share.component';
import { readInput } from '../../kit/state/record-input';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import {
  type BadgeRecord,
  ProductBadgeComponent,
  ProductBadgesComponent,
  ProductDetailsComponent,
  ProductImageComponent,
  type ProductInput,
  ProductItemFavoriteComponent,
  ProductItemRatingComponent,
  ProductOptionsMatrixComponent,
  ReviewStarsComponent,
} from '../../product';
import { OPTIONS_PLACE } from '../../shared/store-pages';
import { ProductPageBrowseCategoriesComponent } from '../below/product-page-browse-categories.component';
import { ProductCartActionsComponent } from '../cart-actions/product-cart-actions.component';
import { ProductChoice } from '../choice/product-choice';
import { ProductDescriptionComponent } from '../contents/product-description.component';
import { StockComponentsComponent } from '../contents/stock-components.component';
import { LastSpoDetailsComponent } from '../last-order/last-spo-details.component';
import { ProductBadgeIconsComponent } from '../marks/product-badge-icons.component';
import { ProductStaffPickComponent } from '../marks/product-staff-pick.component';
import { ProductItemListsComponent } from '../lists/product-item-lists.component';
import { ProductModifiersSelectorComponent } from '../modifiers/product-modifiers-selector.component';
import { ProductAvailabilityNotificationComponent } from '../notices/product-availability-notification.component';
import { OfferTypeOffersContainerComponent } from '../offers/offer-type-offers-container.component';
import { ProductOptionsContainerComponent } from '../options/product-options-container.component';
import { OtherStoresProductAvailabilityComponent } from '../other-stores/other-stores-product-availability.component';
import type { StoreSwitch } from '../other-stores/store-switch';
import { ProductImageSliderComponent } from '../pictures/product-image-slider.component';
import { ProductItemMediaComponent } from '../pictures/product-item-media.component';
import { imagesToArray, picturesOf } from '../pictures/product-pictures';
import { ProductPriceDiscountComponent } from '../price/product-price-discount.component';
import { ProductPriceRulesComponent } from '../price-rules/product-price-rules.component';
import { detailsOf } from './product-details-of';
import { ProductPageBreadcrumbsComponent } from './product-page-breadcrumbs.component';
import { reviewOf } from './review-of';

/**
 * Zero days count as a period too. A missing value, a string such as '30' or NaN does not.
 */
const isPeriod = (days: unknown): boolean => typeof days === 'number' && days >= 0;

/** The page of one product, on which one decides to buy it: its pictures, options and price, and the way into the cart. */
@Component({
  selector: 'qz-product-page',
  imports: [
    LastSpoDetailsComponent,
    OfferTypeOffersContainerComponent,
    OtherStoresProductAvailabilityComponent,
    ProductAvailabilityNotificationComponent,
    ProductBadgeComponent,
    ProductBadgeIconsComponent,
    ProductBadgesComponent,
    ProductCartActionsComponent,
    ProductDescriptionComponent,
    ProductDetailsComponent,
    ProductImageComponent,
    ProductImageSliderComponent,
    ProductItemFavoriteComponent,
    ProductItemListsComponent,
    ProductItemMediaComponent,
    ProductItemRatingComponent,
    ProductModifiersSelectorComponent,
    ProductOptionsContainerComponent,
    ProductOptionsMatrixComponent,
    ProductPageBreadcrumbsComponent,
    ProductPageBrowseCategoriesComponent,
    ProductPriceDiscountComponent,
    ProductPriceRulesComponent,
    ProductStaffPickComponent,
    ReviewStarsComponent,
    ShareComponent,
    StockComponentsComponent,
  ],
  providers: [ProductChoice],
  templateUrl: './product-page.component.html',
  styleUrl: './product-page.component.css',
  host: { class: 'qz-product-page' },
  hostDirectives: [CoveredTopDirective],
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductPageComponent implements OnChanges {
  static readonly needs = ['product'] as const;
  static readonly readable = ['option'];

  /** The product to show. */
  readonly product = input<ProductInput>();
  /** The size or pack of it to show. Without it the store's usual one is chosen. */
  readonly optionId = input<Identifier | null>();
  /** Another size or pack is shown; it stands in the record's `option`. */
  readonly currentOptionChanged = output<{ readonly option: ProductOptionRecord | undefined }>();
  /** The customer wants to go on in another store, the record's `merchant`. */
  readonly switchStore = output<StoreSwitch>();

  private readonly analytics = inject(AnalyticsManager);
  private readonly metadata = inject(EntityMetadataService);
  /**
   * Kept for whenDrawn, which runs outside an injection context.
   */
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly cart = inject(CartManager);
  /**
   * This component provides it, so each page on screen has a choice of its own, which the parts
   * inside can inject. The fields below read it as they are initialised, so it must stand above
   * them.
   */
  protected readonly choice = inject(ProductChoice);
  protected readonly config = inject(ConfigManagerService);

  /**
   * Templates reach only members of the class, so the imported function is handed on here.
   */
  protected readonly isEGiftCard = isEGiftCard;
  /**
   * Read once, when the page is created, like the other fields that copy a setting; a later change
   * of the configuration does not reach it.
   */
  protected readonly isApp = this.config.isMobileApp;
  /** On narrow windows a tap on the picture does the same. */
  protected readonly allowShowcaseImages = !this.config.isTabletWidth;
  /**
   * Either setting is enough. Boolean turns a missing second one into false.
   */
  protected readonly displayOnlyPriceRules =
    this.config.displayOnlyPriceRules || Boolean(this.config.isPriceReflectionPortfolioMode);

  /** A crawler buys nothing anywhere. */
  protected readonly isShopper = !BrowserUtil.isGoogleBot();

  /**
   * The choice's own signal and no copy, so whatever changes the product there redraws the page
   * and everything computed below.
   */
  protected readonly myProduct = this.choice.product;
  /** A list, so that another product begins with parts that remember nothing of the one before. */
  protected readonly products = computed(() => [this.myProduct() ?? []].flat());
  /** What the shopper has chosen. Another store's record of the product that has it as `option` opens with the same. */
  readonly option = computed(() => this.myProduct()?.option);
  /**
   * Only the id, so that a fresh record of the same option does not count as a change for those
   * who read this. It is undefined while there is no product or no option.
   */
  private readonly optionShown = computed(() => this.option()?.option_id);

  /**
   * Undefined until a product is open, which the list below turns into an empty one.
   */
  private readonly pictures = computed(() => {
    const product = this.myProduct();
    return product && picturesOf(product);
  });
  protected readonly productThumbnailImages = computed(() => imagesToArray(this.pictures()));
  /** Another option begins with its first picture. */
  protected readonly selectedThumbnail = linkedSignal({
    // The option is named here although the computation does not use it. Two options may share the
    // very same pictures, and then the list alone would not change and a thumbnail picked earlier
    // would stay selected. With no pictures the selection is undefined.
    source: () => ({ images: this.productThumbnailImages(), option: this.optionShown() }),
    computation: ({ images }) => images[0],
  });
  protected readonly isZoomedOnProductImage = signal(false);
  /** Products that are chosen by their measures have no single size until the choice comes down to one. */
  protected readonly shouldHideSingleOption = signal(false);
  /**
   * Off at first; goToReviews turns it on, since the reviews belong to that part.
   */
  protected readonly shouldRenderCategories = signal(false);
  /**
   * Undefined as long as that part is not drawn, which is why each call on it has a question mark.
   */
  private readonly categories = viewChild(ProductPageBrowseCategoriesComponent);

  /**
   * For a wine it reads "* Actual product and/or vintage may differ from image.", and for
   * everything else, or before a product is there, the same without "and/or vintage".
   */
  protected readonly productImageWarning = computed(() => {
    const isWine = this.myProduct()?.additional_properties?.['type'] === 'wine';
    return `* Actual product ${isWine ? 'and/or vintage ' : ''}may differ from image.`;
  });
  protected readonly additionalProperties = computed(() =>
    detailsOf(this.myProduct()?.additionalProperties ?? {}, this.metadata.linkMetaData.sales_divisions),
  );

  /**
   * A getter, so the setting is read anew at each check of the template.
   */
  protected get shouldShowLastOrderStats(): boolean {
    return isPeriod(this.config.timePeriodForLastOrder);
  }

  ngOnChanges({ product, optionId }: SimpleChanges): void {
    // When both inputs change at once the product goes first, and takeProduct reads the option id
    // itself, so it is not lost. A product input without a record leaves the present product
    // standing.
    const record = product && readInput<Product | ProductRecord>(this.product())?.record;
    if (record) this.takeProduct(record);
    else if (optionId) this.followOptionId();
  }

  private takeProduct(record: Product | ProductRecord): void {
    // Null and other empty ids become undefined, which leaves the choice of the option to the
    // store.
    const optionId = this.optionId() || undefined;
    // Opened at once and not after the render, so that the coming render already draws this
    // product.
    const product = this.choice.open(record, optionId);
    this.whenDrawn(() => {
      // Only a page that asked for an option hears which one it got. When the store's usual one is
      // taken, no event goes out.
      if (optionId) this.currentOptionChanged.emit({ option: product.option });
      this.report(product);
      // Comes after the render because the option buttons that take the focus must exist by then.
      if (window.location.hash === OPTIONS_PLACE) this.askForOption();
    });
  }

  /** A shopper who came here to buy is led to the choice of an option, once. */
  private askForOption(): void {
    const { pathname, search } = window.location;
    // Drops the hash, so that the next product opened here does not move the focus again. The
    // entry is replaced and its state kept, so the back button works as before and a router finds
    // its own data.
    window.history.replaceState(window.history.state, '', pathname + search);
    this.host.querySelector<HTMLElement>('.qz-product-options-selector [aria-pressed=true]')?.focus();
  }

  /** The page that names another option knows of it, and gets no word back. */
  private followOptionId(): void {
    const optionId = this.optionId();
    // An id that is already shown ends here. A parent that binds the emitted option back to the
    // input thus starts no second round. Clearing the id keeps the present option.
    if (!optionId || sameId(optionId, this.optionShown())) return;
    this.choice.chooseOption(optionId);
    this.whenDrawn(() => this.categories()?.fetchContainerForCurrentOption());
  }

  /**
   * The shopper's own pick, which unlike followOptionId is told to the parent. The option is read
   * again after the render, so the event carries the record that the choice holds then and not the
   * one that was passed in.
   */
  protected onOptionChanged({ option_id }: ProductOptionRecord): void {
    this.choice.chooseOption(option_id);
    this.whenDrawn(() => {
      this.currentOptionChanged.emit({ option: this.option() });
      this.categories()?.fetchContainerForCurrentOption();
    });
  }

  /**
   * A mark holding the name "AB" leads to the element external-review-line-AB. Where no name of
   * one to three word characters is found, the click does nothing.
   */
  protected triggerBadgeClicked(badge: BadgeRecord): void {
    const review = reviewOf(badge);
    if (review) DomUtil.scrollToElementId(`external-review-line-${review}`);
  }

  protected goToReviews(): void {
    this.shouldRenderCategories.set(true);
    this.categories()?.scrollToCustomerReviewsElement();
  }

  /**
   * Called from takeProduct alone, once for each product opened. The realPath holds the product id
   * in place of the real query: /shop/item with product 7 gives /shop/item?product-id=7, while the
   * query itself goes along as search. The product is sent as text, so later changes to it do not
   * alter the report.
   */
  private report(product: Product): void {
    const { hostname: host, pathname: path, search } = window.location;
    const realPath = `${path}?product-id=${product.id}`;
    this.analytics.trackView({ title: `Product: ${product.name}`, host, path, search, realPath });
    this.analytics.productPage({ product: JSON.stringify(product), pageType: 'storefront' });
  }

  /**
   * Runs the act once, after the next render, in the browser only. Callers are lifecycle hooks and
   * event handlers, where afterNextRender would throw without an injector.
   */
  private whenDrawn(act: () => void): void {
    afterNextRender(act, { injector: this.injector });
  }
}
