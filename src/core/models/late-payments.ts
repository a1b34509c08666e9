import { signal } from '@angular/core';
import type { PaymentMethod } from '../../shared/payment-method';
import { loadPatiently } from '../../shared/load-patiently';

type Payments = typeof import('./customer-payments');

const arrived = signal<Payments | undefined>(undefined);

/** What deals with means of payment, once it is there: with the cards of a customer, and else after the page. */
export const payments = arrived.asReadonly();

export async function loadPayments(): Promise<Payments> {
  const loaded = await loadPatiently(() => import('./customer-payments'));
  arrived.set(loaded);
  return loaded;
}

/** The means of payment of any origin, also those that came from another window as plain copies. */
export async function paymentMethodsOf(records: unknown): Promise<PaymentMethod[]> {
  const [{ toPaymentMethods }, list] = await Promise.all([loadPayments(), records]);
  return toPaymentMethods(list);
}
