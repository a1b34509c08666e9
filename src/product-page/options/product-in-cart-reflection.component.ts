/*
 * Turns what the carts hold of one option into a single text and shows it as a status. The option
 * input and the cart content go in, counts per stock unit come out, and the computed text joins
 * them. It keeps no state of its own.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import type { Product, ProductOptionRecord } from '../../core/models/product';
import { cartsOf } from '../../kit/state/carts-of';

/** How much of an option the shopper's carts hold already. */
@Component({
  selector: 'qz-product-in-cart-reflection',
  template: `@if (summary(); as text) {
    <span role="status"
      >In Cart: <span data-hook="cart-items-breakdown">{{ text }}</span></span
    >
  }`,
  styles: `
    :host {
      color: var(--qz-good);
      font-weight: var(--qz-weight-strong);
    }
    /* There it stands in a line of its own, which takes no room: what somebody has just pressed stays under the finger. */
    @media (max-width: 480px) {
      :host {
        align-self: flex-start;
        margin-bottom: -16px;
        font-size: var(--qz-text-0);
        line-height: 16px;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductInCartReflectionComponent {
  readonly option = input<ProductOptionRecord | null>();
  /** Pages give it along; everything shown comes from the option. */
  readonly product = input<Product | null>();

  private readonly cart = inject(CartManager);

  /**
   * Counts of 2 and 1 in the units "Bottle" and "Case" read "2 Bottle, 1 Case". Without an option
   * the list is empty, so the joined text is empty too and the template's condition leaves out the
   * whole line.
   */
  protected readonly summary = computed(() => {
    const option = this.option();
    const units = option ? cartsOf(this.cart.cartContent).stockUnitsSummaryByOption(option) : [];
    return units.map(({ count, unit }) => `${count} ${unit}`).join(', ');
  });
}
