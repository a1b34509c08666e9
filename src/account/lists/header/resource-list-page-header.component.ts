/*
 * Connects the top of a list with its definition: search, filters, chosen records and the pay
 * action are all derived from the list input. Changed filters, whether they come from the dialog
 * or from the chips, end in changeFilters, which emits them as address parameters. The search
 * itself isn't altered here; that is up to the host that receives the change.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { faFileInvoiceDollar } from '@fortawesome/free-solid-svg-icons/faFileInvoiceDollar';
import { faFilter } from '@fortawesome/free-solid-svg-icons/faFilter';
import { IconComponent } from '../../../core/display/icon.component';
import { ToastService } from '../../../core/toasts/toast.service';
import { BrowserUtil } from '../../../core/utilities/browser-util';
import { PopupManagerService } from '../../../kit/dialogs/popup-manager.service';
import { errorText } from '../../../shared/error-text';
import { ProfileActiveFiltersComponent } from '../filters/profile-active-filters.component';
import type { ProfileFiltersData } from '../filters/profile-filters.component';
import type { ResourceListDefinition } from '../list-definition';
import type { ListRecord } from '../list-selection';
import { writeFilter } from '../search/list-filter-address';
import type { ListFilter } from '../search/list-filter';
import { oneActionAtATime } from './one-action';
import { ProfilePageSearchComponent } from './profile-page-search.component';
import { ResourceListPageActionsComponent } from './resource-list-page-actions.component';

/** Parameters of the page's address, by which another list is looked for. */
export type SearchChange = Readonly<Record<string, string>>;

/** The top of a list: its search, its filters, and what can be done with the chosen records. */
@Component({
  selector: 'qz-resource-list-page-header',
  imports: [
    IconComponent,
    NgTemplateOutlet,
    ProfileActiveFiltersComponent,
    ProfilePageSearchComponent,
    ResourceListPageActionsComponent,
  ],
  templateUrl: './resource-list-page-header.component.html',
  styleUrls: ['./resource-list-page-header.component.css', './round-buttons.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ResourceListPageHeaderComponent<R extends ListRecord> {
  readonly list = input.required<ResourceListDefinition<R>>();
  /** How many records count as chosen. */
  readonly selectedCount = input(0);
  readonly searchChanged = output<SearchChange>();

  private readonly popups = inject(PopupManagerService);
  private readonly toasts = inject(ToastService);
  /**
   * Optional, because the button may not be in the view; takeBack then simply leaves the focus
   * alone.
   */
  private readonly filterButton = viewChild<ElementRef<HTMLElement>>('filterButton');
  protected readonly paying = oneActionAtATime<R>();

  protected readonly filterIcon = faFilter;
  protected readonly payIcon = faFileInvoiceDollar;
  protected readonly search = computed(() => this.list().searchParamsService);
  /**
   * A list without a selection yields an empty array, so whatever reads this needs no case of its
   * own.
   */
  protected readonly chosen = computed(() => this.list().selection?.records() ?? []);
  /**
   * Looks up the caption of the current predicate: a caption "Number" gives "Search by Number",
   * and an unknown predicate leaves the name empty.
   */
  protected readonly placeholder = computed(
    () => `Search by ${this.list().searchByOptions?.[this.search().searchBy] ?? ''}`,
  );
  /**
   * Found by its name, even if it is hidden from the other buttons, so renaming the action in a
   * list's definition would make it vanish here. Lists without such an action give undefined.
   */
  protected readonly invoiceCheckoutAction = computed(() => this.list().actions?.find(({ name }) => name === 'Pay'));
  protected readonly isNarrow = computed(() => BrowserUtil.isMobileView);

  /**
   * Opens the dialog with the filters in force and loads its code on first use. A rejection with a
   * reason is shown as a toast, while one without a reason stays silent.
   */
  protected async toggleFilters(): Promise<void> {
    const data: ProfileFiltersData = { filters: this.search().filters };
    const load = () => import('../filters/profile-filters.component').then((module) => module.ProfileFiltersComponent);
    const changed = this.popups.openPopup<readonly ListFilter[]>(load, data);
    // Both handlers go into one then, so the second hears of the popup's failure but not of an
    // error thrown by changeFilters.
    await changed.then(
      (filters) => this.changeFilters(filters),
      // Closed without a choice, it gives no reason.
      (failure: unknown) => failure && this.toasts.error(errorText(failure)),
    );
  }

  /** The button that was pressed goes with its filter, hence another one gets the focus. */
  protected takeBack(filters: readonly ListFilter[]): void {
    this.changeFilters(filters);
    this.filterButton()?.nativeElement.focus();
  }

  /**
   * Writes every filter, including those without a choice, so that a cleared filter also replaces
   * its old parameter. Labels serve as the parameter names and must be distinct: of two equal
   * ones, the later would win.
   */
  private changeFilters(filters: readonly ListFilter[]): void {
    this.searchChanged.emit(Object.fromEntries(filters.map((filter) => [filter.label, writeFilter(filter)])));
  }
}
