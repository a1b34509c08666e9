import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { Product } from '../../core/models/product';
import { MoneyPipe } from '../../kit/display/money.pipe';
import type { ConfirmedKind } from '../../shared/purchase-kinds';
import { SingleProductCheckoutItemComponent } from '../line-item/single-product-checkout-item.component';

/** One line of a confirmed order. */
export interface ConfirmedLine {
  readonly description?: string;
  readonly price?: number | string;
  /** A number, or how often it comes: "Monthly". */
  readonly quantity?: number | string;
  /** The ordered product, in an order of products. */
  readonly spo?: Product | null;
}

/** A line of a confirmed order, whatever was bought. */
@Component({
  selector: 'qz-generic-checkout-item',
  imports: [MoneyPipe, SingleProductCheckoutItemComponent],
  template: `
    @let line = item();
    @if (line.spo) {
      <qz-single-product-checkout-item [product]="line.spo" [confimationPage]="true" [isStatic]="true" />
    } @else {
      <div class="qz-line">
        <b>{{ line.description }}</b>
        @if (!hideItemQuantity()) {
          <span>{{ quantity() }}{{ line.price | money }}</span>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      color: var(--qz-ink);
      font: var(--qz-weight) var(--qz-text-1) / var(--qz-line) var(--qz-font);
    }
    .qz-line {
      display: flex;
      gap: var(--qz-space-4);
      justify-content: space-between;
    }
    b {
      min-width: 0;
      font-weight: var(--qz-weight-strong);
      overflow-wrap: anywhere;
    }
    span {
      flex: none;
      font-variant-numeric: tabular-nums;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GenericCheckoutItemComponent {
  readonly item = input.required<ConfirmedLine>();
  readonly hideItemQuantity = input(false);
  /** What was bought. */
  readonly contextType = input<ConfirmedKind | null>();

  /** A payment on account has none. */
  protected readonly quantity = computed(() => {
    const { quantity } = this.item();
    return quantity == null || this.contextType() === 'on-account-payment' ? '' : `${quantity} x `;
  });
}
