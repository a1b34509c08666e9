/*
 * Lists the stores that offer a product near an address and switches between the first six places
 * and the longer list. An effect gathers the inputs into a query and hands it to ShowcaseOffers,
 * which is provided here so that each list has its own search state. The offers come back through
 * a signal, from which computed values derive what is visible and whether the list can be toggled.
 * Unfolding the list may start a second search. The page view and clicks on stores go to the
 * analytics.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import type { Identifier, ProductRecord } from '../../core/models/product-record';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { ShareComponent } from '../../kit/share/share.component';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { ProductDetailsComponent, type ProductProperties } from '../../product';
import { ProductDescriptionComponent } from '../../product-page';
import { assetAddress } from '../../shared/assets';
import { jsonText } from '../../shared/plain-data';
import type { ShowcaseProductOffer } from './showcase-offer';
import { FIRST, ShowcaseOffers } from './showcase-offers';

/** What stands below the stores. */
export interface SnippetPreferences {
  readonly showDescription: boolean;
  readonly showDetails: boolean;
  readonly showSocialShare: boolean;
}

const PAGE = 'destinations';

/**
 * The rest pattern makes a copy without the two colours, so the offer that ShowcaseOffers holds
 * stays as it was.
 */
const withoutColours = ({ merchantColorBackground: _, merchantColorBorder: __, ...offer }: ShowcaseProductOffer) =>
  offer;

/** The stores that sell a product online near an address, each a link to the product there. */
@Component({
  selector: 'qz-showcase-offers-list',
  imports: [
    LoadFailureComponent,
    ProductDescriptionComponent,
    ProductDetailsComponent,
    ShareComponent,
    SpinnerComponent,
  ],
  providers: [ShowcaseOffers],
  templateUrl: './showcase-offers-list.component.html',
  styleUrl: './showcase-offers-list.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShowcaseOffersListComponent {
  readonly productId = input.required<Identifier>();
  readonly supplierId = input.required<Identifier>();
  readonly address = input.required<string>();
  readonly snippetPreferences = input.required<SnippetPreferences>();
  readonly reflectedProduct = input.required<ProductRecord>();
  /** The product, and others that are offered in its place. */
  readonly queryProductIds = input.required<readonly Identifier[]>();
  readonly customOfferRedirector = input<string>();

  protected readonly stores = inject(ShowcaseOffers);
  private readonly analytics = inject(AnalyticsManager);

  protected readonly defaultLogo = assetAddress('images/general_placeholder.jpeg');
  protected readonly lostLogos = signal<readonly string[]>([]);
  protected readonly showMode = signal(false);
  protected readonly showcaseOffers = computed((): readonly ShowcaseProductOffer[] => {
    // The place is counted before offers without a link are filtered out. Of eight offers, those
    // at places 6 and 7 lose their colours even if the one at place 2 is not shown.
    const offers = this.stores.offers().map((offer, place) => (place < FIRST ? offer : withoutColours(offer)));
    // What a store has run out of keeps its place, so that showing more moves nothing.
    return (this.showMode() ? offers : offers.slice(0, FIRST)).filter(({ productUrl }) => productUrl);
  });
  /**
   * Offers without a link count here, too: with six offers of which one has no link, five are
   * visible and the list can still be toggled.
   */
  protected readonly canToggle = computed(() => this.stores.offers().length >= FIRST);
  protected readonly details = computed(() => {
    const {
      brand: _brand,
      brands: _brands,
      ...details
    } = (this.reflectedProduct().additional_properties ?? {}) as ProductProperties;
    return details;
  });
  protected readonly page = window.location.href;

  constructor() {
    // Reading the inputs inside the effect makes them its dependencies, so another address or
    // product starts a new search.
    effect(() => {
      const query = {
        productId: this.productId(),
        supplierId: this.supplierId(),
        address: this.address(),
        queryProductIds: this.queryProductIds(),
        customOfferRedirector: this.customOfferRedirector(),
      };
      // Signals that are read during the load must not become dependencies, or their changes would
      // start the search again.
      untracked(() => {
        this.showMode.set(false);
        this.stores.load(query);
      });
    });
    effect(() => this.analytics.productPage({ product: jsonText({ id: this.productId() }), pageType: PAGE }));
  }

  protected logoOf(logo: string | undefined): string {
    return logo && !this.lostLogos().includes(logo) ? logo : this.defaultLogo;
  }

  protected loseLogo(logo: string | undefined): void {
    // A new array is needed, since a signal compares by reference and would not notice a push into
    // the old one.
    if (logo) this.lostLogos.update((lost) => [...lost, logo]);
  }

  protected onToggleShowMode(): void {
    this.showMode.update((isOn) => !isOn);
    // Six offers mean that no further ones have been added yet. Eight, say five of the platform
    // and three from files, are already there and only need unfolding.
    if (this.showMode() && this.stores.offers().length === FIRST) this.stores.loadMore();
  }

  protected onRedirectToStore(address: string | undefined): void {
    this.analytics.trackProductOfferClick({
      product_id: this.productId(),
      page_type: PAGE,
      clicked_offer_url: address,
    });
  }
}
