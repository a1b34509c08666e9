/*
 * Joins the order calls with the delivery and corporate order pages into one area for the server.
 */
import type { Area } from '../areas';
import { corporateOrderCalls } from './corporate-order-calls';
import { corporateOrderPages } from './corporate-order-pages';
import { deliveryPages } from './delivery-pages';
import { orderCalls } from './order-calls';

export const orders: Area = {
  calls: [orderCalls, corporateOrderCalls],
  pages: [...deliveryPages, ...corporateOrderPages],
};
