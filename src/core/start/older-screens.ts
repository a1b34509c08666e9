import { olderScreenRules } from '../../shared/older-screen-rules';
import { loadPayments } from '../models/late-payments';
import { ElementColorScheme } from '../style/element-color-scheme';

/** What older screens look for on the page: the store's colours for their classes, and the means of payment. */
export async function serveOlderScreens(): Promise<void> {
  ElementColorScheme.addRules(olderScreenRules('$QZ-yellow'));
  const { PaymentMethod } = await loadPayments();
  (window.VornNetObjects ??= {})['PaymentMethod'] = PaymentMethod;
}
