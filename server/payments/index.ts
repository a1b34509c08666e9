/*
 * Gathers the payment calls and the gift card pages into one area, which brings no form actions or
 * styles.
 */
import type { Area } from '../areas';
import { bankAccountCalls } from './bank-accounts';
import { giftCardCalls } from './gift-card-calls';
import { giftCardPages } from './gift-card-pages';
import { paymentMethodCalls } from './payment-method-calls';
import { paymentOrderCalls } from './payment-order-calls';

export const payments: Area = {
  calls: [paymentMethodCalls, bankAccountCalls, paymentOrderCalls, giftCardCalls],
  pages: giftCardPages,
};
