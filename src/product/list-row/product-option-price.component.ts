/*
 * Shows an option's price, preceded by the struck-out original price if that was higher. Both
 * amounts pass through `priceWithExtras` and then the money pipe, whereas the decision to strike
 * one out compares the bare prices of the record.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { priceWithExtras } from '../../core/models/chosen-modifiers';
import type { ProductOptionRecord } from '../../core/models/product';

/** What one option costs, after what it cost before a discount. */
@Component({
  selector: 'qz-product-option-price',
  imports: [MoneyPipe],
  template: `@let current = option();
    @if (isDiscounted()) {
      <s data-hook="option-title"
        ><span class="qz-visually-hidden">Original price </span
        >{{ priceWithExtras(current, current?.original_price) | money }}</s
      >
    }
    <b data-hook="option-description">{{ priceWithExtras(current) | money }}</b>`,
  styles: `
    :host {
      display: inline-flex;
      gap: 0.4em;
      align-items: baseline;
      font-variant-numeric: tabular-nums;
      white-space: nowrap;
    }
    s {
      color: var(--qz-ink-soft);
      font-size: 0.85em;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductOptionPriceComponent {
  readonly option = input<ProductOptionRecord | null>();

  /**
   * The fallbacks make a missing price on either side count as no discount: 0 is above no ordinary
   * price, and nothing is above `Infinity`. Equal prices, such as 71 and 71, are no discount
   * either.
   */
  readonly isDiscounted = computed(() => (this.option()?.original_price ?? 0) > (this.option()?.price ?? Infinity));
  /** What the product's page would have done to it costs here, too. */
  protected readonly priceWithExtras = priceWithExtras;
}
