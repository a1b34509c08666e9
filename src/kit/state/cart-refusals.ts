import { DestroyRef, type Signal, inject, signal } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';

/**
 * Counts the changes that the cart has refused. A control that shows the wanted quantity at once reads it to go back to
 * what the cart holds: nothing has changed there, so no other signal would tell.
 */
export function cartRefusals(): Signal<number> {
  const refusals = signal(0);
  inject(DestroyRef).onDestroy(inject(CartManager).onCartError(() => refusals.update((count) => count + 1)));
  return refusals;
}
