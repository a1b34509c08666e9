/*
 * Renders two links, "Shop" and "Explore All", which both lead to the page of all products. The
 * address is worked out once, when the component is created. Each link keeps its visible words in
 * a span of their own, because the naming directive is given that element alongside the label.
 */
import { ChangeDetectionStrategy, Component, ViewEncapsulation, input } from '@angular/core';
import type { ProductRecord } from '../../core/models/product';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { ALL_PRODUCTS_PAGE, onStoreSite } from '../../shared/store-pages';

/** The way back to all products. The product's own name follows below as the page's heading. */
@Component({
  selector: 'qz-product-page-breadcrumbs',
  imports: [NamedByDirective],
  template: `<nav aria-label="Breadcrumbs">
    <a aria-label="Navigate to the main search page" [qzNamedBy]="shop" [href]="address"><span #shop>Shop</span></a>
    <span aria-hidden="true">&gt;</span>
    <a class="qz-all" aria-label="Navigate to the main search page" [qzNamedBy]="explore" [href]="address"
      ><span #explore>Explore All</span></a
    >
  </nav>`,
  styleUrl: './product-page-breadcrumbs.component.css',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductPageBreadcrumbsComponent {
  readonly product = input<ProductRecord>({});

  protected readonly address = onStoreSite(ALL_PRODUCTS_PAGE);
}
