import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import type { Cart } from '../../core/models/cart';
import type { Identifier } from '../../core/models/product';
import type { CartPurchase } from '../../shared/frame-calls';
import { AddressedProducts } from './addressed-products';
import { CartCheckout, type CheckoutClickCallback } from './cart-checkout';
import { CartPanel } from './cart-panel';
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
  /** A checkout is wanted, and the host has to open it: of which cart, and whose. Otherwise the page's panel shows it. */
  readonly goToCheckout = output<CartPurchase>();
  /** Never sent, since a page is not closed. It is there for hosts that show either cart. */
  readonly closeDropdown = output<void>();

  private readonly checkout = inject(CartCheckout);
  private readonly panel = inject(CartPanel);
  readonly unheard = { goToCheckout: (purchase: CartPurchase) => this.panel.checkOut(purchase) };

  constructor() {
    void inject(AddressedProducts).potentiallyAddToCartFromUrl(() => this.merchantId());
  }

  checkoutButtonClicked(cart: Cart): void {
    const callback = this.checkoutClickCallback();
    if (callback) callback(cart);
    else if (this.checkout.newCheckoutEnabled) void this.checkout.gotToNewCheckout(cart);
    else void this.checkout.leaveToHost(this.checkout.meantBy(cart), (purchase) => this.goToCheckout.emit(purchase));
  }
}
