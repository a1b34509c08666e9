/*
 * Joins the cart's calls, pages and form action into one area.
 */
import type { Area } from '../areas';
import { cartCalls } from './cart-calls';
import { cartOfferCalls } from './cart-offer-calls';
import { cartActions, cartPages } from './cart-pages';

export const carts: Area = {
  calls: [cartCalls, cartOfferCalls],
  pages: cartPages,
  actions: cartActions,
};
