import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  afterNextRender,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { faFilter } from '@fortawesome/free-solid-svg-icons/faFilter';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { PaginationPagesComponent } from '../../kit/pagination/pagination-pages.component';
import type { PromoBanner } from '../../content/index';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { BeautifyKeyPipe } from '../../kit/display/beautify-key.pipe';
import { IconComponent } from '../../core/display/icon.component';
import { ElementStorageService } from '../../kit/storage/element-storage.service';
import type { ProductRecord } from '../../core/models/product';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { recordFrom } from '../../kit/state/record-input';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import { reloadPage } from '../../shared/leave-page';
import { PageAddress } from '../../shared/page-address';
import { ALL_PRODUCTS_PAGE, onStoreSite } from '../../shared/store-pages';
import { ProductsFilterContainerComponent } from '../filters/products-filter-container.component';
import { ProductSearchResultsComponent } from './product-search-results.component';
import { ReleaseFromStorageTitleComponent } from './release-from-storage-title.component';
import { SearchBreadCrumbsComponent } from './search-bread-crumbs.component';
import {
  MISSING_FROM_FULL_PAGE,
  VIEW_TYPE_STORAGE_KEY,
  countedProducts,
  isViewType,
  type SearchResults,
  type SearchStep,
  type ViewType,
} from './search-records';

/**
 * The body of the shop page. The server has already searched: it hands over one page of products and the steps that led
 * to it. Whatever changes the results opens a new address, and the page starts over; so the inputs are read once.
 */
@Component({
  selector: 'qz-search-results',
  imports: [
    BeautifyKeyPipe,
    IconComponent,
    LoadFailureComponent,
    NamedByDirective,
    PaginationPagesComponent,
    ProductSearchResultsComponent,
    ProductsFilterContainerComponent,
    ReleaseFromStorageTitleComponent,
    SearchBreadCrumbsComponent,
  ],
  templateUrl: './search-results.component.html',
  styleUrls: ['./search-results.component.css', './spinner.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchResultsComponent implements OnInit {
  /** The store whose shop page this is. */
  readonly merchantId = input<string | number>();
  /** The products of this page of results, as the server found them. */
  readonly searchResults = input<SearchResults | string | null>();
  /** The steps that led to these results, the first one first. Each is a link at the head of the page. */
  readonly searchParams = input<readonly SearchStep[] | string | null>();
  /** Banners that take the place of those that came with the results. */
  readonly promoBanners = input<Pick<SearchResults, 'promo_banners'> | string | null>();
  /** The customer wants all filters gone. The page has to open its address without them. */
  readonly onResetFilter = output<void>();

  private readonly config = inject(ConfigManagerService);
  private readonly storage = inject(ElementStorageService);
  private readonly metadata = inject(EntityMetadataService);

  private readonly givenResults = recordFrom(this.searchResults);
  private readonly givenSteps = recordFrom(this.searchParams);
  private readonly givenBanners = recordFrom(this.promoBanners);

  protected results: SearchResults | undefined;
  protected searchParamsList: readonly SearchStep[] = [];
  protected query: SearchStep['query'] = {};
  protected products: readonly ProductRecord[] = [];
  protected relevantPromoBanners: readonly PromoBanner[] = [];

  protected readonly currentSkip = Math.max(0, Number(new PageAddress().get('skip')) || 0);
  protected readonly _displayType = signal<ViewType>('tiles');
  /** The name tells where it counts: on narrow windows it hides the panel. */
  protected readonly presented = signal(true);

  protected readonly allProducts = onStoreSite(ALL_PRODUCTS_PAGE);
  protected readonly icons = { faFilter, faMagnifyingGlass };
  protected readonly resetFilters = () => this.onResetFilter.emit();
  protected readonly onFilterToggle = () => this.presented.update((presented) => !presented);

  protected readonly found = signal('');

  constructor() {
    // Only what changes while it stands there is read out.
    afterNextRender(() => this.found.set(this.results ? countedProducts(this.products.length) : ''));
  }

  ngOnInit(): void {
    this.results = this.givenResults();
    this.searchParamsList = this.givenSteps() ?? [];
    this.query = {
      ...this.searchParamsList.at(-1)?.query,
      include_price_range: true,
      merchant_id: this.merchantId(),
    };
    this.products = this.results?.products ?? [];
    this.relevantPromoBanners = (this.givenBanners() ?? this.results)?.promo_banners ?? [];
    if (this.hasResults) this.setViewType();
  }

  get hasFilters(): boolean {
    return Boolean(this.config.behaviorConfig?.show_search_filters);
  }

  get pageSize(): number {
    return this.hasFilters ? 18 : 20;
  }

  get hasResults(): boolean {
    return this.products.length > 0;
  }

  get canGoNext(): boolean {
    return this.products.length >= this.pageSize - MISSING_FROM_FULL_PAGE;
  }

  get canGoBack(): boolean {
    return this.currentSkip > 0;
  }

  /** A link may come from a view with another page size. */
  get currentPage(): number {
    return Math.floor(this.currentSkip / this.pageSize);
  }

  /** The last full page says that more may follow, also when it held all there are. */
  get previousPage(): string {
    const skip = (this.currentPage - 1) * this.pageSize;
    const address = new PageAddress();
    return (skip > 0 ? address.set('skip', skip) : address.remove('skip')).toString();
  }

  /** How many products there are at least. */
  get totalPages(): number {
    return this.currentSkip + (this.canGoNext ? 2 : 1) * this.pageSize;
  }

  get filteredByReleaseFromStorage(): boolean {
    return this.query['list_name'] === 'stored_items';
  }

  get useReleaseFromStorageView(): boolean {
    return this.filteredByReleaseFromStorage && this.metadata.allowReleaseFromStorage;
  }

  /** What is in storage can be shown only once it is known on what terms the customer may take it out. */
  get shouldShowResults(): boolean {
    return !this.filteredByReleaseFromStorage || this.metadata.hasLinkMetadata;
  }

  get displayType(): ViewType {
    return this.useReleaseFromStorageView ? 'list' : this._displayType();
  }

  get searchByText(): boolean {
    return this.searchParamsList.some(({ query }) => query?.['text']);
  }

  get noResultTitles(): string[] {
    return this.searchParamsList.map(({ title }) => title ?? '');
  }

  protected loadAgain(): void {
    reloadPage();
  }

  /** What the address asks for wins over what the customer chose last, and that over the store's own choice. */
  private setViewType(): void {
    this._displayType.set(this.config.shouldUseListAsDefaultViewType ? 'list' : 'tiles');
    this.storage.fetch(VIEW_TYPE_STORAGE_KEY).subscribe((stored) => {
      const chosen = [...new PageAddress().getAll('style'), stored].find(isViewType);
      if (chosen) this._displayType.set(chosen);
    });
  }
}
