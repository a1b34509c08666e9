import { computed, inject, signal } from '@angular/core';
import { AccountAddress } from '../../../kit/navigation/account-address';
import { PageAddress } from '../../../shared/page-address';
import { readFilter } from './list-filter-address';
import { type Criteria, type ListFilter, activeOptions, criteriaOf } from './list-filter';
import { withoutSign } from './without-sign';

export const PAGE_SIZES = [10, 25, 50, 100] as const;

interface SearchState {
  readonly filters: readonly ListFilter[];
  readonly query: string;
  readonly searchBy: string;
  readonly sortParams: string;
  readonly limit: number;
  readonly page: number;
}

/**
 * What a list shows: its text, filters, order and page. All of it stands in the page's address, so that a reload or a
 * link opens the same list. Where the address is about something else, the list keeps it for itself. Each list makes its
 * own.
 */
export class SearchParamsService {
  private readonly state;
  private readonly account = inject(AccountAddress);
  private readonly ownAddress = this.account.ofListApart();

  /**
   * @param searchBy the predicate by which a text is looked for, unless the user chooses another
   * @param searchByOptions all that he can choose; the address can name no others
   */
  constructor(
    filters: readonly ListFilter[],
    searchBy: string,
    private readonly searchByOptions: Readonly<Record<string, string>> = {},
  ) {
    this.state = signal<SearchState>({ filters, searchBy, query: '', sortParams: '', limit: PAGE_SIZES[0], page: 0 });
    this.loadFiltersFromUrl();
  }

  get filters(): readonly ListFilter[] {
    return this.state().filters;
  }

  get query(): string {
    return this.state().query;
  }

  get searchBy(): string {
    return this.state().searchBy;
  }

  get limit(): number {
    return this.state().limit;
  }

  /** Counted from 0. */
  get page(): number {
    return this.state().page;
  }

  /** "<column> desc", "<column> asc", or empty for the server's own order. */
  get sortParams(): string {
    return this.state().sortParams;
  }

  /** Takes the key of a column that was clicked: first it sorts down, then up, then no more. */
  set sortParams(key: string) {
    const next: Readonly<Record<string, string>> = { [`${key} desc`]: `${key} asc`, [`${key} asc`]: '' };
    this.change({ sortParams: next[this.sortParams] ?? `${key} desc` });
  }

  get activeFilters(): readonly ListFilter[] {
    return this.filters.filter((filter) => activeOptions(filter).length > 0);
  }

  get activeFilterOptionsByKey(): Criteria {
    return this.filterCriteria();
  }

  /** What the server is asked to look for. */
  get ransackCriteria(): Criteria {
    return { m: 'and', [this.searchBy]: withoutSign(this.query), ...this.activeFilterOptionsByKey };
  }

  private readonly filterCriteria = computed<Criteria>(() =>
    Object.assign({}, ...this.activeFilters.map((filter) => criteriaOf(filter))),
  );

  loadFiltersFromUrl(): void {
    const address = this.ownAddress ?? new PageAddress();
    const { searchBy, limit } = this.state();
    const givenSearch = address.get('searchBy') ?? '';
    const givenLimit = Number(address.get('limit'));
    const givenPage = Number(address.get('page'));
    this.change({
      filters: this.filters.map((filter) => readFilter(filter, address.get(filter.label))),
      query: address.get('query') ?? '',
      searchBy: Object.hasOwn(this.searchByOptions, givenSearch) ? givenSearch : searchBy,
      sortParams: address.get('sortParams') ?? '',
      limit: PAGE_SIZES.find((size) => size === givenLimit) ?? limit,
      page: Number.isSafeInteger(givenPage) && givenPage >= 0 ? givenPage : 0,
    });
  }

  /** Writes one parameter of the address. An empty value takes it away. */
  setParams(key: string, value: unknown, reload = true): void {
    this.setAllParams({ [key]: value }, reload);
  }

  /** Several parameters at once: browsers allow only so many changes of the address in a short time. */
  setAllParams(values: Readonly<Record<string, unknown>>, reload = true): void {
    const address = this.ownAddress ?? new PageAddress();
    for (const [key, value] of Object.entries(values)) {
      const text = Array.isArray(value) ? value.join(',') : value;
      if (text) address.set(key, text);
      else address.remove(key);
    }
    if (this.ownAddress) this.account.keepSearch(address);
    else address.replaceState();
    if (reload) this.loadFiltersFromUrl();
  }

  private change(values: Partial<SearchState>): void {
    this.state.update((state) => ({ ...state, ...values }));
  }
}
