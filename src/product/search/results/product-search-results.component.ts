import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { PromoBanner } from '../../../content/index';
import type { Product, ProductRecord } from '../../../core/models/product';
import type { Brand, ProductGroup, ViewType } from './search-records';

/**
 * The found products as tiles or as a list, with the store's banners between them and the brand or product group that
 * was searched for above. It only grows: another search needs a new one.
 */
@Component({
  selector: 'qz-product-search-results',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductSearchResultsComponent {
  readonly products = input<readonly (Product | ProductRecord)[] | null>();
  readonly brand = input<Brand | null>();
  readonly productGroup = input<ProductGroup | null>();
  readonly promoBanners = input<readonly PromoBanner[] | null>();
  readonly displayType = input<ViewType>('tiles');
  /** Shows what the customer may take out of the store's storage. */
  readonly useReleaseFromStorageView = input(false);
}
