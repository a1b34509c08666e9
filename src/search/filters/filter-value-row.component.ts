import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output } from '@angular/core';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { getFilterUrl } from './filter-address';
import type { SearchFilterValue } from '../../core/rest/answers/catalogue-answers';

let rows = 0;

/** The marks by which style sheets and tests find the parts of a row, in the wide list and in the compact one. */
const WIDE = { box: 'product-filter-checkbox', boxLabel: 'Checkbox', name: null, count: 'product-filter-count' };
const COMPACT = {
  box: 'filter-selector-input',
  boxLabel: 'filter-selector-input',
  name: 'filter-name',
  count: 'filter-count',
};

export const getUniqRowName = (text: string): string => text.toLowerCase().replaceAll(' ', '_');

/** One choice of a filter group: a link to the page with the choice, or a box that reports it. */
@Component({
  selector: 'qz-filter-value-row',
  imports: [NgTemplateOutlet, TooltipDirective],
  templateUrl: './filter-value-row.component.html',
  styleUrl: './filter-value-row.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterValueRowComponent {
  readonly value = input.required<SearchFilterValue>();
  /** Title of the group that the value belongs to. */
  readonly group = input('');
  readonly standAlone = input(false, { transform: booleanAttribute });
  readonly compact = input(false, { transform: booleanAttribute });
  readonly chosen = output<SearchFilterValue>();

  protected readonly marks = computed(() => (this.compact() ? COMPACT : WIDE));
  protected readonly address = computed(() => (this.standAlone() ? getFilterUrl(this.value()) : undefined));
  protected readonly rowName = computed(() => `filter-row-${getUniqRowName(this.value().display)}`);
  protected readonly id = `qz-filter-value-${++rows}`;

  /** The box follows the query: it changes once the host has taken the choice over. */
  protected choose(event: Event): void {
    event.preventDefault();
    this.chosen.emit(this.value());
  }
}
