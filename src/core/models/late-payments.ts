import { signal } from '@angular/core';
import { loadPatiently } from '../elements/load-patiently';

type Payments = typeof import('./customer-payments');

const arrived = signal<Payments | undefined>(undefined);

/** What deals with means of payment, once it is there: with the cards of a customer, and else after the page. */
export const payments = arrived.asReadonly();

export async function loadPayments(): Promise<Payments> {
  const loaded = await loadPatiently(() => import('./customer-payments'));
  arrived.set(loaded);
  return loaded;
}
