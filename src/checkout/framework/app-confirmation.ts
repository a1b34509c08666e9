import { Injectable, inject } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import type { Identifier } from '../../core/models/product';
import { ElementActionsService } from '../../kit/actions/element-actions.service';

/** In the phone app a purchase ends on a screen of the app. */
@Injectable({ providedIn: 'root' })
export class AppConfirmation {
  private readonly actions = inject(ElementActionsService);
  private readonly carts = inject(CartManager);

  open(order_id: Identifier, order_context_type: string): void {
    // What was bought is in no cart any more.
    this.carts.initialLoad();
    const state_params = { order_id, order_context_type };
    void this.actions.performAction('goToState', { state: 'unifiedConfirmation', state_params });
  }
}
