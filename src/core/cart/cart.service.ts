/*
 * Joins the separate cart parts into one object that answers for all of them. The parts are
 * injected at once, while the calls from late-calls come through a dynamic import. The finished
 * object is also handed to the sync part as its service.
 */
import { InjectionToken, Injector, inject } from '@angular/core';
import { type Later, later } from '../state/later';
import { type Members, membersOf } from '../state/members-of';
import { CartChanges } from './contents/cart-changes';
import { CartContents } from './contents/cart-contents';
import { CartReader } from './sync/cart-reader';
import { CartSync } from './sync/cart-sync';
import type { LateCartCalls } from './late-calls';
import { OrderDraft } from './order/order-draft';
import { OrderFields, OrderState } from './order/order-state';

export interface CartService
  extends
    OrderFields,
    Members<CartContents>,
    Members<CartChanges>,
    Later<LateCartCalls>,
    Members<CartReader>,
    Members<CartSync>,
    Members<OrderDraft>,
    Members<OrderState> {}

export function cartService(): CartService {
  const injector = inject(Injector);
  const sync = inject(CartSync);
  const orderState = inject(OrderState);
  const draft = inject(OrderDraft);
  const calls = later<LateCartCalls>(async () => (await import('./late-calls')).lateCartCalls(injector));
  // The address check runs synchronously, before the order is passed to the late calls, so an
  // error it throws reaches the caller directly and not through a promise.
  const generateOrder: typeof calls.generateOrder = (...order) => {
    draft.checkAddress(order[0]);
    return calls.generateOrder(...order);
  };
  const parts = [inject(CartContents), inject(CartChanges), inject(CartReader), sync, draft, orderState] as const;
  return (sync.service = membersOf(orderState.fields, { generateOrder }, ...parts, calls));
}

/** The cart as one object, as older screens and merchants' scripts know it. Our own code names the part that it needs. */
export const CartService = new InjectionToken<CartService>('CartService', { factory: cartService });
