import { ChangeDetectionStrategy, Component, ViewEncapsulation, computed, inject, input } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { type ProductInput, productModel } from '../product-model';

/** What a product costs: one price, the range over its options, or the price beside the one before a discount. */
@Component({
  selector: 'qz-product-price',
  imports: [MoneyPipe],
  templateUrl: './product-price.component.html',
  styleUrl: './product-price.component.css',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductPriceComponent {
  readonly product = input<ProductInput>();

  protected readonly model = productModel(this.product);
  private readonly config = inject(ConfigManagerService);

  protected get isMarketplace(): boolean {
    return this.config.isMarketplace;
  }

  /** The sellers of a marketplace price independently, so a range over one of them would mislead. */
  protected readonly range = computed(() => (this.isMarketplace ? undefined : this.model()?.priceRange));
}
