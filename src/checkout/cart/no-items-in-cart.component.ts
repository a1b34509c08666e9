/*
 * Shows a notice in place of an empty cart, with a link to the shop and, below it, a hint to sign
 * in for somebody whose session has ended. The paragraph has `tabindex="-1"` so that code can put
 * the focus there when the last line is deleted, without adding a stop for the Tab key.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { faCartShopping } from '@fortawesome/free-solid-svg-icons/faCartShopping';
import { IconComponent } from '../../core/display/icon.component';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { EndedSessionComponent } from './ended-session.component';

/** What an empty cart says, and the way back to the shelves. */
@Component({
  // Merchants' style sheets know it by this name.
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'no-items-in-cart',
  imports: [EndedSessionComponent, IconComponent, PageNavigationDirective],
  template: `
    <qz-icon class="qz-picture" [icon]="cartIcon" />
    <p tabindex="-1">You have no items in cart,<br />Add something to continue.</p>
    <a
      class="qz-button-solid"
      qzPageNavigation="SHOP"
      aria-label="Shop: Navigate to the main search page"
      data-hook="no-items-in-cart-shop"
      >Shop</a
    >
    <qz-ended-session />
  `,
  styleUrl: './no-items-in-cart.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NoItemsInCartComponent {
  /**
   * Templates reach only members of their class, not imports.
   */
  protected readonly cartIcon = faCartShopping;
}
