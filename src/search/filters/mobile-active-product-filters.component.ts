import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../core/display/icon.component';
import type { SearchFilterGroup, SearchFilterValue } from '../../core/rest/answers/catalogue-answers';

/** What the products are narrowed by, each with a cross that takes it back. */
@Component({
  selector: 'qz-mobile-active-product-filters',
  imports: [IconComponent],
  templateUrl: './mobile-active-product-filters.component.html',
  styleUrl: './mobile-active-product-filters.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MobileActiveProductFiltersComponent {
  /** Groups with at least one active value. Each shows the first. */
  readonly activeFilters = input<readonly SearchFilterGroup[]>([]);
  readonly onClearFilter = output<SearchFilterValue>();
  readonly onClearAll = output<void>();

  protected readonly cross = faXmark;

  getActiveValueFor(group: SearchFilterGroup): SearchFilterValue | undefined {
    return group.values.find(({ active }) => active);
  }

  clearFilter(group: SearchFilterGroup): void {
    const value = this.getActiveValueFor(group);
    if (value) this.onClearFilter.emit(value);
  }

  clearAllFilters(): void {
    this.onClearAll.emit();
  }
}
