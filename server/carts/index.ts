import type { Area } from '../areas';
import { cartCalls } from './cart-calls';
import { cartActions, cartPages } from './cart-pages';

export const carts: Area = {
  calls: [cartCalls],
  pages: cartPages,
  actions: cartActions,
};
