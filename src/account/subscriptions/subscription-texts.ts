import type { SubscriptionRecord } from '../../core/rest/answers';
import { PaymentMethod } from '../../shared/payment-method';

export function deliveryText({ offer_type, address }: SubscriptionRecord): string {
  if (offer_type === 'pick_up') return 'Pick up from store';
  if (offer_type === 'shipping') return `Shipping to ${address}`;
  return offer_type === 'delivery' ? `Delivery to ${address}` : "We couldn't find a delivery method";
}

export function paymentText({ payment_method }: SubscriptionRecord): string {
  const method = payment_method && new PaymentMethod(payment_method);
  if (method?.isGooglePay) return 'Payment method: Google Pay';
  if (method?.isApplePay) return 'Payment method: Apple Pay';
  if (method?.isCreditCard) return `Payment method: Credit Card **** ${method.last_4}`;
  return method?.isPaymentCredit ? 'Payment method: eGift card balance' : 'Unknown payment method';
}
