import { InjectionToken, inject } from '@angular/core';
import { register, runAll } from '../state/callbacks';
import { Members, membersOf } from '../state/members-of';
import { CartChanges } from './cart-changes';
import { CartContents } from './cart-contents';
import { CartSync } from './cart-sync';
import { LateCartCalls } from './late-cart-calls';
import { OrderDraft } from './order-draft';
import { OrderFields, OrderState } from './order-state';

export type CartCallback = (service: CartService) => unknown;

/** Outsiders are called with the whole service. */
class OutsideCallbacks {
  readonly onChangeCallbacks: CartCallback[] = [];
  readonly onLoadingCallbacks: CartCallback[] = [];

  onChange(callback: CartCallback): () => void {
    return register(this.onChangeCallbacks, callback);
  }

  onLoading(callback: CartCallback): () => void {
    return register(this.onLoadingCallbacks, callback);
  }
}

export interface CartService
  extends
    OrderFields,
    Members<OutsideCallbacks>,
    Members<CartContents>,
    Members<CartChanges>,
    Members<LateCartCalls>,
    Members<CartSync>,
    Members<OrderDraft>,
    Members<OrderState> {}

export function cartService(): CartService {
  const callbacks = new OutsideCallbacks();
  const sync = inject(CartSync);
  const orderState = inject(OrderState);
  const parts = [
    inject(CartContents),
    inject(CartChanges),
    sync,
    inject(OrderDraft),
    inject(LateCartCalls),
    orderState,
  ] as const;
  const service = membersOf(orderState.fields, callbacks, ...parts);
  sync.onContentChange(() => runAll(callbacks.onChangeCallbacks, service));
  sync.onSending(() => runAll(callbacks.onLoadingCallbacks, service));
  return service;
}

/** The cart as one object, as older screens and merchants' scripts know it. Our own code names the part that it needs. */
export const CartService = new InjectionToken<CartService>('CartService', { factory: cartService });
