import { ChangeDetectionStrategy, Component } from '@angular/core';
import type { Cart } from '../../core/models/cart';
import { CartViewComponent } from './cart-view.component';
import { CartComponent } from './cart.component';

/** The compact cart that slides in from the cart icon. Merchants also place it by itself. */
@Component({
  selector: 'qz-cart-dropdown',
  imports: [CartViewComponent],
  template: '<qz-cart [host]="this" />',
  styles: ':host { display: block; height: 100%; }',
  host: { '[class.total-carts-one]': 'totalCartsOne()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartDropdownComponent extends CartComponent {
  override readonly showOffers = false;

  override get showHeader(): boolean {
    return false;
  }

  override checkoutButtonClicked(cart: Cart): void {
    const callback = this.checkoutClickCallback();
    if (callback) callback();
    else if (this.newCheckoutEnabled) void this.gotToNewCheckout(cart.cart_id == null ? this.mainCart : cart);
    else this.goToCheckout.emit();
  }

  override getCheckoutUrl(cart: Cart): string {
    return this.checkoutAddress((this.onlyCart ?? cart).cart_id);
  }

  private get onlyCart(): Cart | undefined {
    const [first, ...others] = this.cart()?.cartsWithProducts ?? [];
    return others.length ? undefined : first;
  }

  /** The cart that a checkout of everything means: the current store's, unless goods lie in another one alone. */
  private get mainCart(): Cart | undefined {
    const own = this.cart()?.defaultCart;
    return this.onlyCart ?? (own?.hasProducts() ? own : this.parseMultipleCarts(true)[0]);
  }
}
