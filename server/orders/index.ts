import type { Area } from '../areas';
import { corporateOrderCalls } from './corporate-order-calls';
import { orderCalls } from './order-calls';

export const orders: Area = {
  calls: [orderCalls, corporateOrderCalls],
};
