import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { CustomerManager } from '../../core/customer/customer-manager';
import { IconComponent } from '../../core/display/icon.component';
import type { ProductRecord } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { LoginHintComponent } from '../../kit/display/login-hint.component';
import { CustomerTurns } from '../../kit/state/customer-turns';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { recordFrom } from '../../kit/state/record-input';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import { sameData } from '../../shared/same-data';
import { ObserveVisibilityDirective } from '../../product';
import { ProductSearchResultsComponent } from '../results/product-search-results.component';
import { ReleaseFromStorageTitleComponent } from '../results/release-from-storage-title.component';
import { MISSING_FROM_FULL_PAGE, type SearchResults, countedProducts } from '../results/search-records';

type SearchParameters = Readonly<Record<string, unknown>>;

const PAGE_SIZE = 20;

/** The phone app's list of products: it asks for them itself and loads more as one scrolls. */
@Component({
  selector: 'qz-mobile-app-search-page',
  imports: [
    IconComponent,
    LoadFailureComponent,
    LoginHintComponent,
    ObserveVisibilityDirective,
    ProductSearchResultsComponent,
    ReleaseFromStorageTitleComponent,
  ],
  templateUrl: './mobile-app-search-page.component.html',
  styleUrls: ['./mobile-app-search-page.component.css', '../results/spinner.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MobileAppSearchPageComponent {
  static readonly needs = ['query-params'] as const;

  /** What to search for. Another query starts a new list. */
  readonly queryParams = input<SearchParameters | string>();

  private readonly customers = inject(CustomerManager);
  private readonly vornNet = inject(VornNetService);
  private readonly metadata = inject(EntityMetadataService);
  private readonly page = latestLoad<SearchResults>(() => false);

  private readonly record = recordFrom(this.queryParams);
  /** Screens make the record anew each time they draw; only other contents are another search. */
  protected readonly query = computed(() => this.record(), { equal: sameData });

  protected readonly products = signal<readonly ProductRecord[]>([]);
  /** Banners, brand and product group belong to the whole list and come with its beginning. */
  protected readonly firstPage = signal<SearchResults | undefined>(undefined);
  protected readonly gotMoreProducts = signal(true);
  private skip = 0;

  protected readonly loading = computed(() => this.page.state() === 'loading');
  protected readonly failure = this.page.error;
  protected readonly gotProducts = computed(() => this.products().length > 0);
  protected readonly found = computed(() =>
    this.loading() || this.failure() ? '' : countedProducts(this.products().length),
  );
  /** Somebody's own list is not empty because nobody is signed in. */
  protected readonly isForCustomers = computed(() => {
    const { isReady, isLoggedIn } = this.customers.getCustomer();
    return this.query()?.['list_name'] === 'favorites' && isReady && !isLoggedIn;
  });
  private readonly isStored = computed(() => this.query()?.['list_name'] === 'stored_items');
  /** What a business has in storage is taken out, and not bought once more. */
  protected readonly canRelease = computed(() => this.isStored() && this.metadata.allowReleaseFromStorage);
  protected readonly magnifier = faMagnifyingGlass;

  constructor() {
    const turns = inject(CustomerTurns);
    effect(() => {
      // His own lists are others once he has signed in.
      if (this.query()?.['list_name']) turns.count();
      untracked(() => this.startOver());
    });
  }

  /** Asks for the next products; after a failure for the same ones again. */
  async fetchData(): Promise<void> {
    const query = this.query();
    if (!query || !this.gotMoreProducts() || this.loading()) return;
    const criteria = { ...query, skip: this.skip, limit: PAGE_SIZE };
    const isLatest = await this.page.run(async () => {
      // A visitor has no terms that could become known.
      if (this.isStored() && (await this.customers.whenKnown()).isLoggedIn) await this.metadata.whenKnown();
      return this.vornNet.productsSearch(criteria);
    });
    if (isLatest && !this.failure()) this.take(this.page.value()!);
  }

  private take(page: SearchResults): void {
    const found = page.products ?? [];
    if (this.skip === 0) this.firstPage.set(page);
    this.products.update((products) => [...products, ...found]);
    this.gotMoreProducts.set(found.length >= PAGE_SIZE - MISSING_FROM_FULL_PAGE);
    this.skip += PAGE_SIZE;
  }

  private startOver(): void {
    this.page.clear();
    this.products.set([]);
    this.firstPage.set(undefined);
    this.gotMoreProducts.set(true);
    this.skip = 0;
    void this.fetchData();
  }
}
