/*
 * Renders a product suggestion and works out whether the product is for sale, which it leaves to
 * the cart manager.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import { HighlightComponent } from '../../kit/display/highlight.component';
import { ProductImageComponent, ProductOptionsPipe, ProductPriceComponent } from '../../product';
import type { ProductRow } from './search-preview';

/** A product as one line: enough to tell it from its neighbours. */
@Component({
  selector: 'qz-search-box-product-result',
  imports: [HighlightComponent, ProductImageComponent, ProductOptionsPipe, ProductPriceComponent],
  templateUrl: './search-box-product-result.component.html',
  styleUrl: './search-row.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'qz-product' },
})
export class SearchBoxProductResultComponent {
  readonly result = input<ProductRow>();
  readonly detailsId = input<string>();
  /** Typed words that stand out in the name. */
  readonly marked = input<string>();

  private readonly carts = inject(CartManager);

  /**
   * Computed, so it is asked again when the row changes or when a signal read by the cart manager
   * does. Before a row is set, the manager is asked about `undefined`.
   */
  protected readonly isForSale = computed(() => this.carts.isForSale(this.result()?.product));
}
