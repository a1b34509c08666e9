import type { PaymentMethod } from '../../../shared/payment-method';

/**
 * The means of payment in force: the one that was chosen as long as it is there, else the customer's default one, else
 * the only one that could be meant.
 */
export function paymentInForce(methods: readonly PaymentMethod[], chosen?: string): PaymentMethod | undefined {
  const found = methods.find(({ identifier }) => chosen !== undefined && identifier === chosen);
  if (found) return found;
  const preferred = methods.find(({ isDefault }) => isDefault);
  if (preferred) return preferred;
  const stored = methods.filter(({ isDigitalWallet }) => !isDigitalWallet);
  if (!stored.length) return methods[0];
  return stored.length === 1 ? stored[0] : undefined;
}
