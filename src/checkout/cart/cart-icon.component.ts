import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ViewEncapsulation,
  computed,
  inject,
  signal,
} from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import { SellerConfig } from '../../core/configuration/seller-config';
import { CartPanel } from './cart-panel';
import { CART_PAGE, CHECKOUT_PAGE } from '../../shared/store-pages';

const OPEN_DELAY_MS = 1000;

/** The round cart button of a page's header, with the number of items in the carts. */
@Component({
  selector: 'qz-cart-icon',
  templateUrl: './cart-icon.component.html',
  styleUrl: './cart-icon.component.css',
  // The panel lies outside of the icon, and has to look right before its own code is there.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartIconComponent {
  private readonly cartManager = inject(CartManager);
  private readonly config = inject(SellerConfig);
  private readonly panel = inject(CartPanel);

  readonly cartReady = signal(this.cartManager.isCartReady);
  readonly isOpen = this.panel.isOpen;
  /** A page without the shop's configuration has no cart to wait for. */
  private readonly isLoading = computed(() => !this.cartReady() && Boolean(this.config.actualEntity));
  protected readonly isBusy = computed(() => this.isLoading() || this.panel.isArriving());
  readonly itemsCount = computed(() => this.cartManager.totalNumberOfItemsInCart());
  /** Whether the control that has just changed the number tells the new one itself. */
  protected readonly isSaid = computed(() => {
    this.itemsCount();
    return Boolean(document.activeElement?.closest('[role=group]')?.querySelector('[role=status]'));
  });

  private seen = this.cartManager.lastCartAction;
  /**
   * Whether the panel was open when the latest change began: its answer may come after the panel was closed. Whoever asked
   * for it on the page before has come here for something else.
   */
  private isNoNews = false;
  private opening?: ReturnType<typeof setTimeout>;

  constructor() {
    const stops = [
      this.cartManager.onCartLoading(() => {
        this.cartReady.set(false);
        this.isNoNews = this.isOpen() || this.cartManager.isBelated;
      }),
      this.cartManager.onCartChange(() => this.updateCart()),
      // A refused change brings no new content to wait for.
      this.cartManager.onCartError(() => this.cartReady.set(true)),
    ];
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(this.opening);
      stops.forEach((stop) => stop());
    });
  }

  toggleCart(): void {
    clearTimeout(this.opening);
    if (this.isOpen()) void this.panel.hide();
    else this.panel.show();
  }

  /** Opens the panel a moment after the last of several calls. */
  openCart(): void {
    clearTimeout(this.opening);
    this.opening = setTimeout(() => this.panel.showNews(), OPEN_DELAY_MS);
  }

  updateCart(): void {
    this.cartReady.set(true);
    this.handleCartUpdating();
  }

  /** Shows the cart after a product was added. A change in the open panel is seen there already. */
  handleCartUpdating(): void {
    const action = this.cartManager.lastCartAction;
    // Carts also change when they are read again, long after he has closed the panel.
    if (action === this.seen) return;
    this.seen = action;
    const isOnPage =
      [CART_PAGE, CHECKOUT_PAGE].includes(window.location.pathname) || document.querySelector('[data-qz-shows-cart]');
    if (isOnPage || this.config.isDistributor || this.isOpen() || this.isNoNews) return;
    if (action?.action === 'addProduct') this.openCart();
  }
}
