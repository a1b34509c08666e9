import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import type { Cart } from '../../core/models/cart';
import type { Identifier } from '../../core/models/product';
import { CartCheckout, type CheckoutClickCallback } from './cart-checkout';
import { CartComponent } from './cart.component';
import { OpenCarts } from './open-carts';

/** The compact cart that slides in from the cart icon. Merchants also place it by itself. */
@Component({
  selector: 'qz-cart-dropdown',
  imports: [CartComponent],
  template: '<qz-cart (checkout)="checkoutButtonClicked($event)" (closed)="closeDropdown.emit()" />',
  styles: ':host { display: block; height: 100%; background: var(--qz-surface); }',
  host: { '[class.total-carts-one]': 'totalCartsOne()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartDropdownComponent {
  /** The host's store. */
  readonly merchantId = input<Identifier | null>();
  /** Called in place of opening the store's checkout. */
  readonly checkoutClickCallback = input<CheckoutClickCallback | null>();
  /** A checkout is wanted, and the host has to open it. */
  readonly goToCheckout = output<void>();
  /** The customer wants to close the cart. */
  readonly closeDropdown = output<void>();

  private readonly carts = inject(OpenCarts);
  private readonly checkout = inject(CartCheckout);
  protected readonly totalCartsOne = computed(() => this.carts.withProducts().length <= 1);

  checkoutButtonClicked(cart: Cart): void {
    const callback = this.checkoutClickCallback();
    if (callback) callback();
    else if (this.checkout.newCheckoutEnabled) {
      void this.checkout.gotToNewCheckout(this.checkout.meantBy(cart));
    } else this.goToCheckout.emit();
  }
}
