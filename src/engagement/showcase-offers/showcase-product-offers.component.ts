import {
  CUSTOM_ELEMENTS_SCHEMA,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Identifier, ProductRecord } from '../../core/models/product-record';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { recordFrom } from '../../kit/state/record-input';
import { TabListComponent } from '../../kit/tabs/tab-list.component';
import { type ChosenAddress, ProductOffersAddressComponent, addressText } from '../../locations';
import { ProductImageSliderComponent, firstPictures, imagesToArray } from '../../product-page';
import { Logger } from '../../shared/logger';
import { jsonText } from '../../shared/plain-data';
import { ShowcaseOffersListComponent, type SnippetPreferences } from './showcase-offers-list.component';

const NO_SNIPPETS: SnippetPreferences = { showDescription: false, showDetails: false, showSocialShare: false };

let pages = 0;

/** Shows one product of a supplier, and who sells it: stores that bring it to an address, or those on a map. */
@Component({
  selector: 'qz-showcase-product-offers',
  imports: [
    LoadFailureComponent,
    ProductImageSliderComponent,
    ProductOffersAddressComponent,
    ShowcaseOffersListComponent,
    TabListComponent,
  ],
  templateUrl: './showcase-product-offers.component.html',
  styleUrl: './showcase-product-offers.component.css',
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShowcaseProductOffersComponent {
  static readonly needs = ['product-id or product'] as const;

  /** The product to show. */
  readonly productId = input<Identifier>('');
  /** The supplier whose product it is. */
  readonly supplierId = input<Identifier>('');
  /** The product as the page has it, or its JSON text; without, it is loaded. */
  readonly product = input<ProductRecord | string | null>();
  /** The font of the offers, as style sheets name it. */
  readonly fontFamily = input('inherit');
  /** What stands below the stores: `{"showDescription": true, "showDetails": true, "showSocialShare": true}`. */
  readonly snippetPreferences = input<Partial<SnippetPreferences> | string | null>();
  /** Any text: stores that have another product of the supplier are offered, too. */
  readonly offerRelatedProducts = input(false, { transform: Boolean });
  /** Takes the place of what follows "/shop/" in the addresses of the stores. */
  readonly customOfferRedirector = input<string>();

  private readonly network = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);

  protected readonly tabs = ['Buy Online', 'Find Nearby'];
  protected readonly panelId = `qz-showcase-${++pages}-`;
  protected readonly tab = signal(0);
  protected readonly address = signal('');

  private readonly given = recordFrom(this.product);
  protected readonly loaded = latestLoad<ProductRecord | undefined>();
  protected readonly shown = computed(() => this.given() ?? this.loaded.value());
  protected readonly images = computed(() => imagesToArray(firstPictures(this.shown()?.images)));
  protected readonly selectedImage = linkedSignal(() => this.images()[0]);
  private readonly wantedSnippets = recordFrom(this.snippetPreferences);
  protected readonly snippets = computed((): SnippetPreferences => ({ ...NO_SNIPPETS, ...this.wantedSnippets() }));

  /** The product and, on a supplier's page, all others of the supplier. */
  private readonly correspondingIds = latestLoad<readonly Identifier[]>();
  protected readonly offerListQueryProductIds = computed(() => {
    const ids = this.correspondingIds.value();
    return this.offerRelatedProducts() ? ids : ids?.slice(0, 1);
  });
  protected readonly connectedStoreMapProductParams = computed(() => jsonText({ ids: this.correspondingIds.value() }));

  constructor() {
    effect(() => {
      const [id, given] = [this.productId(), this.given()];
      untracked(() => {
        this.loaded.clear();
        if (!given && id) void this.loaded.run(async () => (await this.network.products.getProduct(id))[0]);
      });
    });
    effect(() => {
      const id = this.productId() || this.shown()?.id;
      untracked(() => {
        this.correspondingIds.clear();
        if (id) void this.correspondingIds.run(() => this.assembleCorrespondingProductParams(id));
      });
    });
  }

  protected onAddressChanged(address: ChosenAddress): void {
    this.address.set(addressText(address));
  }

  private async assembleCorrespondingProductParams(id: Identifier): Promise<readonly Identifier[]> {
    if (this.config.businessType !== 'supplier') return [id];
    try {
      const { products } = await this.network.productsSearch({});
      const others = products.flatMap((product) => product.id ?? []);
      return [id, ...new Set(others.filter((other) => String(other) !== String(id)))];
    } catch (failure) {
      Logger.error('The other products of the supplier could not be found', failure);
      return [id];
    }
  }
}
