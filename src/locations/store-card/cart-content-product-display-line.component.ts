/*
 * Draws one cart line from what it is handed: picture, quantity, name, size and price. It looks
 * nothing up and emits nothing, and its picture is inert, so that it can't be clicked or focused.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { ProductOptionRecord } from '../../core/models/product-record';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { ProductImageComponent, ProductOptionPipe } from '../../product';
import type { ItemAtStore } from './item-at-store';

/** One line of a cart, to be read only. */
@Component({
  selector: 'qz-cart-content-product-display-line',
  imports: [MoneyPipe, ProductImageComponent, ProductOptionPipe],
  template: `
    @let option = itemOption();
    <span class="qz-picture" inert><qz-product-image size="thumbnail" [product]="item().product" /></span>
    <span class="qz-quantity">x{{ item().quantity }}</span>
    <span class="qz-what">
      <b>{{ item().product.name }}</b>
      <span class="qz-size">{{ option | productOption: true }}</span>
    </span>
    <span class="qz-price">{{ option?.price | money }}</span>
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--qz-space-3);
      align-items: center;
      font-size: var(--qz-text-1);
      font-variant-numeric: tabular-nums;
    }
    .qz-picture {
      position: relative;
      flex: none;
      width: 36px;
      height: 48px;
    }
    .qz-what {
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
    }
    b {
      display: block;
      font-weight: var(--qz-weight-strong);
      line-height: 1.35;
    }
    .qz-size,
    .qz-quantity {
      color: var(--qz-ink-soft);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartContentProductDisplayLineComponent {
  /**
   * The quantity is shown beside the price and not multiplied into it: three at 12.1 read "x3"
   * with the price of one. `StoreCartComponent` shows the sum.
   */
  readonly item = input.required<ItemAtStore>();
  /**
   * Found by the parent through `optionOfItem`, because the item carries just the option's id.
   * Size and price both come from here.
   */
  readonly itemOption = input<ProductOptionRecord>();
}
