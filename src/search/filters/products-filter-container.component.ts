import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft';
import { faFilter } from '@fortawesome/free-solid-svg-icons/faFilter';
import { faSliders } from '@fortawesome/free-solid-svg-icons/faSliders';
import { faSpinner } from '@fortawesome/free-solid-svg-icons/faSpinner';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { CustomerTurns } from '../../kit/state/customer-turns';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { recordFrom } from '../../kit/state/record-input';
import { windowWidth } from '../../core/utilities/window-width';
import { type FilterParams, applyChoice, changeOf, transformFiltersToParams } from './filter-params';
import type { SearchFilterGroup } from '../../core/rest/answers/catalogue-answers';
import {
  BASE_FILTER_LENGTH,
  type FilterChange,
  type FilterChoice,
  NARROW_WIDTH,
  PRICE_GROUP,
  type ProductQuery,
  chosenPrices,
  readFilterGroups,
} from './filter-records';
import { FilterTitlesComponent } from './filter-titles.component';
import { FilterValueRowComponent } from './filter-value-row.component';
import { MobileActiveProductFiltersComponent } from './mobile-active-product-filters.component';
import { MobileFiltersSelectorComponent } from './mobile-filters-selector.component';
import { ProductFilterStateService } from './product-filter-state.service';
import { RangeFilterComponent } from './range-filter.component';
import { SheetFocusDirective } from './sheet-focus.directive';

/**
 * The filters beside a list of products. On narrow windows it is a dialog over the page. Its host opens and closes that
 * by showing and hiding the element (`display`), and hears of the customer's wish to close it through `onClose`.
 */
@Component({
  selector: 'qz-products-filter-container',
  imports: [
    FilterTitlesComponent,
    FilterValueRowComponent,
    IconComponent,
    LoadFailureComponent,
    MobileActiveProductFiltersComponent,
    MobileFiltersSelectorComponent,
    NamedByDirective,
    NgTemplateOutlet,
    RangeFilterComponent,
    SheetFocusDirective,
  ],
  templateUrl: './products-filter-container.component.html',
  styleUrl: './products-filter-container.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductsFilterContainerComponent {
  /** The current product query, as a record or its JSON text. Each new one loads the filters again. */
  readonly queryParams = input<ProductQuery | string | null>();
  /** True: each choice is a link to the page's address with the changed query. False: it is handed to the host. */
  readonly standAlone = input(false, { transform: booleanAttribute });
  /** Called with the new query and with what was chosen, unless each choice is a link. */
  readonly paramsChanged = input<(params: ProductQuery, change: FilterChange) => void>();
  /** Called when the customer wants to close the filters on a narrow window. The page then hides the element. */
  readonly onClose = input<() => void>();
  /** Called when the customer wants all filters gone. */
  readonly clearParams = input<() => void>();

  private readonly vornNet = inject(VornNetService);
  private readonly configuration = inject(ConfigManagerService);
  private readonly productFilterService = inject(ProductFilterStateService);

  private readonly load = latestLoad<readonly SearchFilterGroup[]>();
  readonly filters = computed(() => this.load.value() ?? []);
  readonly isLoading = computed(() => this.load.state() === 'idle' || this.load.state() === 'loading');
  protected readonly failure = this.load.error;
  readonly activeFilters = computed(() => [
    ...chosenPrices(this.query()),
    ...this.filters().filter(({ values }) => values.some(({ active }) => active)),
  ]);

  protected readonly showsFilters = computed(() => this.filters().length > 0 && !this.failure());

  readonly showTitles = signal(true);
  readonly selectedTitle = signal('');
  /** The group whose values the compact panel shows. One that the new answer lacks leads back to the titles. */
  protected readonly openGroup = computed(() =>
    this.showTitles() || !this.showsFilters() ? undefined : this.filterParams(this.selectedTitle()),
  );
  readonly selectedShowMore = signal('');

  protected readonly query = recordFrom(this.queryParams);
  private choices: FilterParams = { params: {}, initial_params: {} };

  /** Bars of about the shape of the lists that will come. */
  protected readonly barWidths = [35, 100, 30, 62, 48, 70, 55, 30, 58, 66, 44];
  protected readonly priceGroup = PRICE_GROUP;
  protected readonly icons = { faArrowLeft, faFilter, faSliders, faSpinner, faXmark };
  private readonly panelTitle = viewChild<ElementRef<HTMLElement>>('panelTitle');

  constructor() {
    const turns = inject(CustomerTurns);
    effect(() => {
      const query = this.query();
      // Among them are lists of his own.
      turns.count();
      if (query) void untracked(() => this.updateFilters(query));
    });
  }

  get isMobileApp(): boolean {
    return this.configuration.isMobileApp;
  }

  get isMobileWebsiteView(): boolean {
    return windowWidth() <= NARROW_WIDTH;
  }

  /** A phone on its side is wide, and its filters still lie above the screen: with a cross, and with the sorting. */
  protected get isCompact(): boolean {
    return this.isMobileApp || this.isMobileWebsiteView;
  }

  async updateFilters(query: ProductQuery): Promise<void> {
    this.choices = { ...this.choices, initial_params: query };
    // No address says there how this list is sorted, and the one before it may have had another order.
    if (this.isMobileApp) this.productFilterService.order = query['order'] as string | undefined;
    const isLatest = await this.load.run(async () =>
      readFilterGroups(await this.vornNet.products.getSearchFilters(query)),
    );
    if (!isLatest || this.failure()) return;
    this.choices = { params: transformFiltersToParams(this.filters()), initial_params: query };
  }

  /** Hands a choice to the host. What is shown as chosen changes with the host's next query. */
  filterSelected(choice: FilterChoice): void {
    this.choices = applyChoice(this.choices, choice);
    this.paramsChanged()?.({ ...this.choices.initial_params, ...this.choices.params }, changeOf(choice));
  }

  clearAll(): void {
    this.productFilterService.order = undefined;
    this.clearParams()?.();
  }

  closeContainer(): void {
    this.onClose()?.();
  }

  getFilterKeys(): string[] {
    return this.filters().map(({ display }) => display);
  }

  filterParams(title: string): SearchFilterGroup | undefined {
    return this.filters().find(({ display }) => display === title);
  }

  filterTitleClicked(title: string): void {
    this.selectedTitle.set(title);
    this.turnTo(false);
  }

  backClick(): void {
    this.turnTo(true);
  }

  showShowMore({ values }: SearchFilterGroup): boolean {
    return values.slice(BASE_FILTER_LENGTH).some(({ active }) => !active);
  }

  showCurrentFilter(index: number, group: SearchFilterGroup): boolean {
    return index < BASE_FILTER_LENGTH || this.isExpanded(group);
  }

  selectCurrent(group: SearchFilterGroup): void {
    this.selectedShowMore.set(this.isExpanded(group) ? '' : group.display);
  }

  showMoreStr(group: SearchFilterGroup): string {
    return this.isExpanded(group) ? 'Show less' : 'Show more';
  }

  protected isExpanded(group: SearchFilterGroup): boolean {
    return this.selectedShowMore() === group.display;
  }

  protected retry(): void {
    const query = this.query();
    if (query) void this.updateFilters(query);
  }

  /** What had the focus goes away with its view. */
  private turnTo(titles: boolean): void {
    this.showTitles.set(titles);
    this.panelTitle()?.nativeElement.focus();
  }
}
