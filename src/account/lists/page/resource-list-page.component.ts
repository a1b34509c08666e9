import { NgStyle, NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  TemplateRef,
  afterNextRender,
  computed,
  contentChild,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown';
import { faChevronUp } from '@fortawesome/free-solid-svg-icons/faChevronUp';
import { faMinus } from '@fortawesome/free-solid-svg-icons/faMinus';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { IconComponent } from '../../../core/display/icon.component';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { TooltipDirective } from '../../../kit/display/tooltip.directive';
import { ProfilePageService } from '../../../kit/navigation/profile-page.service';
import { CustomerTurns } from '../../../kit/state/customer-turns';
import { debounced } from '../../../kit/state/debounced';
import { latestLoad } from '../../../kit/state/latest-load';
import { LoadFailureComponent } from '../../../kit/state/load-failure.component';
import { whenKnown } from '../../../kit/state/when-known';
import { EntityMetadataService } from '../../../kit/supply-link/entity-metadata.service';
import { Logger } from '../../../shared/logger';
import { hearOfPurchase } from '../../../shared/purchases';
import { PaginationPagesComponent } from '../../../kit/pagination/pagination-pages.component';
import { ChoiceMenuComponent } from '../choice-menu/choice-menu.component';
import { ResourceListPageHeaderComponent, type SearchChange } from '../header/resource-list-page-header.component';
import type { ListColumn, ListPage, ResourceListDefinition } from '../list-definition';
import type { ListRecord } from '../list-selection';
import { PAGE_SIZES } from '../search/search-params.service';

const SEARCH_PAUSE = 500;

/** What the owner's template for the cells of a row gets. */
export interface ListRow<R> {
  readonly $implicit: R;
  readonly isChecked: boolean;
  readonly toggle: (isChosen: boolean) => void;
  /** Loads the page again, after something was done with the row. */
  readonly reload: () => void;
}

/**
 * A list of the account that is searched, filtered, sorted and paged, and whose records can be chosen. The owner hands
 * over what is particular to his, and inside the element a template for the cells of one row:
 *
 *     <qz-resource-list-page [list]="definition">
 *       <ng-template let-invoice let-isChecked="isChecked" let-toggle="toggle">…</ng-template>
 *     </qz-resource-list-page>
 *
 * Where the columns have no room (`@container qz-list (max-width: 799px)`), the cells are laid out by that template.
 */
@Component({
  selector: 'qz-resource-list-page',
  imports: [
    ChoiceMenuComponent,
    IconComponent,
    LoadFailureComponent,
    NgStyle,
    NgTemplateOutlet,
    PaginationPagesComponent,
    ResourceListPageHeaderComponent,
    SpinnerComponent,
    TooltipDirective,
  ],
  templateUrl: './resource-list-page.component.html',
  styleUrl: './resource-list-page.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ResourceListPageComponent<R extends ListRecord> {
  readonly list = input.required<ResourceListDefinition<R>>();

  private readonly profile = inject(ProfilePageService);
  private readonly config = inject(ConfigManagerService);
  private readonly link = inject(EntityMetadataService);
  private readonly injector = inject(Injector);
  private readonly results = viewChild.required<ElementRef<HTMLElement>>('results');
  protected readonly cells = contentChild.required<TemplateRef<ListRow<R>>>(TemplateRef);

  protected readonly load = latestLoad<ListPage<R>>(({ rows }) => rows.length === 0);
  protected readonly rows = computed(() => this.load.value()?.rows ?? []);
  protected readonly itemsCount = computed(() => this.load.value()?.total ?? 0);
  private readonly metadataLoaded = signal(false);
  /** Something else is looked for than what is shown. */
  private readonly isOutdated = signal(false);
  protected readonly state = computed(() => {
    const state = this.load.state();
    const isWaiting = this.isOutdated() || state === 'idle' || (state === 'ready' && !this.metadataLoaded());
    return isWaiting ? 'loading' : state;
  });

  protected readonly search = computed(() => this.list().searchParamsService);
  protected readonly selection = computed(() => this.list().selection);
  protected readonly isAll = computed(() => this.selection()?.areAllResourcesChecked() ?? false);
  protected readonly selectedCount = computed(() =>
    this.isAll() ? this.itemsCount() : (this.selection()?.selectedResourceIds().length ?? 0),
  );
  protected readonly areAllVisibleResourceLinesChecked = computed(
    () => this.rows().length > 0 && this.rows().every((row) => this.selection()?.has(row)),
  );

  protected readonly sizes = PAGE_SIZES.map((size) => ({ value: String(size), caption: String(size) }));
  protected readonly marks = { desc: faChevronDown, asc: faChevronUp, none: faMinus };

  private readonly resetResults = debounced(SEARCH_PAUSE, () => void this.initiateSearch());

  constructor() {
    // An answer that comes later would count for whatever the account shows next.
    const end = new AbortController();
    inject(DestroyRef).onDestroy(() => {
      end.abort();
      this.load.clear();
    });
    // Nobody is to pay twice for what was chosen here and paid in a panel over this page.
    hearOfPurchase(() => {
      this.selection()?.choose([]);
      void this.initiateSearch();
    }, end.signal);
    // On a merchant's page the list stands by itself, also while people sign in and out: nobody is to see another's.
    const turns = inject(CustomerTurns);
    whenKnown(
      () => this.config.actualEntity && { turn: turns.count() },
      () => {
        this.load.clear();
        this.selection()?.choose([]);
        void this.initiateSearch();
        void this.waitForMetadata();
      },
    );
  }

  /** Says whether its outcome is what the list shows now. */
  async initiateSearch(): Promise<boolean> {
    this.isOutdated.set(false);
    const { fetch, selection } = this.list();
    const { ransackCriteria: criteria, sortParams: sort, limit, page } = this.search();
    const isLatest = await this.load.run(() => fetch({ criteria, sort, limit, skip: page * limit }));
    if (!isLatest || this.load.state() === 'failed') return isLatest;
    const lastPage = Math.ceil(this.itemsCount() / limit) - 1;
    // The list has become shorter, or a link was made for a longer one.
    if (page > lastPage && lastPage >= 0) return this.openPage(lastPage);
    this.profile.setItemsCount(this.itemsCount());
    selection?.showRows(this.rows());
    return true;
  }

  async changePage(index: number): Promise<void> {
    if (!(await this.openPage(index))) return;
    // A new page is read from the top, also when its link was below the rows, and a screen reader has to say so.
    const write = () => {
      this.focusResults();
      this.results().nativeElement.scrollIntoView();
    };
    afterNextRender({ write }, { injector: this.injector });
  }

  /** The first row that is shown stays on the page. */
  setItemsPerPage(size: number): void {
    const { page, limit } = this.search();
    this.search().setAllParams({ limit: size, page: Math.floor((page * limit) / size) });
    void this.initiateSearch();
  }

  sortBy({ key, disabled }: ListColumn): void {
    if (disabled || !key) return;
    this.search().sortParams = key;
    this.search().setAllParams({ sortParams: this.search().sortParams, page: 0 });
    this.startAnew();
  }

  /** Looks for something else: another text, another way to search for it, or other filters. */
  protected changeSearch(change: SearchChange): void {
    this.selection()?.startSearch();
    // Without a text it does not matter by what one searches.
    const isSame = 'searchBy' in change && this.search().query === '';
    this.search().setAllParams(isSame ? change : { ...change, page: 0 });
    if (!isSame) this.startAnew();
  }

  protected toggleAllVisibleChecked(isChosen: boolean): void {
    this.selection()?.choose(isChosen ? this.rows() : []);
  }

  protected toggleAllOfTheResource(isChosen: boolean): void {
    if (isChosen) this.selection()?.chooseAll(this.rows());
    else this.selection()?.choose([]);
    // The pressed link is no longer there.
    this.focusResults();
  }

  protected contextOf(row: R): ListRow<R> {
    return {
      $implicit: row,
      isChecked: this.selection()?.has(row) ?? false,
      toggle: (isChosen) => this.selection()?.toggle(row, isChosen),
      reload: () => void this.reload(),
    };
  }

  /** What was pressed in the row may be gone afterwards. */
  private async reload(): Promise<void> {
    this.focusResults();
    await this.initiateSearch();
  }

  protected sortedBy(key: string | undefined): 'asc' | 'desc' | 'none' {
    const { sortParams } = this.search();
    if (key && sortParams === `${key} asc`) return 'asc';
    return key && sortParams === `${key} desc` ? 'desc' : 'none';
  }

  private focusResults(): void {
    this.results().nativeElement.focus({ preventScroll: true });
  }

  private openPage(index: number): Promise<boolean> {
    this.search().setParams('page', index);
    return this.initiateSearch();
  }

  private startAnew(): void {
    this.isOutdated.set(true);
    this.resetResults();
  }

  private async waitForMetadata(): Promise<void> {
    try {
      if (!this.list().skipMetadata) await this.link.whenKnown();
    } catch (failure) {
      Logger.error('[ResourceListPageComponent] waitForMetadata:', failure);
    }
    this.metadataLoaded.set(true);
  }
}
