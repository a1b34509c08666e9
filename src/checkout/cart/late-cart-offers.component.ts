import { CUSTOM_ELEMENTS_SCHEMA, ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Cart } from '../../core/models/cart';

/** The offers of a cart by their tag: they need addresses and maps, which follow once the cart is on screen. */
@Component({
  selector: 'qz-late-cart-offers',
  template: '<qz-elements.cart-offer [cart]="cart()" />',
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LateCartOffersComponent {
  readonly cart = input.required<Cart>();
}
