/*
 * Draws one card for each line of a corporate order, with picture, name, option and price, and a
 * line total where the quantity is above one. The cards come from a computed list that turns the
 * order's single product orders into the product shape the image and price components take, so the
 * template does no more than multiply and format. Nothing here changes the order.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { OptionParams } from '../../../core/models/product';
import { MoneyPipe } from '../../../kit/display/money.pipe';
import { ProductImageComponent, ProductPriceComponent } from '../../../product';
import type { CorporateOrder } from '../order/corporate-order';

/**
 * Size wins over vintage: a quantity of 750 with the measure "ml" gives "750 ml", and the vintage
 * is read only when both size parts are empty. With neither, the text is empty.
 */
const optionText = ({ size, vintage }: OptionParams = {}): string =>
  [size?.quantity, size?.measure].filter(Boolean).join(' ') || String(vintage ?? '');

/** What each recipient gets, with the prices of the order. */
@Component({
  selector: 'qz-corporate-order-products-summary',
  imports: [MoneyPipe, ProductImageComponent, ProductPriceComponent],
  template: `
    @for (product of products(); track $index) {
      <li>
        <qz-product-image size="medium" [product]="product" />
        <b class="qz-primary-alt-color">{{ product.name }}</b>
        <span class="qz-option">{{ product.displayOption }}</span>
        <qz-product-price [product]="product" />
        @if (product.quantity > 1) {
          <span>x {{ product.quantity }}qt ({{ product.quantity * product.price | money }})</span>
        }
      </li>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--qz-space-4);
      margin: 0;
      padding: 0;
    }
    li {
      display: flex;
      flex-direction: column;
      gap: var(--qz-space-1);
      box-sizing: border-box;
      width: 250px;
      max-width: 100%;
      padding: var(--qz-space-4);
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-3);
      overflow-wrap: anywhere;
      list-style: none;
    }
    qz-product-image {
      position: relative;
      height: 160px;
      margin-bottom: var(--qz-space-2);
    }
    .qz-option {
      color: var(--qz-ink-soft);
    }
  `,
  host: { role: 'list' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CorporateOrderProductsSummaryComponent {
  readonly corporateOrder = input.required<CorporateOrder>();

  /**
   * The product is spread first so that the fields after it replace its own. A price or quantity
   * left undefined counts as 0, and the template then leaves out the multiplication; 3 pieces at
   * 20 show a line total of 60.
   */
  protected readonly products = computed(() =>
    this.corporateOrder()
      .getSingleProductOrders()
      .map(({ product, option, price = 0, quantity = 0 }) => ({
        ...product,
        // The order's own price counts, in the size that was chosen alone.
        is_in_stock_product: true,
        merchants: [],
        option,
        price,
        quantity,
        displayOption: optionText(option?.option_params ?? {}),
      })),
  );
}
