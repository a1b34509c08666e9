import { loadPayments } from '../models/late-payments';

/** What older screens look for on the page. */
export async function serveOlderScreens(): Promise<void> {
  const { PaymentMethod } = await loadPayments();
  (window.VornNetObjects ??= {})['PaymentMethod'] = PaymentMethod;
}
