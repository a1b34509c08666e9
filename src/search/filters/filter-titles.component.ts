import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { faChevronRight } from '@fortawesome/free-solid-svg-icons/faChevronRight';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { BeautifyKeyPipe } from '../../kit/display/beautify-key.pipe';
import { IconComponent } from '../../core/display/icon.component';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { leavePage } from '../../shared/leave-page';
import { PageAddress } from '../../shared/page-address';
import type { SortChoice } from './filter-records';
import { ProductFilterStateService } from './product-filter-state.service';
import { SORT_OPTIONS } from './sort-options';

/** The first view of the compact filters: the groups by their titles, and the orders. */
@Component({
  selector: 'qz-filter-titles',
  imports: [BeautifyKeyPipe, IconComponent, NamedByDirective],
  templateUrl: './filter-titles.component.html',
  styleUrl: './filter-titles.component.css',
  // A page that the browser brings back is in the order of its address, not in the one that was chosen to leave it.
  host: { '(window:pageshow)': 'readOrder()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterTitlesComponent {
  readonly filterTitles = input<readonly string[]>([]);
  readonly titleClicked = output<string>();
  readonly notifyFilterSelected = output<SortChoice>();

  protected readonly productFilterService = inject(ProductFilterStateService);
  protected readonly options = SORT_OPTIONS;
  protected readonly chevron = faChevronRight;
  private readonly configuration = inject(ConfigManagerService);

  constructor() {
    this.readOrder();
  }

  protected readOrder(): void {
    if (!this.configuration.isMobileApp) this.productFilterService.order = new PageAddress().get('order');
  }

  filterClicked(title: string): void {
    this.titleClicked.emit(title);
  }

  /** A second click on the chosen order takes it back. */
  sortClicked(value: string, name: string, event: Event): void {
    const active = (event.target as HTMLInputElement).checked;
    this.productFilterService.order = active ? value : undefined;
    if (this.configuration.isMobileApp) {
      this.notifyFilterSelected.emit({ query: { order: value }, active, display: name });
      return;
    }
    const address = new PageAddress().dropPaging();
    leavePage(active ? address.set('order', value).url : address.remove('order').url);
  }
}
