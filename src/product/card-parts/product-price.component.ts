import { ChangeDetectionStrategy, Component, ViewEncapsulation, computed, inject, input } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { type ProductInput, productModel } from '../product-model';
import { priceTexts } from './price-texts';

/** What a product costs: one price, the range over its options, or the price beside the one before a discount. */
@Component({
  selector: 'qz-product-price',
  templateUrl: './product-price.component.html',
  styleUrl: './product-price.component.css',
  host: { class: 'qz-product-price' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductPriceComponent {
  readonly product = input<ProductInput>();
  /** Inside a link, the keyboard stops at the link alone. */
  readonly focusable = input(true);

  private readonly model = productModel(this.product);
  private readonly config = inject(ConfigManagerService);

  protected readonly stop = computed(() => (this.focusable() ? 0 : null));
  protected readonly texts = computed(() => {
    const product = this.model();
    return product && priceTexts(product, this.config.isMarketplace);
  });
}
