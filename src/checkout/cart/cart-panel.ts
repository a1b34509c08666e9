import type { DialogRef } from '@angular/cdk/dialog';
import { Injectable, inject, signal } from '@angular/core';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { ToastService } from '../../core/toasts/toast.service';
import { errorText } from '../../shared/error-text';
import type { CartPurchase } from '../../shared/frame-calls';
import { leavePage } from '../../shared/leave-page';
import { Logger } from '../../shared/logger';
import { leadsToShelves } from '../../shared/panel-pages';
import { checkoutPage, isStoreSite } from '../../shared/store-pages';
import type { CartDropdownComponent } from './cart-dropdown.component';

const SLIDE_MS = 250;
const CLOSING = 'qz-cart-panel-closing';

/** What a merchant's page has for the checkout. */
interface PageWithCheckout {
  readonly cartContainer?: { readonly opened?: boolean; open(closeOthers: boolean): void };
  readonly customerProfileContainer?: { readonly opened?: boolean };
  readonly cart?: { goToCheckout(purchase: CartPurchase): unknown };
}

/**
 * The panel that slides in from the right with the cart in it. A page may have several cart icons, one for each width
 * of the window, and they share it.
 */
@Injectable({ providedIn: 'root' })
export class CartPanel {
  private readonly dialogs = inject(DialogOpener);
  private readonly toasts = inject(ToastService);
  private readonly open = signal(false);
  private readonly arriving = signal(false);
  private dialog?: Promise<DialogRef<unknown>>;
  private openedFrom: Element | null = null;

  /** Whether it is wanted and its code is still on the way. */
  readonly isArriving = this.arriving.asReadonly();
  readonly isOpen = this.open.asReadonly();

  /** Shows what has come into the cart, unless the shopper has gone on to his checkout or sign-in meanwhile. */
  showNews(): void {
    const { cartContainer, customerProfileContainer } = (window.ostrelWidget ?? {}) as PageWithCheckout;
    if (!cartContainer?.opened && !customerProfileContainer?.opened) this.show();
  }

  show(): void {
    if (this.open()) return;
    this.open.set(true);
    this.openedFrom = document.activeElement;
    this.arriving.set(true);
    this.dialog = this.create().finally(() => this.arriving.set(false));
    this.dialog.catch((failure: unknown) => {
      Logger.error('[CartPanel] The cart could not be shown:', failure);
      this.open.set(false);
      this.toasts.error(errorText(failure));
    });
  }

  async hide(): Promise<void> {
    if (!this.open()) return;
    this.open.set(false);
    const dialog = await this.dialog?.catch(() => undefined);
    if (!dialog) return;
    const { overlayElement, backdropElement } = dialog.overlayRef;
    for (const part of [overlayElement, backdropElement]) part?.classList.add(CLOSING);
    const isStill = window.matchMedia('(prefers-reduced-motion: reduce)').matches;
    setTimeout(() => dialog.close(), isStill ? 0 : SLIDE_MS);
  }

  /** Where the configuration leaves the checkout to the page. One without a panel for it leads to the store's. */
  checkOut(purchase: CartPurchase): void {
    if (!this.checkOutOnPage(purchase)) leavePage(checkoutPage({ 'cart-id': purchase.cartId }));
  }

  /** Has the merchant's page show the checkout of a cart in its panel. Says whether it has one. */
  checkOutOnPage(purchase: CartPurchase): boolean {
    const page = window.ostrelWidget as PageWithCheckout | undefined;
    if (!page?.cartContainer) return false;
    void this.hide();
    // Where the focus goes back from there.
    if (this.openedFrom instanceof HTMLElement) this.openedFrom.focus({ preventScroll: true });
    // The panel gets its content when it opens.
    page.cartContainer.open(true);
    void page.cart!.goToCheckout(purchase);
    return true;
  }

  private async create(): Promise<DialogRef<unknown>> {
    const load = () => import('./cart-dropdown.component').then((module) => module.CartDropdownComponent);
    const dialog = await this.dialogs.show(load, {
      panelClass: 'qz-cart-panel',
      ariaLabel: 'Shopping Cart',
      // Closed from here, so that it can slide out first.
      disableClose: true,
    });
    const close = () => void this.hide();
    const dropdown = dialog.componentInstance as CartDropdownComponent;
    dropdown.closeDropdown.subscribe(close);
    dropdown.goToCheckout.subscribe((purchase) => {
      close();
      this.checkOut(purchase);
    });
    dialog.backdropClick.subscribe(close);
    dialog.overlayRef.overlayElement.addEventListener('click', (event) => {
      // The shelves of a merchant's page lie beneath the panel.
      if (isStoreSite() || !leadsToShelves(event)) return;
      event.preventDefault();
      close();
    });
    dialog.keydownEvents.subscribe((event) => {
      if (event.key === 'Escape' && !event.defaultPrevented) close();
    });
    return dialog;
  }
}
