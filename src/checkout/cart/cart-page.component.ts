import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AddressedProducts } from './addressed-products';
import { CartViewComponent } from './cart-view.component';
import { CartComponent } from './cart.component';

/** The cart with a page for itself: one section for each cart, or the one cart that the address names. */
@Component({
  selector: 'qz-cart-page',
  imports: [CartViewComponent],
  template: '<qz-cart [host]="this" />',
  styles: ':host { display: block; }',
  providers: [AddressedProducts],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartPageComponent extends CartComponent {
  override readonly isCartPageComponent = true;
  override readonly cartSections = true;

  constructor() {
    super();
    void inject(AddressedProducts).potentiallyAddToCartFromUrl(() => this.merchantId());
  }
}
