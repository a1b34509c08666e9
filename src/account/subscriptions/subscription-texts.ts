/*
 * Puts into words how a subscription's goods arrive and how it is paid for. Both functions read a
 * subscription record and return a sentence in every case, falling back to a fixed one when the
 * order type or payment kind has no name here.
 */
import type { SubscriptionRecord } from '../../core/rest/answers';
import type { PaymentKind } from '../../shared/payment-kind';
import { PaymentMethod } from '../../shared/payment-method';

/**
 * The Record type demands an entry for each PaymentKind, so a new kind fails to compile until it
 * is named here.
 */
const NAMES: Readonly<Record<PaymentKind, string | undefined>> = {
  card: 'Credit Card',
  googlePay: 'Google Pay',
  applePay: 'Apple Pay',
  giftBalance: 'eGift card balance',
  bankAccount: 'Bank account',
  olderBankAccount: 'Bank account',
  invoice: 'Invoice',
  unknown: undefined,
};

export function deliveryText({ offer_type, address }: SubscriptionRecord): string {
  if (offer_type === 'pick_up') return 'Pick up from store';
  if (offer_type === 'shipping') return `Shipping to ${address}`;
  return offer_type === 'delivery' ? `Delivery to ${address}` : "We couldn't find a delivery method";
}

export function paymentText({ payment_method }: SubscriptionRecord): string {
  const method = payment_method && new PaymentMethod(payment_method);
  const name = method && NAMES[method.kind];
  if (!name) return 'Unknown payment method';
  // A method with its own name goes without digits. Otherwise a card ending in 1234 reads "Payment
  // method: Credit Card **** 1234".
  return `Payment method: ${name}${method.ownName ? '' : ` **** ${method.last_4}`}`;
}
