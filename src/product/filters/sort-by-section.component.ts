import { ChangeDetectionStrategy, Component, output } from '@angular/core';

/** Lets a customer choose the order of the results: a drop-down, on narrow windows a plain list. */
@Component({
  selector: 'qz-sort-by-section',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SortBySectionComponent {
  /** The close button of the narrow form. */
  readonly onSortClose = output<void>();
}
