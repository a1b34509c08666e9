import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  ViewEncapsulation,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { AddressRecord } from '../../core/models/address';
import type { Identifier, Product } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import type { MerchantRecord, PreferredMerchant } from '../../core/rest/answers';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { recordFrom } from '../../kit/state/record-input';
import {
  AddressManager,
  type ChosenAddress,
  ConnectedService,
  GeoAddressService,
  ProductOffersAddressComponent,
  SwitchMerchantModalComponent,
} from '../../locations';
import { ProductOffersAvailabilityNotificationComponent } from '../../product';
import { jsonText } from '../../shared/plain-data';
import { SHOP_PAGE, onStoreSite } from '../../shared/store-pages';
import { ProductPageBrowseCategoriesComponent } from '../below/product-page-browse-categories.component';
import { ProductChoice } from '../choice/product-choice';
import type { ConnectedOption } from '../connected-options/connected-option';
import { ConnectedOptions } from '../connected-options/connected-options';
import { ProductDescriptionComponent } from '../contents/product-description.component';
import { LoadingCirclesComponent } from '../loading/loading-circles.component';
import { ProductOffersContainerComponent } from '../offers/product-offers-container.component';
import { ProductOptionsContainerComponent } from '../options/product-options-container.component';
import { keepFocus } from '../store-choice/keep-focus';
import { type DeliveryAddress, deliveryAddress } from './delivery-address';
import { OfferedPicturesComponent } from './offered-pictures.component';
import { OfferingStores } from './offering-stores';

/**
 * The page of a product that several stores carry: it asks where the goods should go, and offers them from the stores
 * that bring them there.
 */
