import { Injectable, inject } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { UnawaitedOrders, unansweredPurchase } from '../../checkout';
import { States } from '../../screens';
import { OutsideActions } from '../native/outside-actions';

/** From the first screen on, the customer goes where he wants. */
const FIRST_SCREENS = ['', 'core.views'];

/**
 * The app begins anew when the line comes back, also where somebody was paying. Then it begins with the checkout of that
 * purchase, which finds out what became of it.
 */
@Injectable({ providedIn: 'root' })
export class UnansweredPayment {
  private readonly customers = inject(CustomerManager);
  private readonly orders = inject(UnawaitedOrders);
  private readonly outside = inject(OutsideActions);
  private readonly states = inject(States);

  constructor() {
    void this.resume();
  }

  private async resume(): Promise<void> {
    const purchase = unansweredPurchase(await this.customers.whenKnown());
    if (!purchase) return;
    if (!FIRST_SCREENS.includes(this.states.current().name)) return this.orders.tell();
    const isCart = (purchase.context ?? 'products') === 'products';
    const state = isCart ? 'paymentForm' : 'unifiedCheckout';
    this.outside.openFromOutside({ action: 'goToState', params: { state, state_params: purchase } });
  }
}
