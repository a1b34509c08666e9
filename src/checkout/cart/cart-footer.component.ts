import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import type { Cart } from '../../core/models/cart';
import type { CartComponent } from './cart.component';
import { CouponCodeComponent } from './coupon-code.component';

/** What one cart comes to, and the buttons that lead on from it. */
@Component({
  selector: 'qz-cart-footer',
  imports: [CouponCodeComponent, MoneyPipe, TooltipDirective],
  templateUrl: './cart-footer.component.html',
  styleUrl: './cart-footer.component.css',
  host: { '[class.other-cart]': 'isOtherCart()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartFooterComponent {
  readonly host = input.required<CartComponent>();
  readonly cart = input.required<Cart>();
  /** A cart that the shopper is not in at the moment. */
  readonly isOtherCart = input(false);
}
