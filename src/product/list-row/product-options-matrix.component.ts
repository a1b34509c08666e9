import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { Product } from '../../core/models/product';

/** Finds the option of a product that is chosen by its measures, one drop-down for each. */
@Component({
  selector: 'qz-product-options-matrix',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductOptionsMatrixComponent {
  readonly product = input<Product>();
  /** True while the choice does not come down to one option, so that a single option's size would mislead. */
  readonly displayOptionSize = output<boolean>();
}
