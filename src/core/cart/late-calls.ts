/*
 * Fetches both cart classes from the given injector and hands their members on as one object, with
 * their code imported up front.
 */
import type { Injector } from '@angular/core';
import { type Members, membersOf } from '../state/members-of';
import { CartMoves } from './contents/cart-moves';
import { CartOrders } from './order/cart-orders';

/** What few pages ask of the carts. */
export type LateCartCalls = Members<CartMoves> & Members<CartOrders>;

export const lateCartCalls = (injector: Injector): LateCartCalls =>
  membersOf(injector.get(CartMoves), injector.get(CartOrders));
