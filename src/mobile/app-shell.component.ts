import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft';
import { faBars } from '@fortawesome/free-solid-svg-icons/faBars';
import { faCartShopping } from '@fortawesome/free-solid-svg-icons/faCartShopping';
import { CartManager } from '../core/cart/cart-manager';
import { CustomerManager } from '../core/customer/customer-manager';
import { IconComponent } from '../core/display/icon.component';
import { ScreenHistory, ScreenOutletComponent, SideMenu, SideMenuComponent, States } from '../screens';
import { AppSession } from './app-session';

/** The frame of every screen: the header, the menu at the side, and between them the screen itself. */
@Component({
  selector: 'qz-app-shell',
  imports: [IconComponent, ScreenOutletComponent, SideMenuComponent],
  templateUrl: './app-shell.component.html',
  styleUrl: './app-shell.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AppShellComponent {
  protected readonly history = inject(ScreenHistory);
  protected readonly menu = inject(SideMenu);
  protected readonly states = inject(States);
  private readonly carts = inject(CartManager);
  private readonly customers = inject(CustomerManager);
  private readonly session = inject(AppSession);

  protected readonly icons = { back: faArrowLeft, menu: faBars, cart: faCartShopping };

  protected readonly itemCount = computed(() => this.carts.totalNumberOfItemsInCart());
  protected readonly customer = computed(() => this.customers.getCustomer());
  protected readonly canGoBack = computed(() => this.states.current().params['canGoBack'] === true);

  protected open(name: string): void {
    this.menu.toggle(false);
    this.states.go(name);
  }

  protected signOut(): void {
    this.menu.toggle(false);
    void this.session.signOut();
  }
}
