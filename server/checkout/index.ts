import type { Area } from '../areas';
import { checkoutPages } from './checkout-pages';
import { transactionCalls } from './transaction-calls';

export const checkout: Area = {
  calls: [transactionCalls],
  pages: checkoutPages,
};
