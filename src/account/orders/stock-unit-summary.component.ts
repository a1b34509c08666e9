import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { Product } from '../../core/models/product';
import { unitsText } from '../../kit/display/units-text';

/** What ordered products come to in the units that they are sold in, for example 2 Cases, 3 Bottles. */
@Component({
  selector: 'qz-stock-unit-summary',
  template: `{{ summary() }}`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StockUnitSummaryComponent {
  readonly products = input<readonly Product[]>([]);

  protected readonly summary = computed(() => unitsText(this.products()));
}
