/*
 * Turns the chosen payment method into the payment fields of an order, where the same token goes
 * out under two names.
 */
import type { CheckoutData } from '../../../kit/steps/checkout-status';
import type { PaymentMethod } from '../../../shared/payment-method';

/** What is to be charged, as orders carry it. */
export function paymentData(method: CheckoutData['credit_card']) {
  // Without a method, all four fields come out undefined.
  const { token, nonce, paymentGateway } = (method ?? {}) as Partial<PaymentMethod>;
  return {
    payment_method: token ?? undefined,
    payment_method_token: token ?? undefined,
    payment_method_nonce: nonce ?? undefined,
    payment_gateway: paymentGateway,
  };
}