@Component({
  selector: 'qz-product-offers-wrapper',
  imports: [
    LoadFailureComponent,
    LoadingCirclesComponent,
    OfferedPicturesComponent,
    ProductOffersAddressComponent,
    ProductOffersAvailabilityNotificationComponent,
    ProductOffersContainerComponent,
    ProductOptionsContainerComponent,
    ProductPageBrowseCategoriesComponent,
    ProductDescriptionComponent,
    SpinnerComponent,
    SwitchMerchantModalComponent,
  ],
  providers: [ConnectedOptions, OfferingStores, ProductChoice],
  templateUrl: './product-offers-wrapper.component.html',
  styleUrl: './product-offers-wrapper.component.css',
  host: { class: 'qz-product-offers-wrapper' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductOffersWrapperComponent {
  static readonly needs = ['product-id'] as const;

  /** The business whose stores are asked. */
  readonly entityId = input<Identifier>();
  /** The product to show. */
  readonly productId = input<Identifier>();
  /** The size and vintage to begin with. */
  readonly option = input<ConnectedOption | string | null>();
  /** Stores that are known to have the product, until others are found for the address. */
  readonly availableMerchants = input<readonly PreferredMerchant[] | string | null>();
  /** The store to begin with. */
  readonly merchant = input<MerchantRecord | string | null>();
  /** The store that the customer's cart belongs to. */
  readonly currentMerchantId = input<Identifier>();
  /** Leaves out the way back to all products, which a dialog does not need. */
  readonly modalMode = input(false, { transform: booleanAttribute });
  /** Where the goods should go, in place of the customer's last address. */
  readonly passedAddressObject = input<AddressRecord | string | null>();
  /** The sizes and vintages to choose from, until those of the product are known. */
  readonly productOptions = input<readonly ConnectedOption[] | string | null>();
  /** The customer has changed to another store; the record's `product` is the one that it sells. */
  readonly productChanged = output<{ readonly product: Product | undefined }>();

  protected readonly stores = inject(OfferingStores);
  protected readonly options = inject(ConnectedOptions);
  protected readonly choice = inject(ProductChoice);
  private readonly config = inject(ConfigManagerService);
  private readonly analytics = inject(AnalyticsManager);
  private readonly locations = inject(AddressManager);
  private readonly places = inject(GeoAddressService);
  private readonly bar = viewChild(ProductOffersAddressComponent);
  private readonly region = viewChild<ElementRef<HTMLElement>>('region');

  private readonly switchQuestion = viewChild.required(SwitchMerchantModalComponent);

  protected readonly isApp = this.config.isMobileApp;
  protected readonly shop = onStoreSite(SHOP_PAGE);

  /** Whether all is known that can be known without an address. */
  protected readonly isStarted = signal(false);
  /** What stands in the first address field. */
  protected readonly entered = signal<ChosenAddress | undefined>(undefined);
  /** The same as text, until a place is known for it. */
  protected readonly typed = signal('');
  protected readonly isAsking = signal(false);
  protected readonly address = signal<DeliveryAddress | undefined>(undefined);

  private readonly givenOption = recordFrom(this.option);
  private readonly givenOptions = recordFrom(this.productOptions);
  private readonly givenAddress = recordFrom(this.passedAddressObject);
  private readonly givenStores = recordFrom(this.availableMerchants);
  private readonly givenStore = recordFrom(this.merchant);
  private readonly cartMerchantId = linkedSignal(() => this.currentMerchantId());

  protected readonly renderInfoAndBreadcrumbs = computed(() => !this.isApp && !this.modalMode());
  /** The store that tells the shopper that the product is there again. */
  protected readonly notifyingStore = computed(
    () =>
      this.stores.merchant() ??
      this.givenStore() ??
      this.givenStores()?.[0]?.merchant ?? { id: this.config.merchantId },
  );

  constructor() {
    effect(() => {
      const productId = this.productId();
      if (productId == null) return;
      untracked(() => {
        this.analytics.productPage({ product: jsonText({ id: productId }), pageType: 'connected' });
        void this.start(productId);
      });
    });
    effect(() => {
      const option = this.givenOption();
      untracked(() => option && this.isStarted() && this.onOptionChanged(option));
    });
    const injector = inject(Injector);
    effect(() => {
      this.stores.state();
      keepFocus(this.region()?.nativeElement, injector);
    });
    const connected = inject(ConnectedService);
    const changes = connected.merchantIdObserver().subscribe((id) => id != null && this.cartMerchantId.set(id));
    const ends = [
      () => changes.unsubscribe(),
      connected.listenToCartError({ openDialog: (store) => this.switchQuestion().openDialog(store) }),
    ];
    inject(DestroyRef).onDestroy(() => ends.forEach((end) => end()));
  }

  protected get merchantId(): Identifier | undefined {
    return this.config.merchantId;
  }

  protected get isMarketplace(): boolean {
    return this.config.isMarketplace;
  }

  protected onAutocompleteSelected(address: ChosenAddress): void {
    this.entered.set(address);
    if (this.isMarketplace) this.onAddressSelected();
  }

  /** With what was typed, where no suggestion was taken. */
  protected async goOn(): Promise<void> {
    if (!this.entered()) {
      this.isAsking.set(true);
      await this.bar()?.takeTyped();
      this.isAsking.set(false);
    }
    this.onAddressSelected();
  }

  protected onAddressSelected(): void {
    const address = this.entered();
    if (address) this.onAddressChanged(address);
  }

  /** The parts of the page tell one another of a new address, so that the same one may come several times. */
  protected onAddressChanged(chosen: ChosenAddress): void {
    const address = deliveryAddress(chosen, (place) => this.places.autocompleteFormat(place));
    const isKnown = address.text === this.address()?.text && this.stores.state() !== 'failed';
    if (!address.text || isKnown) return;
    this.address.set(address);
    this.search();
  }

  protected onOptionChanged(option: ConnectedOption): void {
    this.options.select(option);
    this.search();
  }

  protected setMerchant({ merchant }: PreferredMerchant): void {
    if (sameId(merchant.id, this.stores.merchant()?.id) || !this.stores.choose(merchant)) return;
    this.productChanged.emit({ product: this.choice.product() });
  }

  protected async start(productId: Identifier): Promise<void> {
    this.isStarted.set(false);
    const [address] = await Promise.all([this.findAddress(), this.stores.open(productId)]);
    if (productId !== this.productId()) return;
    this.options.offer(this.givenOptions() ?? []);
    const option = this.givenOption();
    if (option) this.options.select(option);
    this.isStarted.set(true);
    this.address.set(address);
    this.search();
  }

  private async findAddress(): Promise<DeliveryAddress | undefined> {
    const given = this.givenAddress();
    if (given?.full_address) return { text: given.full_address, record: given };
    const { address } = await firstValueFrom(this.locations.getLastLocation());
    const record = address ? await this.locations.getParsedLocation() : undefined;
    return address ? { text: address, record: { ...record, full_address: address } } : undefined;
  }

  private search(): void {
    const address = this.address()?.text;
    if (!address) return;
    void this.stores.search({ address, entityId: this.entityId(), currentMerchantId: this.cartMerchantId() });
  }
}
