import { ChangeDetectionStrategy, Component, inject, input, output, signal } from '@angular/core';
import { faArrowDownWideShort } from '@fortawesome/free-solid-svg-icons/faArrowDownWideShort';
import { faFilter } from '@fortawesome/free-solid-svg-icons/faFilter';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { BeautifyKeyPipe } from '../../kit/display/beautify-key.pipe';
import { IconComponent } from '../../core/display/icon.component';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { recordFrom } from '../../kit/state/record-input';
import { ALL_PRODUCTS_PAGE, onStoreSite } from '../../shared/store-pages';
import { SheetFocusDirective } from '../filters/sheet-focus.directive';
import { SortBySectionComponent } from '../filters/sort-by-section.component';
import type { SearchStep } from './search-records';
import { ViewTypeSelectorComponent } from './view-type-selector.component';

/** The head of the results: how the customer got here, and how the products are ordered and shown. */
@Component({
  selector: 'qz-search-bread-crumbs',
  imports: [
    BeautifyKeyPipe,
    IconComponent,
    NamedByDirective,
    SheetFocusDirective,
    SortBySectionComponent,
    ViewTypeSelectorComponent,
  ],
  templateUrl: './search-bread-crumbs.component.html',
  styleUrl: './search-bread-crumbs.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchBreadCrumbsComponent {
  /** The steps that led to these results, the first one first. Each becomes a link. */
  readonly searchParamsList = input<readonly SearchStep[] | string | null>();
  /** The customer has pressed the filter button, which there is on narrow windows only. */
  readonly mobileFilterToggle = output<void>();

  private readonly config = inject(ConfigManagerService);

  protected readonly steps = recordFrom(this.searchParamsList);
  /** On narrow windows the orders lie over the page until one is chosen. */
  protected readonly showsMobileSort = signal(false);
  protected readonly allProducts = onStoreSite(ALL_PRODUCTS_PAGE);
  protected readonly filterIcon = faFilter;
  protected readonly sortIcon = faArrowDownWideShort;

  /** A button for filters that the store does not show would do nothing. */
  protected get hasFilters(): boolean {
    return Boolean(this.config.behaviorConfig?.show_search_filters);
  }
}
