import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import type { Cart } from '../../core/models/cart';
import type { Identifier } from '../../core/models/product';
import { AddressedProducts } from './addressed-products';
import { CartCheckout, type CheckoutClickCallback } from './cart-checkout';
import { CartComponent } from './cart.component';

/** The cart with a page for itself: one section for each cart, or the one cart that the address names. */
@Component({
  selector: 'qz-cart-page',
  imports: [CartComponent],
  template: '<qz-cart [isCartPageComponent]="true" (checkout)="checkoutButtonClicked($event)" />',
  styles: ':host { display: block; }',
  providers: [AddressedProducts],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartPageComponent {
  /** The host's store; products that the address names are taken from it. */
  readonly merchantId = input<Identifier | null>();
  /** Called with the cart, in place of opening the store's checkout. */
  readonly checkoutClickCallback = input<CheckoutClickCallback | null>();
  /** A checkout is wanted, and the host has to open it. */
  readonly goToCheckout = output<void>();
  /** Never sent, since a page is not closed. It is there for hosts that show either cart. */
  readonly closeDropdown = output<void>();

  private readonly checkout = inject(CartCheckout);

  constructor() {
    void inject(AddressedProducts).potentiallyAddToCartFromUrl(() => this.merchantId());
  }

  checkoutButtonClicked(cart: Cart): void {
    const callback = this.checkoutClickCallback();
    if (callback) callback(cart);
    else if (this.checkout.newCheckoutEnabled) void this.checkout.gotToNewCheckout(cart);
    else this.goToCheckout.emit();
  }
}
