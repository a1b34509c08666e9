/*
 * Joins the transaction calls with the checkout and confirmation pages into one area.
 */
import type { Area } from '../areas';
import { checkoutPages } from './checkout-pages';
import { confirmationPages } from './confirmation-pages';
import { transactionCalls } from './transaction-calls';

export const checkout: Area = {
  calls: [transactionCalls],
  pages: [...checkoutPages, ...confirmationPages],
};
