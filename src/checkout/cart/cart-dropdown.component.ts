import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import type { Cart } from '../../core/models/cart';
import type { Identifier } from '../../core/models/product';
import type { CartPurchase } from '../../shared/frame-calls';
import { CartCheckout, type CheckoutClickCallback } from './cart-checkout';
import { CartPanel } from './cart-panel';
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
  /** A checkout is wanted, and the host has to open it: of which cart, and whose. Otherwise the page's panel shows it. */
  readonly goToCheckout = output<CartPurchase>();
  /** The customer wants to close the cart. */
  readonly closeDropdown = output<void>();

  private readonly carts = inject(OpenCarts);
  private readonly checkout = inject(CartCheckout);
  private readonly panel = inject(CartPanel);
  readonly unheard = { goToCheckout: (purchase: CartPurchase) => this.panel.checkOut(purchase) };
  protected readonly totalCartsOne = computed(() => this.carts.withProducts().length <= 1);

  checkoutButtonClicked(cart: Cart): void {
    const callback = this.checkoutClickCallback();
    const meant = this.checkout.meantBy(cart);
    // Callbacks that know of one cart only are called as ever.
    if (callback) callback(...(this.totalCartsOne() || !meant ? [] : [meant]));
    else if (this.checkout.newCheckoutEnabled) void this.checkout.gotToNewCheckout(meant);
    else void this.checkout.leaveToHost(meant, (purchase) => this.goToCheckout.emit(purchase));
  }
}
