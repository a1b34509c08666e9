import { Injectable, inject } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import { CartSync } from '../../core/cart/sync/cart-sync';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { Identifier } from '../../core/models/product';
import type { PlacedOrder } from '../../core/rest/answers';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { type PlacedPurchase, tellOfPurchase } from '../../shared/purchases';
import type { PurchaseKind } from '../../shared/purchase-kinds';

/** All that is known of an order whose answer got lost. */
interface FoundOrder {
  readonly order: { readonly id: Identifier; readonly payment_receiver: { readonly id?: Identifier } };
}

/** The end of a purchase on a page that stays. In the phone app that is a screen of the app. */
@Injectable({ providedIn: 'root' })
export class PurchaseEnd {
  private readonly actions = inject(ElementActionsService);
  private readonly carts = inject(CartManager);
  private readonly sync = inject(CartSync);
  private readonly customers = inject(CustomerManager);

  /** What was bought is in no cart any more, and credit, lists of orders and bills say something else. */
  renewPage(purchase: PlacedPurchase): void {
    this.sync.tellChange();
    this.carts.initialLoad();
    // What he has told with the order is the store's from now on: a number, a birthday, that he wants no text messages.
    if (this.customers.getCustomer().isLoggedIn) void this.customers.refreshCustomer();
    tellOfPurchase(purchase);
  }

  open(order_id: Identifier, order_context_type: PurchaseKind): void {
    this.goTo('unifiedConfirmation', { order_id, order_context_type });
  }

  /** The screen that belongs to the app's older checkout. */
  openOlder(response: PlacedOrder | FoundOrder): void {
    this.goTo('confirmation', { response, __refresher: Math.random() });
  }

  private goTo(state: string, state_params: object): void {
    void this.actions.performAction('goToState', { state, state_params });
  }
}
