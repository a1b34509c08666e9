import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { Product } from '../../core/models/product';
import { ProductItemComponent } from '../../product';

/** A row of product cards, each with how much of it was ordered. */
@Component({
  selector: 'qz-ordered-products',
  imports: [ProductItemComponent],
  template: `
    @for (product of offered(); track $index) {
      <li><qz-product-item [product]="product" [nodeIndex]="$index" /></li>
    }
  `,
  styles: `
    /* The ring of the focus needs room. */
    :host {
      display: flex;
      gap: var(--qz-space-3);
      margin: -4px;
      padding: 4px;
      overflow-x: auto;
      scroll-padding-inline: 4px;
      scroll-snap-type: x proximity;
    }
    li {
      flex: none;
      width: 170px;
      --qz-card-height: 300px;
      list-style: none;
      scroll-snap-align: start;
    }
  `,
  host: { role: 'list' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderedProductsComponent {
  readonly products = input<readonly Product[]>([]);

  /** Each card sells what it shows, at the price of today. Marked as a row of an order, it would name what was paid then. */
  protected readonly offered = computed(() =>
    this.products().map((product) => new Product({ ...product.toJSON(), is_in_stock_product: false })),
  );
}
