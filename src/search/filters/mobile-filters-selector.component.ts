/*
 * Shows one filter group in compact form: a price range for the price group, and a row for each
 * value. It keeps no state of its own. The group, the query and the link mode come in as inputs
 * and go on to the children, and whatever a row or the range reports leaves through the same
 * output.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { FilterValueRowComponent } from './filter-value-row.component';
import type { SearchFilterGroup, SearchFilterValue } from '../../core/rest/answers/catalogue-answers';
import { PRICE_GROUP, type PriceChoice, type ProductQuery } from './filter-records';
import { RangeFilterComponent } from './range-filter.component';

/** The second view of the compact filters: the values of one group. */
@Component({
  selector: 'qz-mobile-filters-selector',
  imports: [FilterValueRowComponent, RangeFilterComponent],
  template: `@if (filters(); as group) {
    @if (group.display === priceGroup) {
      <qz-range-filter
        name="price"
        [limits]="group.limits"
        [mobile]="!standAlone()"
        [query]="standAlone() ? undefined : query()"
        (notifyFilterSelected)="notifyFilterSelected.emit($event)"
      />
    }
    @for (value of group.values; track value.display) {
      <qz-filter-value-row
        compact
        [value]="value"
        [group]="group.display"
        [standAlone]="standAlone()"
        (chosen)="notifyFilterSelected.emit($event)"
      />
    }
  }`,
  styles: ':host { display: block; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MobileFiltersSelectorComponent {
  readonly filters = input<SearchFilterGroup>();
  /**
   * True gives the rows links and turns `mobile` off in the range, so that applies its prices by
   * opening an address. The query is then withheld, which makes the range read its current prices
   * from the page's address.
   */
  readonly standAlone = input(false, { transform: booleanAttribute });
  /** The host's query, which holds the current price range when no link does. */
  readonly query = input<ProductQuery>();
  readonly notifyFilterSelected = output<SearchFilterValue | PriceChoice>();

  protected readonly priceGroup = PRICE_GROUP;
}
