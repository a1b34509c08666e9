import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import type { FilterChange, ProductQuery } from './filter-records';

/**
 * The filters beside a list of products.
 *
 * On narrow windows it is a dialog over the page. Its host opens and closes that by showing and hiding the element
 * (`display`), and hears of the customer's wish to close it through `onClose`.
 */
@Component({
  selector: 'qz-products-filter-container',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductsFilterContainerComponent {
  /** The current product query, as a record or its JSON text. Each new one loads the filters again. */
  readonly queryParams = input<ProductQuery | string | null>();
  /** True: each choice is a link to the page's address with the changed query. False: it is handed to the host. */
  readonly standAlone = input(false, { transform: booleanAttribute });
  readonly paramsChanged = input<(params: ProductQuery, change: FilterChange) => void>();
  readonly onClose = input<() => void>();
  readonly clearParams = input<() => void>();
}
