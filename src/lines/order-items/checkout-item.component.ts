import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { Product } from '../../core/models/product';
import type { BillKind, PurchaseKind } from '../../shared/purchase-kinds';
import { ProductsCheckoutItemComponent } from '../line-item/products-checkout-item.component';
import { ClubCheckoutItemComponent, type ClubLine } from './club-checkout-item.component';
import { EventCheckoutItemComponent, type EventOrder } from './event-checkout-item.component';
import { GiftCheckoutItemComponent, type GiftCardOrder } from './gift-checkout-item.component';

/** What a checkout sells: the products of a cart, or the one thing that it is about. */
export type CheckoutOrder = readonly Product[] | ClubLine | EventOrder | GiftCardOrder;

/**
 * The kinds of purchase that show here what is bought; "portfolio" is what a business orders from its supplier. Bills
 * have steps of their own for it.
 */
export type OrderKind = Exclude<PurchaseKind, BillKind> | 'portfolio';

/** What is being bought, whatever kind of checkout it is. */
@Component({
  selector: 'qz-checkout-item',
  imports: [
    ClubCheckoutItemComponent,
    EventCheckoutItemComponent,
    GiftCheckoutItemComponent,
    ProductsCheckoutItemComponent,
  ],
  template: `
    @let kind = type() ?? 'products';
    @switch (kind) {
      @case ('gift-card') {
        <qz-gift-checkout-item [order]="thing()" />
      }
      @case ('event') {
        <qz-event-checkout-item
          [order]="thing()"
          [currentQuantity]="currentQuantity()"
          (quantityChanged)="quantityChanged.emit($event)"
        />
      }
      @case ('wine-club') {
        <qz-club-checkout-item [order]="thing()" />
      }
      @case ('products')
      @case ('portfolio') {
        <qz-products-checkout-item [order]="products()" [isFlat]="isFlat()" />
      }
      @default never;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutItemComponent {
  readonly type = input<OrderKind | null>();
  readonly order = input<CheckoutOrder | null>();
  /** How many tickets the checkout counts with. */
  readonly currentQuantity = input<number | null>();
  /** Without a frame, for places that have one. */
  readonly isFlat = input(false);
  /** The shopper wants another number of tickets. */
  readonly quantityChanged = output<number>();

  protected readonly products = computed(() => {
    const order = this.order();
    return Array.isArray(order) ? (order as readonly Product[]) : [];
  });
  /** The type says which of them it is. */
  protected readonly thing = computed(() => this.order() as (ClubLine & EventOrder & GiftCardOrder) | null | undefined);
}
